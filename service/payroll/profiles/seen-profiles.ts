import { monthStart, todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { PayProfile, PayProfiles } from '../../../model/payroll/pay-profile'
import { grossPay } from '../../../model/payroll/salary-line'
import { taxFreeOf } from '../../../model/payroll/tax-free'
import { taxRulesFor } from '../../../model/payroll/tax-rules'
import { addressOf, type Person } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { knownUpTo, listMark } from '../../kernel/known-list'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Holidays } from '../../time'
import { bonusBeforeEid } from '../months/festival-note'
import { restOf } from '../parts'
import { editedYears, TaxRuleYears } from '../tax-rules/tax-rules'
import { allProfiles } from './all-profiles'
import { costAllocation } from './cost-allocation'
import { shownNumbers } from './numbers'
import { nameOnPay } from './paid-as'
import { Profiles, type StoredProfile } from './profile-records'
import { profilesByName } from './profiles-by-name'
import { usualPay } from './usual-pay'

/** Everybody who is paid, or was in the last years, with their numbers hidden. */
export const seenProfiles = (call: ReadCall): PayProfile[] => shownProfiles(call).map(profileView(call))

export const seenProfile = (call: ReadCall, profile: Rec<StoredProfile>) => profileView(call)(profile)

/**
 * The same for whoever keeps them: those that read otherwise since they asked last, or else all, in the order in which they
 * are shown. So many people take several answers: the first says where the others begin.
 */
export function profilesSince(call: ReadCall, known: string, after?: string): PayProfiles {
  const sight = payVersions(call)
  const mark = listMark(call, [Profiles], sight)
  const seq = knownUpTo(call, known, sight)
  const { written, removed } = seq ? call.records(Profiles).since(seq) : NOTHING_KNOWN
  if (seq && written.length <= AT_ONCE)
    return { mark, emps: written.filter(isShown(call)).map(profileView(call)), gone: removed }
  if (after === undefined) return { mark, emps: seenProfiles(call) }
  const from = Number(after)
  const shown = shownByName(call)
  const rest = from ? [] : restOf(shown.length, AT_ONCE)
  return {
    ...{ mark, emps: shown.slice(from, from + AT_ONCE).map(profileView(call)) },
    ...(rest.length && { rest }),
  }
}

/** Longer answers keep a page waiting for its first rows. */
const AT_ONCE = 1500
const NOTHING_KNOWN = { written: [], removed: [] }

/** Who left stands at the end. */
function shownByName(call: ReadCall) {
  const { byId } = everyone(call)
  const isLeft = (profile: StoredProfile) => statusOf(profile, byId.get(profile.person)) === 'Left'
  const shown = profilesByName(call).filter(isShown(call))
  return [...shown.filter(profile => !isLeft(profile)), ...shown.filter(isLeft)]
}

/** How many are paid, and what they usually earn in a month. */
export function usualPayOfAll(call: ReadCall) {
  const { on } = usualPay(call)
  const today = todayBd(call.now)
  const { byId } = everyone(call)
  const working = shownProfiles(call).filter(
    profile => statusOf(profile, byId.get(profile.person)) !== 'Left',
  )
  return {
    working: working.length,
    total: sumOf(working, profile => grossPay({ amounts: on(profile, today) })),
  }
}

/**
 * What usual pay, names, departments, bonuses and tax-free amounts follow from besides the profiles themselves; on another day it
 * may be other pay.
 */
export function payVersions(call: ReadCall) {
  const { people, grades, core } = call.company.areaVersions()
  const [rules, holidays] = [TaxRuleYears, Holidays].map(kind => call.company.lastWrite(kind))
  return [people, grades, core, rules, holidays, todayBd(call.now)].map(String)
}

const shownProfiles = (call: ReadCall) => [...allProfiles(call).values()].filter(isShown(call))

function isShown(call: ReadCall) {
  const since = monthStart(todayBd(call.now), -YEARS * 12)
  const { byId } = everyone(call)
  return ({ person }: StoredProfile) => {
    const { status, lastDay = '' } = byId.get(person) ?? {}
    return status !== 'Left' || lastDay >= since
  }
}

/** For so long, somebody who left is still looked up here. */
const YEARS = 2

function profileView(call: ReadCall) {
  const pay = usualPay(call)
  const numbersOf = shownNumbers(call)
  const today = todayBd(call.now)
  const { byId } = everyone(call)
  const { thresholds } = taxRulesFor(today, editedYears(call))
  const whyNoBonus = bonusBeforeEid(call)
  return (profile: Rec<StoredProfile>): PayProfile => {
    const amounts = pay.on(profile, today)
    const toCome = pay.toCome(profile, today)
    const colleague = byId.get(profile.person)
    const noBonus = whyNoBonus(profile)
    return {
      id: profile.id,
      person: profile.person,
      name: nameOnPay(call, profile),
      amounts,
      comment: profile.comment,
      taxGroup: profile.taxGroup,
      threshold: taxFreeOf(profile, thresholds),
      invested: profile.invested,
      start: startOf(profile, colleague),
      etds: profile.etds,
      status: statusOf(profile, colleague),
      psr: profile.psr,
      ...reachOfColleague(colleague),
      email: profile.email,
      designation: profile.designation || colleague?.jobTitle || '',
      staffId: profile.staffId,
      ...numbersOf(profile),
      employeePf: profile.employeePf,
      loan: profile.loan,
      total: grossPay({ amounts }),
      ...(toCome.length && { toCome }),
      ...(noBonus && { noBonus }),
      dept: costAllocation(call, profile),
      rev: profile.rev,
    }
  }
}

/** Many on a factory's floor have neither an account nor a mailbox. */
function reachOfColleague(colleague?: Rec<Person>): Pick<PayProfile, 'reach'> {
  if (colleague?.signIn) return { reach: 'app' }
  return colleague && addressOf(colleague) ? { reach: 'email' } : {}
}

type Colleague = { startDate: string; status: string } | undefined

/** The month since which they are paid, where it's known. */
export const startOf = ({ start }: StoredProfile, colleague: Colleague) =>
  colleague?.startDate.slice(0, 7) || start

export const statusOf = ({ status }: StoredProfile, colleague: Colleague) =>
  colleague?.status === 'Left' ? 'Left' : status
