import { main } from '@/core/backends'
import { noLines } from '@/ui/records/papers'

export const linesOf = async (contractNo?: string, waiting = true) =>
  contractNo?.trim() ? main.read('contracDdetail/getAll', { contractNo }, { waiting }) : noLines
