/*
 * Builds the text of the notice that calls a board meeting. The agenda is made of the opening
 * business, one line for each decision and a closing line; behind a page break the decisions come
 * again with their notes and draft resolutions. The numbers of those later headings are worked out
 * from the length of the opening list, so both halves have to use the same list. The numbering
 * helper is exported because the members' notice uses it for its notes.
 */
import { paragraphs } from '../decisions/wording'
import type { PaperContext } from '../event-paper'
import { escapePaper } from '../paper-text'
import { paperName } from '../people-phrases'
import { ordinal, paperDate } from '../phrases'
import { heldAt, isVideoMeeting, itemContext, meetingDateLine, meetingName, paperHead } from './meeting'
import { confirmsMinutes } from './numbering'
import { byOrderSigner } from './signers'

/** Calls the directors, with the agenda and what is to be resolved. */
export function boardNoticeText(context: PaperContext) {
  const { C, m, items } = context
  // Kept apart from the agenda because its length shifts the item numbers. With three opening
  // lines the first decision is item 4 in the agenda, in the attached note and in its own heading.
  const opening = openingBusiness(context)
  const agenda = [...opening, ...items.map(({ title }) => escapePaper(title)), ANY_OTHER]
  const legal = escapePaper(C.legal)
  const name = meetingName(context)
  const when = meetingDateLine(context)
  return paragraphs(
    paperHead(`Notice of the ${name}`),
    `**Date of meeting:** ${when}`,
    `**To:** All Directors of ${legal}`,
    C.directors
      .map(({ id }) => `- ${paperName(C, id)}, ${escapePaper(C.designation(id) || 'Director')}`)
      .join('\n'),
    `Notice is hereby given that the ${name} of ${legal} will be held on **${when}** ${heldAt(context, bold)} to transact the business set out in the agenda below.`,
    m.shortNotice
      ? 'The meeting is called at shorter notice than seven days with the consent of a majority of the directors, which will be recorded in the minutes (BSS-1).'
      : '',
    isVideoMeeting(context) ? videoNote(context) : '',
    '## Agenda',
    numbered(agenda),
    items.length ? attachedNote(opening.length + 1, items.length) : '',
    items.length ? '<<page>>' : '',
    items.length ? '## Notes to the agenda and draft resolutions' : '',
    ...items.flatMap(({ title, spec, answers, wording }, index) => [
      `### Item ${opening.length + index + 1}: ${escapePaper(title)}`,
      spec.note(answers, C, itemContext(context, index)),
      '**Draft resolution**',
      wording,
    ]),
  )
}

const bold = (text: string) => `**${text}**`
/**
 * Numbers by position from 1, so lines that don't apply have to be filtered out before the call or
 * they would take up a number.
 */
export const numbered = (lines: string[]) => lines.map((line, index) => `${index + 1}. ${line}`).join('\n')

const ANY_OTHER =
  'Any other business, with the permission of the Chair and the consent of a majority of the directors present'

/** What the agenda begins with, before the decisions. */
function openingBusiness(context: PaperContext) {
  const { C, no, prev, circulars } = context
  // Without a record of the previous meeting, its number is taken as one less than this one and no
  // date is given: meeting 5 then refers to the 4th.
  const previous = prev
    ? `${ordinal(prev.no)} meeting held on ${paperDate(prev.date)}`
    : `${ordinal(no - 1)} meeting`
  // A condition that fails leaves `false` in the list, and the filter takes it out. The circulars
  // are tested with `> 0` because a bare length of 0 would get past `!== false` and appear as a
  // line.
  return [
    !C.chair && 'Election of the Chairman for the meeting',
    'Leave of absence',
    confirmsMinutes(context) && `Confirmation of the minutes of the ${previous}`,
    circulars.length > 0 && 'Noting of the resolutions passed by circulation since the last meeting',
    "Disclosure of directors' interests (Act s.130)",
  ].filter(line => line !== false)
}

function videoNote({ C }: PaperContext) {
  const whom = escapePaper(byOrderSigner(C).name) || 'the Company Secretary'
  return `Directors may join by video conference and are counted for the quorum. Attendance will be taken by roll call at the start: each director states their name, where they are joining from and that they have received the papers (BSS-5). Please tell ${whom} at least 48 hours before the meeting if you will join by video.`
}

function attachedNote(first: number, count: number) {
  // `first` is itself one of the items, hence the minus one: first 4 and count 2 give "items 4 to
  // 5", while count 1 gives "item 4".
  const which = count > 1 ? `items ${first} to ${first + count - 1}` : `item ${first}`
  return `The notes to the agenda and the draft resolutions for ${which} are attached.`
}
