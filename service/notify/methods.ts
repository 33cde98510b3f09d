/*
 * Declares the calls with which people read, mark and tune their own notifications. Each entry
 * joins the shapes of its arguments to a function from a neighbouring file and does little itself.
 * For whom it works is no argument: listNotifications and markRead take that from `call.me`.
 */
import { z } from 'zod'
import type { NotifyKind } from '../../model/notify/kinds'
import type { NotifyMethods } from '../../model/notify/methods'
import { as, flag, id, optional } from '../kernel/arguments'
import { change, type MethodsOf, read } from '../kernel/method'
import { quietOf } from './devices'
import { KINDS } from './kinds'
import { listNotifications, markRead } from './notifications'
import { preferencesOf } from './preferences'
import { pushMethods } from './push-methods'
import { saveChoices, saveQuiet } from './settings'
import { saveWatches, watch } from './watching'

/** The longest list that a screen holds. */
const MOST_ITEMS = 100

const CHANNELS = z.object({ app: z.boolean(), email: z.boolean(), push: z.boolean() })
/**
 * A partial record, since a plain one over an enum would demand an entry for each kind. Single
 * events can have channels of their own beside those of their kind.
 */
const CHOICES = z.partialRecord(
  z.enum(Object.keys(KINDS) as NotifyKind[]),
  CHANNELS.extend({ events: z.record(z.string().max(80), CHANNELS).optional() }),
)
/**
 * Brings any offset to UTC, so that moments compare as text: 10:00+06:00 becomes 04:00:00.000Z.
 */
const MOMENT = z.iso.datetime({ offset: true }).transform(text => new Date(text).toISOString())
/**
 * Each field can be left out, so `{ minutes: 60 }` is a whole change. An empty `until` passes as
 * well as a moment.
 */
const QUIET_CHANGE = z
  .object({
    off: z.boolean(),
    until: z.union([z.literal(''), MOMENT]),
    minutes: z.int().min(1).max(525_600),
    leave: z.boolean(),
  })
  .partial()

export const methods: MethodsOf<NotifyMethods> = {
  ...pushMethods,
  'notify.list': read({
    title: 'See notifications',
    may: 'guest',
    takes: [optional(as('limit', z.int().min(1).max(MOST_ITEMS))), optional(as('since', MOMENT))],
    run: (call, limit = 40, since) => listNotifications(call, limit, since),
  }),
  'notify.read': change({
    title: 'Mark notifications read',
    may: 'guest',
    takes: [as('which', z.union([z.literal('all'), z.array(z.string().max(80)).max(MOST_ITEMS)]))],
    // Marks first and lists afterwards, so after 'all' the items come back as read.
    run(call, which) {
      markRead(call, which)
      return which === 'all' ? listNotifications(call, MOST_ITEMS) : null
    },
  }),
  'notify.prefs.get': read({
    title: 'See notification settings',
    may: 'guest',
    takes: [],
    run: preferencesOf,
  }),
  'notify.prefs.save': change({
    title: 'Choose what to hear of',
    may: 'guest',
    takes: [as('choices', CHOICES), as('watch', z.array(z.string().max(80)).max(5000))],
    run(call, choices, watch) {
      saveChoices(call, choices)
      saveWatches(call, watch)
    },
  }),
  'notify.phone': change({
    title: 'Keep devices quiet',
    may: 'guest',
    takes: [as('change', QUIET_CHANGE)],
    // Inside `run`, `change` is the argument and hides the imported function.
    run(call, change) {
      saveQuiet(call, change)
      return quietOf(call)
    },
  }),
  'notify.watch': change({
    title: "Follow a joiner's progress",
    may: 'guest',
    takes: [id('person'), flag('on')],
    run: watch,
  }),
}
