import { todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import { usualSum } from '../../../model/payroll/graded-pay'
import type { PayChange } from '../../../model/payroll/payroll-run'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { People } from '../../people'
import { SentSlips } from '../documents/sent-slips'
import { Profiles, type StoredProfile } from '../profiles/profile-records'
import { asColleague, NO_NUMBERS } from '../profiles/same-person'
import { usualPay } from '../profiles/usual-pay'
import { filledMonth } from './fill-month'
import { paidBefore, settledUntilNow } from './held-before'
import { factsOf } from './line-changes'
import { Lines, Runs, type StoredLine } from './month-records'
import { noteChanges } from './runs'
import { lineAdder } from './sheet-lines'

/** Who was typed into Salary, and the colleague they are. */
interface OnePerson {
  profile: string
  person: string
}

/**
 * Makes one profile of two, with all that was paid to either. A draft that pays both pays them once from now on, as it would
 * be worked out anew; a month that was approved with both stays as it was.
 */
export function makeOne(call: ChangeCall, these: OnePerson[]) {
  const doubled = these.flatMap(one => joinProfiles(call, one))
  for (const [id, lines] of groupBy(doubled, ({ kept }) => kept.run)) {
    const run = call.records(Runs).need(id)
    const gone: PayChange[] = []
    const held = lines.flatMap(({ kept, other }) => {
      for (const line of [kept, other]) {
        call.records(Lines).remove(line.id)
        gone.push({ name: line.name, before: factsOf(line) })
      }
      const [first, ...more] = [kept, other].flatMap(paidBefore)
      const inAll = sumOf([first, ...more], one => one?.inAll ?? one?.fixed.paid ?? 0)
      return first ? { ...first, profile: kept.profile, inAll } : []
    })
    const takenOff = [...(run.takenOff ?? []), ...held]
    const settled = lines.flatMap(({ kept, other }) =>
      [kept, other].flatMap(line => settledUntilNow(call, run, { ...line, profile: kept.profile })),
    )
    call.records(Runs).change(id, { settledUntil: [...(run.settledUntil ?? []), ...settled] })
    const addLine = lineAdder(call, { ...run, ...(held.length && { takenOff }) })
    const added = filledMonth(call, run.month, new Set(lines.map(({ kept }) => kept.profile)))
    const there = added.map(line => addLine(line, { line }))
    noteChanges(call, run, [...gone, ...there.map(line => ({ name: line.name, after: factsOf(line) }))])
  }
}

interface Doubled {
  kept: Rec<StoredLine>
  other: Rec<StoredLine>
}

/** Answers the lines of drafts that pay both. */
function joinProfiles(call: ChangeCall, { profile: id, person }: OnePerson): Doubled[] {
  const profiles = call.records(Profiles)
  const colleague = call.records(People).need(person)
  const typed = profiles.need(id)
  const own = profiles.first({ person })
  if (!own) {
    profiles.save(asColleague(call, typed, colleague))
    return []
  }
  // whoever is paid under the newer number was paid under the other one before
  const isTypedFirst = compareNumbers(typed.id, own.id) < 0
  const [kept, gone] = isTypedFirst ? [asColleague(call, typed, colleague), own] : [own, typed]
  const linesOf = (profile: string) => call.records(Lines).find({ profile, isVoid: false })
  const there = new Map(linesOf(kept.id).map(line => [line.run, line]))
  const doubled = linesOf(gone.id).flatMap((other): Doubled[] => {
    const line = there.get(other.run)
    if (line) return call.records(Runs).get(other.run)?.status === 'draft' ? [{ kept: line, other }] : []
    call.records(Lines).change(other.id, { profile: kept.id })
    for (const slip of call.records(SentSlips).find({ month: other.month, profile: gone.id }))
      call.records(SentSlips).change(slip.id, { profile: kept.id })
    return []
  })
  if (call.records(Lines).count({ profile: gone.id }) > doubled.length)
    profiles.save({ ...gone, ...NO_NUMBERS, person: '', name: colleague.name, status: 'Left' })
  else profiles.remove(gone.id)
  profiles.save(withAll(call, kept, gone))
  return doubled
}

const { compare: compareNumbers } = new Intl.Collator('en', { numeric: true })

/** What either profile says. They are paid as before, unless that was nothing, or a colleague's pay was set since. */
function withAll(call: ReadCall, kept: Rec<StoredProfile>, gone: StoredProfile): Rec<StoredProfile> {
  const isPaid = usualSum(usualPay(call).on(kept, todayBd(call.now))) > 0
  const isSetSince = gone.person && gone.paySince > kept.paySince && usualSum(gone.amounts) > 0
  const { amounts, paySince, divided, setBy, firstPayAt } = isPaid && !isSetSince ? kept : gone
  const { taxGroup, threshold, aboveGeneral } = kept.taxGroup === 'general' ? gone : kept
  return {
    ...kept,
    ...{ amounts, paySince, divided, setBy, firstPayAt, taxGroup, threshold, aboveGeneral },
    ...(!kept.tin && { tin: gone.tin, tinShown: gone.tinShown }),
    ...(!kept.account && { bank: gone.bank, account: gone.account, accountShown: gone.accountShown }),
    invested: kept.invested || gone.invested,
    employeePf: kept.employeePf || gone.employeePf,
    loan: kept.loan || gone.loan,
    etds: kept.etds || gone.etds,
    psr: [...new Set([...kept.psr, ...gone.psr])],
    cost: kept.cost.dept || kept.cost.split ? kept.cost : gone.cost,
  }
}
