import { form, main } from '@/core/backends'
import { settings } from '@/core/settings'
import { toText } from '@/core/values'
import { useList } from '@/ui/records/record'

interface Attachment {
  fileName: string
  /** Its address, which ends with "fileName=" and the name. */
  filePath: string
}

/** The attachments of a notice or document; `query` contains its id. */
export const useAttachmentList = (action: string, query: Record<string, unknown>, fields = {}) =>
  useList<Attachment>(() => main.read(`${action}?${form(query)}`, fields, { method: 'POST' }))

/** Adds the server's address to those of pictures, which have none. */
export const withPictures = (content: unknown) => toText(content).replaceAll('/ueditorupload', () => settings.oapurl)
