import type {
  ReviewStep,
  Risk as RiskRow,
  RiskContent,
  RiskLesson,
  WholeRisk,
} from '@/areas/safety/inspections/risks/risk'
import { dayTime } from '@/core/clock'
import { bare, type Company } from '../../company'
import { liesIn } from '../../shared/departments'
import { photos } from '../../shared/photos'
import { denied, deny, done, nameOf, pageOf, placeOf } from '../common'
import { classes, classId } from '../dictionaries'
import { type Risk, risksOf } from '../risks'

const base = 'app/ehs/ehsRisk'
const measures = {
  technicalInsuranceMeasures: '设置防护装置与联锁，定期检验',
  managementMeasure: '班前点检，每周由班组长复查',
  train: '上岗前培训，每年复训',
  safeguardProcedures: '安全帽、防护眼镜、防砸鞋',
  emergencyMeasures: '立即停机断电，救护伤员并报告安全环保部',
}

export function register(company: Company) {
  const { safety, employee, person, badge, now } = company
  const find = (riskId?: string) => risksOf(company).find((risk) => risk.riskId === riskId)
  const waitsFor = ({ steps }: Risk, employeeNo: string) =>
    steps.some(({ userId, approvalDate }) => userId === employeeNo && !approvalDate)
  badge('FXSH', (employeeNo) => risksOf(company).filter((risk) => waitsFor(risk, employeeNo)).length)

  const row = ({ riskId, riskName, riskGrade, chargePerson }: Risk): RiskRow => ({
    riskId,
    riskName,
    riskGrade,
    chargePerson: nameOf(chargePerson),
  })
  function whole(risk: Risk): WholeRisk {
    const { factoryName, workAreaName, groupName } = placeOf(risk.deptId)
    return {
      ...row(risk),
      riskBranchFactory: factoryName,
      riskWorkArea: workAreaName,
      riskTeam: groupName,
      riskClassifyName: risk.className,
      assetsNo: risk.assetsNo,
      reportingTime: risk.reportingTime,
      chargePersonName: nameOf(risk.chargePerson),
      ehsRiskContents: risk.contents.map(([scope, standard]): RiskContent => ({
        riskInfluenceScope: scope,
        riskContent: standard,
        riskHazardousFactors: `${scope}不符合要求，可能造成人身伤害`,
        lScore: 3,
        eScore: 6,
        cScore: [40, 15, 7, 1][risk.riskGrade - 1],
        ...measures,
      })),
      ehsApprovalLogs: risk.steps.map((step): ReviewStep => ({
        ...step,
        userName: nameOf(step.userId),
        deptName: person(step.userId)?.deptName,
      })),
    }
  }
  const answer = (risk: Risk | undefined, show: (risk: Risk) => unknown = whole) => bare(risk ? show(risk) : null)

  safety(`${base}/selectRiskClassify`, () => bare(classes))
  safety(`${base}/list`, (fields) => {
    const { approvalUser, riskGrade, riskClassify, riskName = '' } = fields
    const units = ['companyId', 'factoryId', 'deptId', 'riskWorkAreaId', 'riskTeamId'].map((name) => fields[name])
    const found = risksOf(company).filter(
      (risk) =>
        (approvalUser ? waitsFor(risk, employee()) : risk.approvalStatus === Number(fields.approvalStatus)) &&
        units.every((id) => !id || liesIn(risk.deptId, id)) &&
        (!riskGrade || risk.riskGrade === Number(riskGrade)) &&
        (!riskClassify || classId(risk.className) === riskClassify) &&
        risk.riskName.includes(riskName),
    )
    return pageOf(found.map(row), fields)
  })
  safety(`${base}/getUpdateRiskMsgById`, ({ riskId }) => answer(find(riskId)))
  safety(`${base}/selectApprovalLogByRiskId/:id`, (_, { path }) => answer(find(path.id)))
  safety(`${base}/getRiskMsgById/:id`, (_, { path }) =>
    answer(find(path.id), (risk): RiskLesson => ({
      ...row(risk),
      deptName: placeOf(risk.deptId).deptName,
      assetsNo: risk.assetsNo,
      riskFactorsConse: `${risk.contents[0]![0]}等不符合要求，可能造成人身伤害`,
      riskExists: '机械伤害、触电、物体打击',
      engineringManagement: `${measures.technicalInsuranceMeasures}；${measures.managementMeasure}`,
      emergencyMeasure: measures.emergencyMeasures,
      warningImgs: [photos.cabinet, photos.passage].join(),
      riskProtectiveMeasures: measures.safeguardProcedures,
    })),
  )

  safety(`${base}/approvalRisk`, ({ riskId, id, approvalResult = '', remark }) => {
    const risk = find(riskId)
    const step = risk?.steps.find((one) => one.id === id)
    if (!risk || step?.userId !== employee()) return denied()
    if (step.approvalDate) return deny('该风险已被处理，请刷新列表')
    if (approvalResult !== '通过' && !(approvalResult === '驳回' && remark)) return deny('请输入驳回原因')
    Object.assign(step, { approvalResult, remark, approvalDate: dayTime(now()) })
    if (approvalResult === '驳回') risk.approvalStatus = 2
    // The safety officer first, then the general manager.
    else if (step.userId === '10003') risk.approvalStatus = 1
    else risk.steps.push({ id: `${riskId}-3`, userId: '10003', approvalDate: null, approvalResult: null })
    return done()
  })
}
