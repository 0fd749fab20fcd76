import { perCompany } from '../company'
import { unit } from '../shared/departments'
import { machines } from '../shared/machines'
import { timeIn } from './common'

/** A step of a risk's review; it is open until it has a date. */
interface ReviewStep {
  id: string
  userId: string
  approvalDate: string | null
  approvalResult: string | null
  remark?: string
}

/** A point of the risk register. The QR code on its wall contains the `riskId`. */
export interface Risk {
  riskId: string
  riskName: string
  /** The name of one of the `classes`. */
  className: string
  /** 1 high to 4 low. */
  riskGrade: number
  deptId: string
  assetsNo: string
  /** Its place on the four-colour map. */
  safety: string
  chargePerson: string
  reportingTime: string
  /** 0 under review, 1 in the register, 2 rejected. */
  approvalStatus: number
  steps: ReviewStep[]
  /** What is checked, and the required condition. */
  contents: [scope: string, standard: string][]
}

const checks: Record<string, string> = {
  设备设施: `防护罩：完好牢固，联锁有效;急停按钮：醒目，按下后立即停机;接地线：连接可靠，无锈蚀松动;电气柜：柜门关闭上锁，柜内无杂物;
    液压管路：无渗漏，软管无鼓包老化;润滑系统：油位在刻度线之间;限位开关：动作灵敏可靠;卡盘与夹具：紧固，无裂纹;局部照明：使用安全电压;
    操作踏板：平整防滑;冷却液：无外溢，浓度合格;排屑装置：运转正常，铁屑及时清理;传动皮带：张紧适度，无裂口;制动装置：制动迅速;
    电缆：绝缘层无破损;压力表：在检定有效期内;安全阀：铅封完好;警示标志：齐全清晰;操作规程：张贴在岗位旁;地脚螺栓：无松动;
    导轨护板：无变形;刀库：换刀区域有防护;观察窗：无裂纹，视线清楚;气源：压力正常，无漏气;主轴：无异响，温升正常;
    控制面板：按键标识清晰;报警灯：声光正常;吊装孔：盖板就位;周边通道：宽度不小于一米;点检记录：当班已填写`,
  作业场所: `安全通道：畅通，标线清晰;消防器材：在位且压力正常;物料码放：不超高，不占通道;通风设施：运转正常;应急照明：断电后自动点亮`,
  作业活动: `作业人员：持证上岗;劳保用品：按规定穿戴;现场监护：监护人在场，不做他事;警戒区域：无关人员不得进入`,
  安全管理: `班前会：有记录，有签名;培训档案：新员工三级教育齐全;应急预案：本年度已演练`,
}

const others: [name: string, className: string, deptId: string][] = [
  ['数控工区物料通道', '作业场所', '104001'],
  ['油料暂存间', '作业场所', '10300102'],
  ['喷漆房', '作业场所', '10450201'],
  ['高压配电室', '作业场所', '10800101'],
  ['工件吊装作业', '作业活动', '10400101'],
  ['设备检修作业', '作业活动', '10400301'],
  ['气割作业', '作业活动', '10450101'],
  ['班组安全管理', '安全管理', '1040'],
]
const proposed = `砂轮间 叉车充电区 乳化液配制间 气瓶存放处 探伤室 抛丸清理间 废油回收点 切削液池 工装库 除尘器平台
  热处理淬火槽 清洗间 试压区 铁屑堆场`.split(/\s+/)

export const risksOf = perCompany((company): Risk[] => {
  let count = 0
  function risk(riskName: string, className: string, deptId: string, assetsNo = ''): Risk {
    const at = count++
    const riskId = `FX${1001 + at}`
    const contents = checks[className]!.split(/;\s*/).map((line) => line.split('：') as [string, string])
    const step = (n: number, userId: string, approvalResult: string) => ({
      id: `${riskId}-${n}`,
      userId,
      approvalResult,
      approvalDate: timeIn(company, n - 90),
    })
    return {
      riskId,
      riskName,
      className,
      riskGrade: [3, 4, 2, 3, 4, 3, 1][at % 7]!,
      deptId,
      assetsNo,
      safety: `${'ABCD'[at % 4]}区${at + 1}号`,
      chargePerson: '10007',
      reportingTime: timeIn(company, -89),
      approvalStatus: 1,
      steps: [step(1, '10007', '提交'), step(2, '10006', '通过'), step(3, '10003', '通过')],
      // The first machine has the whole list.
      contents: at && className === '设备设施' ? contents.slice(0, 3 + (at % 4)) : contents,
    }
  }
  const teamIn = (areaId: string, at: number) => {
    const teams = unit(areaId)!.children
    return teams[at % teams.length]?.id ?? areaId
  }
  return [
    ...machines.map(({ name, no, areaId }, at) => risk(name, '设备设施', teamIn(areaId, at), no)),
    ...others.map((other) => risk(...other)),
    ...proposed.map((name, at) => {
      const made = risk(name, '作业场所', ['10400101', '104002', '1045'][at % 3]!)
      // The safety officer has approved the last two.
      const steps = made.steps.slice(0, at < proposed.length - 2 ? 2 : 3)
      steps.forEach((step, n) => (step.approvalDate = timeIn(company, n - 4)))
      Object.assign(steps.at(-1)!, { approvalDate: null, approvalResult: null })
      return { ...made, approvalStatus: 0, reportingTime: steps[0]!.approvalDate!, steps }
    }),
  ]
})
