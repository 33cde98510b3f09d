/*
 * Declares the notice methods that can be called: who may call each, which arguments it takes and
 * which function does the work. Arguments are described by schemas, so the functions behind them
 * get trimmed text and moments in one format. Most of the work is handed on to other modules;
 * opening a notice and opening its file decide here whether the caller may see them. Saving and
 * file access have a further step beside run, which deals with the file's data.
 */
import { z } from 'zod'
import { type NoticeMethods, type NoticeSave, SENT_FILTERS } from '../../model/notices/methods'
import { NOTICE_KINDS, NOTICE_LEVELS } from '../../model/notices/notice'
import { RECIPIENT_STATES } from '../../model/notices/report'
import { as, DAY, FILE, id, optional, PAGE, reason } from '../kernel/arguments'
import { openedFileData } from '../kernel/files/file-data'
import { MB, receiveFile } from '../kernel/files/receive-file'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { refuse, refuseUnseen } from '../kernel/refusal'
import { noticeOptions } from './audience'
import { Notices } from './notice-records'
import { noticeView } from './notice-view'
import {
  acknowledge,
  askedOf,
  earlierNotices,
  hideUntilTomorrow,
  noteOpened,
  ownCopy,
  ownKinds,
  ownNotices,
  readingFor,
} from './reading'
import { publishNotice, saveNotice } from './save-notice'
import { noticeRecipients, noticeReport, sentNotices, sentSummary } from './sent-notices'
import { approveNotice, declineNotice, endNotice, extendNotice, remind, withdrawNotice } from './steer-notice'

/**
 * Elsewhere moments are compared as strings with toISOString(), which works only if all have the
 * same UTC form. 09:00+06:00 is therefore turned into 03:00 with a Z; a moment without an offset
 * is refused.
 */
const MOMENT = z.iso.datetime({ offset: true }).transform(moment => new Date(moment).toISOString())
/**
 * The empty string stands for no moment and has to be allowed separately, as MOMENT would refuse
 * it. An end has no such choice: endsAt takes MOMENT itself.
 */
const NO_MOMENT = z.literal('').or(MOMENT)
const NO_DAY = z.literal('').or(DAY)
/**
 * Limits both the length of an id and how many there are, per list. A list may also be left out,
 * which differs from sending an empty one.
 */
const IDS = z.array(z.string().max(200)).max(20_000).optional()

/**
 * Texts are trimmed before their length is checked, so a title of spaces fails as empty. The body
 * may be empty.
 */
const NOTICE: z.ZodType<NoticeSave> = z.object({
  id: z.string().max(80).optional(),
  title: z.string().trim().min(1, 'Give it a title.').max(140),
  body: z.string().trim().max(20_000),
  kind: z.enum(NOTICE_KINDS),
  level: z.enum(NOTICE_LEVELS),
  audience: z.object({
    everyone: z.boolean().optional(),
    ...{ departments: IDS, teams: IDS, people: IDS, except: IDS },
  }),
  startsAt: NO_MOMENT,
  endsAt: MOMENT,
  ackBy: NO_DAY,
  needsSign: z.boolean(),
  sendEmail: z.boolean(),
  pinned: z.boolean(),
  eventAt: NO_MOMENT,
  eventPlace: z.string().trim().max(160),
  holidayDay: NO_DAY,
  file: FILE.optional(),
  removeFile: z.boolean().optional(),
  draft: z.boolean().optional(),
})

const notice = id('notice')
/**
 * Either field may be left out, and the method below also lets the whole argument be left out.
 */
const WITHDRAWAL = z.object({ keepsDayOff: z.boolean(), correctedBy: z.string().max(80) }).partial()
const seen = as('seen', z.object({ seen: z.number().int() }))

/**
 * The arguments reach run after the call, in the order of takes, so changing that order means
 * changing the function as well.
 */
