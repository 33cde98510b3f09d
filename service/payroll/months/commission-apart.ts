import { earlierOf, monthLater, monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import type { PayChange } from '../../../model/payroll/payroll-run'
import { grossPay } from '../../../model/payroll/salary-line'
import type { PayNote } from '../../../model/payroll/salary-month'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import { sentApart } from '../../incentives'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { Profiles, type StoredProfile } from '../profiles/profile-records'
import { paidBefore } from './held-before'
import { changeOf, factsOf } from './line-changes'
import { Lines, Runs, type StoredLine, type StoredRun } from './month-records'
import { countedLines, currentRun, linesOfThese, noteChanges } from './runs'
import { suggestedTax, taxedAnew } from './suggested-tax'

/**
 * Commission that Incentives paid people by itself, and no other month tells of. It is income from salary all the same: the
 * first sheet that can still change says so, and withholds its tax.
 */
export function commissionApart(call: ReadCall, month: string) {
  const july = fyStartMonth(month)
  // what June's sheet couldn't tell of any more comes with July's
  const since = earlierOf(currentRun(call, monthLater(july, -1))?.filledAt ?? july, july)
  const sent = sentApart(call, { since, month })
  const counted = countedLines(call)
  return {
    has: (person: string) => sent.has(person),
    isSent: (person: string, month: string) => Boolean(sent.get(person)?.some(one => one.month === month)),
    /** names what is known by now */
    version: [...sent].map(([person, theirs]) => person + theirs.length).join(' '),
    noteOf({ id: profile, person }: Rec<StoredProfile>): PayNote | undefined {
      const theirs = sent.get(person)
      if (!theirs) return undefined
      const from = theirs.map(one => one.month).sort()[0] as string
      const others = counted.find({ profile, month: { from } }).filter(line => line.month !== month)
      const toldOf = (earnedIn: string) =>
        sumOf(others, ({ paidApart }) => paidApart?.months?.[earnedIn] ?? 0)
      const months = theirs
        .map(({ month: earnedIn, total }) => [earnedIn, total - toldOf(earnedIn)] as const)
        .filter(([, left]) => left > 0)
        .sort()
      const amount = sumOf(months, ([, left]) => left)
      const names = joinNames(months.map(([earnedIn]) => monthYear(earnedIn)))
      return amount
        ? {
            amount,
            text: `${formatTaka(amount)} of commission for ${names}`,
            months: Object.fromEntries(months),
          }
        : undefined
    },
  }
}

/** Whether a sheet tells of a month's commission as income that people have already. */
export const isToldApart = (call: ReadCall, month: string) =>
  countedLines(call)
    .find({ 'paidApart.amount': { from: 1 }, month: { from: month } })
    .some(({ paidApart }) => paidApart?.months?.[month])

/** Has open sheets tell what somebody was sent by now, or wasn't after all. */
export function followCommissionApart(
  call: ChangeCall,
  { month, person }: { month: string; person: string },
) {
  const profile = call.records(Profiles).first({ person })
  if (!profile) return
  const open = call
    .records(Runs)
    .find({ status: { in: ['draft', 'reopened'] }, month: { from: month } }, { by: 'month' })
  for (const run of open) tellAnew(call, run, linesOfThese(call, run, [profile]))
}

/** What was taken back since a month was approved, it tells of no more once it is open again. */
export function forgetTakenBack(call: ChangeCall, run: Rec<StoredRun>) {
  const { isSent } = commissionApart(call, run.month)
  const profiles = call.records(Profiles)
  const told = call.records(Lines).find({ 'paidApart.amount': { from: 1 }, month: run.month })
  const taken = told.filter(
    line =>
      line.run === run.id &&
      Object.keys(line.paidApart?.months ?? {}).some(
        month => !isSent(profiles.get(line.profile)?.person ?? '', month),
      ),
  )
  tellAnew(call, run, taken)
}

function tellAnew(call: ChangeCall, run: Rec<StoredRun>, lines: Rec<StoredLine>[]) {
  const apart = commissionApart(call, run.month)
  const records = call.records(Lines)
  const takenOff: StoredRun['takenOff'] = []
  const changes = lines.flatMap((before): PayChange[] => {
    const { paidApart: was, ...line } = before
    const paidApart = apart.noteOf(call.records(Profiles).need(before.profile))
    if (was?.amount === paidApart?.amount) return []
    if (!paidApart && !grossPay(line)) {
      records.remove(before.id)
      takenOff.push(...paidBefore(before))
      return [{ name: before.name, before: factsOf(before) }]
    }
    const taxOf = suggestedTax(call, run.month, before.profile)
    const now = taxedAnew(taxOf, before, { ...line, ...(paidApart && { paidApart }) })
    return [changeOf(before, records.save(now)) ?? { name: before.name }]
  })
  if (changes.length) noteChanges(call, run, changes, [...(run.takenOff ?? []), ...takenOff])
}
