import { REPEATS, type Repeat } from '../../../model/projects/work'

export type Repeats = Exclude<Repeat, ''>

/** How a skill is told of it. */
export const HOW_OFTEN = /^(?:daily|weekly|monthly|yearly)$/
export const repeatCalled = (often: string) => REPEATS.find(repeat => repeat && repeat === often) || undefined

/**
 * "Check the generator every Thursday" is due on Thursday, and then every week; "on the 5th of every month" on the next 5th.
 * What is left says when it is due first.
 */
export function withRepeatApart(text: string): { text: string; repeat?: Repeats } {
  for (const [pattern, repeat] of SAID)
    if (pattern.test(text))
      return {
        text: text
          .replace(pattern, ' ')
          .replace(/\s+/g, ' ')
          .replace(/ (?=[,.])/g, '')
          .trim(),
        repeat,
      }
  return { text }
}

const EVERY = '(?:every|each|pro?ti|প্রতি)'
const DAYS = '(?:(?:mon|tues|wednes|thurs|fri|satur|sun)day|[a-z]{3,8}bar|[\\p{L}\\p{M}]{2,10}বার)'
const inWords = (pattern: string) =>
  new RegExp(`(?<![\\p{L}\\p{M}\\p{N}])(?:${pattern})(?![\\p{L}\\p{M}'’])`.normalize('NFKC'), 'iu')

const SAID: [RegExp, Repeats][] = [
  [inWords(`(?:on )?${EVERY}(?= ${DAYS})`), 'weekly'],
  [inWords(`(?:of|in) ${EVERY} month`), 'monthly'],
  [inWords(`${EVERY} (?:month|mash?(?:er|e)?|মাস(?:ের|ে)?)(?: on)?(?= )`), 'monthly'],
  [inWords(`${EVERY} (?:month|mash?e|মাসে)`), 'monthly'],
  [inWords(`${EVERY} ?(?:day|din|দিন)|roj|রোজ|daily$|(?<=remind me )daily`), 'daily'],
  [inWords(`${EVERY} (?:week|sh?opta(?:h[e]?)?|সপ্তাহে?)|weekly$`), 'weekly'],
  [inWords(`${EVERY} (?:year|bo[cs]h?or|বছর)`), 'yearly'],
]
