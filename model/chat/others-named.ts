import type { Gender } from '../people/face'
import { isAlsoWord } from './tidy-message'

/** Whom a message may name */
export interface Named {
  name: string
  g: Gender
}

/** “She” is no man; where it isn't known, they may be either. */
export const mayBe = (known: Gender | undefined, said: Gender) => !known || known === said

/** The first one in a text whom “she” or “he” behind it may mean, and where they stand */
export function otherNamed(text: string, people: Named[], said: Gender) {
  const isCalled = (word: string, { name, g }: Named) =>
    mayBe(g, said) &&
    (name === word ||
      (word.length > 2 &&
        !isAlsoWord(name.toLowerCase()) &&
        [word, word.replace(/s$/, '')].includes(name.toLowerCase())))
  for (const { 0: word, index } of text.matchAll(/[\p{L}\p{M}]+/gu)) {
    const known = COUNTED.test(text.slice(0, index)) ? undefined : UNNAMED.get(word.toLowerCase())
    if ((known !== undefined && mayBe(known, said)) || people.some(one => isCalled(word, one)))
      return { word, index }
  }
  return undefined
}

/** "5 operator applications", "two buyer comments" are things. */
const COUNTED = /(?<![\p{L}\d])(?:[2-9]|\d{2,}|two|three|four|five|six|several|many|these|those) $/iu

/** "Her mother", "the driver" */
export const isSomebody = (word: string) => UNNAMED.has(word.toLowerCase())

/** Who is mostly spoken of without a name */
const UNNAMED = new Map<string, Gender>(
  (
    [
      ['f', 'mother mom mum wife sister daughter aunt grandmother girl woman lady madam'],
      ['m', 'father dad husband brother son uncle grandfather boy man guy'],
      [
        '',
        `child baby kid parent friend cousin relative neighbour somebody someone person guest colleague boss driver doctor nurse guard cook tailor
        cleaner helper worker operator supervisor manager trainer trainee assistant accountant mechanic electrician plumber buyer seller customer
        client supplier agent inspector auditor contractor applicant candidate landlord`,
      ],
    ] as const
  ).flatMap(([g, words]) => words.split(/\s+/).map(word => [word, g] as const)),
)
