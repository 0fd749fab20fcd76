// Forms on `/sandbox` for what suppliers do outside the app.
import { dayTime } from '@/core/clock'
import type { Company } from '../company'
import { answerForms, type FormAction, formsAt, input, select } from '../main/entry/forms'
import { suppliers } from '../shared/steel'
import { bidder, bidders } from './bidders'
import { materials, procurement } from './plans'
import { openProjects, payDeposit, register, registered, unpaid } from './tasks'

const form = formsAt('/sandbox/supplier')

export function supplierDesk(company: Company) {
  const { section, now } = company

  const actions: Record<string, FormAction> = {
    apply({ settingId, userId }) {
      const project = openProjects(company).find((one) => one.settingId === settingId)
      const own = bidder(userId)
      if (!project || !own || registered(company, project, own)) return
      register(company, project, own)
      return `${own.supplier}已报名“${project.projectName}”，等待 10009 审批`
    },
    deposit({ task, proof }) {
      const own = unpaid(company).find(({ processInstanceId }) => processInstanceId === task)
      if (!own) return
      payDeposit(company, own, proof === '1')
      return `${own.bidder!.supplier}已缴纳保证金，等待 10002 审批`
    },
    registration({ company: name, supplierType, person, phone = '', email = '' }) {
      if (!name || !person || !materials.some(({ id }) => id === supplierType)) return
      const { registrations, nextId } = procurement(company)
      const createTime = dayTime(now())
      registrations.unshift({
        id: nextId(),
        state: 0,
        name: person,
        phone,
        email,
        company: name,
        supplierType: supplierType!,
        createTime,
      })
      return `${name}已注册，等待 10009 审核`
    },
    confirmation({ plan }) {
      const own = procurement(company).plans.find(({ id, state }) => id === plan && !state)
      if (!own) return
      own.state = 1
      return `采购计划 ${own.teamNum} 已确认`
    },
  }
  answerForms(company, 'supplier', '供应商', actions, '没有办成：内容不全，或者已经办过')

  section('供应商', () => {
    const { plans, registrations } = procurement(company)
    const supplierOf = (id: string) => registrations.find((one) => one.id === id)?.company
    const forms = [
      form(
        'apply',
        '报名招标项目',
        select(
          'settingId',
          '招标项目',
          openProjects(company).map(({ settingId, projectName }) => [settingId, projectName]),
        ),
        select(
          'userId',
          '供应商',
          bidders.map(({ userId, supplier }) => [userId, supplier]),
        ),
      ),
      form(
        'deposit',
        '缴纳投标保证金',
        select(
          'task',
          '已通过的报名',
          unpaid(company).map(({ processInstanceId, bidder: own, project }) => [
            processInstanceId,
            `${own!.supplier} ${project.projectName}`,
          ]),
        ),
        select('proof', '凭证', [
          [1, '上传凭证'],
          [0, '没有凭证'],
        ]),
      ),
      form(
        'registration',
        '注册为采购供应商',
        select(
          'company',
          '公司',
          suppliers.map((name) => [name, name]),
        ),
        select(
          'supplierType',
          '物料种类',
          materials.map(({ id, name }) => [id, name]),
        ),
        input('person', '姓名', '钱立群'),
        input('phone', '电话', '13812340002'),
        input('email', '邮箱', 'qian@supplier.example'),
      ),
      form(
        'confirmation',
        '确认采购计划',
        select(
          'plan',
          '采购计划',
          plans
            .filter(({ state }) => !state)
            .map(({ id, teamNum, supplierId }) => [id, `${teamNum} ${supplierOf(supplierId)}`]),
        ),
      ),
    ]
    return `<div id="supplier">${forms.join('')}</div>`
  })
}
