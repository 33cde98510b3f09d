import { addDays, daysBetween, todayBd } from '../../../model/dates'
import type { RecordLink, SuggestedLink } from '../../../model/money/papers'
import { readAmountInput } from '../../../model/money-text'
import { plural } from '../../../model/words'
import { Documents, isInBooks } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import { missingReceipts, openMonths } from './missing-papers'

/** A paper that somebody said doesn't prove a record: it is never suggested for it again. */
export const RefusedLinks = kind<{ by: string; at: string }>('acc_link_refused', { area: 'money' })

const TYPES = ['bill', 'invoice', 'challan', 'other']
const LOOKED_BACK = 120
const MOST = 200
/** What is paid each month has a bill of the same amount each month. */
const FAR = 20

/** Papers that name the very amount of a payment which has none, and are from about its day. */
export function suggestedLinks(call: ReadCall): { items: SuggestedLink[] } {
  const needs = missingReceipts(call, openMonths(call))
  if (!needs.length) return { items: [] }
  const papers = unlinkedPapers(call)
  const taken = new Set<string>()
  const items = needs.flatMap(({ key, title, why, date, amount_p }): SuggestedLink[] => {
    const [best] = papers
      .filter(({ id, amount }) => amount === amount_p && !taken.has(id) && !isRefused(call, key, id))
      .map(paper => ({ ...paper, apart: Math.abs(daysBetween(date, paper.day)) }))
      .filter(({ apart }) => apart <= FAR)
      .sort((one, other) => one.apart - other.apart)
    if (!best) return []
    taken.add(best.id)
    return [
      {
        ...{ key, title, why, amount_p, document: { id: best.id, title: best.title } },
        because: `The same amount, ${best.apart ? `${plural(best.apart, 'day')} apart` : 'on the same day'}`,
      },
    ]
  })
  return { items }
}

function unlinkedPapers(call: ReadCall) {
  const from = addDays(todayBd(call.now), -LOOKED_BACK)
  return call
    .seen(Documents)
    .find(
      { status: 'filed', personId: '', type: { in: TYPES }, at: { from } },
      { by: 'at', down: true, limit: MOST },
    )
    .map(({ id, title, issued, at, fields }) => ({
      ...{ id, title, day: issued || at.slice(0, 10) },
      amount: readAmountInput(fields?.amount ?? ''),
    }))
    .filter(({ id, amount }) => amount && !isInBooks(call, id))
}

const refusalOf = (record: RecordLink, document: string) => `${document}:${record}`

const isRefused = (call: ReadCall, record: RecordLink, document: string) =>
  Boolean(call.records(RefusedLinks).get(refusalOf(record, document)))

export function refuseLink(call: ChangeCall, record: RecordLink, document: string) {
  const [by, at] = [call.me.id, call.now.toISOString()]
  call.records(RefusedLinks).put({ id: refusalOf(record, document), by, at })
}
