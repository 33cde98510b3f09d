import { normalForm } from '../../../model/normal-form'

/**
 * What a text is indexed by: three letters at a time, from two before each word on. So one or two letters find the words
 * that begin with them, and three or more are found anywhere in a word. Other tokens need a new name for the index.
 */
export function lettersOf(text: string) {
  let tokens = ''
  for (const word of wordsIn(text)) {
    let [first, second] = '__'
    for (const third of word) {
      tokens += `${first}${second}${third} `
      first = second
      second = third
    }
  }
  return tokens
}

/** A typed text as a phrase that finds it where it stands in one piece; empty when it has no letters or digits. */
export function phraseOf(typed: string, { beginsWord = false } = {}) {
  const [word = ''] = wordsIn(typed)
  const unknown = beginsWord ? 0 : Math.min([...word].length, 3) - 1
  return word && `"${lettersOf(typed).trim().split(' ').slice(unknown).join(' ')}"`
}

/** Vowel signs belong to their words; joiners don't show, and some keyboards leave them out. */
export const wordsIn = (text: string) =>
  normalForm(text, 'NFKC')
    .toLowerCase()
    .replaceAll(/[\u200c\u200d]/g, '')
    .match(/[\p{L}\p{M}\p{N}]+/gu) ?? []
