import { main } from '@/core/backends'
import { alert } from '@/phone/dialogs'
import { type Choices, useChoices } from '@/ui/fields/choices'
import { useForm } from '@/ui/fields/form'

const quietly = (failure: string) => ({ waiting: false, failure: () => alert(failure) })

export const useFactories = () =>
  useChoices(() => main.read('aqhb/getAllFactory', {}, { failure: () => alert('查询部门失败!') }), 'ID', 'WORK_DESC')
export const useTypes = (failure: string) =>
  useChoices(() => main.read('aqhb/getIllegalType', {}, quietly(failure)), 'id', 'name')
export const useLevels = (failure = '查询问题级别失败!') =>
  useChoices(() => main.read('aqhb/getIllegalLevel', {}, quietly(failure)), 'id', 'name')
const usePunishments = () =>
  useChoices(() => main.read('aqhb/getPunishLevelt', {}, quietly('查询处罚标准失败!')), 'id', 'name')

/** The people of a factory; `none` is the message if there are none. */
export function usePeople(factory: () => string | undefined, none: string, waiting: string | false = false) {
  return useChoices(
    async (factoryId) => {
      const failure = () => alert('查询人员失败!')
      const reply = await main.read('aqhb/getPersonByFactory', { factoryId }, { waiting, failure })
      if (reply.ok && !reply.beans?.length) void alert(none)
      return reply
    },
    'EID',
    'NAME',
    factory,
  )
}

const choice = <N extends string>(name: N, label: string, choices: Choices, what = label) => ({
  name,
  label,
  choices,
  missing: `未选择${what}`,
  props: { none: '请选择' },
})
/** The form for a punishment. */
export const usePunishmentForm = (people: Choices, levels = useLevels()) =>
  useForm([
    choice('illegalPersonId', '问题相关人员', people),
    choice('illegalLevelId', '问题级别', levels),
    choice('punishLevelId', '处罚标准', usePunishments()),
  ])
/** The form to change it after an appeal. */
export const useChangedPunishmentForm = () =>
  useForm([
    choice('illegalLevelId', '修改问题级别', useLevels(), '问题级别'),
    choice('punishLevelId', '修改处罚标准', usePunishments(), '处罚标准'),
  ])
