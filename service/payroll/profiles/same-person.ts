import { monthStart, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { plainName, TITLES } from '../../../model/names'
import { hasStarted, type Person } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import type { Rec } from '../../kernel/store/kind'
import { everyone, People } from '../../people'
import { allProfiles } from './all-profiles'
import { shownNumbers, wholeNumbers } from './numbers'
import { Profiles, type StoredProfile } from './profile-records'
import { MONTHS_LATE } from './stays'

type Colleague = Readonly<Rec<Person>>
type Profile = Rec<StoredProfile>

/**
 * Whether somebody who was typed into Salary is this colleague: sure where two things say so, open where one does. Namesakes
 * with other TINs are two people.
 */
function likeness(call: ReadCall, typed: Profile, { id, name, email }: Colleague) {
  const own = call.records(Profiles).first({ person: id })
  const [one, other] = [typed, own ?? { person: id, tin: null, account: null }].map(profile =>
    wholeNumbers(call, profile),
  ) as [Numbers, Numbers]
  const isSameTin = Boolean(one.tin) && one.tin === other.tin
  const isReachedAlike = isSameNumber(one.account, other.account) || Boolean(email && email === typed.email)
  const isSameName = calledLike(typed.name) === calledLike(name)
  if (one.tin && other.tin && !isSameTin) return isReachedAlike ? 'open' : undefined
  const signs = [isSameTin, isReachedAlike, isSameName].filter(Boolean).length
  return signs > 1 ? 'sure' : signs ? 'open' : undefined
}

type Numbers = ReturnType<typeof wholeNumbers>

/** Wallets are typed with or without what stands before the number. */
const isSameNumber = (one: string, other: string) =>
  Math.min(one.length, other.length) >= 8 && (one.endsWith(other) || other.endsWith(one))

const calledLike = (name: string) =>
  plainName(name.replaceAll('.', ' '))
    .split(' ')
    .filter(word => !TITLES.includes(word))
    .join(' ')

const isTypedIn = ({ person, status }: StoredProfile) => !person && status === 'Active'
const worksHere = (person: Colleague) =>
  hasStarted(person) && person.status !== 'Left' && person.role !== 'guest'

/** Who was typed into Salary before they came to People, where that is sure. */
export function typedBefore(call: ReadCall, person: Colleague) {
  const known = call.records(Profiles).first({ person: '' }) ? [...allProfiles(call).values()] : []
  const { tin, account } = shownNumbers(call)({ ...NO_NUMBERS, person: person.id })
  const called = calledLike(person.name)
  const same = known.filter(
    profile =>
      isTypedIn(profile) &&
      ((tin && profile.tinShown === tin) ||
        (account && profile.accountShown === account) ||
        calledLike(profile.name) === called) &&
      likeness(call, profile, person) === 'sure',
  )
  return same.length === 1 ? same[0] : undefined
}

export const NO_NUMBERS = { tin: null, tinShown: '', bank: '', account: null, accountShown: '' }

/** Colleagues who may be one of these profiles, typed into Salary, as long as nobody said who that is. */
export function likelyColleagues(call: ReadCall, profiles: (Profile | undefined)[]) {
  const typed = profiles.flatMap(profile => (profile && isTypedIn(profile) ? profile : []))
  if (!typed.length) return new Map<string, Colleague[]>()
  const { byId } = everyone(call)
  const [byName, byEmail] = colleaguesCalled(call)
  const numbersOf = shownNumbers(call)
  const byNumber = groupBy(
    [...allProfiles(call).values()].flatMap(profile => {
      const person = byId.get(profile.person)
      const { tin, account } = numbersOf(profile)
      return person && worksHere(person)
        ? [tin, account].flatMap(number => (number ? { number, person } : []))
        : []
    }),
    ({ number }) => number,
  )
  return new Map(
    typed.flatMap(profile => {
      const { name, email, tinShown, accountShown, notThese } = profile
      const alike = new Set([
        ...(byName.get(calledLike(name)) ?? []),
        ...((email && byEmail.get(email)) || []),
        ...[tinShown, accountShown].flatMap(number =>
          (byNumber.get(number) ?? []).map(({ person }) => person),
        ),
      ])
      const found = [...alike].filter(
        person => !notThese?.includes(person.id) && likeness(call, profile, person),
      )
      return found.length ? [[profile.id, found] as const] : []
    }),
  )
}

const colleaguesCalled = keptWhile([People], call => {
  const working = everyone(call).list.filter(worksHere)
  return [groupBy(working, ({ name }) => calledLike(name)), groupBy(working, ({ email }) => email)] as const
})

/**
 * Who was typed into Salary, as the colleague they turned out to be. Until they began here, or as one of the team if nobody
 * knew of that for long, they are paid as was typed.
 */
export function asColleague(call: ChangeCall, typed: Profile, person: Colleague): Profile {
  const { id, name, startDate, joining } = person
  const letIn = joining.approvedAt ? new Date(joining.approvedAt) : call.now
  const until = startDate >= monthStart(todayBd(letIn), -MONTHS_LATE) ? startDate : todayBd(letIn)
  const typedIn = { since: typed.start, until, at: letIn.toISOString() }
  // what they were promised for their work here holds, whenever somebody typed the other pay
  return { ...typed, person: id, name, typedIn, paySince: '', notThese: undefined }
}
