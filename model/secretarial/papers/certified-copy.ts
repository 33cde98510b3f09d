import { paragraphs } from '../decisions/wording'
import type { DecidedItem, PaperContext } from '../paper-spec'
import { escapePaper } from '../paper-text'
import { paperDate } from '../phrases'
import { heldAt, meetingName, paperHead } from './meeting'
import { resolutionNo } from './numbering'

/** One resolution, for a bank or an authority. A recorded item keeps the number that its minutes gave it. */
export function certifiedCopyText(context: PaperContext, index: number) {
  const { C, kind, date, items } = context
  const { title, wording, special, no } = items[index] as DecidedItem
  const passed =
    kind === 'circular'
      ? `Passed by circulation on ${paperDate(date)}`
      : `Passed${special ? ' as a special resolution' : ''} at the ${meetingName(context)} of ${escapePaper(C.legal)} held on ${paperDate(date)} ${heldAt(context)}`
  return paragraphs(
    ':: **CERTIFIED TRUE COPY OF THE RESOLUTION**',
    paperHead(passed),
    `**Resolution No. ${no || resolutionNo(context, index)}: ${escapePaper(title)}**`,
    wording,
  )
}
