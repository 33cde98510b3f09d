/*
 * Turns typed debit and credit lines into signed amounts and asks for approval of the journal they
 * make. Each line is checked for its account, contact and amount, then the whole for its number of
 * lines and its balance. postOnApproval gets the result only once all of that holds, with the memo
 * as the reason.
 */
import { accountLabel, accountOf, isHeldInPlaces, isOwedByName } from '../../../model/money/chart'
import { JOURNAL_KINDS, type ManualJournalDraft } from '../../../model/money/close'
import { FINANCE } from '../../../model/money/rights'
import { poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { checkRight } from '../../kernel/rights'
import { needParty, standingFor } from '../contacts/parties'
import { postOnApproval } from '../ledger/post'

/** What comes from no payment: accruals, depreciation, corrections. It never posts by itself. */
export function draftJournal(call: ChangeCall, { date, kind, memo, lines }: ManualJournalDraft) {
  if (kind === 'adjusting') checkRight(call, FINANCE)
  const sides = lines.map(({ account_id, party_id, dc, amount_p, text }, place) => {
    const account = accountOf(account_id)
    if (!account) return refuse(`Line ${place + 1}: pick an account.`)
    if (isHeldInPlaces(account.code))
      refuse(`${accountLabel(account.code)}: record what moved as money in or out.`)
    if (isOwedByName(account.code) && !party_id)
      refuse(
        `Line ${place + 1}: pick the contact. What is open with ${account.label.toLowerCase()} is paid by contact.`,
      )
    // Written as a negation so that NaN is refused along with zero and negative amounts.
    if (!(amount_p > 0)) refuse(`Line ${place + 1}: type the amount.`)
    const party = party_id ? needParty(call, standingFor(call)(party_id)).id : ''
    // A debit of 500 becomes 500 and a credit of 500 becomes -500, so a balanced journal sums to
    // 0.
    return { account: account.code, party, text, net: poisha(dc === 'D' ? amount_p : -amount_p) }
  })
  if (sides.length < 2) refuse('A journal has two lines or more.')
  if (totalOf(sides, ({ net }) => net)) refuse('Debits and credits differ.')
  const debits = totalOf(
    sides.filter(({ net }) => net > 0),
    ({ net }) => net,
  )
  // Lines without a contact drop out and repeats merge. The entry names a contact only if exactly
  // one is left; each line keeps its own.
  const [party = '', ...others] = new Set(sides.flatMap(side => side.party || []))
  postOnApproval(
    call,
    {
      ...{ date, shape: 'manual', dir: 'move', what: JOURNAL_KINDS[kind], text: memo, amount: debits },
      party: others.length ? '' : party,
    },
    sides,
    { reason: memo, text: `A journal waits for your approval: ${memo}` },
  )
}
