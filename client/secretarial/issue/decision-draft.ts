/*
 * Turns the little that was said about a decision into everything its papers are written from.
 * `beginDraft` starts afresh or from an event already in the book, the editor changes that draft,
 * and `issueDraftOf` fills in the rest from the book and the day. The stage is worked out first,
 * because it decides the date, the board to look at and whether attendance counts. Defaults are
 * never written back into the draft, so they move when the date does.
 */
import { addDays } from '../../../model/dates'
import { askDefaults } from '../../../model/secretarial/answers'
import type {
  CompanyBook,
  CosecEvent,
  DecisionItem,
  MeetingRecord,
  NumberedKind,
} from '../../../model/secretarial/book'
import { type BookView, bookView } from '../../../model/secretarial/book-view'
import type { DecisionSpec } from '../../../model/secretarial/decision'
import { decisionSpecOf } from '../../../model/secretarial/decisions/decisions'
import type { IssueStage } from '../../../model/secretarial/event-paper'
import { draftNumber, type IssueDraft, isDecided, isGeneral } from '../../../model/secretarial/issue/draft'
import { unsignedOf } from '../../../model/secretarial/issue/unsigned'
import { pickChair } from '../../../model/secretarial/papers/signers'
import type { DecisionStart } from '../late-editors'

/** What was said so far. All else follows the book and the day: another day may have another board. */
export interface DecisionDraft {
  kind: NumberedKind
  /** of the meeting; for a resolution by circulation, when it went to the directors */
  date: string
  /** was called and is recorded now, or was undone and is put right */
  event?: CosecEvent | undefined
  /**
   * Holds only what was answered. A missing list and an empty one differ: without `present` every
   * director was there, with `[]` nobody was.
   */
  meeting: MeetingRecord
  items: DraftItem[]
}

export interface DraftItem extends Pick<DecisionItem, 'key' | 'answers' | 'passed' | 'special'> {
  /**
   * Tells items apart within a draft, since the same decision can be taken twice and `key` is then
   * no help.
   */
  uid: string
  /** somebody's own */
  wording?: string | undefined
}

const MEETING_AHEAD = 22

export function beginDraft({ kind, items = [], event }: DecisionStart, today: string): DecisionDraft {
  if (event) return reopen(event, today)
  return {
    kind,
    date: isGeneral(kind) ? addDays(today, MEETING_AHEAD) : today,
    meeting: {},
    items: items.map(newItem),
  }
}

export const newItem = (key: string): DraftItem => ({ uid: newUid(), key, answers: {} })

const newUid = () => Math.random().toString(36).slice(2, 9)

function reopen(event: CosecEvent, today: string): DecisionDraft {
  const { date, data } = event
  const kind = event.kind as NumberedKind
  const isUndone = event.status === 'undone'
  // The event's date is the day it went out. Recording starts from today instead, which becomes
  // the day it passed unless another is given; the day it was sent is read from `noticeDate`.
  const isSentAround = kind === 'circular' && !isUndone
  return {
    kind,
    event,
    date: isSentAround ? today : date,
    meeting: data.meeting,
    items: data.items.map(({ key, answers, wording, passed, special }) => ({
      uid: newUid(),
      key,
      answers: withoutDay(key, answers, date),
      ...(!isUndone && wording && { wording }),
      ...(isUndone && passed === false && { passed }),
      special: Boolean(special),
    })),
  }
}

/** What was to begin on the day of the decision still does when that day is another one. */
const withoutDay = (key: string, answers: DecisionItem['answers'], date: string) => {
  // Only a date question with a default follows the day. Any other answer that happens to equal
  // the date is kept.
  const followsDay = (question: string) =>
    decisionSpecOf(key)?.asks.some(({ key, kind, def }) => key === question && kind === 'date' && def)
  return Object.fromEntries(
    Object.entries(answers).filter(([question, answer]) => answer !== date || !followsDay(question)),
  )
}

/** Whether its notice went out earlier, so that only its decisions are left to record. */
export const isRecording = ({ event }: DecisionDraft) => Boolean(event && event.status !== 'undone')

/**
 * An event settles the stage by its status alone; the date matters only for a new decision.
 */
export function stageOf({ kind, date, meeting, event }: DecisionDraft, today: string): IssueStage {
  if (event) return event.status === 'undone' ? 'both' : 'record'
  // A circulation isn't over because its day has come: somebody has to say that it's recorded now.
  // A meeting dated today counts as held.
  const isOver = kind === 'circular' ? meeting.recordNow : date <= today
  return isOver ? 'both' : 'call'
}

