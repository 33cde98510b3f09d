import { latinDigits } from '../bangla-digits'

/** The taka somebody typed, "৳ 35,000" or "1,250.50", rounded to whole ones; none for what is no number. */
export function digitsAmount(typed: string) {
  const amount = typedNumber(typed)
  return amount === null ? null : Math.round(amount)
}

/** At most 100. */
export function parsePercent(typed: string) {
  const percent = typedNumber(typed)
  return percent === null ? null : Math.min(100, percent)
}

function typedNumber(typed: string) {
  const figure = latinDigits(typed).replaceAll(/[^\d.]/g, '')
  return /\d/.test(figure) && Number.isFinite(Number(figure)) ? Number(figure) : null
}
