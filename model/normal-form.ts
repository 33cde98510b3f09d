/**
 * A text in the one spelling of what looks alike, as `normalize` gives it. That puts the marks upon a letter in order in a
 * time that grows with the square of how many there are: a text of nothing else would hold its thread for minutes.
 */
export const normalForm = (text: string, form: 'NFC' | 'NFKC' | 'NFKD' = 'NFC') =>
  text.replaceAll(TOO_MANY_MARKS, '$1').normalize(form)

/** With joiners. No language puts more than a few on one letter; Unicode itself calls thirty enough for all. */
const TOO_MANY_MARKS = /([\p{M}\u200c\u200d]{30})[\p{M}\u200c\u200d]+/gu
