/*
 * Declares the calls on leave, balances and kinds of leave: who may make them, what arguments they
 * take and which function does the work. Arguments are described with zod schemas, several of them
 * shared between calls. Where a call has a `prepare` step, it deals with the file, and `run` finds
 * the result in `call.prepared`. The role is only a first gate: for most calls it is 'member', and
 * whether the caller may touch a certain person's leave is decided in `run` or in the functions it
 * calls.
 */
import { z } from 'zod'
import type { LeaveMethods } from '../../../model/time/leave-request'
import { as, DAY, day, FILE, file, id, optional, PAGE, person, text } from '../../kernel/arguments'
import { openedFileData } from '../../kernel/files/file-data'
import { MB, receiveFile } from '../../kernel/files/receive-file'
import { change, type MethodsOf, read } from '../../kernel/method'
import { refuse } from '../../kernel/refusal'
import { checkIsNotOneself } from '../../people'
import { staff } from '../calendar'
import { answersFor, checkAnswersFor, seesTimeOf } from '../rights'
import { amendLeave, askForLeave, attachDocument } from './ask-for-leave'
import { adjustBalance, balancesOf } from './balances'
import { cancelLeave, decideLeave, endLeave, undoLeave } from './decide-leave'
import { leaveCalendar } from './leave-calendar'
import { listLeave } from './leave-list'
import { removeLeaveType, saveLeaveType } from './leave-types'
import { leaveViews, seenLeave } from './leave-views'
import { previewLeave } from './split-leave'

const area = 'time'
/**
 * Some entries are only the beginning of a type: 'image/' stands for every image format, and the
 * officedocument one for the newer Word and Excel types alike.
 */
const DOCUMENTS = [
  'image/',
  'application/pdf',
  'application/msword',
  'application/vnd.openxmlformats-officedocument',
  'application/vnd.ms-excel',
]

/**
 * Shared by preview, request and amend, so a change here reaches all three.
 */
const SPAN = { start: DAY, end: DAY, half: z.enum(['none', 'first', 'second']) }
const ASK = {
  ...SPAN,
  typeId: z.string(),
  personId: z.string().optional(),
  restUnpaid: z.boolean().optional(),
}
/**
 * Trimmed before it is measured, so spaces around it don't use up the 1000 characters. It may be
 * empty.
 */
const REASON = z.string().trim().max(1000)
/**
 * Allows fractions such as 0.5; a field that needs whole days adds `int()`, as minServiceDays
 * does.
 */
const days = (most: number) => z.number().min(0).max(most)
/**
 * zod drops fields that an object schema doesn't list, so a `code` sent along with a kind doesn't
 * reach saveLeaveType. perDays starts at 1, while the amounts may be 0.
 */
const TYPE = z.object({
  id: z.string().optional(),
  name: z.string().trim().min(1).max(40),
  color: z.string().max(20),
  rule: z.enum(['yearly', 'earned', 'per_request', 'none']),
  amount: days(366),
  perDays: z.number().int().min(1).max(365),
  carryMax: days(366),
  minServiceDays: days(3650).int(),
  paid: z.boolean(),
  halfDay: z.boolean(),
  needsDoc: z.boolean(),
  autoApprove: z.boolean(),
  active: z.boolean(),
})

