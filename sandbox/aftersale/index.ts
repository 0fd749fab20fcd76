import type { Company } from '../company'
import { afterSale } from './cases'

export default (company: Company) => {
  company.app.get('/uploadfile/:name{sh-.+}', (c) => {
    const picture = afterSale(company).pictures.get(c.req.param('name'))
    if (!picture) return c.notFound()
    const bytes = typeof picture === 'string' ? Uint8Array.from(atob(picture), (sign) => sign.charCodeAt(0)) : picture
    // Whatever was uploaded is served as a picture, never as a page.
    return new Response(bytes, { headers: { 'Content-Type': 'image/jpeg', 'X-Content-Type-Options': 'nosniff' } })
  })
}
