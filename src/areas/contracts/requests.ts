import { main, type Reply } from '@/core/backends'
import { noLines } from '@/ui/records/sales-documents'
import type { ContractLine } from './records'

export const linesOf = async (contractNo?: string, waiting = true): Promise<Reply<ContractLine>> =>
  contractNo?.trim() ? main.read<ContractLine>('contracDdetail/getAll', { contractNo }, { waiting }) : noLines
