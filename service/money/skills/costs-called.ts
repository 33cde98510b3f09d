import { accountLabel, CHART, COMMISSION, PAY } from '../../../model/money/chart'
import { plainName } from '../../../model/names'
import { lowerFirst } from '../../../model/words'
import { eachNamed } from '../../kernel/each-named'
import { someText, type Work } from '../../kernel/skill'
import { DEPARTMENTS_CALLED } from '../../people'
import { says } from '../entries/phrase'
import { STAFF_COSTS } from '../reports/profit-and-loss'

export const COSTS = CHART.filter(({ type }) => type === 'expense')

/** What people say in place of an account's own name. */
const OTHER_WORDS: Record<string, string[]> = {
  // commission is no part of what people call a month's salaries
  ...Object.fromEntries(
    PAY.map(code => [
      code,
      ['payroll', ...(code === COMMISSION ? [] : ['salary', 'salaries', 'wages', 'বেতন'])],
    ]),
  ),
  '5020': ['courier', 'shipping', 'freight', 'ডেলিভারি', 'কুরিয়ার'],
  '6020': ['landlord', 'building', 'ভাড়া', 'vara', 'bhara'],
  '6030': [
    'utilities',
    'bijli',
    'bidyut',
    'biddut',
    'power',
    'electric',
    'desco',
    'dpdc',
    'কারেন্ট',
    'বিদ্যুৎ',
    'গ্যাস',
    'পানি',
  ],
  '6040': ['mobile', 'broadband', 'wifi', 'ইন্টারনেট', 'ফোন'],
  '6060': ['advertising', 'ads', 'বিজ্ঞাপন'],
  '6070': ['transport', 'যাতায়াত', 'yatayat', 'গাড়ি'],
  '6080': ['খাবার'],
  '6090': ['stationery', 'স্টেশনারি', 'সাপ্লাই'],
  '6100': ['repair', 'maintenance', 'plumber', 'electrician', 'mistri', 'মেরামত'],
  '6140': ['ট্রেনিং', 'প্রশিক্ষণ', 'proshikkhon'],
  '7010': ['ব্যাংক চার্জ', 'চার্জ'],
  '6160': ['অবচয়', 'obochoy'],
  '7020': ['সুদ'],
  '6110': ['legal', 'audit', 'consultants'],
}

/** What the books keep only with others of its kind. */
const PARTS: Record<string, string[]> = {
  '5010': [
    'yarn',
    'cotton',
    'fabric',
    'cloth',
    'thread',
    'dye',
    'buttons',
    'সুতা',
    'ইয়ার্ন',
    'কাপড়',
    'রং',
    'বোতাম',
    'carton',
    'labels',
    'কার্টন',
  ],
  '6070': ['taxi', 'fuel', 'petrol', 'diesel', 'octane', 'ডিজেল', 'পেট্রোল', 'অকটেন'],
  '6080': ['lunch', 'snacks', 'mishti', 'মিষ্টি', 'tea', 'nasta', 'nashta', 'চা', 'নাস্তা'],
  '6090': ['toner', 'photocopy', 'ফটোকপি'],
}

const wordsFor = (code: string) => [...(OTHER_WORDS[code] ?? []), ...(PARTS[code] ?? [])]

/** "And the whole year?" asks for no income tax. */
const nameOf = ({ label }: (typeof COSTS)[number]) => label.replace(/ of the year$/, '')

/** What people name when they ask what was spent. */
export const COST_WORDS = COSTS.flatMap(cost => [nameOf(cost), ...wordsFor(cost.code)])

/** "Rent and salaries" are added up. */
export const someCosts = (about: string) => ({ ...someText(about, COST_WORDS), takesSeveral: true as const })

const NAMED = COSTS.flatMap(({ code }) => wordsFor(code).map(name => ({ code, name })))

export const costsCalled = (what: string) => [...new Set(eachNamed(what).flatMap(costsCalledSo))]

/** "Dhaka Power" names somebody, and "the factory rent" nobody. */
export const namesMoreThanCosts = (what: string) =>
  !SURELY.some(([, words]) => says(withoutBill(what), words)) &&
  withoutBill(what)
    .split(/[\s,]+/)
    .some(word => word && !SAYS_WHICH_COST.test(word) && !costsCalledSo(word).length)
const SAYS_WHICH_COST =
  /^(?:(?:the|our|a|an|of|for|and|or|this|last|next|month(?:ly|'?s)?|year(?:ly|'?s)?|total|all|office|factory|house|shop|store|warehouse|godown|showroom|staff|company|man|people|bills?|costs?|expenses?|er|r|ar|o)|অফিসের?|কারখানার?|ফ্যাক্টরির?|বাড়ির?|বাসার?|দোকানের?|গুদামের?|মাসের?|বিল|খরচ|ও|আর)$/iu

