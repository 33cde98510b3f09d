/**
 * What a text is indexed by: three letters at a time, from two before each word on. So one or two letters find the words
 * that begin with them, and three or more are found anywhere in a word. Other tokens need a new name for the index.
 */
export function lettersOf(text: string) {
  return wordsIn(text).flatMap(lettersOfWord).join(' ')
}

/** A typed text as a phrase that finds it where it stands in one piece; empty when it has no letters or digits. */
export function phraseOf(typed: string, { beginsWord = false } = {}) {
  const [first, ...others] = wordsIn(typed)
  if (!first) return ''
  const letters = lettersOfWord(first)
  const known = beginsWord ? letters : letters.slice(Math.min(letters.length, 3) - 1)
  return `"${[...known, ...others.flatMap(lettersOfWord)].join(' ')}"`
}

/** Vowel signs belong to their words; joiners don't show, and some keyboards leave them out. */
const wordsIn = (text: string) =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replaceAll(/[\u200c\u200d]/g, '')
    .match(/[\p{L}\p{M}\p{N}]+/gu) ?? []

function lettersOfWord(word: string) {
  const letters = ['_', '_', ...word]
  return letters.slice(2).map((letter, place) => `${letters[place]}${letters[place + 1]}${letter}`)
}
