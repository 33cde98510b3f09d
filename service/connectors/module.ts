/*
 * Tells the kernel what the connectors bring along: their methods, record kinds and jobs, and what
 * runs when an event or a call from outside comes in. The work is done in the imported functions;
 * this object settles which occasion leads to which of them. News for tools outside enters through
 * the handlers of the sending queue, while changes in a person's standing go on to the inbound key
 * and the calendar account.
 */
import type { ChangeCall } from '../kernel/call'
import { Connections, connectionTo } from '../kernel/connections'
import type { Module } from '../kernel/module'
import { BACK_FROM_GOOGLE } from '../kernel/outside/google'
import { Feeds } from './calendar-feeds/feed-records'
import { comeBack, followWhoConnected, forgetOwnAccount } from './google-calendar/account'
import { followInterview, hearInterview } from './google-calendar/follow-interviews'
import { GoogleAccounts, googleAccount, InterviewEvents } from './google-calendar/google-records'
import { leaveCalendar, removeEvents, withdrawAccess } from './google-calendar/leave-calendar'
import { endInboundKey, followEarlierMaker, followMaker } from './inbound/inbound-key'
import { InboundKeys } from './inbound/inbound-records'
import { methods } from './methods'
import { PeopleFiles } from './people-csv/people-files'
import { forgetEarlierLeavers, forgetLeaver, hears } from './sending/queue'
import { giveUpErased, sendWaiting } from './sending/send-waiting'
import { targetsToHandOver } from './targets/hand-over-targets'
import { Deliveries, Targets } from './targets/target-records'

/**
 * Under `on`, the handlers of `hears` are spread in first, so a handler written after them for the
 * same event would take the place of the one that queues deliveries.
 */
export const connectors: Module = {
  name: 'connectors',
  methods,
  kinds: [Targets, Deliveries, InboundKeys, GoogleAccounts, InterviewEvents, Feeds, PeopleFiles],
  incoming: { 'in/hooks': 'connectors.inbound.take' },
  feeds: { 'in/calendars': 'connectors.cal.read' },
  comesBack: { [BACK_FROM_GOOGLE]: comeBack },
  jobs: [sendWaiting, giveUpErased, endInboundKey, followInterview, withdrawAccess, removeEvents],
  leaves: leaveCalendar,
  outline: {
    of: [GoogleAccounts, Connections],
    // Without a calendar connection the spread adds no key at all. The answer rests on the
    // connection as well as on the account, which is why `of` names both kinds.
    read: call => ({
      ...(connectionTo(call, 'gcal') && { calendarAccount: googleAccount.get(call).account }),
    }),
  },
  catchUp: {
    // has it noted for those that connected theirs before
    'connectors.calendarAccount': call => connectionTo(call, 'gcal') && googleAccount.save(call, {}),
    'connectors.earlierMaker': followEarlierMaker,
    'connectors.earlierLeavers': forgetEarlierLeavers,
    'connectors.earlierAccount': call => followWhoConnected(call, googleAccount.get(call).connectedBy),
  },
  notifies: {
    due: {
      'connectors.key': { label: 'The key of the incoming webhook is about to end', may: 'owner' },
      'connectors.calendar': { label: 'Google Calendar has to be connected again', may: 'admin' },
    },
    security: {
      'connectors.target': {
        label: 'A tool outside is connected that gets news of the company',
        may: 'owner',
      },
    },
  },
  handOvers: [targetsToHandOver],
  on: {
    ...hears,
    'interview.changed': hearInterview,
    'person.signedOut': followStanding,
    'person.ranked': followStanding,
    'person.forgetting'(call, { person }) {
      // forgetLeaver looks up the person's name to find the deliveries that mention it, so it has
      // to run while the record still holds that name.
      forgetLeaver(call, person)
      forgetOwnAccount(call, person)
    },
    'person.returned': (call, { person }) => followMaker(call, person),
  },
}

/** What somebody connected goes by what they may do now. */
function followStanding(call: ChangeCall, { person }: { person: string }) {
  // A return is followed by followMaker alone; the two events that come here concern the calendar
  // account as well.
  followMaker(call, person)
  followWhoConnected(call, person)
}
