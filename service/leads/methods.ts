/*
 * Names the calls that can be made about leads and ties each to a title, a right, a list of
 * argument schemas and the function that does the work. The schemas near the top trim, bound and
 * normalise what comes in, so the functions under work, lists and setup get values of a known
 * shape. Reads, changes and dangerous changes are told apart by the wrapper around an entry. Some
 * entries narrow what their function returns before it goes out. Intake, setup, prices and
 * connectors bring their own entries, which are spread into the same object.
 */
import { z } from 'zod'
import { type LeadCallLog, OUTCOMES, type Outcome } from '../../model/leads/call-log'
import { MEETING_STATES } from '../../model/leads/lead'
import { CLOSED_GROUPS, type LeadMethods } from '../../model/leads/methods'
import { IN_LEADS } from '../../model/leads/rights'
import { as, DAY, EMAIL, id, keysOf, PAGE, PHONE, reason, text } from '../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { connectorMethods } from './connectors/methods'
import { intakeMethods } from './intake-methods'
import { leadsBoot } from './lists/boot'
import { leadsFigures } from './lists/figures'
import { leadView } from './lists/lead-view'
import { closedLeads, customers, findLeads } from './lists/lists'
import { notedLeads } from './lists/notes'
import { priceMethods } from './prices/methods'
import { addChannel } from './setup/channels'
import { setupMethods } from './setup/methods'
import { salesSetup } from './setup/sales-setup'
import { assignLeads } from './work/assign'
import { seenLead } from './work/change-lead'
import {
  addNote,
  callLater,
  correctCall,
  editNote,
  eraseLead,
  historyOf,
  removeNote,
  saveContact,
} from './work/edit-lead'
import { logMeeting, moveAlong } from './work/funnel'
import { afterCall, logCall } from './work/log-call'
import { moveToStep } from './work/move-step'
import { sendTestAlert } from './work/new-lead-mail'
import { noteDial } from './work/note-dial'
import { cancelCustomer, reopenLead } from './work/reopen'
import { addByHand } from './work/take-in'
import { undoChange } from './work/undo'

/**
 * Shared by the entries that act on one existing lead, where it comes first in takes.
 */
const lead = id('lead')
/**
 * Trimming comes before the length checks, so spaces at the ends don't count towards the limit. A
 * min(1) chained behind it also sees the trimmed text: a note of three spaces becomes empty and is
 * refused.
 */
const line = (longest: number) => z.string().trim().max(longest)

/**
 * A date and time without a zone; the Z is added just to test that it parses, and month 13 fails
 * there. Seconds are optional on the way in and come out as zero: '2024-05-01T09:30:45' is cut to
 * '2024-05-01T09:30' and then padded to '2024-05-01T09:30:00'. Since the results share one length
 * and layout, they can be compared as text.
 */
const MOMENT = z
  .string()
  .regex(/^\d{4}-\d\d-\d\dT\d\d:\d\d(:\d\d)?$/)
  .refine(moment => !Number.isNaN(Date.parse(`${moment}Z`)))
  .refine(moment => DAY.safeParse(moment.slice(0, 10)).success, 'Write the year with four digits.')
  .transform(moment => moment.slice(0, 16).padEnd(19, ':00'))
const OUTCOME = keysOf(OUTCOMES)
/**
 * The outcomes that go with a call that was answered. LOG relies on this list in both directions,
 * so a new outcome for answered calls has to be added here too, or it is accepted with 'no' and
 * refused with 'yes'.
 */
const REACHED: Outcome[] = ['int', 'cb', 'not', 'unq']
/**
 * Both sides are free text: questions of up to 80 characters, answers of up to 500.
 */
const ANSWERS = z.record(line(80), line(500))
/**
 * Serves both logging a call and asking what it would change, so a preview is held to the same
 * rules as the real thing. The refinement compares two booleans: 'yes' with 'int' gives true and
 * true and passes, while 'no' with 'int' gives false and true and fails.
 */
const LOG = z
  .object({
    ...{ reached: z.enum(['yes', 'no']), outcome: OUTCOME, note: line(2000), startedAt: MOMENT },
    next: z.enum(['demo', 'booked', 'cbset', 'info', 'close']).optional(),
    ...{ profile: ANSWERS, callBackAt: MOMENT.optional(), revisitAt: MOMENT.optional() },
    ...{ lost: line(120).optional(), whatsapp: z.boolean().optional(), noSend: z.boolean() },
  })
  .refine(
    ({ reached, outcome }) => (reached === 'yes') === REACHED.includes(outcome),
    'Say first whether they answered.',
  ) satisfies z.ZodType<LeadCallLog>
