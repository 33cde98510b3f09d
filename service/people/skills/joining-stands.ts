/*
 * Words how far one joiner is, from the list of people who are joining. joiningStands picks the
 * person out of it, passing over whoever was called off, and gives undefined where the list or the
 * person isn't there. joiningText then builds the sentences, in one form once the details are
 * submitted and in another before that, and lackingIn supplies the names of the checks that aren't
 * met.
 */
import { longDayText, shortDate } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import type { JoinerChecks, JoiningPerson } from '../../../model/people/joining'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** How far somebody is with joining, and what is missing before they can be let in; nothing where they aren't joining, or it isn't open. */
export async function joiningStands(work: Work, id: string) {
  const all = await whereOpen(work.ask('people.joining'))
  const one = all?.find(person => person.id === id && !person.calledOff)
  return one && joiningText(work, one)
}

export function joiningText(work: Work, one: JoiningPerson) {
  const { id, status, step, invitedAt, startDate, sentBack, checks, waits } = one
  const name = work.person(id, one.name)
  const page = work.link('Joining', 'people.joining')
  // An empty list can also mean that there are no checks to go by, so “Nothing is missing” below
  // depends on checks as well as on the length.
  const lacks = checks ? lackingIn(checks) : []
  const first = startDate
    ? `Their first day is to be ${longDayText(startDate)}.`
    : 'No first day of theirs is entered yet.'
  if (status === 'Submitted')
    return [
      `${name} has sent in their details, and waits for approval in ${page}.`,
      waits,
      checks && (lacks.length ? `Still missing: ${joinNames(lacks)}.` : 'Nothing is missing.'),
      first,
    ]
      .filter(Boolean)
      .join(' ')
  const done =
    status === 'Invited'
      ? 'hasn’t begun to fill in their details, so all of them are missing'
      : `has done ${step} of 4 steps, and the others are missing`
  const { contract } = checks ?? {}
  return [
    `${name} ${done}: see ${page}. They were invited on ${shortDate(invitedAt)}${sentBack ? ', and have something to correct' : ''}.`,
    contract && `${contract.name}: ${contract.status === 'accepted' ? 'accepted' : 'not accepted yet'}.`,
    first,
  ]
    .filter(Boolean)
    .join(' ')
}

/**
 * Where there is a contract, its status alone decides: signed may be true, and “their signature”
 * is still listed until the status is 'accepted'. Only without a contract does signed count.
 */
export const lackingIn = ({ nidPhotos, payoutNameMatches, contract, signed, references }: JoinerChecks) => [
  ...(nidPhotos ? [] : ['photos of their NID']),
  ...(payoutNameMatches ? [] : ['a payout account in their own name']),
  ...((contract ? contract.status === 'accepted' : signed) ? [] : ['their signature']),
  ...(references ? [] : ['references']),
]
