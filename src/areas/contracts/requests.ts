import { main, type Reply } from '@/core/backends'
import { noLines } from '@/ui/records/sales-documents'
import type { ContractLine } from './records'

export const linesOf = async (contractNo?: string): Promise<Reply<ContractLine>> =>
  contractNo?.trim() ? main.read<ContractLine>('contracDdetail/getAll', { contractNo }) : noLines