/** The draft with all that goes without saying, as the papers are written from it. */
export function issueDraftOf(draft: DecisionDraft, book: CompanyBook, today: string): IssueDraft {
  const { kind, meeting, event } = draft
  const stage = stageOf(draft, today)
  // A decided circulation is dated by its passing, not its sending. Sent on 1 June and passed on 5
  // June, it gives 5 June here, while `circulationOf` still gets the draft with 1 June.
  const date = (kind === 'circular' && isDecided({ stage }) && meeting.passedOn) || draft.date
  // A decision is seen with the board of its own day, a mere notice with today's.
  const view = bookView(book, isDecided({ stage }) ? date : today)
  const no = draftNumber(book, { kind, eventId: event?.id })
  return {
    stage,
    kind,
    date,
    eventId: event?.id,
    meeting: kind === 'circular' ? circulationOf(draft, stage, view) : meetingOf(draft, stage, view),
    items: draft.items.flatMap(item => {
      const spec = decisionSpecOf(item.key)
      // An item whose key has no spec is left out without a word.
      if (!spec) return []
      const { uid, key, answers, wording = '', passed } = item
      return {
        uid,
        key,
        title: '',
        wording: wording.trim(),
        answers: askDefaults(spec, answers, view, { kind, date, no, certs: [] }),
        ...(isDecided({ stage }) && passed === false && { passed }),
        ...(isSpecial(item, spec, kind) && { special: true }),
      }
    }),
  }
}

/**
 * A general meeting is required, and a spec that allows it. `true` in the spec leaves no choice;
 * otherwise the item's own answer wins, even `false`. With no answer it's special at an EGM, and
 * at other general meetings only for `gm-capital`.
 */
function isSpecial({ key, special }: DraftItem, spec: DecisionSpec, kind: NumberedKind) {
  if (!isGeneral(kind) || !spec.special) return false
  return spec.special === true || (special ?? (kind === 'egm' || key === 'gm-capital'))
}

function circulationOf(
  { date, meeting, event }: DecisionDraft,
  stage: IssueStage,
  { b, directors }: BookView,
): MeetingRecord {
  // The draft's date is the day of sending except when recording, where it began as today. Sent on
  // 1 June, the default return day is 8 June.
  const sentOn = (stage === 'record' && meeting.noticeDate) || date
  const decided = isDecided({ stage })
  const { declined, waiting } = unsignedOf(b, event?.id)
  // Matters only while nobody was ticked: then all directors count as agreeing except these. Once
  // there is a list, even an empty one, it's taken as it stands.
  const unsigned = [...declined, ...waiting].map(({ id }) => id)
  return {
    noticeDate: sentOn,
    returnBy: meeting.returnBy ?? addDays(sentOn, 7),
    recordNow: decided,
    ...(decided && {
      passedOn: meeting.passedOn || date,
      assent: among(directors, meeting.assent).filter(id => meeting.assent || !unsigned.includes(id)),
    }),
  }
}

function meetingOf({ kind, meeting }: DecisionDraft, stage: IssueStage, view: BookView): MeetingRecord {
  const { directors, members, chair, s, co } = view
  const { time = '11:00', mode = 'in person', venue = s.venue || co.address, link, noticeDate } = meeting
  const decided = isDecided({ stage })
  // Before a meeting is held, every director counts as possibly present, whatever was said, so a
  // chair can be named in the notice.
  const present = among(directors, decided ? meeting.present : undefined)
  // A board meeting needs a director who is present; a general meeting takes anyone the book
  // knows. No id passes as `''`.
  const mayChair = (id = '') => (isGeneral(kind) ? view.byId.has(id) : present.includes(id))
  // the Chairman of the Board chairs whenever they are there
  const must = kind === 'board' && decided && chair && mayChair(chair.id) && chair.id
  // The chosen person comes second to the Chairman of the Board and gives way to `pickChair` when
  // they may not chair. If that finds nobody either, `chairId` is left out.
  const chairId = must || (mayChair(meeting.chairId) ? meeting.chairId : pickChair(view, present)?.id)
  // Proxies are later narrowed to these members, so unticking a member also drops their proxy.
  const here = among(members, meeting.members)
  return {
    time,
    mode,
    venue,
    ...(link && { link }),
    ...(chairId && { chairId }),
    ...(noticeDate && { noticeDate }),
    ...(decided && {
      end: meeting.end ?? '',
      attending: meeting.attending ?? '',
      present,
      leave: directors.map(({ id }) => id).filter(id => !present.includes(id)),
      ...(isGeneral(kind) && {
        members: here,
        proxies: (meeting.proxies ?? []).filter(id => here.includes(id)),
      }),
    }),
  }
}

/** Those who were named, as far as they belong there; everybody while nobody was. */
const among = (people: { id: string }[], named?: string[]) =>
  people.map(({ id }) => id).filter(id => !named || named.includes(id))
