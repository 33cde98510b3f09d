import { laterOf, todayBd } from '../../../model/dates'
import { usualSum } from '../../../model/payroll/graded-pay'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { allProfiles } from '../profiles/all-profiles'
import { Profiles, type StoredProfile } from '../profiles/profile-records'
import { usualPay } from '../profiles/usual-pay'
import { filledMonth } from './fill-month'
import { paidBefore } from './held-before'
import { changeOf, factsOf } from './line-changes'
import { Lines, Runs, type StoredLine } from './month-records'
import { ROUNDED, usualPart } from './pay-owed'
import { linesOf, noteChanges } from './runs'
import { lineAdder } from './sheet-lines'
import { isAsSuggested, suggestedTax } from './suggested-tax'

/** Who was typed into Salary, and the colleague they are. */
interface OnePerson {
  profile: string
  person: string
}

/**
 * Pays people as the colleagues they are from their first day on, and no more as they were typed in. What was paid stays
 * with either number; open sheets that pay both are put right.
 */
export function payAsColleagues(call: ChangeCall, these: OnePerson[]) {
  if (!these.length) return
  const profiles = call.records(Profiles)
  const open = call
    .records(Runs)
    .find({ status: { in: ['draft', 'reopened'] } })
    .map(({ id, month }) => ({ id, taxBefore: suggestedTax(call, month) }))
  const people = new Set<string>()
  const lacked = lackedBy(call)
  for (const { profile, person } of these) {
    const own = profiles.first({ person }) as Rec<StoredProfile>
    people.add(own.id)
    profiles.change(own.id, lacked(own, profiles.need(profile)))
    const staysBefore = everyone(call).byId.get(person)?.formerStays.length
    profiles.change(profile, { status: 'Left', sameAs: person, staysBefore })
  }
  for (const { id, taxBefore } of open) {
    const run = call.records(Runs).need(id)
    const lines = linesOf(call, id)
    const payBefore = paidTwice(call, run.month, lines)
    const twice = lines.filter(line => payBefore(line) !== undefined)
    for (const line of twice) call.records(Lines).remove(line.id)
    const off = twice.flatMap(paidBefore)
    const takenOff = off.length ? [...(run.takenOff ?? []), ...off] : run.takenOff
    const addLine = lineAdder(call, { ...run, ...(takenOff && { takenOff }) })
    const daysBefore = twice.length
      ? filledMonth(call, run.month, new Set(twice.map(({ profile }) => profile)))
      : []
    const added = daysBefore.map(line => addLine(line, { line }))
    // the year counts both from now on
    const taxOf = suggestedTax(call, run.month)
    const taxed = lines.flatMap(line => {
      const follows = people.has(line.profile) && isAsSuggested(taxBefore, line)
      const tax = follows ? taxOf(line.profile, line) : line.tax
      return tax === line.tax ? [] : (changeOf(line, call.records(Lines).change(line.id, { tax })) ?? [])
    })
    const changes = [
      ...twice.map(line => ({ name: line.name, before: factsOf(line) })),
      ...added.map(line => ({ name: line.name, after: factsOf(line) })),
      ...taxed,
    ]
    if (changes.length) noteChanges(call, run, changes, takenOff)
  }
}

/** What a colleague’s profile doesn’t say yet goes on as it was typed; numbers are theirs to give. */
function lackedBy(call: ReadCall) {
  const { on } = usualPay(call)
  const { byId } = everyone(call)
  const [today, at] = [todayBd(call.now), call.now.toISOString()]
  return (own: StoredProfile, typed: StoredProfile): Partial<StoredProfile> => {
    const { amounts, setBy, taxGroup, threshold, aboveGeneral } = typed
    // what was promised holds from their first day on
    const isPaid = usualSum(on(own, laterOf(today, byId.get(own.person)?.startDate ?? ''))) > 0
    return {
      ...(isPaid
        ? { amounts: { ...own.amounts, pf: own.amounts.pf || amounts.pf } }
        : { amounts, setBy, paySince: at, firstPayAt: at }),
      ...(own.taxGroup === 'general' && { taxGroup, threshold, aboveGeneral }),
      invested: own.invested || typed.invested,
      employeePf: own.employeePf || typed.employeePf,
      loan: own.loan || typed.loan,
      ...(isPaid && {
        setBy: {
          ...own.setBy,
          ...(!own.loan && setBy?.loan && { loan: setBy.loan }),
          ...(!own.amounts.pf && setBy?.pf && { pf: setBy.pf }),
        },
      }),
    }
  }
}

/**
 * Finds lines that pay somebody as typed in for days for which the same sheet pays them as a colleague, with what is left for
 * the days before.
 */
export function paidTwice(call: ReadCall, month: string, lines: StoredLine[]) {
  const { inMonth } = usualPay(call)
  const profiles = allProfiles(call)
  const people = new Set(lines.map(line => usualPart(line) > 0 && profiles.get(line.profile)?.person))
  return (line: StoredLine): number | undefined => {
    const typed = profiles.get(line.profile)
    if (!typed?.sameAs || !people.has(typed.sameAs)) return undefined
    const before = usualSum(inMonth(typed, month).amounts)
    return usualPart(line) > before + ROUNDED ? before : undefined
  }
}
