import dayjs from 'dayjs'
import type { Conference, State, Violation as Shown } from '@/areas/safety/violations/records'
import { photos } from '../../shared/photos'

/** The names of the states. */
export const states = ['已曝光', '曝光已取消', '未处理', '已处罚', '已整改', '申诉中', '申诉已处理']

export const factories = [
  { ID: '11', WORK_DESC: '液压支架厂区', people: ['10005', '10007', '10004'] },
  { ID: '12', WORK_DESC: '刮板机厂区', people: ['10005', '10008'] },
  { ID: '13', WORK_DESC: '电控厂区', people: ['10002', '10009'] },
  { ID: '14', WORK_DESC: '北区备件库', people: [] },
]
export const types = [
  { id: '1', name: '安全隐患' },
  { id: '2', name: '环境污染' },
  { id: '3', name: '违章操作' },
  { id: '4', name: '现场管理' },
]
export const levels = [
  { id: '1', name: '一般' },
  { id: '2', name: '较大' },
  { id: '3', name: '重大' },
]
export const punishments = [
  { id: '1', name: '通报批评' },
  { id: '2', name: '罚款100元' },
  { id: '3', name: '罚款300元' },
  { id: '4', name: '罚款500元并停岗培训' },
]

/** A violation as the server stores it, with ids; the app also gets their names. */
export interface Violation extends Shown {
  factoryId: string
  illegalTypeId: string
  illegalPersonId?: string
  illegalLevelId?: string
  punishLevelId?: string
  exposurePersonId?: string
}

const { oil, cabinet, passage, clean } = photos
const found: [state: State, factory: string, device: string, type: string, text: string, photo: string][] = [
  [0, '11', 'ZJ-0421', '1', '立柱试验台油管接头渗油，地面有大片油污，行走易滑倒', oil],
  [0, '12', 'GB-1108', '4', '中部槽堆放占用安全通道，安全出口被纸箱挡住', passage],
  [0, '13', 'DK-0077', '1', '配电柜门未关，线缆裸露，旁边有人作业', `${cabinet},${passage}`],
  [0, '11', 'ZJ-0388', '3', '操作镗床时未戴防护眼镜', oil],
  [0, '11', 'HJ-0215', '2', '焊接工位除尘器未开启，烟尘外溢', cabinet],
  [0, '12', 'GB-1093', '1', '链轮组装区行车吊钩防脱装置损坏', passage],
  [0, '13', 'DK-0102', '4', '工具使用后未归位，线头散落在通道上', cabinet],
  [0, '11', 'ZJ-0433', '2', '废乳化液桶没有盖，标签缺失', oil],
  [0, '12', 'GB-1120', '3', '叉车转弯未鸣笛，速度过快', passage],
  [0, '11', 'DD-0019', '1', '电镀车间洗眼器无水', cabinet],
  [0, '13', 'DK-0064', '1', '老化试验间灭火器压力不足', cabinet],
  [0, '12', 'GB-1077', '4', '料架超高码放，底层托盘开裂', passage],
  [1, '12', 'GB-1054', '4', '照明灯不亮', passage],
  [2, '11', 'ZJ-0407', '1', '数控车床防护门联锁失效，开门时主轴仍转动', oil],
  [2, '13', 'DK-0091', '1', '临时电源线跨越通道，没有护线板', cabinet],
  [2, '12', 'GB-1131', '2', '切削液滴漏到雨水井旁', oil],
  [3, '11', 'ZJ-0395', '1', '液压泵站漏油三天无人处理', oil],
  [3, '12', 'GB-1086', '4', '消防栓前堆放木箱', passage],
  [3, '13', 'DK-0058', '3', '带电检修未挂警示牌', cabinet],
  [4, '11', 'ZJ-0376', '1', '车床下方积油', oil],
  [4, '12', 'GB-1061', '4', '安全出口被备件箱堵塞', passage],
  [5, '11', 'ZJ-0412', '2', '废油桶放在防渗区以外', oil],
  [5, '13', 'DK-0049', '1', '控制柜接地线松脱', cabinet],
  [6, '12', 'GB-1042', '4', '通道划线被货物覆盖', passage],
  [6, '11', 'ZJ-0369', '1', '设备漏油污染地面', oil],
]

/** Violations of the last weeks, in all states. */
export function violations(now: Date): Violation[] {
  return found.map(([state, factoryId, deviceId, illegalTypeId, illegalDescribe, temppic], at) => {
    const after = (days: number) =>
      dayjs(now)
        .subtract(at + 4, 'day')
        .add(days, 'day')
        .subtract(at * 17, 'minute')
        .format('YYYY-MM-DD HH:mm:ss')
    const record: Violation = {
      id: 1000 + found.length - at,
      state,
      factoryId,
      deviceId,
      illegalTypeId,
      illegalDescribe,
      temppic,
      exposurePersonId: '10005',
      exposureTime: after(0),
    }
    if (state >= 2) record.judgeIllegalTime = after(1)
    if (state >= 3) {
      record.illegalPersonId = factories.find((one) => one.ID === factoryId)!.people[0]
      record.illegalLevelId = '1'
      record.punishLevelId = '2'
      record.judgePunishTime = after(2)
    }
    if (state === 4) {
      record.changeDescribe = '已清理现场并更换损坏的部件，班组每日点检。'
      record.changePicStr = clean
      record.confirmChangeTime = after(3)
    }
    if (state >= 5) {
      record.appealReason = '现场当天正在施工，已设围挡，恢复后即清理。'
      record.appealPicStr = clean
      record.appealTime = after(3)
    }
    if (state === 6) {
      record.appealResult = at % 2
      record.appealDealTime = after(4)
    }
    return record
  })
}

const topics = ['一季度安全生产大会', '环保专项整治动员会', '防汛工作会议', '吊装作业专题会', '消防演练总结会']
/** The safety conferences, the newest first. */
export const conferences = (now: Date) =>
  Array.from({ length: 14 }, (_, at): Conference => {
    const time = dayjs(now).subtract(at * 12 + 2, 'day')
    return {
      id: 300 - at,
      title: at % 5 ? `${time.format('M月')}${topics[at % 5]}` : `集团公司${time.format('YYYY年')}${topics[0]}通知`,
      createTime: time.format('YYYY-MM-DD 09:00:00'),
      convention: `<p>各单位：</p><p>定于 <b>${time.add(3, 'day').format('M月D日')}上午9:00</b> 在办公楼三楼会议室召开会议，请安全负责人准时参加。</p>
<table border="1"><tr><th>议程</th><th>汇报人</th></tr><tr><td>上月隐患整改情况</td><td>孙立新</td></tr><tr><td>下月重点工作</td><td>王志强</td></tr></table>
<p>参会人员请提前<font color="#c8372d">十分钟</font>签到。</p>`,
    }
  })
