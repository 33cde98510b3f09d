import { longDayText } from '../../../model/dates'
import { addressOf, isOnStaff } from '../../../model/people/person'
import { leadsAway } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { mail } from '../../kernel/mail'
import { makeOutsideLink } from '../../kernel/private-keys'
import { everyone } from '../../people'
import type { Task } from '../tasks/task-records'
import type { AskedPerson, Request } from './request-records'

/** A new address each time: only their hashes are kept, and all of them open the same page. */
export const requestLink = (call: ChangeCall, request: string, place: number) =>
  makeOutsideLink(call, 'compliance-request', request, { data: { place } })

/** Where somebody gets a page of their own: people outside, and colleagues who don't sign in. */
export function privateAddress(
  call: ReadCall,
  { person, email = '' }: Pick<AskedPerson, 'person' | 'email'>,
) {
  if (!person) return email
  const colleague = everyone(call).byId.get(person)
  return colleague && isOnStaff(colleague) && !colleague.signIn ? addressOf(colleague) : ''
}

/** The others are told as they like to be. */
export function mailRequest(
  call: ChangeCall,
  request: Request & { id: string },
  place: number,
  task: Pick<Task, 't'>,
  isReminder: boolean,
) {
  const email = privateAddress(call, request.people[place] ?? {})
  if (!email) return
  const asker = everyone(call).nameOf(request.by)
  const { name } = companyDetails(call)
  const by = request.due && ` by ${longDayText(request.due)}`
  // anybody can found a company and write to anybody in our name: what leads elsewhere stands on the page alone
  const ask = leadsAway(request.ask) ? 'something' : `“${request.ask}”`
  mail(call, {
    to: email,
    subject: `${isReminder ? 'Reminder: ' : ''}${asker} asks you for ${ask}`,
    lines: [
      `${asker} at ${name} needs ${ask}${leadsAway(task.t) ? '' : ` for “${task.t}”`}${by}.`,
      ...(request.detail && !leadsAway(request.detail) ? [request.detail] : []),
      'Open the page below to answer or to send a file. You need no account, and it shows only this request.',
    ],
    button: { label: 'Open the request', url: requestLink(call, request.id, place) },
    foot: 'This page is yours alone: don’t forward it.',
  })
}
