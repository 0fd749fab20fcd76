import type { Company } from '../../company'
import { estimates } from './estimates'

export default ({ main }: Company) => {
  main('eqmcheck/getMeasure', ({ measureId }) => ({
    beans: estimates.filter((one) => one.tender === measureId).map((one) => ({ ID: one.id })),
  }))
  main('eqmcheck/getTongji', ({ measureId }) => ({
    beans: estimates.find((one) => one.id === measureId)?.shares ?? [],
  }))
  main('processinfo/getprocessDetailChild', ({ billNo, processCode }) => {
    if (processCode === 'ZJCS') return { beans: estimates.find((one) => one.id === billNo)?.lines ?? [] }
    return { beans: [] }
  })
}
