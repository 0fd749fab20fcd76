import { main, notRefused, type Options, type Row } from '@/core/backends'
import { toast } from '@/phone/dialogs'

/** Props of `PhotoField` for lean management. */
export const photoProps = { most: 1, shape: { quality: 0.2 }, sources: ['拍照', '从相册中选择'], required: true }

/** Sends two photos with their record. The number in `object` of the reply can be a refusal: `refusals` has its text. */
export function upload(
  action: string,
  [first, second]: (File | undefined)[],
  fields: Row,
  refusals: Record<string, string>,
  options: Options = {},
) {
  let refused: string | undefined
  const parts = { uploadkey_1: first, uploadkey_2: second, ...fields }
  return main.change(action, parts, {
    body: 'multipart',
    reply: 'any',
    timeout: false,
    waiting: '正在提交,请稍后',
    ...options,
    success(reply) {
      const [, object = ''] = /"object":(-?\d+)/.exec(JSON.stringify(reply.body) ?? '') ?? []
      refused = refusals[object]
      return !refused && notRefused(reply)
    },
    refusal: (text) => toast(refused ?? text),
  })
}
export const photosNotStored = '图片上传服务器失败,请重新提交'
