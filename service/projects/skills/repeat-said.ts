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
  // "every Monday, first time 4 January" is due then
  const start = STARTS.exec(text)
  for (const [pattern, repeat, left = ' '] of SAID)
    if (pattern.test(text))
      return {
        text: (start ? text.replace(EVERY_WEEKDAY, ' ').replace(STARTS, ' ') : text)
          .replace(pattern, left)
          .replace(COMES_BACK, '')
          .replace(REMINDED_THEN, '$1$3 $2')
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

/** "Remind me every night to lock the store" */
const REMINDED_THEN = /^((?:please )?remind me )(in the \p{L}+|at night) (to .+?)(?=[.!\s]*$)/iu
const EVERY_WEEKDAY = inWords(`(?:on )?${EVERY} ${DAYS}`)
/** "…, has to come back every month": then nothing else is left of that */
const COMES_BACK = /,? (?:(?:and|it) )*(?:(?:has|needs) to|must|should) (?:come back|repeat|recur)(?!\p{L})/iu
const STARTS = new RegExp(
  `[\\s,]{1,3}(?:the )?(?:first (?:time|one)|start(?:s|ing)?|begin(?:s|ning)?)(?: on| from)?(?= (?:on )?(?:[\\d০-৯]|to(?:day|morrow)|next |this |${DAYS}|(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)))`,
  'iu',
)

const SAID: [RegExp, Repeats, string?][] = [
  // the hour stays with what is to be done
  [inWords(`${EVERY}(?= (?:morning|evening|afternoon)(?!\\p{L}))`), 'daily', 'in the'],
  [inWords(`${EVERY} night`), 'daily', 'at night'],
  [inWords(`${EVERY}(?= (?:sh?okal|bikal|dupur|rat|সকাল|বিকাল|বিকেল|দুপুর|রাত))`), 'daily'],
  [inWords(`(?:on )?${EVERY}(?= ${DAYS})`), 'weekly'],
  [inWords(`(?:of|in) ${EVERY} month`), 'monthly'],
  [inWords(`${EVERY} (?:month|mash?(?:er|e)?|মাস(?:ের|ে)?)(?= )`), 'monthly'],
  [inWords(`${EVERY} (?:month|mash?e|মাসে)|monthly(?= reminder)`), 'monthly'],
  [inWords(`${EVERY} ?(?:day|din|দিন)|roj|রোজ|daily$|(?<=remind me )daily`), 'daily'],
  [inWords(`${EVERY} (?:week|sh?opta(?:h[e]?)?|সপ্তাহে?)|weekly$`), 'weekly'],
  [inWords(`${EVERY} (?:year|bo[cs]h?or|বছর)`), 'yearly'],
]
