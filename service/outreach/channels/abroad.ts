import { digitsOnly } from '../../../model/bangla-digits'

/** A number with its country's code, as other services know it; empty for one that isn't whole and would ring nobody. */
export function abroad(phone: string) {
  const digits = digitsOnly(phone)
  const isWithCode = phone.includes('+') || /^(00|880)/.test(digits)
  // some write the 0 as well that is only dialled at home: +880 (0) 1711
  const number = isWithCode
    ? digits.replace(/^00/, '').replace(/^8800+/, '880')
    : `880${digits.replace(/^0/, '')}`
  const isWhole = number.startsWith('880') ? AT_HOME.test(number) : /^[1-9]\d{7,14}$/.test(number)
  return isWhole ? `+${number}` : ''
}

/** A mobile number, or a line with the code of its district. */
const AT_HOME = /^880(1\d{9}|[2-9]\d{6,9})$/
