import { WHOLE } from '../../../../model/number-words'
import { AND, UNMISTAKABLE_MONTH, WEEKDAY } from './day-words'

/**
 * "Monday the eighteenth", "by the tenth", "atharo tarikh": whoever speaks to a phone often gets days of a month in words. They become figures
 * only where a day can stand, as “the first one”, “second shift” and “first thing” are none.
 */
export const withDatesInFigures = (text: string) =>
  MAY_NAME_DATES.test(text)
    ? PLACES_OF_DATES.reduce(
        (all, place) =>
          all.replace(place, (found, ...groups) => {
            const { nth = '' } = groups.at(-1) as { nth?: string }
            return found.replace(nth, () => inFigures(nth))
          }),
        text,
      )
    : text

const UP_TO_NINTH = 'first second third fourth fifth sixth seventh eighth ninth'.split(' ')
const FROM_TENTH =
  'tenth eleventh twelfth thirteenth fourteenth fifteenth sixteenth seventeenth eighteenth nineteenth twentieth'
const DAYS = [
  ...UP_TO_NINTH,
  ...FROM_TENTH.split(' '),
  ...UP_TO_NINTH.map(nth => `twenty ${nth}`),
  'thirtieth',
  'thirty first',
]

const DAYS_IN_BANGLA: ReadonlyMap<string, number> = new Map([
  ...WHOLE,
  ...(
    [
      [21, 'ekush', 'একুশ'],
      [22, 'baish', 'বাইশ'],
      [23, 'teish', 'তেইশ'],
      [24, 'chobbish', 'চব্বিশ'],
      [26, 'chabbish', 'ছাব্বিশ'],
      [27, 'satash', 'সাতাশ'],
      [28, 'atash', 'আটাশ'],
      [29, 'unotrish', 'ঊনত্রিশ'],
      [31, 'ektrish', 'একত্রিশ'],
    ] as const
  ).flatMap(([day, ...names]) => names.map(name => [name.normalize('NFKC'), day] as const)),
])

function inFigures(typed: string) {
  const said = typed.toLowerCase()
  const day = DAYS.indexOf(said.replace(/[\s-]+/, ' ')) + 1
  if (!day) return String(DAYS_IN_BANGLA.get(said) ?? typed)
  const ending = day > 3 && day < 21 ? undefined : ['st', 'nd', 'rd'][(day % 10) - 1]
  return `${day}${ending ?? 'th'}`
}

const here = (phrase: string) =>
  new RegExp(`(?<![\\p{L}\\p{M}\\p{N}])${phrase}(?![\\p{L}\\p{M}\\p{N}])`.normalize('NFKC'), 'giu')

const nthOf = (days: string[]) =>
  `(?<nth>${days
    .map(day => day.replace(' ', '[ -]'))
    .toSorted((one, other) => other.length - one.length)
    .join('|')})`
const NTH = nthOf(DAYS)
const FIGURE = '\\d{1,2}(?:st|nd|rd|th)'
const TO = `(?:to|till|until|or|-|–|${AND})`

/** What follows a date, and none of the things that are counted */
const THEN =
  "(?=[^\\p{L}\\p{N}]*$|\\s*[,.;:?!)–-]| (?:for|as|because|since|off|please|pls|to|till|until|and|&|or|n|at|from|in|is|was|i|i'm|im|we|he|she|they|you|it|my|our|there|instead|too|also|with|this|then|if|so|but|by|when|only|morning|afternoon|evening|of (?:the|this|next|last) month|(?!(?:floor|line|gate|row|shift|half|batch|lot|class|round|week|hour|time|one|thing|part|step|call|order|buyer|customer|sample|bus|day) )\\p{L}+ (?:is|are|was|were|has|have|had|will|can|can't|cant|must|should|needs?|wants?))(?![\\p{L}\\p{M}']))"

/** Each is read once those before it are figures. */
const PLACES_OF_DATES = [
  here(`${NTH} (?:of )?(?:(?:${UNMISTAKABLE_MONTH})|(?<=of )may)`),
  here(`(?:(?:${UNMISTAKABLE_MONTH}),? (?:the )?|may the )${NTH}${THEN}`),
  here(`${WEEKDAY},? (?:the )?${NTH}${THEN}`),
  // "the second Sunday" is one of a month
  here(`${nthOf(DAYS.slice(5))},? ${WEEKDAY}`),
  here(`(?:on|by|from|until|till|before|since|after) (?:the )?${NTH}${THEN}`),
  here(`${FIGURE},? ${TO} (?:on )?(?:the )?${NTH}${THEN}`),
  here(`${NTH},? ${TO} (?:the )?${FIGURE}`),
  // "the first", after a list, is what stands there
  new RegExp(
    `^\\s*(?:(?:and|no|not|sorry|(?:what|how) about),? )?(?:on )?(?:the )?${nthOf(DAYS.slice(3))}(?=[^\\p{L}\\p{N}]*$)`,
    'iu',
  ),
  here(
    `(?<nth>${[...DAYS_IN_BANGLA.keys()].map(name => name.trim()).join('|')}) (?:tarikh|তারিখ)(?:e|er|ে|ের)?`,
  ),
]

const MAY_NAME_DATES = new RegExp(`${UP_TO_NINTH.join('|')}|th(?!\\p{L})|tarikh|তারিখ`, 'iu')
