import type { Company } from '../../company'
import { pickRows } from '../picks'
import { estimates } from './estimates'

export default (company: Company) => {
  const { main } = company
  main('eqmcheck/getMeasure', ({ measureId }) => ({
    beans: estimates.filter((one) => one.tender === measureId).map((one) => ({ ID: one.id })),
  }))
  main('eqmcheck/getTongji', ({ measureId }) => ({
    beans: estimates.find((one) => one.id === measureId)?.shares ?? [],
  }))
  main('processinfo/getprocessDetailChild', (fields) => {
    const { billNo, processCode } = fields
    if (processCode === 'ZJCS') return { beans: estimates.find((one) => one.id === billNo)?.lines ?? [] }
    return { beans: pickRows(company, fields) ?? [] }
  })
}
