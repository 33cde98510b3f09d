/*
 * Writes the notice that calls the members to a meeting. The items are regrouped into ordinary and
 * special business and numbered straight through in that order, followed by any other business and
 * the notes. If there is special business, an explanatory statement follows on a new page. Since
 * the printed order can differ from the order of the items, an item's original index is kept
 * wherever `itemContext` needs it.
 */
import { paragraphs } from '../decisions/wording'
import type { DecidedItem, PaperContext } from '../event-paper'
import { escapePaper } from '../paper-text'
import { paperDate } from '../phrases'
import { numbered } from './board-notice'
import { heldAt, itemContext, meetingDateLine, meetingName, paperHead } from './meeting'
import { needsEveryMember, recordDateOf } from './numbering'

/** Calls the members, with every resolution that is to be put to them. */
export function generalNoticeText(context: PaperContext) {
  const { C, kind, items } = context
  const when = meetingDateLine(context)
  // Pairs each item with its index before the split. If the first of three items is special, the
  // other two are printed as 1 and 2 with indexes 1 and 2, and the special one as 3 although its
  // index is 0. Any other business is then 4.
  const placed = items.map((item, index) => ({ item, index }))
  const ordinary = placed.filter(({ item }) => !item.special)
  const special = placed.filter(({ item }) => item.special)
  return paragraphs(
    paperHead(`Notice of the ${meetingName(context)}`),
    `**Date of meeting:** ${when}`,
    `Notice is hereby given that the ${meetingName(context)} of ${escapePaper(C.legal)} will be held on **${when}** ${heldAt(context, text => `**${text}**`)} to transact the following business:`,
    ordinary.length ? `**${kind === 'agm' ? 'Ordinary business' : 'Business'}**` : '',
    ...ordinary.flatMap(({ item, index }, place) => ordinaryBusiness(context, item, index, place + 1)),
    special.length ? '**Special business**' : '',
    ...special.flatMap(({ item }, place) => [
      `${ordinary.length + place + 1}. To consider and, if thought fit, pass the following as a **special resolution**:`,
      item.wording,
    ]),
    `${items.length + 1}. To transact any other business with the permission of the Chair.`,
    'By order of the Board',
    generalNoticeNotes(context),
    ...explanation(context),
  )
}

function ordinaryBusiness(context: PaperContext, item: DecidedItem, index: number, no: number) {
  // A spec can word its own agenda line. If it has none, or returns an empty one, the resolution
  // is set out in full instead.
  const line = item.spec.agenda?.(item.answers, context.C, itemContext(context, index))
  return line
    ? [`${no}. ${line}`]
    : [`${no}. To consider and, if thought fit, pass the following as an ordinary resolution:`, item.wording]
}

function generalNoticeNotes(context: PaperContext) {
  const { C, date, m, items } = context
  // Without a record date, the register on the day of the meeting decides who may vote.
  const record = recordDateOf(C, date)
  const isSpecial = items.some(({ special }) => special)
  // Worked out even when the notice isn't short; it is used only in the last note. The same test
  // words the reason on the consent paper, so the two should stay in step.
  const consent = needsEveryMember(context)
    ? 'all the members entitled to attend and vote'
    : 'members holding not less than 95% of the voting power'
  // Notes that don't apply leave a value that isn't text, either false or whatever an unset
  // `shortNotice` holds. The filter therefore tests for strings, and it runs before the numbering
  // so that the notes count on without gaps.
  const lines = [
    'A member entitled to attend and vote at the meeting may appoint a proxy to attend and vote instead. The proxy form, duly signed and stamped (Tk 100 revenue stamp), must reach the registered office at least 48 hours before the meeting.',
    `The members whose names are in the Register of Members on the ${record ? `record date, ${paperDate(record)},` : 'date of the meeting'} are entitled to attend and vote.`,
    isSpecial &&
      'An explanatory statement setting out the material facts of the special business is annexed.',
    m.shortNotice &&
      `The meeting is called at shorter notice than 21 days with the written consent of ${consent} (Act s.85(1)${isSpecial ? ' and s.87(2)' : ''}).`,
  ].filter(line => typeof line === 'string')
  return paragraphs('**Notes**', numbered(lines))
}

function explanation(context: PaperContext) {
  // Selects the special items while keeping their place in the full list. With none, the function
  // returns before the page break, so the notice doesn't end in an empty page.
  const special = context.items.flatMap((item, index) => (item.special ? { item, index } : []))
  if (!special.length) return []
  return [
    '<<page>>',
    '## Explanatory statement on the special business',
    ...special.flatMap(({ item, index }) => [
      `### ${escapePaper(item.title)}`,
      item.spec.note(item.answers, context.C, itemContext(context, index)),
    ]),
    'None of the directors is concerned or interested in the special business except as a member of the Company.',
    'The Memorandum and Articles of Association and the papers relating to the special business may be inspected at the registered office between 10:00 AM and 1:00 PM on any working day until the date of the meeting.',
  ]
}
