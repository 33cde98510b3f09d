/*
 * Gathers what somebody needs to sort bank lines that still wait: the inbox, the figures of a
 * period, and the choices for one line. Waiting lines are read page by page, the oldest first, and
 * paired lazily with a suggestion, so a caller that stops early saves both the reading and the
 * judging. seenLines then turns stored records into the shape that is shown, with the name and
 * currency of their place. Nothing here writes; all of it works on a ReadCall.
 */
import type {
  LinesToSort,
  ReviewFilter,
  ReviewInbox,
  BankLine as SeenLine,
  SortWays,
} from '../../../model/money/bank-review'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { departmentNames, everyone } from '../../people'
import { sharesTwice } from '../owners/book-shares'
import { founderMoney, unansweredMoney } from '../owners/founder-money'
import { Places } from '../places/place-records'
import { challansOfSalaries } from '../tax/salary-tax-deposits'
import { likeEntries } from './bank-links'
import { type BankLine, BankLines, Imports } from './bank-records'
import { readingObstacle } from './model-reading'
import { paidTogether, together } from './paid-together'
import { payableItems } from './payable'
import { seenSuggestion, suggester } from './suggest'
import { refundVat } from './vat-of'

/** As many as somebody sorts in one go; the next ones follow as these leave. */
const SHOWN = 200
/**
 * How far a filtered inbox looks when matches are rare. Matches beyond the first 2000 waiting
 * lines don't show until older ones are sorted.
 */
const LOOKED_AT = 2000

/**
 * The total counts all waiting lines, whatever the filter, so it can exceed the number of lines
 * returned.
 */
export function reviewInbox(call: ReadCall, only: ReviewFilter): ReviewInbox {
  const files = call.records(Imports).find({ status: 'quarantined' }, { by: 'at', down: true, limit: 20 })
  const why = readingObstacle(call, 'descriptions')
  return {
    lines: waitingLines(call, only),
    total_count: call.records(BankLines).count({ state: 'waiting' }),
    vexo: { ok: !why, why },
    files: files.map(({ id, place, name, problem }) => ({
      ...{ id, file_name: name, problem: problem?.text ?? '' },
      place_name: call.records(Places).need(place).name,
    })),
    founder: unansweredMoney(call).map(({ id, name, kind, receipts }) => ({
      ...{ id, name, kind, received_on: receipts[0]?.date ?? '' },
    })),
    twins: sharesTwice(call),
  }
}

/**
 * Without a filter 200 lines read are 200 shown. With one, up to 2000 are judged until 200 fit,
 * because what a line most likely is gets worked out on reading and isn't stored to search by.
 */
function waitingLines(call: ReadCall, only: ReviewFilter) {
  const shown = seenLines(call)
  const found: SeenLine[] = []
  for (const { line, suggestion } of suggestedLines(call, {}, only === 'all' ? SHOWN : LOOKED_AT)) {
    // Both sides are booleans: a line without a suggestion gives false, so it is skipped under
    // 'suggested' and kept under the other filter.
    if (only !== 'all' && Boolean(suggestion) !== (only === 'suggested')) continue
    found.push({ ...shown(line), suggestion })
    if (found.length === SHOWN) break
  }
  return found
}

/** Too many to judge each of them stay a mere number. */
export function linesToSort(call: ReadCall, from: string, to: string): LinesToSort {
  const date = { from, to }
  const count = call.records(BankLines).count({ state: 'waiting', date })
  // The count comes first because it is cheap: with 0 or 201 lines nothing is judged and likely
  // stays empty, with 200 all of them are.
  const lines = count && count <= SHOWN ? [...suggestedLines(call, { date })] : []
  const shown = seenLines(call)
  return {
    count,
    likely: lines.flatMap(({ line, suggestion }) => {
      // Matches and links are left out, since only a category names an account. Lines in another
      // currency are too, as their amounts can't be added to taka.
      const decision = suggestion?.proposal.decision
      return decision?.kind === 'category' && shown(line).currency === 'BDT'
        ? { account_id: decision.account_id, amount_p: poisha(line.amount) }
        : []
    }),
  }
}

interface Among {
  place?: string
  date?: { from?: string; to: string }
}

/** Lines that wait, the oldest first, each with what it most likely is. */
export function* suggestedLines(call: ReadCall, among: Among, limit = LOOKED_AT) {
  // One suggester serves the whole run, so what it knows is as old as the first line asked for.
  const suggest = suggester(call)
  for (const line of waitingIn(call, among, limit)) yield { line, suggestion: seenSuggestion(suggest(line)) }
}

/** Read as they are asked for: most callers stop after a few. */
function* waitingIn(call: ReadCall, among: Among, limit: number) {
  const where = { ...among, state: 'waiting' }
  let after: string | undefined
  // A limit of 250 reads a page of 200, then one of 50. It ends sooner when a page has no next.
  for (let left = limit; left > 0; left -= SHOWN) {
    const page = call.records(BankLines).page({ where, by: 'date', limit: Math.min(left, SHOWN), after })
    yield* page.items
    if (!page.next) return
    after = page.next
  }
}

export function seenLines(call: ReadCall) {
  // All places are read once, so the function that is returned can be used on many lines without a
  // lookup in the records for each.
  const places = new Map(
    call
      .records(Places)
      .find()
      .map(place => [place.id, place]),
  )
  return ({ id, date, place, amount, description, ref }: Rec<BankLine>): SeenLine => ({
    ...{ id, value_date: date, place_id: place, amount_p: amount, description, ref },
    place_name: places.get(place)?.name ?? '',
    currency: places.get(place)?.currency ?? 'BDT',
    own: places.get(place)?.kind === 'personal',
  })
}

function linksFor(call: ReadCall, line: Rec<BankLine>): SortWays['links'] {
  const alike = likeEntries(call, line)
  // Several entries paid in one sum are looked for only if no single entry is like the line.
  const [first, ...others] = alike.length ? [] : paidTogether(call)(line)
  if (!first)
    return alike.map(({ id, date, no, text, what }) => ({
      ...{ id, others: [], entry_date: date, no, memo: text || what },
    }))
  // The first entry stands for the group and the others hang on it as ids, so a joint payment is
  // one choice rather than several.
  const { no, what } = together([first, ...others])
  return [{ id: first.id, others: others.map(({ id }) => id), entry_date: first.date, no, memo: what }]
}

/**
 * Everything the form for one line offers. Closed places and the line's own place are dropped from
 * the places, and VAT on a refund is worked out only for money that came in.
 */
export function sortWays(call: ReadCall, id: string): SortWays {
  const line = call.records(BankLines).need(id)
  const { list, nameOf } = everyone(call)
  return {
    links: linksFor(call, line),
    instruments: founderMoney(call).instruments.map(({ id, name, kind }) => ({ id, name, kind })),
    people: list.filter(({ status }) => status === 'Active').map(({ id, name }) => ({ id, name })),
    places: call
      .records(Places)
      .find()
      .filter(place => !place.closedOn && place.id !== line.place)
      .map(({ id, name, kind, holder, currency }) => ({
        ...{ id, name, kind, currency, holder_name: holder && nameOf(holder) },
      })),
    items: payableItems(call, line),
    depts: [...departmentNames(call)].map(([id, name]) => ({ id, name })),
    salary_challan: challansOfSalaries(call).unpaid,
    refund_vat_bp: line.amount > 0 ? refundVat(call, { text: `${line.description} ${line.ref}` }) : 0,
  }
}
