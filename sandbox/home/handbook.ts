/*
 * Serves an employee handbook as a Word document built in memory, and keeps who signed it and how
 * often it was read. The app asks for the signature state, fetches the document and posts a
 * reading, with or without a signature. The section joins the two records, which last as long as
 * this registration.
 */
import { type Company, refuse } from '../company'
import { bytesOf, zip } from '../zip'

const chapters: [title: string, ...lines: string[]][] = [
  ['第一章 总则', '本手册适用于集团全体员工。', '员工应遵守国家法律和集团的各项制度。'],
  ['第二章 企业简介', '集团设计、制造煤矿综采设备，并为矿山提供维修和技术服务。'],
  ['第三章 员工的权利和义务', '员工有权获得劳动报酬、休息休假和安全保护。', '员工应服从安排，爱护设备，保守商业秘密。'],
]

const schemas = 'http://schemas.openxmlformats.org'
const head = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>'
/**
 * Word counts w:sz in half points, so 24 is 12 pt body text, while the headings at 30 and 40 also
 * turn bold. The text goes into the XML unescaped, so it must not contain & or <.
 */
function paragraph(text: string, size: number) {
  const letters = `<w:rPr>${size > 24 ? '<w:b/>' : ''}<w:sz w:val="${size}"/></w:rPr>`
  return `<w:p><w:r>${letters}<w:t>${text}</w:t></w:r></w:p>`
}

/** A minimal Word document. */
const handbook = () =>
  zip({
    '[Content_Types].xml': bytesOf(
      `${head}<Types xmlns="${schemas}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/word/document.xml" ContentType="application/vnd.openxmlformats-officedocument.wordprocessingml.document.main+xml"/></Types>`,
    ),
    '_rels/.rels': bytesOf(
      `${head}<Relationships xmlns="${schemas}/package/2006/relationships"><Relationship Id="r1" Type="${schemas}/officeDocument/2006/relationships/officeDocument" Target="word/document.xml"/></Relationships>`,
    ),
    'word/document.xml': bytesOf(
      `${head}<w:document xmlns:w="${schemas}/wordprocessingml/2006/main"><w:body>${paragraph('员工手册', 40)}${chapters
        .map(([title, ...lines]) => paragraph(title, 30) + lines.map((line) => paragraph(line, 24)).join(''))
        .join('')}</w:body></w:document>`,
    ),
  })

export function readingLog({ main, section, person, employee, now }: Company) {
  const signatures = new Map<string, string>()
  const readings: { userNo: string; at: Date }[] = []

  main('krvxYdrz/getIsSignature', ({ userNo = '' }) =>
    userNo && userNo === employee() ? { object: { state: String(signatures.has(userNo)) } } : refuse('没有找到该员工'),
  )
  // The photo is optional: without one the reading still counts and an earlier signature stays. A
  // photo that is not a PNG data URL is refused before anything is stored, and a new one replaces
  // the old.
  main('krvxYdrz/insertYdrz', ({ userNo = '', photo }, { method }) => {
    if (method !== 'POST' || !userNo || userNo !== employee()) return refuse('没有找到该员工')
    if (photo && !photo.startsWith('data:image/png;base64,')) return refuse('签名不完整')
    if (photo) signatures.set(userNo, photo)
    readings.push({ userNo, at: now() })
    return {}
  })
  // The second name is for the first version of the home tab.
  for (const name of ['member-book-v2.docx', 'member-book.docx'])
    main(name, () =>
      employee()
        ? new Response(handbook(), {
            headers: { 'Content-Type': 'application/vnd.openxmlformats-officedocument.wordprocessingml.document' },
          })
        : new Response('请先登录', { status: 403 }),
    )

  // Goes through the signatures, so a reader who has not signed is not listed. Quotes are stripped
  // from the photo because one would end the src attribute early.
  section('员工手册', () => {
    const signed = [...signatures].map(
      ([userNo, photo]) =>
        `<p>${person(userNo)?.name}，阅读 ${readings.filter((one) => one.userNo === userNo).length} 次<br>
          <img src="${photo.replace(/"/g, '')}" alt="签名" height="60"></p>`,
    )
    return signed.join('') || '<small>还没有人签名。</small>'
  })
}
