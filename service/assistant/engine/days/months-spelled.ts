import { MONTH_NAMES } from '../../../../model/dates'
import { MONTHS_IN_BANGLA } from './day-words'

/**
 * "অগাস্টে", "nobembore", "julaite": most people spell months by their sound, and with endings of their own. One that isn't read would be
 * answered with another month.
 */
export const withMonthsSpelled = (text: string) =>
  HEARD.reduce((all, [heard, name]) => all.replace(heard, name), text)

const HEARD = [
  ['jan(?:uw?|uy|w|o)?ar[iy]', 'জান[ুো]?(?:য়া|আ|ওয়া)র[িী]'],
  ['feb(?:r[uo]?|ur)?y?ar[iy]', 'ফে(?:ব্র|বর)[ুো]?(?:য়া|আ)র[িী]'],
  ['march', 'মার্চ'],
  ['[ae]pr[ie]l', 'এপ্র[িী]ল'],
  ['may', 'মে'],
  ['june?', 'জুন'],
  ['jula[iy]', 'জুলা(?:ই|য়)'],
  ['(?:au|a|o)g[aou]+sh?t', '[আঅ]গ[াো]?(?:স্ট|ষ্ট|স্ঠ)'],
  ['se?pte?m[bv]h?[aeo]r', 'সে(?:প্টে|পটে)ম্?[বভ]র'],
  ['o[ck]to?b[aeo]r', 'অক্?টো?বর'],
  ['no[bv]h?em[bv]h?[aeo]r', 'ন[বভ]েম্?[বভ]র'],
  ['d[ie](?:c|sh?)em[bv]h?[aeo]r', 'ডিসে?ম্?[বভ]র'],
].flatMap(([latin, bangla], month) => {
  const [name = '', inBangla = ''] = [MONTH_NAMES[month]?.toLowerCase(), MONTHS_IN_BANGLA[month]]
  return [
    [inFull(`(?!${name})${latin}(?:er|r|ey?|te[ry]?)?`), name],
    [inFull(`(?!${inBangla})${bangla}(ের|র|ে|তে|এর|এ)?`), `${inBangla}$1`],
  ] as const
})

function inFull(word: string) {
  return new RegExp(`(?<![\\p{L}\\p{M}])${word}(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'giu')
}
