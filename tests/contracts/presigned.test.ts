import { expect, test } from 'vitest'
import type { Presigned } from '@/areas/contracts/presigned/presigned'
import { day } from '@/core/clock'
import { net, screen } from '../app'
import {
  agree,
  ask,
  attach,
  button,
  choose,
  field,
  openPage,
  row,
  savedFiles,
  sent,
  shows,
  tick,
  titled,
  toasted,
} from '../hands'

test('a pre-signed contract is entered with attachments, edited and handed in', async () => {
  await openPage({ page: 'service/saleContract' })
  const saved = savedFiles()
  const name = '东岭框架协议'
  await button('添加').click()
  await field('合同名称').fill(name)
  await field('合同金额').fill('88000')
  await attach('正文.pdf')
  await attach("R&D's 附录.pdf")
  let uploads = 0
  net.answer = ({ url }) =>
    url.includes('doUpload') && ++uploads === 2 ? new Response('', { status: 500 }) : undefined
  await button('提交').click()
  await shows('未上传')
  await button('提交').click()
  await expect.element(row(name)).toHaveTextContent('未审批')
  expect(uploads).toBe(3)
  expect(sent('insertkrVxSaleContractInfo')).toMatchObject([{ contractCreateuser: '10001', contractDate: day() }])

  await tick(name)
  await button('编辑').click()
  await expect.element(field('合同金额')).toHaveValue('88000')
  await button("R&D's 附录.pdf").click()
  await expect.poll(saved).toEqual(["R&D's 附录.pdf"])
  await button('删除').last().click()
  await agree('确定删除该附件吗？')
  await expect.element(button("R&D's 附录.pdf")).not.toBeInTheDocument()
  await field('合同金额').fill('99000')
  await button('提交').click()
  await expect.element(row(name)).toHaveTextContent('99000')

  await tick(name)
  await button('发起审核').click()
  await agree('发起合同信息审核')
  await expect.element(row(name)).toHaveTextContent('审批中')
  await tick(name)
  await button('删除').click()
  await toasted('该合同信息已经在审批中，不能删除')
})

test('an approved pre-signed contract is changed by a new one, which can be deleted', async () => {
  const company = await openPage({ page: 'service/saleContract' })
  const { beans } = await ask(company, '10001', 'salecontract/getListAndApprove')
  const { saleinfoId: id, contractName: name, contractAmount } = beans[0] as Required<Presigned>
  await tick(name)
  await button('编辑').click()
  await toasted('该合同信息已审核完成')
  await button('查看').click()
  await shows('合同草案.pdf')
  await shows('审批意见:同意')
  await expect.element(button('删除')).not.toBeInTheDocument()
  await button('返回').click()

  await button('变更').click()
  await titled('预签合同变更')
  await button('提交').click()
  await toasted('请选择一条信息')
  await choose('原合同', new RegExp(name))
  await expect.element(field('合同金额')).toHaveValue(contractAmount)
  await expect.element(button('删除')).not.toBeInTheDocument()
  await field('合同名称').fill('东岭补充协议')
  await button('提交').click()
  await expect.element(row('东岭补充协议')).toHaveTextContent('未审批')
  expect(sent('changekrVxSaleContractInfo')).toMatchObject([{ parentContract: id }])

  await tick('东岭补充协议')
  await button('删除').click()
  await agree('删除合同信息')
  await toasted('删除成功')
  await expect.element(row('东岭补充协议')).not.toBeInTheDocument()
  expect((await ask(company, '10001', 'salecontract/getById', { id })).bean).toMatchObject({ contractName: name })
})

test('every contract of the month can be reached, on its first day too', async () => {
  await openPage({ page: 'service/saleContract', now: '2026-03-01 08:00' })
  await expect.element(screen().getByText('13条')).toBeVisible()
  expect(sent('getList').map(({ pageNumber }) => pageNumber)).toEqual(['1', '2'])
})
