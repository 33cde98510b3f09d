/*
 * Writes the minutes of a board meeting as paper text. `boardMinutesText` works out who was in the
 * chair and who was present, then joins three runs of numbered items: the opening formalities, one
 * item for each decision, and the close. The helpers below write the text of single parts from the
 * same context. Item numbers come from the position in the joined list, while the paragraph on
 * interests refers to a decision by its number, so the two counts have to agree.
 */
import { joinNames } from '../../names'
import { answerList } from '../answers'
import type { BookPerson } from '../book'
import { abstains } from '../decisions/director-interest'
import { holder, paragraphs, tableOf } from '../decisions/wording'
import type { DecidedItem, PaperContext } from '../event-paper'
import { escapePaper, escapePaperJoined } from '../paper-text'
import { paperName } from '../people-phrases'
import { clock12, ordinal, paperDate } from '../phrases'
import {
  countWord,
  heldAt,
  isVideoMeeting,
  itemContext,
  meetingDateLine,
  meetingName,
  paperHead,
} from './meeting'
import { confirmsMinutes, firstDecisionNo } from './numbering'
import { chairOf, isChairman, onLeave, presentDirectors } from './signers'

/** What the directors decided, as it is evidence under the Act. */
export function boardMinutesText(context: PaperContext) {
  const { C, m, no, items } = context
  const chair = chairOf(context)
  const chairWord = isChairman(C, chair) ? 'Chairman' : 'Chair'
  // The chair goes first, because `presentTable` marks the first row as in the Chair; the set
  // keeps a chair who is also among the directors present from being listed twice.
  const present = [...new Set([...(chair ? [chair.id] : []), ...presentDirectors(context)])]
  const leave = onLeave(context)
  // Parts that don't apply become `false` and are filtered out by exactly that value, so each
  // condition must give a real boolean: a bare `leave.length` of 0 would slip through. A part
  // added here also moves the numbers of the decisions, which `firstDecisionNo` has to follow.
  const beginning = [
    ['Chair and quorum', openingText(context, chair, present)],
    leave.length > 0 && [
      'Leave of absence',
      `The Board granted leave of absence to ${names(leave)}, who had asked for it.`,
    ],
    confirmsMinutes(context) && [
      'Confirmation of the previous minutes',
      `The minutes of the ${previousMeeting(context)}, having been circulated, were taken as read, confirmed and signed by the ${chairWord}.`,
    ],
    context.circulars.length > 0 && ['Resolutions passed by circulation', circularsText(context)],
    ["Disclosure of directors' interests", interestsText(context, chairWord)],
  ].filter(part => part !== false)
  const decided = items.map((item, index) => [
    escapePaper(item.title),
    decisionText(context, index, chairWord),
  ])
  const end = m.end ? ` at ${clock12(m.end)}` : ''
  const close = [
    'Close',
    `There being no other business, the meeting ended${end} with a vote of thanks to the Chair.`,
  ]
  return paragraphs(
    paperHead(`Minutes of the ${meetingName(context)} of ${escapePaper(C.legal)}`),
    `:: held on ${meetingDateLine(context)} ${heldAt(context)}`,
    '**Present**',
    presentTable(context, present),
    m.attending ? `**In attendance:** ${escapePaperJoined(m.attending)}` : '',
    `**Leave of absence:** ${leave.length ? names(leave) : 'None'}`,
    ...[...beginning, ...decided, close].flatMap(([title = '', text = ''], index) => [
      `**${no}/${index + 1} ${title}**`,
      text,
    ]),
  )

  function names(ids: string[]) {
    return joinNames(ids.map(id => paperName(C, id)))
  }
}

/**
 * The heading and each row take the extra column from the same flag, so they keep equal numbers of
 * cells.
 */
function presentTable(context: PaperContext, present: string[]) {
  const { C, m } = context
  const isVideo = isVideoMeeting(context)
  const joined = m.mode === 'virtual' ? 'By video' : 'In person'
  return tableOf(
    ['Director', 'Designation', ...(isVideo ? ['Joined from'] : [])],
    present.map((id, place) => [
      `${paperName(C, id)}${place ? '' : ' (in the Chair)'}`,
      escapePaper(C.designation(id) || 'Director'),
      ...(isVideo ? [joined] : []),
    ]),
  )
}

