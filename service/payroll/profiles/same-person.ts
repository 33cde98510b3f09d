/*
 * Works out which colleagues a typed-in profile may belong to, and what speaks for each.
 * Candidates are first looked up by name, email and the shown ends of numbers, and just those are
 * compared by their whole numbers. A profile without a likely colleague is absent from the result.
 */
import { groupBy } from '../../../model/group-by'
import { plainName, TITLES } from '../../../model/names'
import { hasStarted, type Person } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import type { Rec } from '../../kernel/store/kind'
import { everyone, People } from '../../people'
import { allProfiles } from './all-profiles'
import { shownNumbers, wholeNumbers } from './numbers'
import { Profiles, type StoredProfile } from './profile-records'

type Colleague = Readonly<Rec<Person>>
type Profile = Rec<StoredProfile>

interface Likely {
  person: Colleague
  /** what both have in common, in words */
  alike: string[]
}

/** Colleagues who may be one of these profiles, typed into Salary, as long as nobody said who that is. */
export function likelyColleagues(call: ReadCall, profiles: (Profile | undefined)[]) {
  // Leaves out unknown profiles, those tied to a colleague already, and those marked as left.
  const typed = profiles.flatMap(profile =>
    profile && !profile.person && profile.status === 'Active' ? profile : [],
  )
  if (!typed.length) return new Map<string, Likely[]>()
  const { byId } = everyone(call)
  const [byName, byEmail] = colleaguesCalled(call)
  const numbersOf = shownNumbers(call)
  // Shown ends can coincide between two people, so a hit here proposes a colleague and proves
  // nothing.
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
      // An empty email must be skipped, as colleagues without an address are grouped under the
      // empty string. Empty numbers never got into their index.
      const candidates = new Set([
        ...(byName.get(calledLike(name)) ?? []),
        ...((email && byEmail.get(email)) || []),
        ...[tinShown, accountShown].flatMap(number =>
          (byNumber.get(number) ?? []).map(({ person }) => person),
        ),
      ])
      const found = [...candidates].flatMap((person): Likely[] => {
        // Whoever was ruled out by hand isn't compared again, whatever they have in common.
        const alike = notThese?.includes(person.id) ? [] : likeness(call, profile, person)
        return alike.length ? [{ person, alike }] : []
      })
      return found.length ? [[profile.id, found] as const] : []
    }),
  )
}

const worksHere = (person: Colleague) =>
  hasStarted(person) && person.status !== 'Left' && person.role !== 'guest'

const colleaguesCalled = keptWhile([People], call => {
  const working = everyone(call).list.filter(worksHere)
  return [groupBy(working, ({ name }) => calledLike(name)), groupBy(working, ({ email }) => email)] as const
})

/** What somebody who was typed in has in common with a colleague. Namesakes with other TINs are two people. */
function likeness(call: ReadCall, typed: Profile, { id, name, email }: Colleague) {
  const own = call.records(Profiles).first({ person: id })
  if (!own) return []
  const [one, other] = [wholeNumbers(call, typed), wholeNumbers(call, own)]
  // Both TINs must be known to differ. Then a like name no longer counts, while a shared account
  // or email still does.
  const isOtherTin = one.tin && other.tin && one.tin !== other.tin
  return Object.entries({
    name: !isOtherTin && calledLike(typed.name) === calledLike(name),
    TIN: one.tin && one.tin === other.tin,
    account: isSameNumber(one.account, other.account),
    email: email && email === typed.email,
  }).flatMap(([what, isAlike]) => (isAlike ? what : []))
}

/** Wallets are typed with or without what stands before the number. */
const isSameNumber = (one: string, other: string) =>
  Math.min(one.length, other.length) >= 8 && (one.endsWith(other) || other.endsWith(one))

/**
 * Dots become spaces first, so that a title written right against the name is split off and
 * dropped too.
 */
const calledLike = (name: string) =>
  plainName(name.replaceAll('.', ' '))
    .split(' ')
    .filter(word => !TITLES.includes(word))
    .join(' ')
