/** A portrait, as a PNG in base64. */
export const portrait =
  'iVBORw0KGgoAAAANSUhEUgAAAEAAAABABAMAAABYR2ztAAAAGFBMVEW50+a50+Tww6DIysfwuBTbqU5jdYk5UGvtsO1jAAABQUlEQVR42u2UsU7DMBCG75xGYilxRJoRdUBIbJUQERJLyxOYnYEq71uFhQ2UkY0wMjRlcOI7t+cqLYz1Yvv8+T/77DuAUzs1aujNLh6/AD/eg8BdAgAA7aohm2Lrk6Sz3TJjxIb3Tvb8U1JI2VlEF3Nm1QIQsZNtJIAfF2aCecOBRt4nNXfN0Zyb1WU9VEEd8Fhq6oZtPVzhEIB508cptDSsRYBeCBvxw8DPWY8Gvtx3P0gC11x3PrAKxeHVduNgoNa2q46NJGBh+xLkvMifb95sgj1cV4JCsaRA5eUuUCy4cFZuA/nCP1u29AF8ouQa2UzWHhDbaQYAYLXQcAA7QTSOhZwDvRHiWWT6q7wAOaTMv5pslQOrYCia9B1jApiVR147IJbfyQx/zVReSx0w3bNZ+QVnt3b8U/LqPbXj7y5+AfKfJ5I+we5nAAAAAElFTkSuQmCC'

function pdf(text: string) {
  const content = `BT /F1 24 Tf 72 720 Td (${text.replace(/[^\w .-]/g, '')}) Tj ET`
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ]
  let file = '%PDF-1.4\n'
  const places = objects.map((object, at) => {
    const place = file.length
    file += `${at + 1} 0 obj\n${object}\nendobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const end = `xref\n0 6\n0000000000 65535 f \n${places.join('')}trailer\n<< /Size 6 /Root 1 0 R >>`
  return `${file}${end}\nstartxref\n${file.length}\n%%EOF`
}

/** A sample file: a picture if the name ends like one, else a PDF with a line of text. */
export function sampleFile(name: string, text = 'Document') {
  if (/\.(png|jpe?g)$/i.test(name))
    return new Response(
      Uint8Array.from(atob(portrait), (c) => c.charCodeAt(0)),
      { headers: { 'Content-Type': 'image/png' } },
    )
  return new Response(pdf(text), { headers: { 'Content-Type': 'application/pdf' } })
}

/** A record's attachments by name; undefined stands for a sample file. */
export type StoredFiles = Map<string, File | undefined>

export const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)
const quoted = (text: string) => `'${escaped(text.replace(/['\\]/g, '\\$&'))}'`
/**
 * Attachments as the servers send them: HTML with a link and a delete button. `action` has to answer with `storedFile`.
 */
export const attachmentRows = (files: StoredFiles, id: string, action: string) =>
  [...files.keys()].map((name) => {
    const address = `/tqeweb/${action}&fileName=${name}`
    const link = `<a href="javascript:void(0)" onclick="downFile(${quoted(address)},${quoted(name)})">${escaped(name)}</a>`
    return { field: `${link}<span class="deleteSpan" onclick="deleteFile('${id}',${quoted(name)},this)">删除</span>` }
  })

/** The response for a download; the file name is encoded twice. */
export function storedFile(files: StoredFiles | undefined, fileName = '') {
  const name = decodeURIComponent(fileName)
  if (!files?.has(name)) return new Response('附件不存在', { status: 404 })
  const file = files.get(name)
  return file ? new Response(file, { headers: { 'Content-Type': 'application/octet-stream' } }) : sampleFile(name)
}
