import { setting } from '@/core/settings'

/** The clauses of the printed contract, each with its heading; `VITE_CLAUSE_1` to `VITE_CLAUSE_10` set their texts. */
export const clauses = [
  ['一、质量要求及技术标准：', '按现行国家标准执行，以生产厂家出具的质量证明书为准。'],
  ['二、甲方对质量负贵的条件及期限：', '质量异议以生产厂家的认定为准，甲方负责协调处理。'],
  ['三、交（提）货方式、地点：', '乙方自提，提货地点为甲方钢板库、型材库。'],
  ['四、运输方式、到达站和费用负担：', '乙方自行安排运输，运费由乙方承担。'],
  ['五、检验标淮、方式、地点及期限：', '按第一条标准验收，如有异议，应在收货后七日内书面提出。'],
  ['六、结算方式：', '电汇或银行承兑汇票，款到发货，甲方按实际发货数量开具增值税专用发票。'],
  ['七、本合同解除的条件：', '货款两清后本合同终止；乙方逾期未付款的，本合同自动解除。'],
  ['八、违约责任：', '违约方依法赔偿对方因此受到的损失。'],
  ['九、合同争议的解决方式：', '协商解决，协商不成的，向甲方所在地人民法院起诉。本合同一式两份，双方盖章后生效。'],
  ['十、其它约定事项：', '因不可抗力不能履行的，双方互不承担责任；合同变更须经双方书面确认。'],
].map(([heading, text], at) => ({
  heading: heading!,
  text: heading + setting(`VITE_CLAUSE_${at + 1}`, text),
  /** The request field of a clause that the salesperson can edit. */
  field: [3, 4, 6].includes(at + 1) ? `contents${at + 1}` : undefined,
}))
