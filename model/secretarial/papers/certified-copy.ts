/*
 * Turns one resolution into a paper for certification: its text says how and when the resolution
 * was passed and repeats the wording, and its layout names the people who certify. The caller
 * supplies the number, the key and the reason, and has to pick items that passed, since that isn't
 * tested here. It may also hand in its own list of certifiers in place of the default.
 */
import type { DecisionItem } from '../book'
import { paragraphs } from '../decisions/wording'
import type { PaperContext, PaperSpec } from '../event-paper'
import { escapePaper } from '../paper-text'
import { paperDate } from '../phrases'
import { heldAt, meetingName, paperHead } from './meeting'
import { certifiers } from './signers'

type Decided = Pick<PaperContext, 'C' | 'kind' | 'no' | 'date' | 'm'>

/** One resolution, for a bank or an authority, under the number that the minutes give it. */
export const certifiedCopy = (
  event: Decided,
  item: DecisionItem,
  number: string,
  people = certifiers(event.C),
): Omit<PaperSpec, 'key' | 'why'> => ({
  kind: 'extract',
  title: `Certified copy: ${item.title}`,
  on: true,
  text: certifiedCopyText(event, item, number),
  layout: { sign: { kind: 'certify', people } },
})

function certifiedCopyText(event: Decided, { title, wording, special }: DecisionItem, number: string) {
  const { C, kind, date } = event
  // A circulated resolution has no meeting or place to name, so that branch gives the date alone
  // and doesn't look at `special`.
  const passed =
    kind === 'circular'
      ? `Passed by circulation on ${paperDate(date)}`
      : `Passed${special ? ' as a special resolution' : ''} at the ${meetingName(event)} of ${escapePaper(C.legal)} held on ${paperDate(date)} ${heldAt(event)}`
  // The number is optional: "7" gives "Resolution No. 7: …", and an empty one gives "Resolution:
  // …".
  return paragraphs(
    ':: **CERTIFIED TRUE COPY OF THE RESOLUTION**',
    paperHead(passed),
    `**Resolution${number && ` No. ${number}`}: ${escapePaper(title)}**`,
    wording,
  )
}
