import type { PageFields } from '@/ui/lists/paging'

/** A page as the safety server is asked for it. */
export const pageFields = ({ pageNumber, limit }: PageFields) => ({ pageSize: limit, pageNum: pageNumber })
