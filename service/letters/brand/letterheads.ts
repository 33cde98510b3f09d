/*
 * Reads and changes the one letterhead record of a company. Each change goes through
 * changeLetterhead, which merges it into what is kept, stamps the moment and answers the
 * letterhead as it is shown. That stamp is what drift is measured from, so setting anything also
 * settles the changes of company details before it.
 */
import { unprintableText } from '../../../model/letters/compose-letter'
import type { Letterhead, LetterheadDesign } from '../../../model/letters/letterhead'
import type { LetterheadSlot } from '../../../model/letters/setup-methods'
import { unprintableIn } from '../../../model/papers/printable'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { letterheadDrift } from './drift'
import { type KeptLetterhead, keptLetterhead, LETTERHEAD_ID, Letterheads } from './kept-letterhead'
import { pictureUrl, replacePicture } from './pictures'

export function shownLetterhead(call: ReadCall): Letterhead {
  const { use, header, footer, design } = keptLetterhead(call)
  const drift = letterheadDrift(call)
  return {
    use,
    header: pictureUrl(call, header),
    footer: pictureUrl(call, footer),
    ...(design && { design }),
    ...(drift && { drift }),
  }
}

/** Puts the company's own picture in the place of the designed header or footer; without one, the design is back. */
export function setStrip(call: ChangeCall, slot: LetterheadSlot, picture?: string) {
  // The id of the earlier picture is needed to remove it. The other slot keeps its use, as the
  // whole object is written.
  const { use, [slot]: before } = keptLetterhead(call)
  return changeLetterhead(call, {
    [slot]: replacePicture(call, before, picture),
    use: { ...use, [slot]: picture ? 'upload' : 'design' },
  })
}

export function saveDesign(call: ChangeCall, design: LetterheadDesign, use: Letterhead['use']) {
  // All values are joined, so one refusal names the unprintable characters of every field.
  const unprintable = unprintableIn(Object.values(design).join(''))
  if (unprintable.length) refuse(unprintableText(unprintable))
  return changeLetterhead(call, { design, use })
}

/** Somebody looked at it after the company changed, and it is still right. */
export const confirmLetterhead = (call: ChangeCall) => changeLetterhead(call, {})

function changeLetterhead(call: ChangeCall, changes: Partial<KeptLetterhead>) {
  // The order of the spreads matters: kept values first, then the changes, then the stamp. With no
  // changes, as in confirmLetterhead, only checkedAt moves.
  call
    .records(Letterheads)
    .put({ ...keptLetterhead(call), ...changes, checkedAt: call.now.toISOString(), id: LETTERHEAD_ID })
  return shownLetterhead(call)
}
