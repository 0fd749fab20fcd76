function choose(accept: string, { multiple = false, capture = '' } = {}) {
  return new Promise<File[]>((resolve) => {
    const input = document.createElement('input')
    Object.assign(input, { type: 'file', accept, multiple, hidden: true })
    if (capture) input.setAttribute('capture', capture)
    const end = (files: File[]) => {
      input.remove()
      resolve(files)
    }
    input.onchange = () => end([...(input.files ?? [])])
    input.oncancel = () => end([])
    document.body.append(input)
    input.click()
  })
}

/** One photo from the camera; undefined when the user takes none. */
export const takePhoto = async () => (await choose('image/*', { capture: 'environment' }))[0]
/** Pictures from the gallery, `most` at the most, in the order in which they were picked. */
export const pickPhotos = async (most = 1) => (await choose('image/*', { multiple: most > 1 })).slice(0, most)
/** One document of any kind. */
export const pickFile = async () => (await choose(''))[0]
