import { shortNumber } from '../../model/numbers'

/** A number as a table writes it, with what is needed to write others alike. */
export interface Figure {
  text: string
  value: number
  style: FigureStyle
}

interface FigureStyle {
  /** such as ৳ */
  before: string
  /** such as % or "days" */
  after: string
  /** in lakh and crore */
  isShort: boolean
}

const FIGURE = /^([+−-]?)\s*([৳$€£]?)\s*([+−-]?)([\d,]*\.?\d+)\s*(K|L|Cr)?(?:\s*(%|[a-z][a-z ]*))?$/
/** No figure is longer, and the pattern never looks at more. */
const LONGEST = 60
const UNITS: Record<string, number> = { K: 1_000, L: 100_000, Cr: 10_000_000 }

/** What a cell says, unless it is words or a dash. */
export function figureIn(cell: string | number | undefined): Figure | undefined {
  const text = String(cell ?? '').trim()
  if (text.length > LONGEST) return undefined
  const [, sign, before = '', innerSign, digits, unit, after = ''] = FIGURE.exec(text) ?? []
  if (!digits) return undefined
  const size = Number(digits.replaceAll(',', '')) * (unit ? (UNITS[unit] as number) : 1)
  const isNegative = /[−-]/.test(`${sign}${innerSign}`)
  return {
    text: typeof cell === 'number' ? writeFigure(cell, PLAIN) : text,
    value: isNegative ? -size : size,
    style: { before, after, isShort: Boolean(unit) },
  }
}

const PLAIN: FigureStyle = { before: '', after: '', isShort: false }

export function writeFigure(value: number, { before, after, isShort }: FigureStyle) {
  const size = Math.abs(value)
  const digits = isShort
    ? shortNumber(size)
    : size.toLocaleString('en-IN', { maximumFractionDigits: size < 100 ? 1 : 0 })
  return `${value < 0 ? '−' : ''}${before}${digits}${after && (after === '%' ? after : ` ${after}`)}`
}
