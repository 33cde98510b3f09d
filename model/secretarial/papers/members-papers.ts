/*
 * Builds two papers for the members around a general meeting: a proxy form to be filled in by
 * hand, and a consent to notice shorter than twenty-one days. Each takes the context of one
 * meeting, gets its name and day from the phrases in `meeting.ts`, and returns paper text ending
 * in a table or a note. The proxy form leaves the details of the people blank, while the consent
 * lists the members from the book and words itself by the kind of meeting and its items.
 */
import { pluralWord } from '../../words'
import { paragraphs, tableOf } from '../decisions/wording'
import type { PaperContext } from '../event-paper'
import { escapePaper, ROOM_TO_SIGN } from '../paper-text'
import { paperName } from '../people-phrases'
import { groupIN } from '../phrases'
import { meetingDateLine, meetingName } from './meeting'
import { needsEveryMember } from './numbering'

const BLANK = '______________________________'

/** Goes out with the notice, to be filled in by hand. */
export const proxyFormText = (context: PaperContext) =>
  paragraphs(
    ':: **PROXY FORM**',
    `:: ${escapePaper(context.C.legal)}`,
    `I/We ${BLANK} of ${BLANK}, holding ____________ shares under Register folio no. ____________, hereby appoint ${BLANK} of ${BLANK} as my/our proxy to attend and vote for me/us and on my/our behalf at the ${meetingName(context)} of the Company to be held on ${meetingDateLine(context)}, and at any adjournment of it.`,
    'Signed this ______ day of ______________ 20____.',
    tableOf(
      ['Revenue stamp Tk 100', 'Signature of the member', 'Signature of the proxy'],
      [[ROOM_TO_SIGN, ROOM_TO_SIGN, ROOM_TO_SIGN]],
    ),
    '*Note: This form must reach the registered office at least 48 hours before the meeting. A proxy need not be a member unless the Articles of Association require it. Signatures must match the specimen in the Company’s records.*',
  )

/** Without it a meeting on short notice decides nothing. */
export function shortNoticeConsentText(context: PaperContext) {
  const { C, items } = context
  // Kept as a count because it does two jobs: zero drops section 87(2) and the extra agreement
  // below, and any other number picks "resolution" or "resolutions".
  const special = items.filter(item => item.special).length
  const who = needsEveryMember(context)
    ? 'being all the members of the Company entitled to attend and vote'
    : 'holding not less than ninety-five per cent of the voting power of the Company'
  // Starts with its own comma and has no full stop, since it is put straight before the one that
  // ends the consent.
  const agreed = special
    ? `, and agree that the special ${pluralWord(special, 'resolution')} set out in the notice may be proposed and passed at it although less than twenty-one days' notice has been given`
    : ''
  return paragraphs(
    ':: **CONSENT TO SHORT NOTICE**',
    `We, the undersigned members of ${escapePaper(C.legal)}, ${who}, hereby consent under section 85(1)${special ? ' and section 87(2)' : ''} of the Companies Act, 1994 to the ${meetingName(context)} being held on ${meetingDateLine(context)} at shorter notice than twenty-one days${agreed}.`,
    tableOf(
      ['Member', 'Shares held'],
      C.members.map(({ id }) => [paperName(C, id), groupIN(C.holding(id))]),
    ),
  )
}
