/** Phone, account and card numbers are for no model; days and amounts stay. */
export const withoutNumbers = (text: string) =>
  text.replaceAll(LONG_NUMBER, number =>
    /^\d{1,4}[ -]\d{1,2}[ -]\d{2,4}\b/.test(number) ? number : '[number]',
  )

const LONG_NUMBER = /(?<![\p{Nd}.,])\p{Nd}(?:[ -]?\p{Nd}){7,}(?![.,]?\p{Nd})/gu
