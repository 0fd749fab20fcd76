import type { Certificate, Equipment, Extinguisher, Worker } from '@/areas/safety/inspections/ledgers/ledgers'
import { bare, type Company } from '../../company'
import { liesIn } from '../../shared/departments'
import { sampleFile } from '../../files'
import { nameOf, timeIn } from '../common'

const types = [
  ['T1', '特种设备', '0'],
  ['T2', '特种作业', '0'],
  ['T11', '起重机司机', 'T1'],
  ['T12', '叉车司机', 'T1'],
  ['T21', '焊接与热切割', 'T2'],
  ['T22', '高处作业', 'T2'],
  ['T23', '低压电工', 'T2'],
].map(([id, certificateTypeName, parentId]) => ({ id, certificateTypeName, parentId }))
const workers = ['10005', '10014', '10016', '10017', '10018', '10013']

export function ledgers(company: Company) {
  const { safety, person } = company
  const dayIn = (days: number) => timeIn(company, days).slice(0, 10)
  const numberOf = (at: number) => String(at + 1)

  const equipment = () =>
    ['桥式起重机', '内燃叉车', '储气罐', '载货电梯', '门式起重机'].map((equipmentName, at): Equipment => ({
      id: numberOf(at),
      equipmentName,
      createTime: dayIn(-400 * (at + 1)),
      specificationModel: ['QD20/5t', 'CPCD50', 'C-5/1.0', 'THJ2000', 'MH10'][at],
      manufacture: '华岭重工机械厂',
      usePlace: at % 2 ? '成品库区' : '焊接工区',
      registrationNumber: `41103717${2018 + at}00${at + 1}`,
      useCertificateName: '特种设备使用登记证',
      useCertificateCode: `登字第${3301 + at}号`,
      headOfEquipment: nameOf('10018'),
    }))
  const apparatus = () =>
    ['干粉灭火器', '二氧化碳灭火器', '室内消火栓', '推车式灭火器'].map((equipmentName, at): Extinguisher => ({
      id: numberOf(at),
      equipmentName,
      touyongDate: timeIn(company, -120 * (at + 1)),
      guoqiDate: at === 2 ? null : timeIn(company, 700 - 120 * at),
      shangchanFactory: '平安消防器材厂',
      workArea: ['数控工区', '动力工区', '涂装工区', '原料库区'][at],
      headOfShebei: nameOf('10006'),
    }))
  const watched = (more: (at: number) => Partial<Worker>) => (origin: string) =>
    workers.map((userId, at): Worker => ({
      id: numberOf(at),
      userId,
      userName: nameOf(userId),
      createTime: timeIn(company, -30 * (at + 1)),
      uploadImgName: `${origin}/ehs/profile/ledger/${userId}.png`,
      ...more(at),
    }))
  const health = watched((at) => ({
    occupation: at % 2 ? '维修工' : '车工',
    occupationDiseases: at % 3 ? '无' : '噪声观察',
  }))
  const operators = watched((at) => ({
    equipmentType: at % 2 ? '叉车' : '起重机械',
    hiddenDangerInfo: at % 2 ? '车辆伤害' : '起重伤害',
  }))
  const certificates = () =>
    [...workers, ...workers].map((userId, at): Certificate & { userId: string } => {
      const type = types[2 + (at % 5)]!
      return {
        id: numberOf(at),
        userId,
        userName: nameOf(userId),
        gender: 1,
        workType: types.find(({ id }) => id === type.parentId)!.certificateTypeName,
        securityCertificateNo: `AQ${20260 + at}`,
        approvalDate: dayIn(-500 - 20 * at),
        reviewDate: dayIn(595 - 20 * at),
        auditDate: dayIn(1690 - 20 * at),
        state: 1 + (at % 2),
        status: [3, 3, 2, 1][at % 4],
        specialEquipmentType: type.parentId,
        specialEquipmentSonType: type.id,
        specialEquipmentSonTypeName: type.certificateTypeName,
        remarks: at % 4 === 2 ? '复审材料已提交' : '',
      }
    })

  const entry = (action: string, all: (origin: string) => { id: string }[]) =>
    safety(`app/${action}`, ({ id }, { origin }) => bare(all(origin).find((one) => one.id === id) ?? null))
  for (const [name, all] of Object.entries({ SpecialEquipment: equipment, FireFightingApparatus: apparatus })) {
    safety(`app/ehsEquipmentInspection/get${name}List`, () => bare(all()))
    entry(`ehsEquipmentInspection/get${name}Detail`, all)
  }
  for (const [family, all] of Object.entries({ ehsOccuHealth: health, ehsSpecialEquipment: operators })) {
    safety(`app/${family}/list`, (_, { origin }) => bare({ code: 0, rows: all(origin) }))
    entry(`${family}/selectById`, all)
  }
  safety('profile/ledger/:name', (_, { path }) => sampleFile(path.name!))

  safety('app/ehsDictionaryInterface/getehsOperationTypeList', ({ parentId }) =>
    bare(types.filter((type) => type.parentId === parentId)),
  )
  safety('app/ehsEquipmentInspection/list', (fields) => {
    const place = fields.factoryId || fields.companyId
    const exact = ['userId', 'specialEquipmentType', 'specialEquipmentSonType', 'status'] as const
    return bare(
      certificates().filter(
        (one) =>
          (!place || liesIn(person(one.userId)?.unitId, place)) &&
          exact.every((name) => !fields[name] || fields[name] === String(one[name])),
      ),
    )
  })
  entry('ehsEquipmentInspection/getquipmentById', certificates)
}
