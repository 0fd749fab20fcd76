import { reactive, ref } from 'vue'
import { type Fields, main, type Options } from '@/core/backends'
import { session } from '@/core/session'
import type { Photo } from '@/phone/camera/pictures'
import { sendOnce } from '@/ui/records/sending'
import { useFactories, useTypes } from './choices'

/** The fields that an exposure and a recorded problem share; `ProblemFields` shows them. */
export function useProblem(typesFailure: string) {
  const fields = reactive({ factoryId: '', deviceId: '', illegalTypeId: '', illegalDescribe: '' })
  const photos = ref<Photo[]>([])
  return reactive({
    fields,
    photos,
    factories: useFactories(),
    types: useTypes(typesFailure),
    /** What the user has still to enter. */
    missing() {
      if (!fields.deviceId) return '资产编号不能为空'
      if (!fields.illegalDescribe) return '问题描述不能为空'
      if (!photos.value.length) return '请上传照片'
    },
  })
}

/** Sent twice, it would stand there twice, with two fines. */
export const sendProblem = (action: string, fields: Fields, options?: Options) =>
  sendOnce(
    `${action} ${session.userId} ${fields.deviceId}`,
    '上一次提交没有收到答复，可能已经成功。确定再提交一次？',
    () => main.change(action, fields, options),
  )
export type Problem = ReturnType<typeof useProblem>
