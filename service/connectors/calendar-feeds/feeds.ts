/*
 * Makes, ends and lists the links at which calendars read deadlines. A feed is a record and a
 * private key under the same id, and both have to be kept in step. Whether a link still works also
 * depends on its maker's present rights, which makerOf decides for reading and for the overview
 * alike.
 */
import { HAS_COMPLIANCE } from '../../../model/compliance/rights'
import type { FeedScope, NewCalendarFeed } from '../../../model/connectors/calendar-feeds'
import type { CalendarOverview } from '../../../model/connectors/overview'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { endPrivateKeysOf, hasPrivateKey, makeOutsideLink } from '../../kernel/private-keys'
import { hasRight } from '../../kernel/rights'
import { everyone } from '../../people'
import { Feeds, type StoredFeed } from './feed-records'

export const FEED_LINK = 'calendar-feed'

/** Whoever lost theirs makes another: the lost one stops at once. */
export function makeFeed(call: ChangeCall, scope: FeedScope): NewCalendarFeed {
  const { me } = call
  const id = `${scope}-${me.id}`
  // Has to come before the new key is made: both have the same id, such as 'mine-' and the
  // person's id, so ending later would take the new one too.
  endPrivateKeysOf(call, FEED_LINK, id)
  const link = makeOutsideLink(call, FEED_LINK, id)
  const createdAt = call.now.toISOString()
  // Only the last four characters are kept, enough to tell links apart. The empty lastFetchAt
  // makes the first read count as new.
  call.records(Feeds).put({ id, scope, by: me.id, end: link.slice(-4), createdAt, lastFetchAt: '' })
  // some calendars only take an address that looks like a file of theirs
  const url = `${link}.ics`
  const webcal = url.replace(/^https?:/, 'webcal:')
  return {
    url,
    webcal,
    google: `https://calendar.google.com/calendar/r?${new URLSearchParams({ cid: webcal })}`,
  }
}

export function endFeed(call: ChangeCall, id: string) {
  call.records(Feeds).need(id)
  endPrivateKeysOf(call, FEED_LINK, id)
  call.records(Feeds).remove(id)
}

/** Whoever made it, as long as they may see all that it tells. */
export function makerOf(call: ReadCall, { by, scope }: StoredFeed) {
  const maker = call.member(by)
  if (!maker?.signIn || !hasRight(call, HAS_COMPLIANCE, maker)) return undefined
  // An admin's 'mine' goes on, while an 'all' made as owner ends with that role.
  return scope === 'mine' || maker.role === 'owner' ? maker : undefined
}

export const feedsOverview = (call: ReadCall): CalendarOverview => ({
  calendar: {
    feeds: call
      .seen(Feeds)
      .find()
      .filter(feed => makerOf(call, feed))
      .map(({ id, scope, by, end, createdAt, lastFetchAt }) => ({
        ...{ id, scope, by: everyone(call).nameOf(by), own: by === call.me.id, end, createdAt, lastFetchAt },
        stopped: !hasPrivateKey(call, FEED_LINK, id),
      }))
      .sort((one, other) => (one.createdAt < other.createdAt ? 1 : -1)),
  },
})