export const methods: MethodsOf<NoticeMethods> = {
  'notices.options': read({
    title: 'See whom you can post notices to',
    may: 'manager',
    takes: [],
    run: noticeOptions,
  }),
  'notices.save': change({
    title: 'Write a notice',
    may: 'manager',
    takes: [as('notice', NOTICE)],
    // Receiving a file is asynchronous, so it happens here and run finds the result in
    // call.prepared. Without a new file there is nothing to receive, and the value is undefined.
    prepare: async (call, [{ file }]) => file && receiveFile(call, file, { most: 10 * MB }),
    run: (call, save) => saveNotice(call, save, call.prepared),
  }),
  'notices.publish': change({
    title: 'Post a notice',
    may: 'manager',
    takes: [notice],
    run: publishNotice,
  }),

  'notices.mine': read({
    title: 'See notices for you',
    may: 'member',
    takes: [as('view', z.enum(['home', 'open']))],
    run: ownNotices,
  }),
  'notices.list': read({
    title: 'See earlier notices',
    may: 'member',
    takes: [as('question', z.object({ ...PAGE, kind: z.enum(NOTICE_KINDS).optional() }))],
    run: earlierNotices,
  }),
  'notices.kinds': read({
    title: 'See how many notices of each kind you got',
    may: 'member',
    takes: [],
    run: ownKinds,
  }),
  'notices.get': read({
    title: 'Open a notice',
    may: 'member',
    takes: [notice],
    run(call, id) {
      const notice = call.records(Notices).need(id)
      const copy = ownCopy(call, notice)
      const isSender = call.sees(Notices)(notice)
      // Having a copy or seeing the notice as its sender is enough; only somebody with neither is
      // refused.
      if (!copy && !isSender) refuseUnseen()
      // Somebody can be both and then gets both the report and their own reading. With a copy, the
      // notice is first passed through askedOf, so that the view follows what this person was
      // asked.
      return {
        notice: noticeView(call, copy ? askedOf(notice, copy) : notice),
        ...(isSender && { report: noticeReport(call, notice) }),
        ...(copy && { mine: readingFor(call, notice, copy) }),
      }
    },
    mark: noteOpened,
  }),
  'notices.ack': change({
    title: 'Acknowledge a notice',
    may: 'member',
    takes: [notice],
    run: acknowledge,
  }),
  'notices.hide': change({
    title: 'Hide a notice from Home until tomorrow',
    may: 'member',
    takes: [notice],
    run: hideUntilTomorrow,
  }),
  'notices.file': read({
    title: "Open a notice's file",
    may: 'member',
    takes: [notice],
    run(call, id) {
      const notice = call.records(Notices).need(id)
      // Comes before the check for a file, so that somebody who may not see the notice gets the
      // same refusal whether it has one or not.
      if (!ownCopy(call, notice) && !call.sees(Notices)(notice)) refuseUnseen()
      if (!notice.file) refuse('This notice has no file any more.', 'notfound')
      // Only the name is filled in here; the type and the content stay empty, and the answer step
      // below supplies the file's data.
      return { name: notice.fileName, mime: '', b64: '' }
    },
    // Looks the notice up again by its id and ignores what run returned. It doesn't repeat the
    // check of who may open the file: that stands in run alone.
    answer: (call, _answer, [id]) => openedFileData(call, call.records(Notices).need(id).file),
  }),

  'notices.sent': read({
    title: 'See the notices you posted',
    may: 'manager',
    takes: [as('question', z.object({ ...PAGE, show: z.enum(SENT_FILTERS) }))],
    run: sentNotices,
  }),
  'notices.summary': read({
    title: 'See how far your notices got',
    may: 'manager',
    takes: [],
    run: sentSummary,
  }),
  'notices.people': read({
    title: 'See who has read a notice',
    may: 'manager',
    takes: [notice, as('question', z.object({ ...PAGE, state: z.enum(RECIPIENT_STATES).optional() }))],
    run: noticeRecipients,
  }),
  'notices.remind': change({
    title: "Remind everybody who hasn't answered a notice",
    may: 'manager',
    takes: [notice],
    run: remind,
  }),
  'notices.end': change({ title: 'End a notice', may: 'manager', takes: [notice], run: endNotice }),
  'notices.extend': change({
    title: 'Show a notice longer',
    may: 'manager',
    takes: [notice, as('end', MOMENT)],
    run: extendNotice,
  }),
  'notices.withdraw': danger({
    title: 'Withdraw a notice',
    may: 'manager',
    takes: [notice, optional(as('what of its day off', WITHDRAWAL))],
    run: withdrawNotice,
  }),

  'notices.approve': danger({
    title: 'Approve a notice',
    may: 'owner',
    takes: [notice, seen],
    run: (call, id, { seen }) => approveNotice(call, id, seen),
  }),
  'notices.decline': change({
    title: 'Decline a notice',
    may: 'owner',
    takes: [notice, reason('reason', 300), seen],
    // Both decisions need the seen number, which arrives wrapped in an object and is passed on as
    // a plain integer. Declining also takes a reason, placed before it.
    run: (call, id, reason, { seen }) => declineNotice(call, id, reason, seen),
  }),
}
