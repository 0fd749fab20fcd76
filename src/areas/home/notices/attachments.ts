import { form, main } from '@/core/backends'
import { settings } from '@/core/settings'
import { toText } from '@/core/values'
import { useList } from '@/ui/records/record'

export interface Attachment {
  fileName: string
  /** Its whole address, which ends in "fileName=" and the name. */
  filePath: string
}

/** `query` names the notice or document. */
export const useAttachmentList = (action: string, query: Record<string, unknown>, fields = {}) =>
  useList<Attachment>(() =>
    main.read<Attachment>(`${action}?${form(query)}`, fields, { method: 'POST', waiting: false }),
  )

/** The servers write the addresses of pictures without their host. */
export const withPictures = (content: unknown) => toText(content).replaceAll('/ueditorupload', () => settings.oapurl)
