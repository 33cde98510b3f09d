const LETTER = '[\\p{L}\\p{M}\\p{N}]'

/** Finds whole words of either script; in Bangla also with the ending that says where: "ব্যাংকে", "bank er". */
export const phrase = (words: string) =>
  new RegExp(`(?<!${LETTER})(?:${words.normalize()})(?=(?:ের|ে|তে)?(?!${LETTER}))`.normalize(), 'iu')

export const says = (text: string, words: string) => phrase(words).test(text)

/** Where a text says a name: the most of its words that stand side by side. */
export function nameIn(text: string, name: string) {
  const word = `(?:${name
    .normalize()
    .match(/[\p{L}\p{M}\p{N}]{2,}/gu)
    ?.join('|')})`
  const found = text.matchAll(new RegExp(phrase(`${word}(?:[^\\p{L}\\p{N}]{1,3}${word})*`), 'giu'))
  return [...found].sort((one, other) => other[0].length - one[0].length)[0]
}
