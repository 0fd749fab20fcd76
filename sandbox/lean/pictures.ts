import { type Company, perCompany } from '../company'
import { photos } from '../shared/photos'

const prize = (colour: string, shape: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 120"><path fill="#eef3f8" d="M0 0h120v120H0z"/><path fill="${colour}" d="${shape}"/></svg>`
const prizes: Record<string, string> = {
  '/5014/images/1.jpg': prize('#2f6aa3', 'M42 30h36v6H42zm-2 10h40l-4 56a6 6 0 0 1-6 6H50a6 6 0 0 1-6-6z'),
  '/5014/images/2.jpg': prize('#35875a', 'M26 52h68v42H26zm0-12h68v8H26zm16-12h36v8H42z'),
}
const samples: Record<string, string> = { '/lean/oil.jpg': photos.oil, '/lean/clean.jpg': photos.clean }

/** The uploaded photos by their paths. */
const uploads = perCompany(() => new Map<string, File>())

/** Stores a photo, and returns its path on the image server. */
export function keep(company: Company, file: File) {
  const path = `/lean/${uploads(company).size + 1}.jpg`
  uploads(company).set(path, file)
  return path
}

/** The image server of lean management. */
export function pictures(company: Company) {
  company.app.get('/jy/img/*', (c) => {
    const path = c.req.path.slice('/jy/img'.length)
    const show = (body: BodyInit, type: string) => new Response(body, { headers: { 'Content-Type': type } })
    const upload = uploads(company).get(path)
    if (upload) return show(upload, 'image/jpeg')
    if (prizes[path]) return show(prizes[path], 'image/svg+xml')
    const sample = samples[path]
    return sample
      ? show(
          Uint8Array.from(atob(sample), (letter) => letter.charCodeAt(0)),
          'image/jpeg',
        )
      : c.notFound()
  })
}