export const leaveMethods: MethodsOf<LeaveMethods> = {
  'time.leave.preview': read({
    title: 'See what leave would cost',
    may: { area, role: 'member' },
    takes: [as('request', z.object({ ...ASK, instead: z.string().optional() }))],
    // Without a personId the preview is for the caller. Whoever can't see that person's time must
    // at least answer for them, or the call is refused.
    run(call, { personId = call.me.id, ...wish }) {
      if (!seesTimeOf(call, personId)) checkAnswersFor(call, personId)
      return previewLeave(call, { ...wish, personId })
    },
  }),
  'time.leave.request': change({
    title: 'Ask for time off',
    may: { area, role: 'member' },
    takes: [as('request', z.object({ ...ASK, reason: REASON, file: FILE.nullish() }))],
    // The document is optional: without one, `prepared` is undefined and the request goes on.
    prepare: async (call, [{ file }]) => (file ? receiveFile(call, file, { types: DOCUMENTS }) : undefined),
    // The raw file is taken out of the request, and askForLeave gets what was received in its
    // place.
    run: (call, { file: _file, ...request }) => leaveViews(call)(askForLeave(call, request, call.prepared)),
  }),
  'time.leave.decide': change({
    title: 'Approve or decline leave',
    may: { area, role: 'member' },
    takes: [
      id('request'),
      as('verdict', z.enum(['approve', 'reject'])),
      text('note', 300),
      as(
        'options',
        z
          .object({
            undo: z.boolean().optional(),
            seen: z.number().int().optional(),
            taken: z.boolean().optional(),
          })
          .optional(),
      ),
    ],
    // The options may be missing altogether, hence the empty default. decideLeave then takes
    // `undo` and `taken` as false, so an approval is refused if there is something taken before
    // that the approver hasn't seen.
    run: (call, request, verdict, note, { undo, seen, taken } = {}) =>
      decideLeave(call, request, { verdict, note, seen, undo, taken }),
  }),
  'time.leave.undo': change({
    title: 'Undo an approval of leave',
    may: { area, role: 'member' },
    takes: [id('request')],
    run: undoLeave,
  }),
  'time.leave.get': read({
    title: 'Open a leave request',
    may: { area, role: 'member' },
    takes: [id('request')],
    run: (call, request) => leaveViews(call)(seenLeave(call, request)),
  }),
  'time.leave.file': read({
    title: 'Open the document of a leave request',
    may: { area, role: 'member' },
    takes: [id('request')],
    // The leave is looked up through seenLeave before its file is opened, so the right to see the
    // request also guards the document.
    prepare: (call, [request]) => openedFileData(call, seenLeave(call, request).file),
    run: call => call.prepared,
  }),
  'time.leave.list': read({
    title: 'List leave requests',
    may: { area, role: 'member' },
    takes: [
      as(
        'query',
        z.object({
          scope: z.enum(['team', 'mine']),
          status: z.enum(['', 'pending', 'approved', 'rejected', 'cancelled']),
          typeId: z.string(),
          from: DAY.optional(),
          to: DAY.optional(),
          personId: z.string().optional(),
          ...PAGE,
        }),
      ),
    ],
    run: listLeave,
  }),
  'time.leave.amend': change({
    title: 'Change the dates of leave',
    may: { area, role: 'member' },
    takes: [id('request'), as('changes', z.object({ ...SPAN, typeId: z.string(), reason: REASON }))],
    run: (call, request, changes) => leaveViews(call)(amendLeave(call, request, changes)),
  }),
  'time.leave.attach': change({
    title: 'Add a document to a leave request',
    may: { area, role: 'member' },
    takes: [id('request'), file('file')],
    // Unlike the file sent with a new request, this one gets an explicit limit of 10 MB.
    prepare: (call, [, sent]) => receiveFile(call, sent, { types: DOCUMENTS, most: 10 * MB }),
    run: (call, request) => leaveViews(call)(attachDocument(call, request, call.prepared)),
  }),
  'time.leave.cancel': change({
    title: 'Cancel or withdraw leave',
    may: { area, role: 'member' },
    takes: [id('request'), text('reason', 300), optional(as('revision seen', z.int()))],
    run: cancelLeave,
  }),
  'time.leave.end': change({
    title: 'End leave early',
    may: { area, role: 'member' },
    takes: [id('request'), day('back')],
    // endLeave returns the shortened record, and the caller gets it as a view, as with the other
    // calls that change a single leave and answer with it.
    run: (call, request, back) => leaveViews(call)(endLeave(call, request, back)),
  }),
  'time.leave.calendar': read({
    title: 'See who is away',
    may: { area, role: 'member' },
    takes: [day('from'), day('to')],
    run: leaveCalendar,
  }),
  'time.people': read({
    title: 'List the people whose time one answers for',
    may: { area, role: 'member' },
    takes: [],
    // Leaves just four fields of each person, with jobTitle passed on as `title`.
    run: call =>
      staff(call)
        .filter(({ id }) => answersFor(call, id))
        .map(({ id, name, jobTitle, team }) => ({ id, name, title: jobTitle, team })),
  }),
  'time.balances': read({
    title: "See somebody's leave balances",
    may: { area, role: 'member' },
    takes: [person('person'), as('year', z.number().int().min(0).max(2100))],
    // The year must be sent, but 0 becomes undefined, for which balancesOf takes the current year.
    run(call, of, year) {
      if (!seesTimeOf(call, of)) checkAnswersFor(call, of)
      return { balances: balancesOf(call, of, { year: year || undefined }) }
    },
  }),
  'time.balance.adjust': change({
    title: 'Change a leave balance',
    may: { area, role: 'admin' },
    takes: [person('person'), id('kind'), as('days', z.number().min(-400).max(400)), text('reason', 500)],
    // Days may be negative, to take some away; 0 is within the range of the schema and is refused
    // here, as is an empty reason. The check against changing one's own balance has to come before
    // the adjustment is stored. The balances returned are read afterwards and so include it.
    run(call, personId, typeId, days, reason) {
      if (!days || !reason) refuse('Say how many days, and why.')
      checkIsNotOneself(call, personId)
      adjustBalance(call, { personId, typeId, days, reason })
      return balancesOf(call, personId)
    },
  }),
  'time.types.save': change({
    title: 'Change the kinds of leave',
    may: { area, role: 'admin' },
    takes: [as('kind', TYPE)],
    run: saveLeaveType,
  }),
  'time.types.remove': change({
    title: 'Remove a kind of leave',
    may: { area, role: 'admin' },
    takes: [id('kind')],
    run: removeLeaveType,
  }),
}
