import type { PeopleImportResult, PersonRow } from '../../../model/connectors/people-csv'
import { plural } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { job } from '../../kernel/job'
import { mailsLeft } from '../../kernel/mail'
import { nextMorning } from '../../kernel/next-morning'
import { addInvited, mailJoinLink } from '../joining/invite'
import { checkRows } from './check-rows'

/** Invites whom it can of a list; the others are told apart, with why. */
export function importPeople(call: ChangeCall, rows: PersonRow[]): PeopleImportResult {
  const checked = checkRows(call, rows)
  const people = checked.flatMap(({ person }) => person ?? [])
  for (const person of people) addInvited(call, { ...person, joining: { invitedBy: call.me.id } })
  if (people.length) {
    const text = `${plural(people.length, 'new person is', 'new people are')} invited to join.`
    call.tell('channels.told', { kind: 'team', text, link: 'people.joining' })
  }
  call.inSteps(
    mailInvited,
    people.map(({ id }) => id),
    { key: randomText() },
  )
  return {
    invited: people.length,
    results: checked.map(({ row, ok, name, error }) => ({ row, ok, name, error })),
  }
}

/** A hundred mails keep nobody else from saving. What others took of the day's allowance meanwhile is there tomorrow. */
export const mailInvited = job<string>('people.mailInvited', {
  run(call, person) {
    if (mailsLeft(call)) mailJoinLink(call, person)
    else call.later(mailInvited, person, { key: person, at: nextMorning(call.now) })
  },
})
