/*
 * Takes a notice from what somebody typed to a stored draft, and from there to posting or
 * approval. Saving and publishing both pass through the same guard on who may change what, and
 * both end in send, which checks that the notice is whole and then posts it for an owner or leaves
 * it pending for others. The row in the store is the shared state: steps change it and later ones
 * read it again, so the file and the texts must be stored before sending starts.
 */
import { namesSomebody } from '../../model/notices/audience'
import type { NoticeSave, SavedState } from '../../model/notices/methods'
import { answerDayProblem, asksBack, senderStatus } from '../../model/notices/notice'
import { unprintableOn } from '../../model/papers/printable'
import { plural } from '../../model/words'
import type { ChangeCall } from '../kernel/call'
import { dropFile, keepFile } from '../kernel/files/keep-file'
import type { ReceivedFile } from '../kernel/files/receive-file'
import { refuse, refuseUnseen } from '../kernel/refusal'
import type { Rec } from '../kernel/store/kind'
import { notify } from '../notify'
import { withRole } from '../people'
import { paperToSign } from './ask-to-sign'
import { audienceText, reachedBy, writesToAll } from './audience'
import { forgetStart, post, reachedNow } from './go-live'
import { Notices, type StoredNotice } from './notice-records'

/** Saves a draft, or posts a notice: an owner's at once, that of others once an owner approves it. */
export function saveNotice(call: ChangeCall, save: NoticeSave, received?: ReceivedFile) {
  // What is pulled out here must not reach the row as it came: the file fields are dealt with by
  // replaceFile, draft only decides whether to send, and the start and audience are added again
  // below.
  const { id, file: _file, removeFile, draft, audience, startsAt, ...text } = save
  const notices = call.records(Notices)
  const before = id ? changeable(call, id) : undefined
  // The type leaves out just what an edit must not touch, such as the file, the writer and the
  // sending marks, so a new field of the record has to be either written here or named there.
  const written: Omit<StoredNotice, keyof typeof UNSENT | 'by' | 'at' | 'dayOff'> = {
    ...text,
    ackBy: asksBack(text) ? text.ackBy : '',
    eventAt: text.kind === 'event' ? text.eventAt : '',
    eventPlace: text.kind === 'event' ? text.eventPlace : '',
    holidayDay: text.kind === 'holiday' ? text.holidayDay : '',
    startsAt: startsAt || call.now.toISOString(),
    audience,
    audienceText: audienceText(call, audience),
    toTeam: !writesToAll(call),
    total: reachedBy(call, audience).length,
    // whatever was asked or answered before was about another text
    ...{ state: 'draft', waitsSince: '', pendingEnd: '', answeredBy: '', answeredAt: '', declineReason: '' },
  }
  const notice = before
    ? notices.change(before.id, written)
    : notices.add({ ...UNSENT, ...written, by: call.me.id, at: call.now.toISOString() })
  // A scheduled notice can be edited too, and its row is a draft again by now. This has to come
  // before send, which may post it anew.
  forgetStart(call, notice.id)
  // Before send, whose check reads the stored row and builds the paper to sign from it.
  if (received || removeFile) replaceFile(call, notice, received)
  const state: SavedState = draft ? 'draft' : send(call, notice.id)
  // Read again, since sending may have counted the people anew.
  return { id: notice.id, state, people: call.records(Notices).need(notice.id).total }
}

/**
 * The start values of a new notice. The keys also shape the type in saveNotice, so a field added
 * here is no longer written by edits.
 */
const UNSENT = { file: '', fileName: '', sentAt: '', remindedAt: '' }

/**
 * Sends a stored draft unchanged. The guard also lets pending, declined and scheduled ones
 * through, hence the check of the state itself.
 */
export function publishNotice(call: ChangeCall, id: string) {
  const { state, startsAt } = changeable(call, id)
  if (state !== 'draft') refuse('This notice has been sent already.', 'stale')
  const now = call.now.toISOString()
  // A draft saved on Monday without a start holds Monday's moment; sent on Thursday, it starts on
  // Thursday. A start still ahead is kept.
  if (startsAt < now) call.records(Notices).change(id, { startsAt: now })
  return { state: send(call, id) }
}

