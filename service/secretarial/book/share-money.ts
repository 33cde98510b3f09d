import type { Events } from '../../../model/events'
import { fromTaka } from '../../../model/poisha'
import type { BookHolding } from '../../../model/secretarial/book'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { BookPeople, Holdings } from './records'

interface Terms {
  /** asked for one share, in taka; their nominal value unless more was asked */
  price?: number | undefined
  inKind?: boolean
}

/** Taka: what the books can count to the poisha, also added up. */
const MOST_CAPITAL = 1e12

/** Tells the company's books of shares that somebody pays for. */
export function tellOfShares(
  call: ChangeCall,
  { id, holderId, shares, date, nominal = 0, money = 'received', subscriber = false }: BookHolding,
  { price = nominal, inKind = false }: Terms = {},
) {
  if (shares * Math.max(nominal, price) > MOST_CAPITAL)
    refuse('These shares come to more than a lakh crore taka. Check their number, and what one is worth.')
  call.tell('shares.issued', {
    holding: id,
    holder: call.records(BookPeople).need(holderId).name,
    shares,
    date,
    capital: fromTaka(shares * nominal),
    premium: fromTaka(shares * Math.max(0, price - nominal)),
    money,
    subscriber,
    inKind,
  })
}

export const tellOfVoidedShares = (call: ChangeCall, { id, voidReason = '' }: Rec<Omit<BookHolding, 'id'>>) =>
  call.tell('shares.voided', { holding: id, reason: voidReason })

/** The register and later certificates say what is paid up on each share, whoever has them by now. */
export function notePaidUp(call: ChangeCall, { holding, paidUp }: Events['shares.paid']) {
  const holdings = call.records(Holdings)
  const issued = holdings.get(holding)
  if (!issued || issued.voided) return
  const paidLater = paidUp.map(({ date, capital }) => ({ date, paid: capital / 100 / issued.shares }))
  for (const { id, from, to, paidLater: known = [] } of holdings.find())
    if (issued.from <= from && to <= issued.to && JSON.stringify(known) !== JSON.stringify(paidLater))
      holdings.change(id, { paidLater })
}
