import { reactive, ref } from 'vue'
import type { Photo } from '@/phone/camera/pictures'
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
    /** The message for the first missing field, if any. */
    missing() {
      if (!fields.deviceId) return '资产编号不能为空'
      if (!fields.illegalDescribe) return '问题描述不能为空'
      if (!photos.value.length) return '请上传照片'
    },
  })
}
export type Problem = ReturnType<typeof useProblem>
