import { remembered } from '../../../../model/remembered'
import { comparable, type Word, wordsOf } from './read-words'

/** The choice whose words stand in a text, by their stems; the longest of them tell most. */
export const choiceIn = (options: Record<string, string[]>, typed: string) =>
  choicesIn(options, typed)[0]?.key

function choicesIn(options: Record<string, string[]>, typed: string) {
  const found = Object.entries(options).flatMap(([key, words]) =>
    [key, ...words]
      .map(stemsIn)
      .flatMap(stems => (` ${typed} `.includes(` ${stems} `) ? { key, length: stems.length } : [])),
  )
  return found.sort((one, other) => other.length - one.length)
}

/** "Can I do the needle course here?" speaks of the store as much as of courses: which of both is meant, no word tells. */
export function isBetweenChoices(options: Record<string, string[]>, typed: string) {
  const found = choicesIn(options, typed)
  return found.some(({ key, length }) => key !== found[0]?.key && length === found[0]?.length)
}

/** "Sick leave and casual leave": of two that are named together, neither is all that is meant. */
export function namesBoth(options: Record<string, string[]>, typed: string) {
  const said = Object.entries(options).flatMap(([key, words]) =>
    [key, ...words]
      .map(word => ({ key, stems: stemsIn(word) }))
      .filter(({ stems }) => ` ${typed} `.includes(` ${stems} `)),
  )
  return said.some(one =>
    said.some(other => {
      const both = JOINED.map(and => `${one.stems} ${and} ${other.stems}`)
      // "late and absent" may be a choice of its own
      const isOne = said.some(({ stems }) => both.includes(stems))
      return one.key !== other.key && !isOne && both.some(stems => ` ${typed} `.includes(` ${stems} `))
    }),
  )
}
const JOINED = ['and', 'ar', 'r', 'o', 'ebong', 'আর', 'ও', 'এবং', '&', 'n'].map(and => and.normalize('NFKC'))

/** "No, sick": in place of another choice, a word is enough that begins only one of them; a fever is a reason. */
export function choiceInFull(options: Record<string, string[]>, text: string) {
  const said = `${comparable(text).trim().toLowerCase()} `
  const [only, ...others] = Object.entries(options).filter(one =>
    one.flat().some(each => each.startsWith(said)),
  )
  return others.length ? undefined : only?.[0]
}

/** Whether one of the choices stands at the beginning of these words. */
export function beginsWithChoice(options: Record<string, string[]>, words: Word[]) {
  const first = `${stemsOf(words.slice(0, MOST_WORDS))} `
  return Object.entries(options)
    .flat(2)
    .some(said => first.startsWith(`${stemsIn(said)} `))
}

/** No choice is called by more. */
const MOST_WORDS = 6

export const stemsIn = remembered((text: string) => stemsOf(wordsOf(comparable(text.replaceAll('_', ' ')))))

export const stemsOf = (words: Word[]) => words.map(({ stem }) => stem).join(' ')
