/*
 * Writes the minutes of a members' meeting: attendance, an opening paragraph, a section for each
 * item with its outcome, and the close. Who was present is settled first, and the table and the
 * counts in the opening paragraph both use that one list, so they can't disagree. Deferred items
 * keep their section and their number.
 */
import { sumOf } from '../../numbers'
import { paragraphs, tableOf } from '../decisions/wording'
import type { DecidedItem, PaperContext } from '../event-paper'
import { escapePaper, escapePaperJoined } from '../paper-text'
import { paperName } from '../people-phrases'
import { clock12, groupIN } from '../phrases'
import { countWord, heldAt, itemContext, meetingDateLine, meetingName, paperHead } from './meeting'
import { firstDecisionNo } from './numbering'
import { chairOf } from './signers'

/** What the members decided; any of them may read it. */
export function generalMinutesText(context: PaperContext) {
  const { C, m, items } = context
  const marked = m.members?.filter(id => C.byId.has(id)) ?? []
  // If nobody is marked, or none of the marked ids is in the book, every member is taken to be
  // present. An empty attendance list therefore doesn't mean that nobody came.
  const present = marked.length ? marked : C.members.map(({ id }) => id)
  const isProxy = (id: string) => m.proxies?.includes(id) ?? false
  // Section 1 is the opening, and the items and the close count on from here: if this is 2 and
  // there are three items, they are 2 to 4 and the close is 5.
  const first = firstDecisionNo(context)
  const end = m.end ? ` at ${clock12(m.end)}` : ''
  return paragraphs(
    paperHead(`Minutes of the ${meetingName(context)} of ${escapePaper(C.legal)}`),
    `:: held on ${meetingDateLine(context)} ${heldAt(context)}`,
    '**Members present**',
    tableOf(
      ['Member', 'Shares', 'In person or by proxy'],
      present.map(id => [paperName(C, id), groupIN(C.holding(id)), isProxy(id) ? 'By proxy' : 'In person']),
    ),
    m.attending ? `**In attendance:** ${escapePaperJoined(m.attending)}` : '',
    '**1. Chair, quorum and notice**',
    openingText(context, present, present.filter(isProxy).length),
    ...items.flatMap((item, index) => [
      `**${first + index}. ${escapePaper(item.title)}${item.special ? ' (special resolution)' : ''}**`,
      item.spec.minute(item.answers, C, itemContext(context, index)),
      ...outcome(item),
    ]),
    `**${first + items.length}. Close**`,
    `There being no other business, the meeting ended${end} with a vote of thanks to the Chair.`,
  )
}

function openingText(context: PaperContext, present: string[], proxies: number) {
  const { C, m } = context
  const chair = chairOf(context)
  // Without a known chair, a bracketed blank is left in the text for someone to fill in.
  const name = chair ? paperName(C, chair.id) : '[Chairman]'
  // `present` includes those represented by proxy. With five present and two of them by proxy, the
  // text says three in person and two represented, while the shares are added up over all five.
  const inPerson = present.length - proxies
  const represented = proxies ? ` and ${countWord(proxies)} represented by proxy` : ''
  // `C.holding` is handed over as a bare function, so it has to work without being called on `C`.
  const shares = groupIN(sumOf(present, C.holding))
  const start = m.time ? ` at ${clock12(m.time)}` : ''
  const short = m.shortNotice ? ", given at short notice with the members' written consent," : ''
  return `${name} took the Chair. The Chairman declared a quorum present, ${countWord(inPerson)} ${inPerson === 1 ? 'member' : 'members'} being personally present (quorum ${C.gmQuorum}, Act s.85(2)(b))${represented}, together holding ${shares} shares, and called the meeting to order${start}. The notice convening the meeting${short} was taken as read.`
}

function outcome({ passed, special, wording }: DecidedItem) {
  // Only an explicit false is a deferral, and the draft wording is then left out of the minutes.
  // An unset value is recorded as passed.
  if (passed === false)
    return ['After discussion, the resolution was not put to the vote and the matter was deferred.']
  return [
    special
      ? 'The following resolution was put to the meeting and passed as a special resolution by a majority of not less than three-fourths of the members entitled to vote, present in person or by proxy (Act s.87(2)):'
      : 'The following resolution was put to the meeting and passed as an ordinary resolution:',
    wording,
  ]
}
