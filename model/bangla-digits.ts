const ZERO = '০'.charCodeAt(0)

/** What people type with a Bangla keyboard, in the digits that numbers are read from. */
export const latinDigits = (text: string) =>
  text.replaceAll(/[০-৯]/g, digit => String(digit.charCodeAt(0) - ZERO))

export const banglaDigits = (text: string) =>
  text.replaceAll(/\d/g, digit => String.fromCharCode(Number(digit) + ZERO))

/** Of a number that people write in groups, on whichever keyboard. */
export const digitsOnly = (typed: string) => latinDigits(typed).replaceAll(/\D/g, '')
