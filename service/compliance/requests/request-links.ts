import { longDayText } from '../../../model/dates'
import type { ChangeCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { mail } from '../../kernel/mail'
import { makePrivateKey } from '../../kernel/private-keys'
import { everyone } from '../../people'
import type { Task } from '../tasks/task-records'
import type { Request } from './request-records'

/** The purpose of the keys with which people outside open the one request that was sent to them. */
export const REQUEST_LINK = 'compliance-request'

const HOURS = 24 * 365

/** A new address each time: only their hashes are kept, and all of them open the same page. */
export function requestLink(call: ChangeCall, request: string, place: number) {
  const key = makePrivateKey(call, REQUEST_LINK, request, { data: { place }, hours: HOURS })
  return `${call.office.settings.origin}/?r=${key}`
}

/** Colleagues are told as they like to be; people outside have nothing but this mail. */
export function mailRequest(
  call: ChangeCall,
  request: Request & { id: string },
  place: number,
  task: Pick<Task, 't'>,
  isReminder: boolean,
) {
  const email = request.people[place]?.email
  if (!email) return
  const asker = everyone(call).nameOf(request.by)
  const { name } = companyDetails(call)
  mail(call, {
    to: email,
    subject: `${isReminder ? 'Reminder: ' : ''}${asker} asks you for “${request.ask}”`,
    lines: [
      `${asker} at ${name} needs this for “${task.t}”${request.due && ` by ${longDayText(request.due)}`}: ${request.ask}`,
      ...(request.detail ? [request.detail] : []),
      'Open the page below to answer or to send a file. You need no account, and it shows only this request.',
    ],
    button: { label: 'Open the request', url: requestLink(call, request.id, place) },
    foot: 'This page is yours alone: don’t forward it.',
  })
}
