import { expect, test, vi } from 'vitest'
import * as helpers from '@/core/helpers'

type Name = keyof typeof helpers
/** Each line: helper, arguments, result. */
const cases: [Name, unknown[], unknown][] = [
  ['if_eq', [1, '1'], true],
  ['if_eq', [0, ''], true],
  ['if_eq', ['0', ''], false],
  ['if_eq', [null, undefined], true],
  ['if_eq', [null, 0], false],
  ['if_eq', [' 1.0 ', 1], true],
  ['if_eq', ['1 台', 1], false],
  ['ne', [1, '1'], true],
  ['isHaveDate', [0], true],
  ['isHaveDate', ['0'], false],
  ['isHavePhoto', [null], false],
  ['isRead', ['0'], true],
  ['isReveive', [5, ''], false],
  ['isReveive', [5, '5'], true],
  ['isReveive', [null, null], true],
  ['lt', ['10', '9'], true],
  ['lt', ['10', 9], false],
  ['lt', [null, 1], true],
  ['gt', [undefined, 1], false],
  ['unless_gt', [undefined, 1], true],
  ['checkButLength', [[]], false],
  ['checkButLength', [undefined], true],
  ['add', ['1', 2], '12'],
  ['add', [1, 2], 3],
  ['round', [-2.5], -2],
  ['round', [2.5], 3],
  ['toIndex', ['4'], 5],
  ['subtracts', [10, '2.5', undefined], 7.5],
  ['dqzhye', ['100', 50.005, null], '49.99'],
  ['percent', [null], '0.00'],
  ['percent', [undefined], '-'],
  ['percent', [0.5], '0.01'],
  ['percent', [-0.5], '-0.01'],
  ['percentFiexd', [0.12345], '12.35'],
  ['percentFiexd', [1], '100.00'],
  ['percentFiexd', [1.5], '100'],
  ['percentFiexd', [undefined], '-'],
  ['jSBfb', [150, 100], '50.00%'],
  ['jSBfb', [150, 0.5], '0%'],
  ['jSBfb', ['2.5吨', '2吨'], '25.00%'],
  ['jSBfb', [undefined, 2], '-'],
  ['randomColor', [4], '#e69b02'],
  ['randomColor', [5], '#35b87f'],
  ['concatDept', ['', '机加工', null, '三班'], ' 机加工 三班'],
  ['isXXX', [null, '财务部'], '财务部'],
  ['adaptDeptName', ['机加工车间', '刘大伟'], '<div class="text-four">机加<br>工车</div>'],
  ['adaptDeptName', ['<b>', '刘大伟'], '&#60;b&#62;'],
  ['repairTime', [3, '2026-03-01 08:00:00', '2026-03-01 09:30:00', '2026-03-02 08:00:00'], '1.50小时'],
  ['repairTime', [2, '2026-03-01 08:00:00', null, '2026-03-02 08:00:00'], '24.00小时'],
  ['repairTime', [3, '2026-03-01 08:00:00', null, ''], ''],
  ['i2c', ['单选题', 2], 'C'],
  ['messageId', ['甲班,周海燕,1'], '甲班 , 周海燕 , 未交班'],
  ['shrink', ['掘进机截割部', 3], '掘进机..'],
  ['contractType', [2], '生效'],
  ['contractType', ['2'], '生效'],
  ['contractType', [''], ''],
  ['stockType', ['X'], '/'],
  ['highriskType', [undefined], '吊装作业'],
  ['isAgree', ['Y', null], '审批意见:'],
  ['isAgree', ['X', '好'], ''],
  ['auditStatus', [2, 0], '已审批'],
  ['auditStatus', [0, '1'], '审批中'],
  ['auditStatus', [0, 0], '未审批'],
  ['num2Str', ['inspectionStatus', undefined], '未处理'],
  ['num2Str', ['mainStatus', 4], '待下一级确认'],
  ['num2Str', ['equipmentStatus', ''], '开机'],
  ['num2Str', ['checkAlway', '2,7,0'], ' 触  看 '],
  ['num2Str', ['checkAlway', 1], '听'],
  ['num2Str', ['toString', 1], ''],
  ['showProjectType', [10], '公开招标'],
  ['showProjectType', [18], ''],
]

test.each(cases)('%s of %j is %j', (name, values, result) => {
  expect((helpers[name] as (...values: unknown[]) => unknown)(...values)).toBe(result)
})

test('a message of today shows its time, an older one its day', () => {
  vi.setSystemTime('2026-03-02T00:30')
  expect(helpers.messageDateSub('2026-03-02 07:45:10')).toBe('07:45')
  expect(helpers.messageDateSub('2026-03-01 23:59:59')).toBe('2026-03-01')
  expect(helpers.messageDateSub(null)).toBe('')
})
