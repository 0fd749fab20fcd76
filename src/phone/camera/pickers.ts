import { safeName } from '../files'

/** iPhones call every photo "image.jpg", but servers store files by name: one photo would replace the other. */
function withOwnName(file: File, at: number) {
  const name = safeName(file.name).replace(/^image(?=\.\w+$)/i, (image) => `${image}${Date.now() + at}`)
  return name === file.name ? file : new File([file], name, { type: file.type })
}

// Call these directly in the handler of a tap, not after a request, a timer or the closing of a sheet: browsers open a
// file picker only in response to a tap.
function choose(accept: string, { multiple = false, capture = '' } = {}) {
  return new Promise<File[]>((resolve) => {
    const input = document.createElement('input')
    Object.assign(input, { type: 'file', accept, multiple, hidden: true })
    if (capture) input.setAttribute('capture', capture)
    const end = (files: File[]) => {
      input.remove()
      resolve(files)
    }
    input.onchange = () => end([...(input.files ?? [])].map(withOwnName))
    input.oncancel = () => end([])
    document.body.append(input)
    try {
      // Unlike `click()`, this throws if the browser refuses.
      input.showPicker()
    } catch {
      end([])
    }
  })
}

/** A photo from the camera; none if the user cancels. */
export const takePhoto = () => choose('image/*', { capture: 'environment' })
/** Pictures from the gallery, in the order in which they were picked; the phone lets the user pick any number. */
export const pickPhotos = (multiple: boolean) => choose('image/*', { multiple })
/** One document of any kind. */
export const pickFile = async () => (await choose(''))[0]
