/*
 * Binds the Google Calendar settings calls to the functions that do the work, each behind the
 * admin role and a check of its arguments. Where an entry has a prepare step, that step does the
 * waiting, and run finds its result in call.prepared.
 */
import { z } from 'zod'
import type { GcalOptions, GoogleCalendarMethods } from '../../../model/connectors/google-calendar'
import { as, type ShapeOf, text } from '../../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { endConnection, gcalState, keepAccount, openWithClaim, saveOptions, startConnecting } from './account'
import { asked, inCalendar } from './in-calendar'
import { tryCalendar } from './meetings'

/**
 * Callers may send just the options they change, as partial() lets each key be absent. A
 * calendarId is trimmed before it is measured, so one of blanks alone fails min(1).
 */
const OPTIONS = z
  .object({
    calendarId: z.string().trim().min(1).max(300),
    ...{ meet: z.boolean(), notifyGuests: z.boolean(), inviteCandidate: z.boolean() },
  } satisfies ShapeOf<GcalOptions>)
  .partial() as z.ZodType<Partial<GcalOptions>>

export const googleCalendarMethods: MethodsOf<GoogleCalendarMethods> = {
  'connectors.gcal.get': read({
    title: 'See how Google Calendar is connected',
    may: 'admin',
    takes: [],
    run: gcalState,
  }),
  'connectors.gcal.startUrl': danger({
    title: 'Connect Google Calendar',
    may: 'admin',
    takes: [],
    run: startConnecting,
  }),
  'connectors.gcal.finish': danger({
    title: 'Finish connecting Google Calendar',
    may: 'admin',
    takes: [text('claim', 4000)],
    prepare: (call, [claim]) => openWithClaim(call, claim),
    run: (call, claim) => keepAccount(call, claim, call.prepared),
  }),
  'connectors.gcal.calendars': change({
    title: 'See the calendars of the connected account',
    may: 'admin',
    takes: [],
    prepare: call => asked(inCalendar(call, calendar => calendar.calendars())),
    run: ({ prepared }) => prepared,
  }),
  'connectors.gcal.save': change({
    title: 'Change where interviews go in Google Calendar, and how',
    may: 'admin',
    takes: [as('options', OPTIONS)],
    run: saveOptions,
  }),
  'connectors.gcal.test': change({
    title: 'Try Google Calendar',
    may: 'admin',
    takes: [],
    prepare: tryCalendar,
    // The state is read after the trial has ended and laid over its result, which is why
    // tryCalendar leaves status out of its type.
    run: call => ({ ...call.prepared, status: gcalState(call) }),
  }),
  'connectors.gcal.disconnect': danger({
    title: 'Disconnect Google Calendar',
    may: 'admin',
    takes: [],
    run: endConnection,
  }),
}