/** As above, also where they write in the other script: "bidyut". */
export function costsMeant({ called }: Pick<Work, 'called'>, what: string) {
  const costsOf = (part: string) => {
    const written = costsCalledSo(part)
    return written.length
      ? written
      : called(NAMED, ({ name }) => name, withoutBill(part)).map(({ code }) => code)
  }
  return [...new Set(eachNamed(what).flatMap(costsOf))]
}

/** Says of "diesel" that the figure is for all travel and transport. */
export const notKeptApart = (work: Pick<Work, 'called'>, what: string) =>
  eachNamed(what).flatMap(part => {
    const asked = withoutBill(part)
    const isPart =
      SURELY.some(([, words]) => says(asked, words)) ||
      work.called(Object.values(PARTS).flat(), name => name, asked).length > 0
    const [code] = isPart ? costsMeant(work, part) : []
    return code ? `The books don’t keep “${part}” apart from other ${lowerFirst(accountLabel(code))}:` : []
  })

/** "Production electricity": maintenance and marketing are costs themselves */
export const departmentIn = (what: string) =>
  what.split(/\s+/).find(word => DEPARTMENTS.has(plainName(word)) && !costsCalledSo(word).length)

const DEPARTMENTS = new Set(DEPARTMENTS_CALLED.map(plainName))

function costsCalledSo(what: string) {
  const asked = withoutBill(what)
  // "current bill" is for electricity, though a current account isn't
  if (/^(?:the )?current bills?$/i.test(plainName(what))) return ['6030']
  if (STAFF.test(asked)) return STAFF_COSTS
  const [sure] = SURELY.find(([, words]) => says(asked, words)) ?? []
  if (sure) return [sure]
  const isCalled = (name: string) => {
    const words = plainName(name.normalize()).split(/[\s,]+/)
    return (
      words.includes(asked) ||
      plainName(name) === asked ||
      asked.split(' ').some(word => word.length > 3 && words.includes(word))
    )
  }
  return COSTS.flatMap(cost => ([nameOf(cost), ...wordsFor(cost.code)].some(isCalled) ? cost.code : []))
}

const FARE = 'rent|hire|fares?|tickets?|bhara|vara|ভাড়া'
const VEHICLE_FARE = `(?:cars?|vans?|trucks?|pickup|bus|train|launch|gari|গাড়ি|ভ্যান|ট্রাক|পিকআপ|বাস|ট্রেন|লঞ্চ)(?:ের|র|r| er| r)? (?:${FARE})`
/** "Garir bhara te koto gelo": whatever stands between both, they are one */
export const fareIn = (text: string) =>
  new RegExp(`(?<![\\p{L}\\p{M}])${VEHICLE_FARE}(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu').exec(text)?.[0]

const FUEL = 'diesel|fuel|oil|tel|ডিজেল|তেল'
/** These say more than the words beside them: the fare of a rickshaw is no rent, and ink for a printer no printer. */
const SURELY: [code: string, words: string][] = [
  [
    '6100',
    'repair(?:s|ed|ing)?|fix(?:ed|ing)|servicing|blades?|ব্লেড|plumber|electrician|mechanic|mistri|thik kor\\p{L}+|মেরামত|মিস্ত্রি|ঠিক কর[\\p{L}\\p{M}]+',
  ],
  [
    '6030',
    `generator(?: ?(?:er|r))? (?:${FUEL})|(?:${FUEL}) (?:\\p{L}+ )*generator|জেনারেটরের (?:${FUEL})|(?:${FUEL}) (?:[\\p{L}\\p{M}]+ )*জেনারেটরের`,
  ],
  [
    '6070',
    `garir tel|গাড়ির তেল|ri[ck]{1,2}s(?:haw?|a)|cng|uber|taxi|রিকশা|রিক্সা|সিএনজি|উবার|ট্যাক্সি|${VEHICLE_FARE}`,
  ],
  ['6080', 'tea|coffee|biscuits?|snacks|cha[ -]nast?h?a|চা|নাস্তা|বিস্কুট'],
  ['6090', 'printer (?:er )?(?:paper|kagoj)|ink|toner|cartridges?|printer(?: er)? kali|কালি|টোনার'],
]

/** All that people cost, as "Total staff costs" has it; benefits and training are costs of their own. */
const STAFF =
  /^(?:total )?(?:staff|employees?|workers?|people|personnel|labou?r|kormi(?:der)?|sromik(?:der)?|স্টাফ|কর্মী|কর্মীদের|শ্রমিক|শ্রমিকদের)(?: er| costs?)?$/

const withoutBill = (what: string) =>
  plainName(what.normalize()).replace(
    /^(the|our|office) | (bill|cost|expense|income)s?$|(?<=[\u0980-\u09ff]{3})(?:\u09df|\u09af\u09bc)?ের?$/g,
    '',
  )
