import { someForm } from '../../kernel/skill'
import type { SortOfPlace } from './payments'

const SORTS: Record<SortOfPlace, string> = {
  bank: 'bank(?: accounts?| balance)?|ব্যাংক',
  cash_box: '(?:petty )?cash(?: ?box)?|till|(?:পেটি )?ক্যাশ(?: ?বক্স)?',
  bkash: 'bkash|বিকাশ',
  nagad: 'nagad|নগদ',
  rocket: 'rocket|রকেট',
}
const ENDING = '(?:(?: |-)?(?:te|er|e|r|এর|তে|ে|ের))?'
const PLACE = `(?<![\\p{L}\\p{M}])(?:${Object.values(SORTS).join('|')})${ENDING}(?![\\p{L}\\p{M}])`
const AND = ',? ?(?:and|ar|r|o|plus|\\+|&|আর|ও|এবং|,) ?(?:(?:in|on|at) )?(?:the |our )?'
const PLACES = `(?:the |our |any )?${PLACE}(?:${AND}${PLACE})*`

const LEFT_OUT = new RegExp(
  [
    `(?:without|except(?: for)?|excluding|not counting|leaving out|other than|apart from|besides|minus|but not) ${PLACES}`,
    `${PLACES} (?:chh?ara|bade?|baad|bad diye|ছাড়া|বাদে?|বাদ দিয়ে)(?![\\p{L}\\p{M}])`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "Bank e koto ache, bkash soho", "in the bank including bKash"; of "how much cash is in the bank" only the bank */
const TOGETHER = new RegExp(
  [
    `${PLACES}[^.;।]{0,40}?(?:including|incl\\.?|with|counting|plus) ${PLACES}`,
    `${PLACES}[^.;।]{0,40}? ${PLACES} (?:sh?oho|mile|miliye|dhore|সহ|মিলে|মিলিয়ে|ধরে)(?![\\p{L}\\p{M}])`,
    // "bank cash and bkash"
    `(?:${PLACE},? )*${PLACE}(?:${AND}${PLACE})+`,
    `including ${PLACES}`,
    `${PLACES} (?:sh?oho|সহ)(?![\\p{L}\\p{M}])`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

export const somePlaces = someForm(
  'only where they want several kinds of places added up, or some left out, in their words: “bank and bKash together”, “without the cash box”',
  new RegExp(`${LEFT_OUT.source}|${TOGETHER.source}`, 'iu'),
)

export interface PlacesSaid {
  sorts: SortOfPlace[]
  isLeftOut: boolean
}

/** Which kinds of places `said` adds up, or leaves out of the whole. */
export function placesSaid(said: string): PlacesSaid {
  const sorts = (Object.keys(SORTS) as SortOfPlace[]).filter(sort =>
    new RegExp(
      `(?<![\\p{L}\\p{M}])(?:${SORTS[sort]})${ENDING}(?![\\p{L}\\p{M}])`.normalize('NFKC'),
      'iu',
    ).test(said.normalize('NFKC')),
  )
  // "how much do we have, bKash included" is all of it
  if (sorts.length < 2 && !LEFT_OUT.test(said.normalize('NFKC'))) return { sorts: [], isLeftOut: true }
  return { sorts, isLeftOut: LEFT_OUT.test(said.normalize('NFKC')) }
}
