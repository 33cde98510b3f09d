/*
 * Works out which certificates a decision would create, without changing the book:
 * `planCertificates` copies the standing lines and the highest numbers from the view, then plays
 * the passed items through in order. `certify` adds each new certificate both to the plan and to
 * the working copy, so a later transfer can move shares that an earlier item allotted.
 */
import { allotmentLines, isMoneyDue, transferAnswers } from './answers'
import type { CertificateLine, DecisionItem } from './book'
import type { BookView } from './book-view'

type Certificate = Pick<CertificateLine, 'holderId' | 'from' | 'to' | 'certNo' | 'paid'>

/**
 * The certificates and distinctive numbers that a decision's passed allotments and transfers make. Numbers of voided
 * and cancelled lines count as used: none is ever given again.
 */
export function planCertificates(view: BookView, items: Pick<DecisionItem, 'key' | 'answers' | 'passed'>[]) {
  const numbers = {
    share: Math.max(0, ...view.b.shares.map(line => line.to || 0)),
    certificate: Math.max(0, ...view.b.shares.map(line => line.certNo ?? 0)),
  }
  let standing: Certificate[] = view.standing.map(({ holderId, from, to, certNo = 0, paid }) => ({
    holderId,
    from,
    to,
    certNo,
    paid,
  }))
  const planned: CertificateLine[] = []

  const certify = (line: Omit<CertificateLine, 'certNo' | 'shares'>) => {
    const certificate = { ...line, certNo: ++numbers.certificate, shares: line.to - line.from + 1 }
    planned.push(certificate)
    standing.push(certificate)
  }

  const allot = (item: number, { answers }: Pick<DecisionItem, 'answers'>) => {
    for (const { holderId, shares, paid: price = view.s.nominal } of allotmentLines(answers)) {
      const from = numbers.share + 1
      numbers.share += shares
      // Paid up stops at the nominal value, however much more a share cost; without a typed price
      // it is the nominal value itself.
      const paid = isMoneyDue(answers) ? 0 : Math.min(price, view.s.nominal)
      certify({ item, holderId, from, to: numbers.share, kind: 'allot', paid, cancels: [] })
    }
  }

  const transfer = (item: number, { answers }: Pick<DecisionItem, 'answers'>) => {
    const { fromId, toId, shares } = transferAnswers(answers)
    let left = shares
    // The lowest numbers go first. With 1–100 and 101–150 held, 120 shares take the whole first
    // line and 101–120 of the second; the giver gets a balance certificate for 121–150.
    const held = standing.filter(line => line.holderId === fromId).sort((one, other) => one.from - other.from)
    for (const { from, to, paid, certNo } of held) {
      if (left < 1) return
      const last = Math.min(to, from + left - 1)
      left -= last - from + 1
      standing = standing.filter(other => other.certNo !== certNo)
      certify({ item, holderId: toId, from, to: last, kind: 'transfer_in', paid, cancels: [certNo] })
      if (last < to)
        certify({ item, holderId: fromId, from: last + 1, to, kind: 'balance', paid, cancels: [] })
    }
  }

  items.forEach((item, index) => {
    // Skipped here and not filtered out beforehand, as `index` has to stay the item's place in the
    // decision.
    if (item.passed === false) return
    if (item.key === 'allot') allot(index, item)
    if (item.key === 'transfer') transfer(index, item)
  })
  return planned
}
