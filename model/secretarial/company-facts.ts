import { daysBetween, isDay, MONTH_ABBR, monthEnd, sameDayIn } from '../dates'
import { listed } from '../words'
import { answerText } from './answers'
import type { DecisionAnswers } from './book'
import type { BookView } from './book-view'

/** The last end of a financial year before a day. */
export function lastYearEnd({ co }: BookView, date: string) {
  const text = (co.yearEnd || '30 June').toLowerCase()
  const month = MONTH_ABBR.findIndex(name => text.includes(name.toLowerCase()))
  const inMonth = `${date.slice(0, 4)}-${String(month < 0 ? 6 : month + 1).padStart(2, '0')}`
  const day = `${inMonth}-${(/\d+/.exec(text)?.[0] ?? '30').padStart(2, '0')}`
  const thisYear = isDay(day) ? day : monthEnd(`${inMonth}-01`)
  return thisYear < date ? thisYear : sameDayIn(String(Number(date.slice(0, 4)) - 1), thisYear)
}

/** The same, unless the company is younger: whoever calls its first meeting says up to when its accounts go. */
export function lastAccountsEnd(view: BookView, date: string) {
  const end = lastYearEnd(view, date)
  return end < view.co.incorporated ? '' : end
}

/** Whether the board may still appoint the first auditor: in the month after incorporation, before any general meeting. */
export const firstAuditorWindow = ({ b, co }: BookView, date: string) =>
  isDay(co.incorporated) &&
  daysBetween(co.incorporated, date) <= 31 &&
  !b.events.some(({ kind, status }) => kind === 'agm' && status !== 'void')

export const currentAuditor = ({ s, co }: BookView) => s.auditor.firm || co.auditor

export const sameAuditor = (view: BookView, answers: DecisionAnswers) => {
  const current = plainFirm(currentAuditor(view))
  return Boolean(current) && plainFirm(answerText(answers, 'firm')) === current
}

const plainFirm = (firm: string) =>
  firm
    .toLowerCase()
    .replace(/,?\s*chartered accountants\s*$/, '')
    .trim()

/** The digits of the fee, which the book keeps as it was typed: "Tk. 50,000 + VAT". */
export const auditorFee = ({ s }: BookView) =>
  /\d[\d,]*(\.\d+)?/.exec(s.auditor.fee)?.[0].replaceAll(',', '') ?? ''

export const usualBank = ({ co }: BookView) => listed(co.bank)[0]
