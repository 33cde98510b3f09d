/*
 * Offers the feeds to the outside: owners create and revoke links, and whoever holds a link reads
 * with it. The first two answer with the connectors' overview as it stands after the change.
 */
import { z } from 'zod'
import { HAS_COMPLIANCE } from '../../../model/compliance/rights'
import { type CalendarFeedMethods, FEED_SCOPES } from '../../../model/connectors/calendar-feeds'
import { as, id, text } from '../../kernel/arguments'
import { danger, type MethodsOf, read } from '../../kernel/method'
import { checkRight } from '../../kernel/rights'
import { connectorsOverview } from '../overview'
import { endFeed, FEED_LINK, makeFeed } from './feeds'
import { isReadAnew, limitReads, noteRead, readFeed } from './read-feed'

export const calendarFeedMethods: MethodsOf<CalendarFeedMethods> = {
  'connectors.cal.create': danger({
    title: 'Make a link at which calendars read deadlines',
    may: 'owner',
    takes: [as('scope', z.enum(FEED_SCOPES))],
    run(call, scope) {
      // The owner role isn't enough: makerOf asks for this right on each read, so a link made
      // without it would open nothing.
      checkRight(call, HAS_COMPLIANCE)
      const feed = makeFeed(call, scope)
      // The full address is handed out here; the feed's record has just its ending.
      return { overview: connectorsOverview(call), feed }
    },
  }),
  'connectors.cal.revoke': danger({
    title: 'End a link at which calendars read deadlines',
    may: 'owner',
    takes: [id('feed')],
    run(call, feed) {
      endFeed(call, feed)
      return connectorsOverview(call)
    },
  }),
  'connectors.cal.read': read({
    title: 'Read deadlines as a calendar',
    may: { link: FEED_LINK },
    takes: [text('key', 200)],
    prepare: limitReads,
    run: (call, _key) => readFeed(call),
    // Noted again only after more than ten minutes: after 10:00, a read at 10:09 writes nothing,
    // one at 10:11 does.
    mark: (call, _key) => noteRead(call),
    mustMark: isReadAnew,
    markMayFail: true,
  }),
}
