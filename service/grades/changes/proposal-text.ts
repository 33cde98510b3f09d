/*
 * Words a proposal as one sentence, in a short form without amounts and a full one for whoever
 * decides. The full form starts with the short one and adds the money and whether it leaves the
 * band, so amounts belong only in the helpers that the full form uses.
 */
import { shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { codeOf } from '../frameworks/frameworks'
import type { Change, Proposal } from './grade-changes'

/** "Imran Khan proposes an increment for Priya Saha from 1 Feb 2027"; without amounts, as mails and locked phones show it. */
export function proposalText(call: ReadCall, { by, effective }: Proposal, changes: Change[]) {
  const [first, ...others] = changes
  const what = first && !others.length ? whatOf(call, first) : plural(changes.length, 'yearly increment')
  return `${everyone(call).nameOf(by)} proposes ${what} from ${shortDate(effective)}`
}

/** The same for whoever decides, with what it comes to: "…: ৳42,000 to ৳45,000 gross, outside the band." */
export function proposalInFull(call: ReadCall, proposal: Proposal, changes: Change[]) {
  const [first, ...others] = changes
  const one = others.length ? undefined : first
  // One change shows its old and new gross; several show only what they add up to, so that no
  // single pay is spelled out.
  const amounts = one ? amountsOf(one) : totalOf(changes)
  const isOutside = changes.some(({ inBand }) => !inBand)
  // A change without pay has no amount; where nothing is left to tell, the colon goes as well.
  const detail = [amounts, isOutside && 'outside the band'].filter(Boolean).join(', ')
  return `${proposalText(call, proposal, changes)}${detail && `: ${detail}`}.`
}

function whatOf(call: ReadCall, { kind, personId, title, framework, to }: Change) {
  const name = everyone(call).nameOf(personId)
  if (kind === 'increment') return `an increment for ${name}`
  const code = codeOf(call, framework, to)
  return `promoting ${name} to ${title ? `${title} (${code})` : code}`
}

const amountsOf = ({ before, pay }: Change) =>
  pay && `${before ? `${formatTaka(before.gross)} to ` : ''}${formatTaka(pay.gross)} gross`

/**
 * Adds up the rises, not the pay: 42,000 to 45,000 and 30,000 to 31,500 come to 4,500. Without pay
 * before, the whole new gross counts.
 */
const totalOf = (changes: Change[]) =>
  `${formatTaka(sumOf(changes, ({ before, pay }) => (pay?.gross ?? 0) - (before?.gross ?? 0)))} in total`
