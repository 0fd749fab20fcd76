/*
 * Hands out record numbers, stores topic reports and proposals under them, and lets them be read,
 * listed and deleted. A page draws a number first and then saves under it; `save` accepts a new
 * record only if the same employee drew its number. All handlers work on the list in
 * `improvements(company).records`, while the members of a record are kept apart in a map by its
 * number.
 */
import { day } from '@/core/clock'
import { cutPage } from '../shared/rows'
import { type Call, type Company, refuse, type Row } from '../company'
import { type Improvement, improvements, leanTypes, newReviews, stateOf, typeName } from '../shared/improvements'
import { keep } from './pictures'
import { draw, isMine, wrongMembers } from './rules'
import { hasReviews, nameOf, placeOf } from './staff'

/**
 * Each of these texts must hold more than spaces, for a draft as well as for a submission.
 */
const required = {
  topic: ['leader', 'sender', 'foundDate', 'problemNote', 'stepNote', 'reasonNote', 'foreverNote', 'effectNote'],
  proposal: ['beforeNote', 'afterNote'],
}
const optional = ['dataOut', 'improveExtend', 'standardMaker', 'standardAudit', 'standardTeach']

/** Reports on topics, and proposals: they are submitted, or kept as drafts. */
export function submissions(company: Company) {
  const { main, actor, employee, now, person } = company
  const all = () => improvements(company).records
  const find = (id?: string) => all().find((one) => one.id === id)

  // Drawing a number stores no record yet. `flow` tells the page whether the employee's department
  // has reviews, the same test that `save` repeats on submission.
  const drawing = (kind: 'KT' | 'GX') => () => ({
    object: { id: draw(company, kind) },
    bean: { flow: hasReviews(actor()) ? 1 : 0 },
  })
  main('leanketi/getSequencesReportedID', drawing('KT'))
  main('leanhead/getSequencesID', drawing('GX'))

  // Creating and updating share this code: whether the number is already in the list decides, not
  // the action that was called.
  const save = (kind: 'topic' | 'proposal') => (fields: Row, call: Call) => {
    const { id, auditId, genEmp } = fields
    const before = find(id)
    // The number names the record: saved again, it is changed.
    if (!actor() || genEmp !== employee() || (before ? before.genEmp !== genEmp : !isMine(company, id)))
      return refuse('单据编号不正确，请重新打开页面')
    // One dated review is enough to lock the record; until then a submitted record can still be
    // changed by its author.
    if (before?.reviews.some(({ date }) => date)) return refuse('该单据已经审批，不能修改')
    // Topics send `projectName` and `taskId`, proposals `motionName` and `typeId`; whichever is
    // present is used.
    const name = fields.projectName ?? fields.motionName
    const typeId = fields.taskId ?? fields.typeId
    const names = kind === 'topic' ? [...required.topic, ...optional] : required.proposal
    if (!name?.trim() || !leanTypes[kind][typeId] || required[kind].some((field) => !fields[field]?.trim()))
      return refuse('请填写完整')
    // The value '0' submits, and anything else keeps a draft. The weights of a proposal's members
    // may miss 1 by about 0.05, so three members with 0.33 each, 0.99 together, pass.
    if (auditId === '0') {
      if (!hasReviews(actor())) return refuse('该工区没有定义扩展审批，不能生成审批流程')
      // A report gets its members later, from its topic.
      const wrong = kind === 'proposal' && wrongMembers(company, id)
      if (wrong) return refuse(wrong)
    }
    // A newly uploaded file replaces the photo of its slot; without one, the earlier photo stays.
    // Slot 1 is index 0 of `photos`.
    const photos = [1, 2].map((slot) => {
      const file = call.parts[`uploadkey_${slot}`]
      return file ? keep(company, file) : before?.photos[slot - 1]
    })
    // Both photos are needed, even for a draft. The page gets 0 instead of a refusal, and the
    // record stays as it was.
    if (!photos.every(Boolean)) return { object: 0 }
    // The date is renewed at each save. A draft has an empty list of reviews, so saving a
    // submitted record as a draft also takes its reviews away.
    const saved: Improvement = {
      id,
      name,
      typeId,
      genEmp,
      genDate: day(now()),
      texts: Object.fromEntries(names.map((field) => [field, fields[field] ?? ''])),
      photos: photos as [string, string],
      reviews: auditId === '0' ? newReviews() : [],
    }
    // Assigning into the existing object keeps its place in the list and any references to it; a
    // new record goes to the front.
    if (before) Object.assign(before, saved)
    else all().unshift(saved)
    return { object: 1 }
  }
  main('leanketi/saveKetirReport', save('topic'))
  main('leanketi/updateleanProject', save('topic'))
  main('leanhead/saveProposal', save('proposal'))
  main('leanhead/updateleanHead', save('proposal'))

  /** A draft can only be read by its author. */
  function read(id: string | undefined, shown: (one: Improvement) => Row) {
    const found = find(id)
    // An unknown number and another employee's draft get the same answer.
    if (!found || (stateOf(found) === 'draft' && found.genEmp !== employee())) return refuse('没有找到该单据')
    const { deptNo, workId } = placeOf(person(found.genEmp)!)
    const [beforeImprove, afterImprove] = found.photos
    return { object: { id, deptNo, workId, beforeImprove, afterImprove, ...shown(found) } }
  }
  main('leanhead/getById', ({ id }) => read(id, ({ name, typeId, texts }) => ({ motionName: name, typeId, ...texts })))
  main('leanketi/getById', ({ id }) =>
    read(id, (one) => {
      // Field names are rewritten, so `problemNote` leaves as `PROBLEM_NOTE`. `FOUND_DATE` has to
      // come after the spread, because it replaces the plain date with one that carries a time.
      const { texts } = one
      const named = (field: string) => nameOf(company, texts[field])
      // A draft has no first review, so the `FIRST_` fields are then undefined.
      const effect = one.reviews[0]?.effect
      return {
        projectName: one.name,
        taskId: one.typeId,
        TASKNAME: typeName(one),
        // `foundDate` is returned as `FOUND_DATE`.
        ...Object.fromEntries(
          Object.entries(texts).map(([field, text]) => [field.replace(/[A-Z]/g, '_$&').toUpperCase(), text]),
        ),
        FOUND_DATE: `${texts.foundDate} 00:00:00`,
        LEADNAME: named('leader'),
        SENDNAME: named('sender'),
        MAKERNAME: named('standardMaker'),
        AUDITNAME: named('standardAudit'),
        TEACHNAME: named('standardTeach'),
        FIRST_DATE: effect?.date,
        FIRST_NOTE: effect?.note,
        FIRST_CONCLUSION: effect?.conclusion,
        FIRST_CONFIRM: effect?.confirmedBy,
      }
    }),
  )

  const myDrafts = () => all().filter((one) => stateOf(one) === 'draft' && one.genEmp === employee())
  main('myDraft/getList', ({ motionName = '', ...fields }) => ({
    beans: cutPage(
      myDrafts().filter(({ name }) => name.includes(motionName)),
      fields,
    ).map((one) => ({ id: one.id, motionName: one.name, genDate: one.genDate, type: typeName(one) })),
  }))
  // Searching in `myDrafts` means that submitted records and drafts of others cannot be deleted
  // here. The members go too, since they are stored outside the record.
  const remove = ({ id }: Row) => {
    const draft = myDrafts().find((one) => one.id === id)
    if (!draft) return refuse('该草稿已经删除或提交')
    all().splice(all().indexOf(draft), 1)
    improvements(company).members.delete(draft.id)
    return {}
  }
  main('leanhead/deleteleanHead', remove)
  main('leanketi/deleteleanProject', remove)
}
