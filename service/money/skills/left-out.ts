import { MONTH_ABBR, MONTH_NAMES } from '../../../model/dates'
import { partsOf } from './costs-called'

const LEAVES_OUT = '(?:without|excluding|except(?: for)?|apart from|other than|besides|not counting|minus)'
const LEFT_OUT_IN_BANGLA = '(?:chh?ara|bad[ei]|bad diye|ছাড়া|বাদে|বাদ দিয়ে)'
const WHEN = [
  'in',
  'for',
  'on',
  'during',
  'from',
  'since',
  'last',
  'this',
  ...MONTH_NAMES,
  ...MONTH_ABBR,
].join('|')

/** "Without rent and salaries", "beton chara" */
export const WITHOUT = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${LEAVES_OUT}(?: (?!(?:${WHEN})(?!\\p{L}))[\\p{L}\\p{M}]+,?){1,5}|[\\p{L}\\p{M}]+ ${LEFT_OUT_IN_BANGLA})(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)

/** Each whom it names, with those of the books; "other than Nordic Knit pay" goes on behind the name. */
export const leftOutOf = <One>(without: string, called: (name: string) => One[]) =>
  partsOf(namedIn(without)).map(name => {
    const words = name.split(' ')
    const found = words.map((_, less) => called(words.slice(0, words.length - less).join(' ')))
    return { name, found: found.find(({ length }) => length) ?? [] }
  })

/** "rent and salaries" */
export const namedIn = (without: string) => without.replace(ONLY_LEAVES_OUT, '')

const ONLY_LEAVES_OUT = new RegExp(
  `^${LEAVES_OUT} (?:the |our )?| ${LEFT_OUT_IN_BANGLA}$`.normalize('NFKC'),
  'iu',
)
