/*
 * Writes allotments and transfers of shares into the register of holdings, from the certificates
 * that come with the decision. An allotment adds a line for each certificate and passes the money
 * on through tellOfShares. A transfer cancels old certificates, then adds a line for what left,
 * one for what arrived, and one for any rest.
 */
import { allotmentLines, answerText, isMoneyDue, transferAnswers } from '../../../model/secretarial/answers'
import type { BookHolding } from '../../../model/secretarial/book'
import { refuse } from '../../kernel/refusal'
import type { BookWriter } from '../book/change-book'
import { BookPeople, Holdings } from '../book/records'
import { bookSettings } from '../book/settings'
import { tellOfShares } from '../book/share-money'
import type { Decided } from './decided'

type Line = Omit<BookHolding, 'id'>

export function allotShares(book: BookWriter, { answers, event, date, certs }: Decided) {
  const { nominal } = bookSettings(book.call)
  const inKind = answerText(answers, 'paidFor') === 'otherwise than in cash'
  // Matched to the certificates by place, so both lists must keep the same order.
  const prices = allotmentLines(answers).map(({ paid }) => paid)
  for (const [place, { item: _item, cancels: _cancels, ...certificate }] of certs.entries()) {
    const line: Line = {
      ...certificate,
      certStatus: 'valid',
      date,
      eventId: event,
      nominal,
      money: isMoneyDue(answers) ? 'due' : 'received',
    }
    tellOfShares(book.call, book.add(Holdings, line), { price: prices[place], inKind })
  }
}

/** The old certificates end, what moved leaves the one and joins the other, and the rest gets a certificate of its own. */
export function transferShares(book: BookWriter, { answers, event, date, certs }: Decided) {
  const { fromId, toId, shares, consideration } = transferAnswers(answers)
  const nameOf = (id: string) => book.call.records(BookPeople).need(id).name
  const lines = book.call.records(Holdings).find()
  // Kept from one certificate to the next: a rest cancels nothing itself and takes the nominal
  // value of the certificate cancelled before it, so their order matters.
  let nominal: number | undefined
  for (const { item: _item, cancels, ...certificate } of certs) {
    const [cancelled] = cancels
    // a line that only says what left has no certificate, as a rest cancels none
    const before =
      cancelled && lines.find(({ certNo, certStatus }) => certNo === cancelled && certStatus === 'valid')
    if (before) {
      nominal = before.nominal
      book.change(Holdings, before.id, { certStatus: 'cancelled', until: date })
    }
    const line: Line = {
      ...certificate,
      certStatus: 'valid',
      date,
      eventId: event,
      ...(nominal && { nominal }),
    }
    // A rest stays with its holder, so it has neither a price nor a counterparty.
    if (certificate.kind === 'balance') {
      book.add(Holdings, line)
      continue
    }
    if (!before) refuse('These shares have moved since. Start again from the book.', 'stale')
    // Each certificate bears its part of the price: 100 of 150 shares sold for 3,000 taka get
    // 2,000.
    const price = { consideration: toPoisha((consideration * certificate.shares) / shares) }
    const { certNo: _certNo, ...left } = line
    book.add(Holdings, {
      ...left,
      ...price,
      kind: 'transfer_out',
      holderId: fromId,
      counterparty: nameOf(toId),
    })
    book.add(Holdings, { ...line, ...price, counterparty: nameOf(fromId) })
  }
}

/**
 * The result is still in taka, rounded to two decimals: 333.333 becomes 333.33.
 */
const toPoisha = (taka: number) => Math.round(taka * 100) / 100
