import { sample, setting } from '@/core/settings'

/** The company sets the real limits. These figures are samples, which a deployed build leaves out. */
const many = (figure: string) => sample(figure) || '，数量大'
const some = (figure: string) => sample(figure) || '，数量中等'
const few = (figure: string) => sample(figure) || '，数量少'

const levels = [
  `重大(A):
1.主体结构件:
(1.1)多架焊缝开裂${sample('，3架(含)以上')}
(1.2)母材断裂${sample('1架(含)以上')}
2.同型号立柱、千斤顶:
(2.1)漏液${many('20件(含)以上')}
(2.2)焊缝漏液、故障或硬伤${many('10件(含)以上')}`,
  `严重(B):
1.主体结构件:
(1.1)焊缝开裂${some('1(含)至2架(含)')}
2.同型号立柱、千斤顶:
(2.1)漏液${some('10(含)至19件(含)')}
(2.2)焊缝漏液、故障或硬伤${some('5(含)至9件(含)')}
3.连接件:
(3.1)损坏${some('10件(含)以上')}
4.控制系统、管路件:
(4.1)控制系统漏液${some('20件(含)以上')}
(4.2)胶管、接头损坏${some('30件(含)以上')}
5.其他:
(5.1)设计原因造成干涉
(5.2)异常反馈20天内未解决
(5.3)配件到矿延误，影响生产
(5.4)异常工况下批量损坏`,
  `一般(C):
1.其他结构件:
(1.1)损坏${few('5架(含)以下')}
2.同型号立柱、千斤顶:
(2.1)漏液${few('9件(含)以下')}
(2.2)焊缝漏液、故障或硬伤${few('4件(含)以下')}
3.连接件:
(3.1)损坏${few('9件(含)以下')}
4.控制系统、管路件:
(4.1)控制系统漏液${few('19件(含)以下')}
(4.2)胶管、接头损坏${few('29件(含)以下')}`,
]
const caveat = sample('以下数量为示例。') || '具体数量以公司规定为准。'

/** Explains the problem levels: the company's own text where it is set, else the outline above. */
export const levelGuide = setting('VITE_LEVEL_GUIDE') || `${caveat}\n${levels.join(`\n${'-'.repeat(41)}\n`)}`