/**
 * One shape for the four steps of legacy:apiFunnel. Through partial() each field may be missing,
 * so nothing here checks that a step came with the details it needs.
 */
const FUNNEL = z.object({ at: MOMENT, plan: line(120), reason: line(120) }).partial()
/**
 * Plain fields rather than a finished schema, so that NEW_LEAD can pick single ones and
 * leads.contact.save can add a website. The email may be left blank, but anything typed there has
 * to be an address.
 */
const CONTACT = {
  ...{ name: line(120).min(1, 'Write their name.'), phone: PHONE, email: z.union([z.literal(''), EMAIL]) },
  ...{ business: line(120), page: line(300) },
}
/**
 * Phone and email may each be blank, though not both at once, as there would be no way to reach
 * the lead. The check stands on the whole object because it needs two fields.
 */
const NEW_LEAD = z
  .object({
    ...{ name: CONTACT.name, phone: PHONE, channel: line(40).min(1) },
    ...{ email: CONTACT.email.optional(), business: line(120).optional(), page: line(300).optional() },
    ...{ note: line(1000).optional(), owner: z.string().max(80).optional() },
  })
  .refine(({ phone, email }) => phone || email, 'Write their phone number or email.')
/**
 * Both ends are required; leads.figures.get uses the pair twice, for the time asked and for an
 * earlier one to compare with.
 */
const DAYS = { from: DAY, to: DAY }
const OF_ONE = z.object({ owner: z.string().max(80).optional(), ...PAGE })

/**
 * The order in takes is the order in which run gets the arguments after the call: [lead, step,
 * details] arrives as (call, id, step, data). Swapping two schemas therefore swaps two parameters.
 * The spreads stand first, so an entry written out below would replace a spread one of the same
 * name.
 */
