import { MONTH_ABBR, MONTH_NAMES } from '../../model/dates'
import { eachCalled, JOINS_NAMES } from './each-named'

export const LEAVES_OUT =
  'excluding|except(?:ing)?(?: for)?|apart from|aside from|other than|besides|not counting|leaving out|but not'
/** "Everything but rent"; elsewhere, "but" goes on with something new. */
export const BUT = "but(?<=(?:all|any(?:thing|one|body)|every\\p{L}*(?:'s)?)(?: [\\p{L}']+){0,3} but)"
export const LEFT_OUT_IN_BANGLA = '(?:chh?ara|baa?d(?:[ei]| diye)|ছাড়া|বাদে|বাদ দিয়ে)'
const WHEN = [
  ...'in for on during from since until last this today yesterday tomorrow'.split(' '),
  ...'who what which when how please'.split(' '),
  ...MONTH_NAMES,
  ...MONTH_ABBR,
].join('|')
const NAME = '[\\p{L}\\p{M}]{3,}'

/** What people leave out of what they ask for, whatever it is: "without rent and salaries", "betan ar bhara chara" */
export const WITHOUT = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:(?:without|minus|${LEAVES_OUT}|${BUT})(?: (?!(?:${WHEN})(?!\\p{L}))[\\p{L}\\p{M}]+,?){1,5}|(?:${NAME}${JOINS_NAMES}){0,4}[\\p{L}\\p{M}]+ ${LEFT_OUT_IN_BANGLA})(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)

/** Each whom it names, with those of a list. */
export const leftOutOf = <One>(without: string, called: (name: string) => One[]) =>
  eachCalled(namedIn(without), called)

/** "rent and salaries" */
export const namedIn = (without: string) => without.replace(ONLY_LEAVES_OUT, '')

const ONLY_LEAVES_OUT = new RegExp(
  `^(?:without|minus|${LEAVES_OUT}|but) (?:the |our )?| ${LEFT_OUT_IN_BANGLA}$`.normalize('NFKC'),
  'iu',
)
