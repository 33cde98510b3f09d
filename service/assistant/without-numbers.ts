/** Phone, account and card numbers are for no model; days and amounts stay, and so does what `stays` lets through. */
export const withoutNumbers = (text: string, stays = (_number: string) => false) =>
  text.replaceAll(LONG_NUMBER, number =>
    /^\d{1,4}[ -]\d{1,2}[ -]\d{2,4}\b/.test(number) || stays(number) ? number : '[number]',
  )

const LONG_NUMBER = /(?<![\p{Nd}.,])\p{Nd}(?:[ -]?\p{Nd}){7,}(?![.,]?\p{Nd})/gu
