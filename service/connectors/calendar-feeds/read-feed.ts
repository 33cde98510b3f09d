import { calendarOfDays } from '../../../model/calendar-file'
import { Tasks } from '../../compliance'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { refuse, refuseEndedLink } from '../../kernel/refusal'
import { pageAddress } from '../../notify'
import { Feeds } from './feed-records'
import { makerOf } from './feeds'

const MOST_AN_HOUR = 120

/** Calendars ask every few hours, from wherever somebody uses the link. */
export async function limitReads(call: ReadCall) {
  const { company, office, now } = call
  if (!office.accounts.allows(`feed ${company.number} ${feedOf(call)}`, MOST_AN_HOUR, { minutes: 60 }, now))
    refuse('This calendar is read too often. Wait an hour.', 'wait')
}

/** The open tasks, each on the day it's due. */
export function readFeed(call: ReadCall) {
  const feed = call.records(Feeds).get(feedOf(call)) ?? refuseEndedLink()
  const maker = makerOf(call, feed) ?? refuseEndedLink()
  const tasks = call
    .inNameOf(maker)
    .seen(Tasks)
    .find({ isOpen: true, ...(feed.scope === 'mine' && { owner: maker.id }) }, { by: 'due' })
  const { company, now } = call
  return calendarOfDays(
    `${companyDetails(call).name}: deadlines`,
    tasks.flatMap(({ id, rev, t: title, due: day }) => {
      const url = pageAddress(call, `compliance.tasks?task=${id}`)
      // filings have the same id in each company, and some people read the deadlines of several
      return day ? { id: `${company.number}-${id}`, revision: rev, day, title, url } : []
    }),
    now,
  )
}

const AS_NEW = 10 * 60_000

export const isReadAnew = (call: ReadCall) => {
  const { lastFetchAt = '' } = call.records(Feeds).get(feedOf(call)) ?? {}
  return !lastFetchAt || Date.parse(lastFetchAt) + AS_NEW < call.now.getTime()
}

export const noteRead = (call: ChangeCall) =>
  void call.records(Feeds).change(feedOf(call), { lastFetchAt: call.now.toISOString() })

/** Whose key was sent. */
const feedOf = ({ caller }: ReadCall) => (caller.way === 'link' ? caller.subject : refuseEndedLink())
