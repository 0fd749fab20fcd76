import { type Params, useWindow } from '@/phone/windows'

/** Opens a page of the after-sale service; its window is called like the page unless `id` says otherwise. */
export function useOpen() {
  const { open } = useWindow()
  return (name: string, params: Params = {}, id = name) => void open(`service/aftersale/${name}`, params, { id })
}
