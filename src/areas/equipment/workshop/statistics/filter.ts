/** The filters of a statistics page in addition to factory and work area. */
export type Extra = 'machineId' | 'createEmployeeNo' | 'createDate'
export type Filter = Record<string, string>

export const noFilter = (extras: Extra[] = []): Filter =>
  Object.fromEntries(['factoryId', 'workId', ...extras].map((name) => [name, '']))
