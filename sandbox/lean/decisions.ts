/*
 * Lets the employee whose review is due agree to or reject an improvement, and lists what waits
 * for him and what he has decided. The four decision calls go through agree or reject into decide,
 * which checks that the review is his before it writes the outcome. Throughout, a date in a review
 * marks it as decided. The lists and score calls read the records anew each time, and the returned
 * function counts open reviews.
 */
import { day } from '@/core/clock'
import { cutPage } from '../shared/rows'
import { type Company, refuse, type Row } from '../company'
import {
  awardOf,
  dueReview,
  type Improvement,
  improvements,
  points,
  type Review,
  type Scores,
  scored,
  totalOf,
} from '../shared/improvements'
import { within, wrongMembers } from './rules'
import { nameOf } from './staff'

/** The meaning of an item's points, by their number of steps. */
const grades: Record<number, string[]> = {
  3: ['无明显效果', '有效果', '效果显著'],
  4: ['无效果', '略有效果', '有效果', '效果显著'],
  5: ['无效果', '略有效果', '有效果', '效果明显', '效果显著'],
}

/** The reviews of reports and proposals. Returns how many an employee has to review. */
export function decisions(company: Company) {
  const { main, employee, now } = company
  const all = () => improvements(company).records
  const find = (id?: string) => all().find((one) => one.id === id)
  const waiting = (empNo: string) => all().filter((one) => dueReview(one)?.empNo === empNo)
  const row = (one: Improvement, audit: number, date = one.genDate, auditState = '') => ({
    id: one.id,
    motionName: one.name,
    empNo: one.genEmp,
    empName: nameOf(company, one.genEmp),
    genDate: date,
    audit,
    auditState,
  })

  main('myBacklog/getList', ({ motionName = '', ...fields }) => ({
    beans: cutPage(
      waiting(employee()).filter(({ name }) => name.includes(motionName)),
      fields,
    ).map((one) => row(one, 0)),
  }))
  main('myBacklog/alreadyAudit', ({ parm, parm1, ...fields }) => {
    // Spreading a missing review adds nothing, so improvements he does not review have no date and
    // drop out together with undecided ones. The dates are compared as text, the newest first.
    const decided = all()
      .map((one) => ({ one, ...one.reviews.find(({ empNo }) => empNo === employee()) }))
      .filter(({ date }) => date && within(date, parm, parm1))
      .sort((a, b) => (a.date! < b.date! ? 1 : -1))
    return {
      beans: cutPage(decided, fields).map(({ one, date, state }) =>
        row(one, 1, date, state === 'refused' ? '驳回' : '同意'),
      ),
    }
  })

  main('myBacklog/getLevel', ({ id, audit }) => {
    const one = find(id)
    // With audit 1 the level is that of his decided review, otherwise that of the one now due.
    // dueFor is declared further down, which works because this callback runs after the setup.
    const review = audit === '1' ? one?.reviews.find(({ empNo, date }) => date && empNo === employee()) : dueFor(one)
    return { object: review ? { level: review.level } : {} }
  })
  const dueFor = (one?: Improvement) => {
    const review = one && dueReview(one)
    return review?.empNo === employee() ? review : undefined
  }

  main('leanketi/getScore', ({ id, level }) => {
    const review = find(id)?.reviews.find((one) => String(one.level) === level)
    // A review without a date has no result yet. One that was decided without scores still answers
    // with its note, and the total and medals stay undefined.
    if (!review?.date) return refuse('没有找到评分')
    const total = review.scores && totalOf(review.scores)
    return {
      object: {
        ...Object.fromEntries(scored.map((item) => [item.toUpperCase(), review.scores?.[item]])),
        score: total,
        GOLDMEDAL: total === undefined ? undefined : awardOf(total).medals,
        AUDIT_NOTE: review.note,
      },
    }
  })
  main('myBacklog/queryScoreList', ({ classId, selectId }) => {
    // selectId counts from 1, so 1 means scored[0]. A value that is not a number finds no item and
    // is refused below, as is an id that does not match the item.
    const item = scored[Number(selectId) - 1]
    if (!item || item !== classId) return refuse('评分项目不正确')
    // The note is picked by position, so grades needs an entry for each length that occurs in
    // points: an item with three steps gives its second score the note 有效果.
    return {
      beans: points[item].map((score, at) => ({ score: String(score), note: grades[points[item].length]![at] })),
    }
  })
  main('myBacklog/queryMedal', ({ score }) => ({ object: { MEDAL: awardOf(Number(score)).medals } }))

  /** The scores that were sent, if they are valid. Total and medals are calculated from them. */
  function scoresOf(fields: Row) {
    // An empty field becomes NaN, not 0 as Number('') would give, so an item left out is not taken
    // for a score of zero.
    const scores = Object.fromEntries(scored.map((item) => [item, fields[item] ? Number(fields[item]) : NaN])) as Scores
    return scored.every((item) => points[item].includes(scores[item])) ? scores : undefined
  }
  const notMine = refuse('该单据不需要您审批')
  // Checks that the review is due for this employee, that the id contains the kind, and that a
  // level, if sent, is the due one, so a form opened for an earlier level is refused. The outcome
  // is asked for before anything changes, and undefined means the form is incomplete.
  function decide(kind: 'KT' | 'GX', fields: Row, outcome: (review: Review) => Partial<Review> | undefined) {
    const one = find(fields.id)
    const review = dueFor(one)
    if (!review || !one!.id.includes(kind) || fields.empNo !== employee()) return notMine
    if (fields.level !== undefined && fields.level !== String(review.level)) return notMine
    const decided = outcome(review)
    if (!decided) return refuse('请填写完整')
    // Changes the object that dueReview returned, so that must be the record's own review and not
    // a copy. The date set here is what moves it into the decided list.
    Object.assign(review, { date: day(now()), note: fields.auditNote ?? '' }, decided)
    return {}
  }
  const agree = (kind: 'KT' | 'GX') => (fields: Row) => {
    // The medals are shared among the members.
    if (dueFor(find(fields.id)) && wrongMembers(company, fields.id)) return refuse('参与人员不完整，请驳回后重新上报')
    return decide(kind, fields, ({ level }) => {
      // Level 10 of a KT takes a confirmed effect instead of scores, and all four fields must be
      // filled. Every other review needs a valid score for each item.
      if (kind === 'KT' && level === 10) {
        const { firstDate: date, firstNote: note, firstConclusion: conclusion, firstConfirm: confirmedBy } = fields
        return date && note && conclusion && confirmedBy
          ? { state: 'agreed', effect: { date, note, conclusion, confirmedBy } }
          : undefined
      }
      const scores = scoresOf(fields)
      return scores && { state: 'agreed', scores }
    })
  }
  // A rejection needs a note that is more than spaces, except at level 10 of a KT.
  const reject = (kind: 'KT' | 'GX') => (fields: Row) =>
    decide(kind, fields, ({ level }) =>
      fields.auditNote?.trim() || (kind === 'KT' && level === 10) ? { state: 'refused' } : undefined,
    )
  main('myBacklog/okMes', agree('KT'))
  main('myBacklog/taSave', agree('GX'))
  main('myBacklog/ktReject', reject('KT'))
  main('myBacklog/reject', reject('GX'))

  return (empNo: string) => waiting(empNo).length
}
