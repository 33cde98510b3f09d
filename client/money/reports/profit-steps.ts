/*
 * Turns a report's lines into the steps that lead from revenue to profit. Only the first column is
 * read, and amounts keep their sign. Cost groups come straight from the lines, in their order,
 * while share and tax are worked out as differences between profit lines.
 */
import type { ReportDataset, ReportLine } from '../../../model/money/reports'
import { type Poisha, poisha } from '../../../model/poisha'
import { firstWord, upperFirst } from '../../../model/words'

/**
 * A group not listed here gets the first word of its label, once a leading 'Total ' is cut off.
 */
const SHORT_LABELS: Record<string, string> = {
  'g:cos': 'Costs',
  'g:emp': 'Staff',
  'g:opx': 'Running',
  'g:gl': 'Gains',
  'g:fin': 'Finance in',
  'g:fco': 'Finance out',
}

interface ProfitStep {
  label: string
  /** as the report calls it */
  name: string
  amount: Poisha
  total?: boolean
}

/** From revenue to profit, kind of cost by kind of cost; nothing where there is none. */
export function profitSteps({ lines }: Pick<ReportDataset, 'lines'>): ProfitStep[] {
  const firstOf = (key: string) => lines.find(line => line.key === key)?.values_p[0]
  const [revenue, beforeShare, beforeTax, profit] = ['g:rev', 'pbw', 'pbt', 'profit'].map(firstOf)
  const groups = lines.filter(isGroup).flatMap(({ key, label, values_p: [amount] }) => {
    const name = label.replace(/^Total /, '')
    return amount
      ? [{ label: SHORT_LABELS[key] ?? upperFirst(firstWord(name)), name: upperFirst(name), amount }]
      : []
  })
  // Tested against null so that a revenue or profit of 0 still counts.
  if (revenue == null || profit == null || !groups.length) return []
  // If either line is missing the share is 0, and a step of 0 is dropped below.
  const share = poisha(beforeShare == null || beforeTax == null ? 0 : beforeTax - beforeShare)
  const tax = poisha(beforeTax == null ? 0 : profit - beforeTax)
  const isLoss = profit < 0
  return [
    { label: 'Revenue', name: 'Revenue', amount: revenue, total: true },
    ...groups,
    ...(share ? [{ label: 'WPPF', name: 'Workers’ share of the profit', amount: share }] : []),
    ...(tax ? [{ label: 'Tax', name: 'Income tax', amount: tax }] : []),
    {
      ...{ label: isLoss ? 'Loss' : 'Profit', amount: profit, total: true },
      name: isLoss ? 'Loss for the period' : 'Profit for the period',
    },
  ]
}

/**
 * Revenue is left out because it is put first by itself.
 */
const isGroup = ({ kind, key }: ReportLine) => kind === 'subtotal' && key.startsWith('g:') && key !== 'g:rev'
