import { allotmentLines, transferAnswers } from './answers'
import type { CertificateLine, DecisionItem } from './book'
import type { BookView } from './book-view'

interface Certificate {
  holderId: string
  from: number
  to: number
  certNo: number
}

/**
 * The certificates and distinctive numbers that a decision's passed allotments and transfers make. Numbers of voided
 * and cancelled lines count as used: none is ever given again.
 */
export function planCertificates(view: BookView, items: Pick<DecisionItem, 'key' | 'answers' | 'passed'>[]) {
  const numbers = {
    share: Math.max(0, ...view.b.shares.map(line => line.to || 0)),
    certificate: Math.max(0, ...view.b.shares.map(line => line.certNo ?? 0)),
  }
  let standing: Certificate[] = view.standing.map(({ holderId, from, to, certNo = 0 }) => ({
    holderId,
    from,
    to,
    certNo,
  }))
  const planned: CertificateLine[] = []

  const certify = (line: Omit<CertificateLine, 'certNo' | 'shares'>) => {
    const certNo = ++numbers.certificate
    planned.push({ ...line, certNo, shares: line.to - line.from + 1 })
    standing.push({ holderId: line.holderId, from: line.from, to: line.to, certNo })
  }

  const allot = (item: number, { answers }: Pick<DecisionItem, 'answers'>) => {
    for (const { holderId, shares } of allotmentLines(answers)) {
      const from = numbers.share + 1
      numbers.share += shares
      certify({ item, holderId, from, to: numbers.share, kind: 'allot', cancels: [] })
    }
  }

  const transfer = (item: number, { answers }: Pick<DecisionItem, 'answers'>) => {
    const { fromId, toId, shares } = transferAnswers(answers)
    let left = shares
    const held = standing.filter(line => line.holderId === fromId).sort((one, other) => one.from - other.from)
    for (const line of held) {
      if (left < 1) return
      const last = Math.min(line.to, line.from + left - 1)
      left -= last - line.from + 1
      standing = standing.filter(other => other !== line)
      certify({
        item,
        holderId: toId,
        from: line.from,
        to: last,
        kind: 'transfer_in',
        cancels: [line.certNo],
      })
      if (last < line.to)
        certify({ item, holderId: fromId, from: last + 1, to: line.to, kind: 'balance', cancels: [] })
    }
  }

  items.forEach((item, index) => {
    if (item.passed === false) return
    if (item.key === 'allot') allot(index, item)
    if (item.key === 'transfer') transfer(index, item)
  })
  return planned
}
