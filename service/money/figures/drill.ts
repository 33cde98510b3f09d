/*
 * Opens up a figure into the lines that it adds up. One spec becomes one filter in linesOf, which
 * serves both the summary and the page of lines, so that they count the same lines. The spec's
 * sign turns ledger nets into the figure's own direction. Each row of the summary carries a
 * narrower spec, which can be drilled into again. On a page the lines of some salary entries are
 * replaced by what withoutPay leaves of them, while the total still counts them in full.
 */
import { earlierOf, laterOf, monthEnd, monthStart, monthYear } from '../../../model/dates'
import { accountLabel, accountOf, OWED_BY_NAME } from '../../../model/money/chart'
import type { DrillBy, DrillPage, DrillSpec, DrillSummary, OwedSide } from '../../../model/money/drill'
import { OVERDRAWABLE } from '../../../model/money/place'
import { sumOf } from '../../../model/numbers'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import { namesOf, partyNames, standingFor } from '../contacts/parties'
import { CASH_ACCOUNTS, type Journal, Journals, type Line, Lines } from '../ledger/ledger-records'
import { unseenPay, withoutPay } from '../ledger/unseen-pay'
import { bookSums, usualSide } from '../reports/book-sums'
import { unclaimableOf } from '../vat/unclaimable'

/** What a figure adds up, by account, by contact or by month; its rows come to the figure. */
export function drillSummary(call: ReadCall, spec: DrillSpec, by: DrillBy): DrillSummary {
  const standing = standingFor(call)
  const nameOf = partyNames(call)
  const rows = new Map<string, { n: number; net: number; more: Partial<DrillSpec> }>()
  // Keys can come more than once, because several names may stand for one contact; their counts
  // and sums are added up.
  const add = (key: string, count: number, net: number, more: Partial<DrillSpec>) => {
    const before = rows.get(key)
    rows.set(key, { n: (before?.n ?? 0) + count, net: (before?.net ?? 0) + net, more })
  }
  const lines = call.records(Lines)
  if (by === 'month') {
    for (const month of monthsOf(spec)) {
      // The first and last month are cut to the span: 10 January to 5 March gives 10 to 31
      // January, all of February and 1 to 5 March. The same cut goes into the row's drill.
      const within = { from: laterOf(month, spec.from), to: earlierOf(monthEnd(month), spec.to) }
      const where = { ...linesOf(call, spec), date: within }
      const count = lines.count(where)
      if (count) add(month, count, lines.sum('net', where), within)
    }
  } else {
    const column = by === 'account' ? 'account' : 'party'
    for (const group of lines.totals([column], { where: linesOf(call, spec), sum: 'net' })) {
      const key = String(group[column] ?? '')
      // Names are brought together under the contact that stands for them, and linesOf spreads
      // that contact out into its names again.
      const counted = by === 'party' ? standing(key) : key
      add(counted, group.count, group.sum, by === 'account' ? { accounts: [key] } : { party: counted })
    }
  }
  const labelOf = (key: string) =>
    by === 'month' ? monthYear(key) : by === 'account' ? accountLabel(key) : nameOf(key) || 'Nobody named'
  const shown = [...rows].map(([key, { n, net, more }]) => ({
    ...{ key, n, label: labelOf(key), value_p: poisha(net * spec.sign || 0), drill: { ...spec, ...more } },
  }))
  // Months stay in order of time; accounts and contacts come by size whatever their sign, so −900
  // is before 500.
  return {
    total_p: poisha(shown.reduce((sum, { value_p }) => sum + value_p, 0)),
    rows:
      by === 'month' ? shown : shown.sort((one, other) => Math.abs(other.value_p) - Math.abs(one.value_p)),
  }
}

/**
 * Gives one page of lines, newest first, starting at the top where there is no cursor.
 */
