/*
 * Declares the methods with which staff see, book, move and cancel live calls and interview
 * invitations. Each entry joins the right it needs, the shape of its arguments and a `run` that
 * leaves the work to the booking and invitation code. Methods that change a call answer with the
 * view of the record they get back, while those for an interview make their change first and then
 * read the application's view.
 */
import { z } from 'zod'
import type { CallMethods, CallSaveRequest, CallsAsked, InviteSend } from '../../../model/hiring/call-methods'
import { IN_HIRING } from '../../../model/hiring/rights'
import { CALL_MODES, type CallMode } from '../../../model/hiring/steps'
import { as, DAY, EMAIL, id, PAGE, text } from '../../kernel/arguments'
import type { ReadCall } from '../../kernel/call'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import type { Rec } from '../../kernel/store/kind'
import { applicationView } from '../applications/application-view'
import { bookCall, cancelCall, moveCall, noteAttendance } from './book-call'
import { callPage, callView } from './call-view'
import type { StoredCall } from './calls'
import { closedDays } from './closed-days'
import { cancelInvite, sendInvite } from './interview-invites'
import { MEETING_LINK, MEETING_LINK_OR_NONE } from './meeting-link'

const ID = z.string().min(1).max(80)
/**
 * `satisfies` checks this against the model's type but keeps it an object schema, which `extend`
 * needs further down to add the paging fields.
 */
const ASKED = z.object({
  which: z.enum(['upcoming', 'past']).optional(),
  ...{ from: DAY.optional(), to: DAY.optional(), job: ID.optional(), panel: ID.optional() },
}) satisfies z.ZodType<CallsAsked>

/** On Dhaka's clock: `2026-12-24T14:30`. */
const WALL_TIME = z
  .string()
  .regex(/T([01]\d|2[0-3]):[0-5]\d$/)
  .refine(text => DAY.safeParse(text.slice(0, -6)).success)
/**
 * A start such as `2026-12-24T14:30` loses its last six characters, and the `2026-12-24` that
 * remains has to pass as a day of its own.
 */
const CALL = z.object({
  ...{ id: ID.optional(), jobId: ID, stepId: ID, startsAt: WALL_TIME },
  minutes: z.number().int().min(5).max(480),
  mode: z.enum(Object.keys(CALL_MODES) as CallMode[]),
  link: MEETING_LINK_OR_NONE,
  ...{ place: z.string().trim().max(160), groupName: z.string().trim().max(40) },
  ...{ panel: z.array(ID).max(20), extraEmails: z.array(EMAIL).max(20) },
  applicationIds: z.array(ID).max(50),
}) satisfies z.ZodType<CallSaveRequest>
/**
 * Unlike a call, an invitation can't go without a link, though its time may be empty. Texts are
 * trimmed before they are measured, so spaces don't help a short one over the minimum.
 */
const INVITE = z.object({
  link: MEETING_LINK,
  at: z.union([z.literal(''), WALL_TIME]),
  subject: z.string().trim().min(1, 'Write a subject.').max(160),
  body: z.string().trim().min(10, 'Write a few words to them.').max(4000),
}) satisfies z.ZodType<InviteSend>

const call = id('call')
const application = id('application')
const answer = (call: ReadCall, one: Rec<StoredCall>) => callView(call)(one)

export const callMethods: MethodsOf<CallMethods> = {
  'hiring.calls': read({
    title: 'See the interviews',
    may: IN_HIRING,
    takes: [as('filter', ASKED.extend(PAGE))],
    run: callPage,
  }),
  'hiring.calls.closed': read({
    title: 'See on which days nobody is there for a call',
    may: IN_HIRING,
    takes: [],
    run: closedDays,
  }),
  'hiring.call.save': danger({
    title: 'Invite applicants to a live call, or move one',
    may: IN_HIRING,
    takes: [as('call', CALL)],
    // The id alone decides: with one, that call is moved; without one, a new call is booked.
    run: (call, wanted) =>
      answer(call, wanted.id ? moveCall(call, wanted.id, wanted) : bookCall(call, wanted)),
  }),
  'hiring.call.cancel': danger({
    title: 'Cancel a live call',
    may: IN_HIRING,
    takes: [call, text('line')],
    run: (call, id, line) => answer(call, cancelCall(call, id, line)),
  }),
  'hiring.call.attend': change({
    title: 'Say who came to a live call',
    may: IN_HIRING,
    takes: [call, application, as('came', z.enum(['yes', 'no']))],
    run: (call, id, application, came) => answer(call, noteAttendance(call, id, application, came === 'yes')),
  }),
  'hiring.interview.send': danger({
    title: 'Invite an applicant to an interview',
    may: IN_HIRING,
    takes: [application, as('invitation', INVITE)],
    run(call, id, invite) {
      // Has to come before the view is read, or the answer would show the application as it was
      // before the invitation.
      sendInvite(call, id, invite)
      return applicationView(call, id)
    },
  }),
  'hiring.interview.cancel': danger({
    title: 'Cancel an interview',
    may: IN_HIRING,
    takes: [application],
    run(call, id) {
      cancelInvite(call, id)
      return applicationView(call, id)
    },
  }),
}
