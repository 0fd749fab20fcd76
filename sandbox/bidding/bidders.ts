/*
 * Derives a full bidder profile for each shared supplier and serves the documents that the
 * profiles link to. The user id ties the two together: it begins the name of each uploaded file,
 * and the route reads it back from there to find the owner. Profiles depend only on the position
 * in the supplier list, so they are the same on every start.
 */
import type { Supplier } from '@/areas/bidding/tenders/records'
import type { Company } from '../company'
import { sampleFile } from '../files'
import { safe } from '../main/entry/web-page'
import { suppliers } from '../shared/steel'

/**
 * Indexed by supplier position without wrapping, like the two strings of surnames below, so all
 * three need an entry for each supplier.
 */
const cities = ['济南市', '天津市', '郑州市', '洛阳市', '青岛市', '石家庄市']
const proofs = ['质量管理体系认证.pdf', '安全生产许可证.pdf', '近三年业绩表.pdf']

export type Bidder = Supplier & { userId: string }

/** The suppliers that have registered on the public bidding site. */
export const bidders = suppliers.map((supplier, at): Bidder => {
  // The first supplier gets G201. The route below expects this form, a G followed by digits.
  const userId = `G${201 + at}`
  return {
    userId,
    supplier,
    ssimple: supplier.slice(0, 4),
    corporation: `${'周吴郑冯陈褚'[at]}${['志远', '海平', '建业'][at % 3]}`,
    scale: ['大型企业', '中型企业', '小型企业'][at % 3]!,
    applyType: at % 2 ? '生产商' : '经销商',
    currCode: 'CNY',
    taxNo: `91370100MA3C${100_411 + at * 733}`,
    bankName: `${['泉城商业银行', '渤海之滨银行', '中原发展银行'][at % 3]}第${at + 1}支行`,
    bankNo: `6225880${100_200_301 + at * 90_017}`,
    sType: at < 2 ? '钢材' : '配套件',
    remark: at === 3 ? '上年度供货准时率 98%' : '',
    website: `www.supplier${at + 1}.example`,
    email: `sales@supplier${at + 1}.example`,
    realname: `${'孙李许何吕施'[at]}${['晓东', '佳宁', '文博'][at % 3]}`,
    phone: `139${31_002_100 + at * 40_513}`,
    postcode: `25${String(100 + at * 37).padStart(4, '0')}`,
    address: `${cities[at]}高新区创业路${18 + at * 5}号`,
    buslice: `upload/licence/${userId}.svg`,
    // The last one has no further documents.
    files: proofs.slice(0, at === suppliers.length - 1 ? 0 : 1 + (at % 3)).map((filename, n) => ({
      filename,
      fileurl: `upload/proof/${userId}-${n + 1}.pdf`,
    })),
  }
})
/**
 * Gives undefined for an unknown or absent id.
 */
export const bidder = (userId?: string) => bidders.find((one) => one.userId === userId)

/** A drawn document: a title and lines of text. */
const paper = (title: string, lines: string[]) =>
  new Response(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 480 340" font-family="sans-serif"><rect width="480" height="340" fill="#fdf9ee"/>
<rect x="12" y="12" width="456" height="316" fill="none" stroke="#b8863b" stroke-width="4"/>
<text x="240" y="74" font-size="34" text-anchor="middle" fill="#7a2d1c">${safe(title)}</text>
${lines.map((line, at) => `<text x="44" y="${130 + at * 40}" font-size="20" fill="#333">${safe(line)}</text>`).join('')}</svg>`,
    { headers: { 'Content-Type': 'image/svg+xml' } },
  )

/** The files on the public bidding site. */
export function publicFiles({ app }: Company) {
  app.get('/tqebidweb/upload/:folder/:file', (c) => {
    const { folder, file } = c.req.param()
    // Reads the leading id, so G203-1.pdf belongs to G203, the third supplier. A name without a
    // known id ends in the 404.
    const own = bidder(/^G\d+/.exec(file)?.[0])
    if (!own) return c.text('文件不存在', 404)
    const { supplier, corporation, taxNo, address, bankNo } = own
    if (folder === 'licence')
      return paper('营业执照', [
        `名称：${supplier}`,
        `统一社会信用代码：${taxNo}`,
        `法定代表人：${corporation}`,
        `住所：${address}`,
      ])
    // Any file name that starts with a known id gets a receipt here, with a fixed amount.
    if (folder === 'deposit')
      return paper('电子回单', [`付款人：${supplier}`, `账号：${bankNo}`, '用途：投标保证金', '金额：¥50,000.00'])
    return sampleFile(file, file)
  })
}