/** What went out stays as people read it: it can be withdrawn and written anew. */
function changeable(call: ChangeCall, id: string) {
  const notice = call.records(Notices).need(id)
  // Only the writer gets past this, not even an owner.
  if (notice.by !== call.me.id) refuseUnseen()
  // The status is worked out for this moment, as the stored state can't tell: a scheduled notice
  // and a live one are both 'posted'.
  if (!['draft', 'pending', 'declined', 'scheduled'].includes(senderStatus(notice, call.now)))
    refuse('This notice has gone out, so it stays as it is. Copy it to post a corrected one.', 'stale')
  return notice
}

/**
 * With nothing received it just removes the file and blanks both fields. The new file is kept
 * under the notice's id, so the notice must be stored first.
 */
function replaceFile(call: ChangeCall, { id, file }: Rec<StoredNotice>, received?: ReceivedFile) {
  if (file) dropFile(call, file)
  const kept = received && keepFile(call, received, { owner: `notice:${id}` })
  call.records(Notices).change(id, { file: kept?.id ?? '', fileName: kept?.name ?? '' })
}

/**
 * The check comes before the split by role, so owners can't post something half written either.
 */
function send(call: ChangeCall, id: string): SavedState {
  const notice = call.records(Notices).need(id)
  checkIsWhole(call, notice)
  if (call.me.role === 'owner') return post(call, id)
  const now = call.now.toISOString()
  // a draft may have lain for weeks
  const total = reachedNow(call, notice).length
  // The time of asking replaces the time of writing, and lists sorted by it move the notice up.
  // The texts for the message come from the changed row.
  const { audienceText, title } = call
    .records(Notices)
    .change(id, { state: 'pending', at: now, waitsSince: now, total })
  notify(call, {
    to: withRole(call, 'owner'),
    kind: 'review',
    event: 'notice.asked',
    text: `${call.me.name} wants to post a notice to ${audienceText} (${plural(total, 'person', 'people')}): ${title}`,
    link: `notices?id=${id}`,
  })
  // Unlike the message to the owners, this one names neither the writer nor the title.
  call.tell('channels.told', {
    ...{ kind: 'review', text: 'A notice waits for approval.', link: `notices?id=${id}` },
  })
  return 'pending'
}

/** All that a draft may still lack. */
function checkIsWhole(call: ChangeCall, notice: StoredNotice) {
  // Checks run in order and the first one that fails is the one the writer hears about.
  const { title, audience, startsAt, endsAt, kind, eventAt, holidayDay, level, pinned, needsSign } = notice
  if (!title) refuse('Give it a title.')
  if (!namesSomebody(audience)) refuse("Pick who it's for.")
  // A choice can name a group and still reach nobody.
  if (!reachedBy(call, audience).length) refuse('Nobody is left in that choice.')
  // The second test is for a start in the past: from Monday to Wednesday is in order by itself,
  // but too late when sent on Thursday.
  if (endsAt <= startsAt || endsAt <= call.now.toISOString()) refuse('Pick when it ends, after it starts.')
  const problem = answerDayProblem(notice, call.now)
  if (problem) refuse(problem)
  if (kind === 'event' && !eventAt) refuse("Add the event's date and time.")
  if (kind === 'holiday' && !holidayDay) refuse("Pick the holiday's date.")
  // Checked on sending, so a draft may carry these marks before anybody objects.
  if (!writesToAll(call) && (level === 'urgent' || pinned))
    refuse('Only owners and People admins post urgent or pinned notices.', 'forbidden')
  // A trial paper with a blank signer: only the notice's own content is tested, not the names of
  // those who will sign.
  const unprintable = needsSign ? unprintableOn(paperToSign(call, notice, { id: '', name: '' })) : []
  if (unprintable.length)
    refuse(
      `What people sign is printed, and ${unprintable.join(' ')} can't be. Leave it out of the ${notice.file ? "text and the file's name" : 'text'}.`,
    )
}
