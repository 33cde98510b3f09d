/*
 * Gathers the connector calls in one table, with who may make each, what it takes and what it
 * runs. The calls written out here are for owners, except the one by which tools come in, which
 * goes by a key. Several that change something answer with a new overview, read after the change,
 * so the page can redraw from the answer.
 */
import { z } from 'zod'
import type { ConnectorMethods } from '../../model/connectors/methods'
import { TARGET_KINDS, type TargetSave } from '../../model/connectors/targets'
import { as, id, MESSAGE, type ShapeOf, text } from '../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { refuse } from '../kernel/refusal'
import { calendarFeedMethods } from './calendar-feeds/methods'
import { googleCalendarMethods } from './google-calendar/methods'
import { makeInboundKey, switchInboundOff } from './inbound/inbound-key'
import { checkNotTooMany, takeFromTool } from './inbound/take-from-tool'
import { connectorsOverview } from './overview'
import { peopleCsvMethods } from './people-csv/people-csv-methods'
import { deliveryLog, sendAgain } from './targets/delivery-log'
import { newSecret, removeTarget, saveTarget } from './targets/save-target'
import { noteTest, tryTarget } from './targets/test-target'

/**
 * Only id and url may be absent. The name is trimmed before it is measured and has no least
 * length, so blanks pass here as an empty text.
 */
const TARGET = z.object({
  id: z.string().max(80).optional(),
  kind: z.enum(TARGET_KINDS),
  name: z.string().trim().max(60),
  url: z.string().trim().max(2000).optional(),
  events: z.array(z.string().max(80)).max(100),
  enabled: z.boolean(),
} satisfies ShapeOf<TargetSave>)

/**
 * Names have to differ between the spread tables and the entries below, as a later one replaces an
 * earlier one.
 */
export const methods: MethodsOf<ConnectorMethods> = {
  ...peopleCsvMethods,
  ...googleCalendarMethods,
  ...calendarFeedMethods,
  'connectors.overview': read({
    title: 'See what the company is connected to',
    may: 'owner',
    takes: [],
    run: connectorsOverview,
  }),
  'connectors.target.save': danger({
    title: 'Send what happens here to another tool, or change that',
    may: 'owner',
    takes: [as('target', TARGET)],
    // Saved first, so the overview already has the target; what saveTarget returns is laid on top.
    run(call, target) {
      const saved = saveTarget(call, target)
      return { ...connectorsOverview(call), ...saved }
    },
  }),
  'connectors.target.delete': danger({
    title: 'Stop sending to another tool',
    may: 'owner',
    takes: [id('target')],
    run(call, target) {
      removeTarget(call, target)
      return connectorsOverview(call)
    },
  }),
  'connectors.target.test': danger({
    title: 'Send another tool a sample',
    may: 'owner',
    takes: [id('target')],
    // The sample goes out in prepare; run then notes how that went, and reads the overview after
    // noting it.
    prepare: (call, [target]) => tryTarget(call, target),
    run: (call, target) => ({ ...noteTest(call, target, call.prepared), overview: connectorsOverview(call) }),
  }),
  'connectors.target.log': read({
    title: 'See what was sent to another tool',
    may: 'owner',
    takes: [id('target')],
    run: deliveryLog,
  }),
  'connectors.delivery.retry': change({
    title: 'Send something to another tool again',
    may: 'owner',
    takes: [id('delivery')],
    run: sendAgain,
  }),
  'connectors.webhook.rollSecret': danger({
    title: 'Make a new signing secret for a webhook',
    may: 'owner',
    takes: [id('target')],
    run: newSecret,
  }),
  'connectors.inbound.rotate': danger({
    title: 'Make a new key for tools that add people',
    may: 'owner',
    takes: [],
    // The whole key is in this answer, while the overview beside it has just the last four
    // letters.
    run(call) {
      const key = makeInboundKey(call)
      return { key, overview: connectorsOverview(call) }
    },
  }),
  'connectors.inbound.off': danger({
    title: 'Refuse tools that add people',
    may: 'owner',
    takes: [],
    run(call) {
      switchInboundOff(call)
      return connectorsOverview(call)
    },
  }),
  'connectors.inbound.take': change({
    title: 'Do what another tool asks for',
    may: { link: 'tool-key' },
    takes: [text('key', 200), as('message', MESSAGE)],
    // Checked ahead of run, so a call over the limit is refused without being counted or shown on
    // the card.
    prepare: async call => checkNotTooMany(call),
    run: (call, _key, message) => takeFromTool(call, message),
    // Refusing waits until run has ended normally, so what takeFromTool noted stays saved. Thrown
    // within run, the refusal could take the count and the reason on the card with it.
    answer: async (_call, done) => (done.error ? refuse(done.error, done.code) : done),
  }),
}
