// Open a picker in the tap itself: wait neither for an answer, nor for a timer, nor until a sheet has closed. Browsers
// open none once the tap is a few seconds old.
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
    try {
      // Unlike `click()`, it says when the browser refuses.
      input.showPicker()
    } catch {
      end([])
    }
  })
}

/** A photo from the camera; none when the user turns back. */
export const takePhoto = () => choose('image/*', { capture: 'environment' })
/** Pictures from the gallery, in the order in which they were picked; the phone lets the user pick any number. */
export const pickPhotos = (multiple: boolean) => choose('image/*', { multiple })
/** One document of any kind. */
export const pickFile = async () => (await choose(''))[0]