function openingText(context: PaperContext, chair: BookPerson | undefined, present: string[]) {
  const { C, m } = context
  const name = chair ? paperName(C, chair.id) : '[name]'
  // Used when someone other than the Chairman presides. If the company has a Chairman, the
  // sentence records that person's absence; otherwise it begins with the directors who elected the
  // chair.
  const away = C.chair ? `In the absence of the Chairman, ${paperName(C, C.chair.id)}, the` : 'The'
  const elected = isChairman(C, chair)
    ? ''
    : `${away} directors present elected ${name} to chair the meeting. `
  const all = C.directors.length
  // With five directors and three present, the text counts three of the five; with five present it
  // says "all the directors".
  const count =
    present.length >= all
      ? 'all the directors'
      : `${countWord(present.length)} of the ${countWord(all)} directors`
  const fixed = C.s.boardQuorum
    ? ` of ${countWord(C.s.boardQuorum)} fixed by the Articles of Association`
    : ''
  const start = m.time ? ` at ${clock12(m.time)}` : ''
  return [
    `${elected}${name} took the Chair and, ${count} being present and constituting the quorum${fixed}, called the meeting to order${start}.`,
    m.shortNotice &&
      'The meeting was held at shorter notice than seven days with the consent of a majority of the directors, which is hereby recorded.',
    isVideoMeeting(context) &&
      'The directors joining by video conference confirmed their names, where they were joining from and that they had received the papers, and that no one else was present with them (BSS-5).',
  ]
    .filter(Boolean)
    .join(' ')
}

/**
 * Without a record of the last meeting, its number is taken as one less than this one's and the
 * date is left out: the minutes of meeting 12 then speak of meeting 11.
 */
const previousMeeting = ({ no, prev }: PaperContext) =>
  prev
    ? `${ordinal(prev.no)} meeting of the Board held on ${paperDate(prev.date)}`
    : `${ordinal(no - 1)} meeting of the Board`

/**
 * Only an item marked `false` is left out; one with no mark counts as passed. The title is
 * escaped, since a star in it could end the italics, while the wording goes in as paper text.
 */
const circularsText = ({ circulars }: PaperContext) =>
  paragraphs(
    'The Board noted the resolutions passed by circulation since its last meeting, which are set out below in full (BSS-6).',
    ...circulars.flatMap(({ no, date, data }) =>
      data.items
        .filter(({ passed }) => passed !== false)
        .flatMap(({ title, wording }) => [
          `*Resolution by Circulation No. ${no}, passed on ${paperDate(date)}: ${escapePaper(title)}*`,
          wording,
        ]),
    ),
  )

function interestsText(context: PaperContext, chairWord: string) {
  const { C, no, items } = context
  const asked = `The ${chairWord} asked the directors to disclose any interest in the business of the meeting.`
  const first = items.findIndex(({ key }) => key === 'interest')
  if (first < 0) return `${asked} No director declared an interest.`
  const concerned = [
    ...new Set(items.filter(({ key }) => key === 'interest').map(({ answers }) => holder(answers))),
  ]
  const whose = joinNames(concerned.map(id => paperName(C, id)))
  // `first` counts from zero among the decisions. With just the two fixed opening parts, decisions
  // begin at 3, so an interest item that stands second is number 3 + 1 = 4.
  return `${asked} ${whose} disclosed the interest recorded under item ${no}/${firstDecisionNo(context) + first}; no other director declared an interest.`
}

/**
 * A deferred item gets its introduction and one closing sentence, without any resolution. The
 * replacement matches "The Chairman" with a capital T, so the phrase in the middle of a sentence
 * stays as it is.
 */
function decisionText(context: PaperContext, index: number, chairWord: string) {
  const { C, items } = context
  const item = items[index] as DecidedItem
  const minute = item.spec.minute(item.answers, C, itemContext(context, index))
  return paragraphs(
    chairWord === 'Chair' ? minute.replaceAll('The Chairman', 'The Chair') : minute,
    ...(item.passed === false
      ? ['After discussion, the Board decided to defer the matter.']
      : [resolvingLine(context, item), item.wording]),
  )
}

function resolvingLine({ C }: PaperContext, { key, answers }: DecidedItem) {
  // Answers may hold ids that the company's records no longer know; these are dropped before names
  // are looked up.
  const against = answerList(answers, 'dissent').filter(id => C.byId.has(id))
  const interested =
    key === 'interest' && abstains(answers)
      ? `, ${paperName(C, holder(answers))}, being interested, having taken no part in the discussion or the vote`
      : ''
  const dissenting = against.length ? `, ${joinNames(against.map(id => paperName(C, id)))} dissenting` : ''
  // Said only when nobody dissented and nobody stood aside. With one dissenter the line reads "the
  // Board resolved as follows, … dissenting:", and with neither, "the Board unanimously resolved
  // as follows:".
  const unanimously = against.length || interested ? '' : 'unanimously '
  return `After discussion, the Board ${unanimously}resolved as follows${interested}${dissenting}:`
}
