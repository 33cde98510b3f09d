/*
 * Reads a pay proposal out of one English sentence with a single pattern, then shapes the captured
 * parts into a title and a short amount.
 */
import { upperFirst } from '../../../model/words'

interface PayProposal {
  title: string
  by: string
  from: string
  isOutside: boolean
  amount: string
}

const PROPOSAL =
  /^(.+?) proposes (promoting (.+?) to (.+?)|an increment for (.+?)|\d+ yearly increments?) from (.+?)(?:: (.+?))?\.?$/

/** A raise or promotion that waits for approval, out of the sentence that tells of it. */
export function readPayProposal(text: string): PayProposal | undefined {
  // No match gives an empty list, so by is missing and the caller gets undefined.
  const [, by, what = '', promoted, grade, raised, from, detail = ''] = PROPOSAL.exec(text.trim()) ?? []
  if (!by || !from) return undefined
  // The note on the band is cut first, since “gross” is matched at the very end only: “৳42,000 to
  // ৳50,000 gross, outside the band” becomes “৳42,000 → ৳50,000”.
  return {
    title: promoted
      ? `Promote ${promoted} to ${grade}`
      : raised
        ? `Increment for ${raised}`
        : upperFirst(what),
    by,
    from,
    isOutside: detail.includes(OUTSIDE),
    amount: detail
      .replace(/,?\s*outside the band/, '')
      .replace(/ (gross|in total)$/, '')
      .replace(/^(৳[\d,]+) to /, '$1 → '),
  }
}

/**
 * Can stand below its use, because it is read when the function runs and the module has been
 * evaluated by then.
 */
const OUTSIDE = 'outside the band'
