import { latinDigits } from '../bangla-digits'

/** Whether words that somebody wrote tell what a person is paid: a word for pay, with an amount in the same line. */
export const namesPay = (text: string) =>
  latinDigits(text)
    .split('\n')
    .some(line => PAY.test(line) && AMOUNT.test(line))

/** A note beside somebody's grade, where every amount is pay: left out for whoever doesn't learn that. */
export const noteFor = (learnsPay: boolean, note: string) =>
  learnsPay || !AMOUNT.test(latinDigits(note)) ? note : ''

const PAY =
  /\b(?:salar(?:y|ies)|wages?|gross|remuneration|stipend|earn(?:s|ing)?|bonus|increment|allowances?|(?:basic|net|monthly|new|your|his|her|their) pay)\b|বেতন|মজুরি|ভাতা|বোনাস/i

/** 85,000 and 85000, ৳850, 85k and eighty-five thousand: no day, year or number of an account. */
const AMOUNT =
  /(?:৳|\b(?:tk|bdt|taka)\b\.?) *\d{3}|\d{3} *(?:taka|tk|bdt|টাকা|\/-)|\b\d{1,3}(?:,\d{2,3})+\b|\b\d{5,7}\b|\b\d+ ?k\b|\b(?:thousand|lakh)|হাজার|লাখ/i
