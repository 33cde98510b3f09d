/*
 * Puts what was read from a document beside the books: whether this reader may use it in Money,
 * what it says, and what it may prove. Both ways in fetch the document through seenDocument and
 * then ask canUse; one passes the answer on to the reader, the other refuses on it. The facts come
 * from a single reading by paperFacts, so the label, the parties, the accounts and the amount
 * can't be taken from different states of a document.
 */
import { shortDate } from '../../../model/dates'
import type { MoneyFacts, PaperInMoney } from '../../../model/money/papers'
import { RECORDS_MONEY } from '../../../model/money/rights'
import { exchanged } from '../../../model/poisha'
import { type Document, documentKinds, isEditable, seenDocument } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { seenParties } from '../contacts/parties'
import { Places } from '../places/place-records'
import { rateOn } from '../rates/rates'
import { type PaperFacts, paperFacts } from './paper-facts'
import { provenBy } from './proven-entry'

/** What was read from a document, and what it probably proves. */
export function paperInMoney(call: ReadCall, id: string): PaperInMoney {
  const document = seenDocument(call, id)
  const can_use = canUse(call, document)
  // The facts go also to a reader who can't use the paper, but proof is looked for only once
  // canUse has said yes.
  return { can_use, facts: moneyFacts(call, document), suggestions: can_use ? provenBy(call, document) : [] }
}

/** A paper in somebody's record is theirs, and what others sort isn't the reader's to use. */
export const canUse = (call: ReadCall, document: Rec<Document>) =>
  hasRight(call, RECORDS_MONEY) &&
  Boolean(document.file) &&
  !document.personId &&
  ['hub', 'accounting'].includes(document.module) &&
  (document.status === 'filed' || (document.status === 'review' && isEditable(call, document)))

/**
 * What comes back has a file, since canUse asks for one; paperRoute relies on that when it looks
 * the file up.
 */
export function usablePaper(call: ReadCall, id: string) {
  const document = seenDocument(call, id)
  return canUse(call, document) ? document : refuse("This document can't be used in Money.", 'forbidden')
}

function moneyFacts(call: ReadCall, document: Rec<Document>): MoneyFacts {
  const paper = paperFacts(document)
  return {
    label: documentKinds(call).find(({ key }) => key === paper.type)?.label ?? '',
    is_read: Boolean(document.readAt),
    amount: amountOn(call, paper),
    dates: paper.issued ? [shortDate(paper.issued)] : [],
    parties: seenParties(call).flatMap(({ name }) => (paper.names(name) ? name : [])),
    refs: paper.number ? [paper.number] : [],
    accounts: call
      .records(Places)
      .find()
      .flatMap(({ name, last4 }) => (last4 && paper.hasAccount(last4) ? name : [])),
  }
}

/**
 * Taka needs no rate. An amount of 0 counts as none and ends as null, like a paper without an
 * amount.
 */
function amountOn(call: ReadCall, { amount, foreign, day }: PaperFacts): MoneyFacts['amount'] {
  if (amount) return { p: amount, cur: 'BDT', fc: 0, rate: '', on: '' }
  if (!foreign) return null
  // Without a rate for that day the foreign amount is still shown, but its value in taka is null
  // and not 0.
  const { rate = '', on_date: on = '' } = rateOn(call, foreign.cur, day) ?? {}
  return { ...foreign, p: rate ? exchanged(foreign.fc, rate) : null, rate, on }
}
