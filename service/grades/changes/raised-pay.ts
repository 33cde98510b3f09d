import { incrementOf, rangeOf } from '../../../model/grades/levels'
import { sumOf, toTenth } from '../../../model/numbers'
import type { Standing } from '../frameworks/frameworks'
import { lawfulPay, type Pay, payOn } from '../history/pay'

interface RaisedPay extends Pay {
  /** how it came about, without an amount: managers read it too */
  rule: string
  /** in per cent, where it came about by a rate */
  rate?: number
}

type To = Pick<Standing, 'framework' | 'level'>

/** What a raise comes to on a level, which never pays less than its bottom. */
export function raisedPay(now: Pay, to: To, pct?: number | null): RaisedPay {
  const raised = pct == null && to.level.pay.steps.length ? nextStep(now, to) : byRate(now, to, pct)
  const { code, pay } = to.level
  const { basis } = pay
  const { min } = rangeOf(pay)
  const lifted =
    min !== null && raised[basis] < min
      ? { ...payOn(to, min, basis), rule: `Raised to the bottom of ${code}` }
      : raised
  const lawful = lawfulPay(to, lifted)
  return lawful === lifted ? lifted : { ...lawful, rule: `Raised to the legal minimum of ${code}` }
}

function nextStep(now: Pay, to: To): RaisedPay {
  const { code, pay } = to.level
  const step = pay.steps.find(step => step > now[pay.basis])
  return step === undefined
    ? { ...now, rule: `Already on the last step of ${code}` }
    : { ...payOn(to, step, pay.basis), rule: `The next step of ${code}` }
}

function byRate(now: Pay, to: To, pct?: number | null): RaisedPay {
  const { code } = to.level
  const rate = pct ?? incrementOf(to.framework.data, to.level)
  if (!rate) return { ...now, rule: `${code} sets no yearly increment` }
  const how = { rate, rule: `${rate} percent more basic${pct == null ? `, as ${code} sets` : ''}` }
  // by the split that holds there: under another share of basic, the same basic would be a quite different gross
  const { basic } = payOn(to, now.gross, 'gross')
  // Salary may have given them more basic than that split does
  if (now.lines.length && basic < now.basic) return { ...eachPartRaised(now, rate), ...how }
  // a percentage so small that some get nothing would tell what they earn
  const rise = Math.max(1, Math.round((basic * rate) / 100))
  const fromBasic = payOn(to, basic + rise, 'basic')
  // where the split fixes basic, or leaves it open, it doesn't tell the gross
  const raised = fromBasic.gross < now.gross + rise ? payOn(to, now.gross + rise, 'gross') : fromBasic
  return { ...raised, ...how }
}

function eachPartRaised({ gross, lines }: Pay, rate: number): Pay {
  const raised = lines.map(line => {
    const rise = Math.round((line.amount * rate) / 100)
    return { ...line, amount: line.amount + (line.code === 'basic' ? Math.max(1, rise) : rise) }
  })
  return {
    gross: gross + sumOf(raised, ({ amount }) => amount) - sumOf(lines, ({ amount }) => amount),
    basic: raised.find(({ code }) => code === 'basic')?.amount ?? 0,
    lines: raised,
  }
}

/** By how much the gross rises, to a tenth of a percent. */
export const percentUp = (before: Pay | null, after: Pay | null) =>
  before?.gross && after ? toTenth(((after.gross - before.gross) * 100) / before.gross) : 0
