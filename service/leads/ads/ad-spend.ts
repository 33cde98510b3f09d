import { addDays, todayBd, weekStart } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { AdSpendChange, AdSpendLine, AdSpendList } from '../../../model/leads/ad-spend'
import { IN_LEADS } from '../../../model/leads/rights'
import { workWeekOf } from '../../../model/leads/work-week'
import { sumOf } from '../../../model/numbers'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { connectionTo } from '../../kernel/connections'
import { seenWith } from '../../kernel/rights'
import { kind, type Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { gotTo, isSelfFound, Leads } from '../leads'
import { priceSettings } from '../prices/price-settings'

interface StoredSpend extends Pick<AdSpendLine, 'week' | 'source' | 'adform' | 'spend'> {
  /** a person, or empty for the ad platform */
  by: string
  /** of the platform's, the account that it came from, once another one may be connected */
  account?: string
}

export const AdSpend = kind<StoredSpend>('ad_spend', {
  area: 'leads',
  seenBy: seenWith(IN_LEADS),
  columns: ['week', 'by'],
  indexes: [['week']],
})

const workWeek = (call: ReadCall) => workWeekOf(priceSettings(call).offDays)

/** A week that was noted when the team rested on other days counts as the one it overlaps most. */
const weekNow = (call: ReadCall) => {
  const { start } = workWeek(call)
  return (week: string) => weekStart(addDays(week, 3), start)
}

/** What was spent on ads; of all time where no days are given. */
export function adSpend(call: ReadCall, from: string, to: string): AdSpendList {
  const known = connectionTo(call, 'meta')
  const week = weekNow(call)
  const lines = new Map<string, AdSpendLine>()
  for (const line of call
    .seen(AdSpend)
    .find(from && to ? { week: { from: addDays(from, -9), to } } : {}, { by: 'week' })) {
    const view = lineView(call, { ...line, week: week(line.week) })
    const same = lines.get(keyOf(line, week))
    lines.set(keyOf(line, week), same ? { ...view, spend: same.spend + view.spend } : view)
  }
  const rows = [...lines.values()]
  return {
    ...{ rows, came: cameIn(call, rows), week: workWeek(call) },
    hasAny: lines.size > 0 || call.seen(AdSpend).first({}) !== undefined,
    meta: { connected: known !== undefined, lastSync: known?.lastOk ?? '' },
  }
}

/** What the ads of some weeks may have brought, also of sellers whom the caller doesn't see: nobody is named. */
function cameIn(call: ReadCall, rows: AdSpendLine[]): AdSpendList['came'] {
  const weeks = rows.map(({ week }) => week).sort()
  const [first] = weeks
  if (!first) return []
  const cameOn = { from: first, to: addDays(weeks.at(-1) as string, 6) }
  const came = call
    .records(Leads)
    .totals(['cameOn', 'cameFrom', 'got'], { where: { cameOn } })
    .filter(({ cameFrom }) => !isSelfFound(String(cameFrom)))
  const { start } = workWeek(call)
  return [...groupBy(came, part => weekStart(String(part.cameOn), start))].map(([week, parts]) => ({
    week,
    leads: sumOf(parts, ({ count }) => count),
    customers: sumOf(parts, ({ got, count }) => (gotTo(Number(got), 'paid') ? count : 0)),
  }))
}

const lineView = (
  call: ReadCall,
  { id: row, week, source, adform, spend, by }: Rec<StoredSpend>,
): AdSpendLine => ({
  ...{ row, week, source, adform, spend, by: by && everyone(call).nameOf(by) },
  ...(!by && { from: 'Meta' }),
})

type Key = Pick<StoredSpend, 'week' | 'source' | 'adform' | 'by'>
const keyOf = ({ week, source, adform, by }: Key, weekOf: (week: string) => string) =>
  JSON.stringify([weekOf(week), source, adform.toLowerCase(), by !== ''])

/** One line a week, source and ad: what is typed again takes the place of the earlier one, equal lines of one save add up. */
export function saveAdSpend(call: ChangeCall, lines: AdSpendChange[]) {
  const week = weekNow(call)
  const added = new Map<string, Omit<StoredSpend, 'by'>>()
  for (const { remove, row: _row, ...line } of lines) {
    const key = keyOf({ ...line, by: call.me.id }, week)
    removeSame(call, key, line.week)
    if (remove) continue
    added.set(key, { ...line, spend: line.spend + (added.get(key)?.spend ?? 0) })
  }
  for (const line of added.values()) call.records(AdSpend).add({ ...line, by: call.me.id })
}

function removeSame(call: ChangeCall, key: string, week: string) {
  const weekOf = weekNow(call)
  for (const line of call.records(AdSpend).find({ week: { from: addDays(week, -6), to: addDays(week, 6) } }))
    if (keyOf(line, weekOf) === key) call.records(AdSpend).remove(line.id)
}

/** What came from an account stays when another one is connected; older figures than these are never read again. */
export function keepSpendOf(call: ChangeCall, account: string | undefined) {
  if (!account) return
  const lately = { from: addDays(todayBd(call.now), -365) }
  for (const line of call.records(AdSpend).find({ by: '', week: lately }))
    if (!line.account) call.records(AdSpend).change(line.id, { account })
}

/** What the ad platform says of an account's weeks from a day on, in place of what it said before. */
export function takeSpend(
  call: ChangeCall,
  { account, from }: { account: string; from: string },
  spent: { day: string; source: string; ad: string; taka: number }[],
) {
  const { start } = workWeek(call)
  const weekOf = weekNow(call)
  for (const line of call.records(AdSpend).find({ by: '', week: { from: addDays(from, -6) } }))
    if (weekOf(line.week) >= from && (line.account ?? account) === account)
      call.records(AdSpend).remove(line.id)
  const weeks = new Map<string, Omit<StoredSpend, 'by'>>()
  for (const { day, source, ad: adform, taka } of spent) {
    const line = { week: weekStart(day, start), source, adform, spend: 0 }
    const key = keyOf({ ...line, by: '' }, weekOf)
    weeks.set(key, { ...line, spend: (weeks.get(key)?.spend ?? 0) + taka })
  }
  for (const line of weeks.values())
    call.records(AdSpend).add({ ...line, spend: Math.round(line.spend), by: '' })
}
