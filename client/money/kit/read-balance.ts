import { latinDigits } from '../../../model/bangla-digits'

/** Hundredths of what somebody typed; an account can be empty or overdrawn. */
export function readBalance(typed: string) {
  const found = /^([-−]?)(\d{1,13})(?:\.(\d{1,2}))?$/.exec(latinDigits(typed).replaceAll(/[,\s৳]/g, ''))
  if (!found) return undefined
  const [, minus, whole = '', decimals = ''] = found
  const amount = Number(whole + decimals.padEnd(2, '0'))
  return minus ? -amount || 0 : amount
}