export function drillPage(call: ReadCall, spec: DrillSpec, cursor: string | null): DrillPage {
  const where = linesOf(call, spec)
  const lines = call.records(Lines)
  const page = lines.page({ where, by: 'date', down: true, ...(cursor && { after: cursor }) })
  // no salaries are recorded with an intent
  const unseen = spec.intent ? new Set<string>() : unseenPay(call)
  // This would replace a journal filter in the spec's own conditions. Only an intent sets one, and
  // then there are no unseen entries to ask for.
  const together = (among: Iterable<string>) => ({ ...where, journal: { in: [...among] } })
  const ofPay = new Set(page.items.flatMap(({ journal }) => (unseen.has(journal) ? journal : [])))
  // All matching lines of these entries are fetched, not just those on this page, so that the
  // result doesn't depend on where a page ends.
  const shown = new Map(withoutPay(lines.find(together(ofPay)), unseen).map(line => [line.id, line]))
  // A salary line whose id is no longer among the shown ones drops out, so a page can be shorter
  // than the store's.
  const items = page.items.flatMap(line => (ofPay.has(line.journal) ? (shown.get(line.id) ?? []) : line))
  // For each entry and account one line is counted. Twelve salary lines on one account and three
  // on another take 11 + 2 = 13 off the count.
  const left = sumOf(
    lines.totals(['journal', 'account'], { where: together(unseen) }),
    ({ count }) => count - 1,
  )
  const nameOf = partyNames(call)
  const journals = new Map(
    call
      .records(Journals)
      .find({ id: { in: [...new Set(items.map(({ journal }) => journal))] } })
      .map(journal => [journal.id, journal]),
  )
  // Total and count are of the whole figure, not of this page. The next cursor is the store's own,
  // so dropped lines don't disturb the paging.
  return {
    total_p: poisha(lines.sum('net', where) * spec.sign || 0),
    count: lines.count(where) - left,
    lines: items.map(({ journal, line, date, account, party, text, net }) => {
      const { no = '', what = '', reversedBy, reverses, shape } = journals.get(journal) ?? {}
      return {
        ...{ journal_id: journal, line_no: line, entry_date: date, account: accountLabel(account) },
        ...{ no, party: nameOf(party), text: text || what, value_p: poisha(net * spec.sign || 0) },
        ...{ undone: Boolean(reversedBy || reverses), opening: shape === 'opening' },
      }
    }),
    next: page.next,
  }
}

/** The other sides of what moved cash are what it was for. */
function linesOf(
  call: ReadCall,
  { accounts, place, party, cash, partly, sided, held, intent, from, to, hwm }: DrillSpec,
): Where<Line> {
  // Codes that the chart doesn't know are dropped. If none is left, the empty list still counts as
  // asked and doesn't fall back to the accounts opposite to cash.
  const asked = accounts?.filter(code => accountOf(code))
  const account = asked ? { in: asked } : cash ? { not: CASH_ACCOUNTS } : undefined
  // The conditions on sides and places bind only the accounts they are about; lines of other
  // accounts pass by the first half of each "any". They stand under "all" because the object has
  // room for just one "any" of its own, which the split by days takes.
  return {
    ...(account && { account }),
    ...(cash !== undefined && { cash }),
    ...(place && { place }),
    ...(party !== undefined && { party: party && { in: namesOf(call, party) } }),
    ...(partly && { any: [{ account: { not: partly.accounts } }, ...daysOf(call, partly)] }),
    all: [
      ...(sided ? [{ any: [{ account: { not: OWED_BY_NAME } }, ...sidesOf(call, sided)] }] : []),
      ...(held ? [{ any: [{ account: { not: OVERDRAWABLE } }, { place: placesOf(call, held) }] }] : []),
    ],
    ...(intent && { journal: { in: entriesFor(call, { intent, from, to }) } }),
    date: { from, to },
    posted: { to: hwm },
  }
}

/**
 * A contact is on one side as a whole, by its standing on the given day. On the account's usual
 * side are all but those who paid too much; on the other side are only they.
 */
function sidesOf(call: ReadCall, { sign, on }: OwedSide): Where<Line>[] {
  const { paidTooMuch } = bookSums(call)
  return OWED_BY_NAME.map(account => {
    const names = paidTooMuch(account, on).flatMap(party => namesOf(call, party))
    return { account, party: sign === usualSide(account) ? { not: names } : { in: names } }
  })
}

/**
 * Sign 1 asks for the places that weren't overdrawn on that day, and any other sign for those that
 * were.
 */
function placesOf(call: ReadCall, { sign, on }: OwedSide) {
  const overdrawn = bookSums(call)
    .overdrawn(on)
    .map(({ id }) => id)
  return sign === 1 ? { not: overdrawn } : { in: overdrawn }
}

const entriesFor = (
  call: ReadCall,
  { intent, from, to }: Pick<Journal, 'intent'> & { from: string; to: string },
) =>
  call
    .records(Journals)
    .find({ intent, date: { from, to } })
    .map(({ id }) => id)

/**
 * Entries set apart by unclaimableOf don't go by their date. A span with a start takes them in
 * whatever their day, and one without a start leaves them out even where their day fits.
 */
function daysOf(call: ReadCall, partly: NonNullable<DrillSpec['partly']>): Where<Line>[] {
  const date = { from: partly.from, to: partly.to }
  const apart = unclaimableOf(call, partly).map(({ journal }) => journal)
  if (!apart.length) return [{ date }]
  return partly.from ? [{ date }, { journal: { in: apart } }] : [{ date, journal: { not: apart } }]
}

/**
 * The first day of every month that the span touches, also where it starts later in that month.
 */
function monthsOf({ from, to }: DrillSpec) {
  const months: string[] = []
  for (let month = monthStart(from); month <= to; month = monthStart(month, 1)) months.push(month)
  return months
}
