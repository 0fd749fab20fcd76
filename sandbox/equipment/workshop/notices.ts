import dayjs from 'dayjs'
import type { Notice } from '@/areas/equipment/workshop/messages/messages'
import { day } from '@/core/clock'
import { cutPage } from '../../shared/rows'
import type { Company } from '../../company'
import { byId, gone } from '../rules'

const board: [title: string, text: string][] = [
  ['关于开展设备润滑专项检查的通知', '设备部将对各工区的油位、油质和润滑记录逐台检查。'],
  ['周六全厂停电检修', '8:00 至 16:00 配电室检修，请提前备份数控程序并关闭总电源。'],
  ['上月设备完好率通报', '上月设备完好率 96.8%，镗铣工区连续三个月居首。'],
  ['交接班记录填写要求', '换班前后半小时内在设备旁交接，漏填的请于次日补录。'],
  ['桥式起重机年度检验安排', '检验期间焊接工区暂停吊装，请提前安排工件转运。'],
  ['切削液集中更换通知', '废液统一送至回收点，不得倒入地沟。'],
  ['数控机床操作培训报名', '培训为期三天，各工区推荐两人参加。'],
  ['液压系统防漏治理总结', '共处理渗漏点 37 处，请继续在点检中留意管接头。'],
  ['备件领用流程调整', '领用备件时请出示报修单，并交回换下的旧件。'],
  ['压缩空气管网改造', '改造期间气压可能波动，精加工前请确认气压。'],
  ['设备二维码更换通知', '二维码污损、无法扫描的，请报设备部更换。'],
  ['节前设备封存要求', '停机前清扫、涂油，切断电源和气源。'],
  ['优秀点检员评选结果', '本季度共有六名操作工获评优秀点检员。'],
]

export function notices({ main, now }: Company) {
  const all = () =>
    board.map(([title, text], at): Notice => ({
      id: String(at + 1),
      title,
      createTime: `${day(dayjs(now()).subtract(1 + at * 4, 'day'))} 09:30:00`,
      content: `<p>各车间、工区：</p><p>${text}</p><p>如有疑问，请联系<b>设备部</b>。</p>`,
    }))
  main('product/notice/getList', (fields) => ({
    beans: cutPage(all(), fields).map(({ id, title, createTime }) => ({ id, title, createTime })),
  }))
  main('product/notice/getById', ({ id }) => {
    const bean = byId(all(), id)
    return bean ? { bean } : gone
  })
}
