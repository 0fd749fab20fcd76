// `type` 1 belongs to the unsafe state of a thing, 2 to the unsafe act of a person.

export const levels = [
  { hiddenDangerLevelId: 'L1', hiddenDangerLevelName: '一般事故隐患', type: 1 },
  { hiddenDangerLevelId: 'L2', hiddenDangerLevelName: '疑似重大隐患', type: 1 },
  { hiddenDangerLevelId: 'L3', hiddenDangerLevelName: '一般违章', type: 2 },
  { hiddenDangerLevelId: 'L4', hiddenDangerLevelName: '严重违章', type: 2 },
]

export const methods = [
  { punishStandardId: 'P1', punishStandardName: '限期整改', types: [1, 2] },
  { punishStandardId: 'P2', punishStandardName: '立即整改', types: [1, 2] },
  { punishStandardId: 'P3', punishStandardName: '停产整改', types: [1] },
  { punishStandardId: 'P4', punishStandardName: '培训教育', types: [2] },
  { punishStandardId: 'P5', punishStandardName: '罚款', types: [2] },
]

export const classes = [
  { riskDangerTypeId: 'C1', riskDangerTypeName: '设备设施' },
  { riskDangerTypeId: '34d63f1c51084d10beddcacec2a6a190', riskDangerTypeName: '作业活动' },
  { riskDangerTypeId: 'C3', riskDangerTypeName: '作业场所' },
  { riskDangerTypeId: 'C4', riskDangerTypeName: '安全管理' },
]
export const classId = (name: string) => classes.find((one) => one.riskDangerTypeName === name)!.riskDangerTypeId

/** Outside companies that work on the site, each with its foreman. */
export const outsideUnits = [
  { id: 'W1', companyName: '宏达建筑安装公司', principalId: 'F1', principalName: '高宏达' },
  { id: 'W2', companyName: '顺通起重工程队', principalId: 'F2', principalName: '田顺' },
  { id: 'W3', companyName: '洁安保洁服务公司', principalId: 'F3', principalName: '许洁' },
]