export const methods: MethodsOf<LeadMethods> = {
  ...intakeMethods,
  ...setupMethods,
  ...priceMethods,
  ...connectorMethods,
  'legacy:apiBoot': read({
    title: 'Open Leads',
    may: IN_LEADS,
    takes: [
      as(
        'asked',
        z.object({ lean: z.literal(true), since: z.string().max(200).optional(), after: PAGE.after }),
      ),
    ],
    run: leadsBoot,
  }),
  'legacy:apiHistory': read({
    title: 'See what happened to a lead',
    may: IN_LEADS,
    takes: [lead],
    run: historyOf,
  }),
  'legacy:apiLogCall': change({
    title: 'Log a call',
    may: IN_LEADS,
    takes: [lead, as('call', LOG)],
    run: logCall,
  }),
  'leads.afterCall.get': read({
    title: 'See what a call would change',
    may: IN_LEADS,
    takes: [lead, as('call', LOG)],
    run: afterCall,
  }),
  'legacy:apiFunnel': change({
    title: 'Book a meeting, win a lead or close it',
    may: IN_LEADS,
    takes: [lead, as('step', z.enum(['demo', 'account', 'paid', 'close'])), as('details', FUNNEL)],
    // Hands out the undo token alone, which legacy:apiUndo accepts later; whatever else moveAlong
    // returns stays on the server. Calling undoOf inside the arrow matters, as that constant is
    // set only after this object is built.
    run: (call, id, step, data) => undoOf(moveAlong(call, id, step, data)),
  }),
  'legacy:apiDemoStatus': change({
    title: 'Say how a meeting went',
    may: IN_LEADS,
    takes: [lead, as('state', z.enum(MEETING_STATES))],
    run: (call, id, state) => undoOf(logMeeting(call, id, state)),
  }),
  'legacy:apiCallLater': change({
    title: 'Call a lead later',
    may: IN_LEADS,
    takes: [lead, as('time', MOMENT)],
    run: (call, id, at) => undoOf(callLater(call, id, at)),
  }),
  'legacy:apiNoteDial': change({
    title: 'Note a call or a message to a lead',
    may: IN_LEADS,
    takes: [lead, as('way', z.enum(['call', 'wa', 'mail'])), text('purpose', 80)],
    run: noteDial,
  }),
  'legacy:apiAssign': change({
    title: 'Give leads to somebody',
    may: IN_LEADS,
    takes: [as('owners', z.record(z.string().max(80), z.string().max(80))), text('note', 500)],
    run: assignLeads,
  }),
  'legacy:apiMoveStep': change({
    title: 'Move a lead to another step',
    may: IN_LEADS,
    takes: [lead, text('step', 20)],
    run: moveToStep,
  }),
  'legacy:apiAddNote': change({
    title: 'Write a note on a lead',
    may: IN_LEADS,
    takes: [lead, as('note', line(1000).min(1))],
    run: addNote,
  }),
  'legacy:apiUndo': change({
    title: 'Take back a change of a lead',
    may: IN_LEADS,
    takes: [id('token')],
    run: undoChange,
  }),
  'legacy:apiAlertInfo': read({
    title: 'See where your lead alerts go',
    may: IN_LEADS,
    takes: [],
    // Takes no argument, so it can tell callers nothing but their own address.
    run: ({ me }) => ({ email: me.email }),
  }),
  'legacy:apiAlertTest': change({
    title: 'Send yourself a test alert',
    may: IN_LEADS,
    takes: [],
    run: sendTestAlert,
  }),

  'leads.lead.get': read({
    title: 'Open a lead',
    may: IN_LEADS,
    takes: [lead],
    // The id is turned into a lead by seenLead first, and the view is built from that result
    // rather than from the bare id.
    run: (call, id) => leadView(call)(seenLead(call, id)),
  }),
  'leads.find.list': read({
    title: 'Find leads',
    may: IN_LEADS,
    takes: [text('search', 80)],
    run: findLeads,
  }),
  'leads.closed.list': read({
    title: 'List closed leads',
    may: IN_LEADS,
    takes: [
      as(
        'asked',
        z.object({
          ...{ typed: line(80).optional(), group: keysOf(CLOSED_GROUPS).optional() },
          ...{ from: DAY.optional(), to: DAY.optional(), ...PAGE },
        }),
      ),
    ],
    run: closedLeads,
  }),
  'leads.customers.list': read({
    title: 'List customers',
    may: IN_LEADS,
    takes: [as('asked', OF_ONE)],
    run: customers,
  }),
  'leads.notes.list': read({
    title: 'Read the newest notes on leads',
    may: IN_LEADS,
    takes: [as('asked', OF_ONE)],
    run: notedLeads,
  }),
  'leads.figures.get': read({
    title: 'See how sales go',
    may: IN_LEADS,
    takes: [
      as(
        'asked',
        z.object({ ...DAYS, person: z.string().max(80).optional(), before: z.object(DAYS).optional() }),
      ),
    ],
    run: leadsFigures,
  }),
  'leads.add': change({
    title: 'Add a lead',
    may: IN_LEADS,
    takes: [as('lead', NEW_LEAD)],
    run: addByHand,
  }),
  'leads.channels': read({
    title: 'See where sellers find leads',
    may: IN_LEADS,
    takes: [],
    run: call => salesSetup.get(call).channels,
  }),
  'leads.channel.add': change({
    title: 'Add a place where leads are found',
    may: IN_LEADS,
    takes: [text('channel', 38)],
    run: addChannel,
  }),
  'leads.contact.save': change({
    title: 'Change how a lead is reached',
    may: IN_LEADS,
    takes: [lead, as('contact', z.object({ ...CONTACT, website: line(300) }))],
    run: saveContact,
  }),
  'leads.call.correct': change({
    title: 'Correct a logged call',
    may: IN_LEADS,
    takes: [
      lead,
      as('call', z.int().min(1)),
      as('change', z.object({ outcome: OUTCOME.optional(), note: line(2000) })),
    ],
    run: correctCall,
  }),
  'leads.note.edit': change({
    title: 'Change a note on a lead',
    may: IN_LEADS,
    takes: [lead, id('note'), as('text', line(1000).min(1))],
    run: editNote,
  }),
  'leads.note.delete': danger({
    title: 'Delete a note on a lead',
    may: IN_LEADS,
    takes: [lead, id('note')],
    run: removeNote,
  }),
  'leads.reopen': change({
    title: 'Reopen a lead',
    may: IN_LEADS,
    takes: [lead, reason('reason', 400)],
    // The braces drop what reopenLead returns, so the caller gets no value back.
    run: (call, id, why) => {
      reopenLead(call, id, why)
    },
  }),
  'leads.cancel': change({
    title: 'Say that a customer stopped',
    may: IN_LEADS,
    takes: [lead, as('said', z.object({ reason: line(80).min(1), text: line(400).optional(), on: DAY }))],
    run: cancelCustomer,
  }),
  'leads.erase': danger({
    title: 'Erase the personal details of a lead',
    may: IN_LEADS,
    takes: [lead, reason('reason', 400)],
    run: eraseLead,
  }),
}

/**
 * Builds a new object with the one field, so fields added to a result later don't reach the caller
 * unnoticed.
 */
const undoOf = ({ undo }: { undo: string }) => ({ undo })
