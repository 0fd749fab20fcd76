import type { PageFields } from '@/ui/lists/paging'

/** The paging fields of the safety server. */
export const pageFields = ({ pageNumber, limit }: PageFields) => ({ pageSize: limit, pageNum: pageNumber })
