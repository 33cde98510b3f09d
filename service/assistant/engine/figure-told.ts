import { type Figure, type FiguresApart, HOURS, TAKA } from '../../kernel/figure'
import { WITHOUT } from '../../kernel/left-out'
import { HOW_MUCH, tellingIn } from './reading/held-together'
import { wordsOf } from './reading/read-words'
import { writtenSo } from './reading/written-so'

interface Told {
  text: string
  figures?: FiguresApart
}

/** `of` says which figure it is, where it isn't the main one. */
export type FigureAsked = Figure & { of?: string }

/**
 * The one figure of an answer that tells what was asked; none where it may be another. What its skill sets apart, such as the
 * average beside the total, is never read from the text.
 */
export function figureTold({ text, figures = {} }: Told, asked: string): FigureAsked | undefined {
  const setApart = ({ of, label }: (typeof APART)[number]) => {
    const figure = of && figures[of]
    return figure ? { ...figure, ...(label && { of: label }) } : undefined
  }
  const [meant, ...others] = APART.filter(({ called }) => called.test(asked))
  if (!meant) {
    const main = mainAskedFor(asked).find(({ of }) => figures[of] !== undefined)
    if (main) return setApart(main)
    return figures.main === undefined || isOfPart(text, asked)
      ? figureIn(text, asked)
      : (figures.main ?? undefined)
  }
  const apart = [meant, ...others]
  // "the highest average" is neither of both
  if (apart.some(({ of }) => of && figures[of] !== undefined))
    return others.length ? undefined : setApart(meant)
  // "**3 people** were late", though not “**4 leads** are open, 3 of them late”
  const says = text.split(CLAUSES).filter(clause => apart.every(({ called }) => called.test(clause)))
  const figure = figureIn(says.join('\n'), asked)
  const isNamed = tellingIn(asked).some(({ typed }) => unitOf(typed) === figure?.unit)
  return isNamed || says.join().includes('**') ? figure : undefined
}

function mainAskedFor(asked: string) {
  if (HOW_MANY.test(asked)) return []
  const [, , kind] = amountNamed(asked) ?? [undefined, undefined, 'pay']
  return kind ? MAIN[kind].filter(({ called }) => called.test(asked)) : []
}

/** "Costs in December?", "and in November?", "how much rent together?": one of the costs, and not all of them */
function isOfPart(text: string, asked: string) {
  const [, isTold] = amountNamed(asked) ?? []
  const line = text.split('\n').find(one => one.includes('**'))
  return isTold !== undefined && line !== undefined && !isTold.test(line.replace(TELLS_WITHOUT, ''))
}
const TELLS_WITHOUT = /^Without .*?, it is|, without .*$/

const amountNamed = (asked: string) => {
  const said = asked.replace(BEFORE_TAX, '').replace(WITHOUT, ' ')
  return AMOUNTS.find(([called]) => called.test(said))
}

/** "Rent in January", "production er beton": an amount, also where nobody asks how much */
export const asksAmount = (text: string) =>
  HOW_MUCH.test(text) || AMOUNTS.some(([called]) => called.test(text))

const CLAUSES = /[,;.] |\n| \(/

function figureIn(told: string, asked: string): Figure | undefined {
  // what was lost is no part of what was earned
  if (/\bloss of\b/.test(told)) return undefined
  const words = tellingIn(asked)
  const units = new Set(words.map(({ typed }) => unitOf(typed)))
  const counted = new Set(figuresIn(told).map(({ unit }) => unit))
  // when somebody came and left is no number of hours
  if (units.has(HOURS) && !counted.has(HOURS)) return undefined
  const stems = new Set(words.flatMap(({ typed, stem }) => (counted.has(unitOf(typed)) ? [] : stem)))
  const [head = '', ...lines] = told.split('\n')
  // "Late: on 1 day" beside “Present: on 6 days”
  const about = lines.filter(line => wordsOf(line.toLowerCase()).some(({ stem }) => stems.has(stem)))
  // where it says “Late: never”, no other days are those
  const counts = [head, about.length === 1 ? about.join() : told]
  const isAmount = ({ unit }: Figure) => unit === TAKA
  const isOfMoney =
    counted.has(TAKA) && !HOW_MANY.test(asked) && AMOUNTS.some(([called]) => called.test(asked))
  const kinds: [string[], (figure: Figure) => boolean][] = [
    // "How much did we invoice?" asks for no number of invoices
    ...(counted.has(TAKA) && HOW_MUCH_MONEY.test(asked)
      ? []
      : [[counts, ({ unit }) => units.has(unit)] as [string[], (figure: Figure) => boolean]]),
    ...(HOW_MANY.test(asked)
      ? []
      : [[amountsAskedFor(told, asked), isAmount] as [string[], typeof isAmount]]),
    // where it tells of money, no days are the tax that was asked for
    ...(isOfMoney ? [] : [[counts, figure => !isAmount(figure)] as [string[], (figure: Figure) => boolean]]),
  ]
  for (const [texts, isMeant] of kinds) {
    const figures = texts.map(text => figuresIn(text).filter(isMeant)).find(({ length }) => length) ?? []
    const bold = figures.filter(({ isBold }) => isBold)
    const [first, ...others] = bold.length ? bold : figures
    const isFirst = ({ size, unit }: Figure) => size === first?.size && unit === first.unit
    // "7 customers" may be told twice, but the same rent of two months is two
    const isOfSeveral =
      lines.filter(line => line.startsWith('- ') && figuresIn(line).some(isFirst)).length > 1
    if (first) return others.every(isFirst) && !isOfSeveral ? first : undefined
  }
  return undefined
}

/** "Imran earns ৳1,43,500 before tax: ৳86,100 basic pay": only what names that amount, and nothing that names another. */
function amountsAskedFor(told: string, asked: string): string[] {
  const lines = told.replace(BEFORE_TAX, '').split('\n')
  const [, isMeant] = amountNamed(asked) ?? []
  if (!isMeant) return [lines[0] ?? '', told]
  const parts = lines.flatMap((line, at) => {
    const above = line.startsWith('- ')
      ? lines.slice(0, at).findLast(one => !one.startsWith('- '))
      : undefined
    return line
      .split(BETWEEN_AMOUNTS)
      .flatMap(text => (text.split(TAKA).length > 2 ? text.split(': ') : text))
      .map(text => ({ text, says: above && !namesAmount(text) ? above : text }))
  })
  const withAmount = parts.filter(({ text }) => text.includes(TAKA))
  const named = withAmount.filter(({ says }) => isMeant.test(says))
  const meant = named.length ? named : withAmount.filter(({ says }) => !namesAmount(says))
  return [meant.map(({ text }) => text).join('\n')]
}

const namesAmount = (text: string) => AMOUNTS.some(([, told]) => told.test(text))

/** "6 people came" is told beside those who are absent, whoever was asked about. */
const figuresIn = (text: string) =>
  figuresTold(text).filter(({ unit, isBold }) => isBold || unit !== 'person')

export type FigureTold = Figure & { isBold: boolean }
export const figuresTold = (text: string) =>
  Array.from(text.matchAll(FIGURE), ({ groups = {} }): FigureTold => {
    const { bold, minus, taka, count, word = '', hours = 0, minutes = 0 } = groups
    const number = Number((taka ?? count ?? '').replaceAll(',', ''))
    return {
      ...(taka
        ? { size: Math.round((minus ? -100 : 100) * number), unit: TAKA }
        : count
          ? { size: number, unit: unitOf(word) }
          : { size: 60 * Number(hours) + Number(minutes), unit: HOURS }),
      isBold: bold !== undefined,
    }
  })

const unitOf = (word: string) =>
  word === 'people' ? 'person' : IN_HOURS.test(word) ? HOURS : word.replace(/s$/, '')
const IN_HOURS = writtenSo('^(?:hours?|hrs?|ghonta|ঘণ্টা|ঘন্টা)$')

const WE_GIVE = '(?:dite|দিতে) (?:hobe|হবে)|dena|দেনা'
const OPEN = 'ow(?:e|es|ed)|open|left|still to be paid'
/** What people call an amount, and how an answer names it; the first that they name is asked for, as in “how much tax do they pay?”. */
const AMOUNTS = (
  [
    ['vat|ভ্যাট', 'vat'],
    ['tax(?:es)?|tds|ট্যাক্স|আয়কর', 'tax|tds'],
    ['basic|বেসিক|mul beton|মূল বেতন', 'basic'],
    ['rent|(?:bari ?)?bh?ara|(?:বাড়ি ?)?ভাড়া', 'rent'],
    ['medical|মেডিকেল|chikit?sh?a|চিকিৎসা', 'medical'],
    ['conveyance|যাতায়াত|jatayat', 'conveyance'],
    ['allowances?|bh?ata|ভাতা', 'allowances?'],
    ['bonus(?:es)?|বোনাস', 'bonus(?:es)?'],
    ['overtime|ওভারটাইম', 'overtime'],
    ['commissions?|incentives?|কমিশন', 'commissions?|incentives?'],
    ['profits?|labh?|লাভ|মুনাফা', 'profit'],
    ['revenue|sales?|sell|sold|turnover|bikri|বিক্রি|bechs[ei]', 'revenue|sales|sold', 'sales'],
    ['costs?|expenses?|spen[dt]|khoroch|খরচ', 'costs?|spent', 'cost'],
    ['ow(?:e|es|ed|ing)|due|baki|বাকি|pa(?:w|o)na|পাওনা', OPEN, 'owed'],
    ['salar(?:y|ies)|wages?|beton|বেতন', 'earns?|salar(?:y|ies)|pay', 'pay'],
    // "Jamuna er kache koto taka pabo?", which may be pay as well
    [`pabo|পাবো?|${WE_GIVE}`, OPEN, 'owed'],
    ['pa(?:y|ys|id|yments?)|di[ys]\\p{L}*|দিয়েছে|দিছে|দিয়েছি', 'paid|came in|earns?|spent', 'pay'],
  ] as [called: string, told: string, kind?: keyof typeof MAIN][]
).map(([called, told, kind]) => [alone(called), alone(told), kind] as const)

function alone(words: string) {
  return writtenSo(`(?<![\\p{L}\\p{M}])(?:${words})(?![\\p{L}\\p{M}])`)
}

interface Called {
  of: keyof FiguresApart
  called: RegExp
  label: string
}

/** What makes another figure of the one that was asked for; where nothing sets it apart, only what says so itself tells it. */
const APART: (Called | { of?: never; called: RegExp; label?: never })[] = [
  { of: 'average', called: alone('average|avg|gore?|গড়ে?'), label: 'on average' },
  {
    of: 'net',
    called: alone('net(?! profit)|take[- ]?home|after (?:tax|deductions?)|(?:to pay|paid) out|নেট'),
    label: 'to pay out',
  },
  { of: 'late', called: alone('late|over ?due|past due|deri(?:te)?|দেরি(?:তে)?|লেট'), label: 'late' },
  {
    of: 'answered',
    called: alone('answered|picked up|dhor(?:[es]|l|ech?h?)\\p{L}*|ধরে[\\p{L}\\p{M}]*'),
    label: 'answered',
  },
  { of: 'planned', called: alone('plan(?:ned)?|scheduled|supposed|প্ল্যান'), label: 'planned' },
  {
    of: 'rate',
    called: alone('rate|conversion|per ?cent(?:age)?s?|shotangsho|হার|শতাংশ'),
    label: 'conversion rate',
  },
  {
    of: 'daysThere',
    called: writtenSo(
      '^(?!.*(?:late|absent|leave|off|deri|দেরি|লেট|ছুটি|chh?uti)).*(?:how many days .{0,60}(?:work|c[ao]me|present|attend)|(?:koto|koy|কত|কয়) ?(?:din|দিন) .{0,60}(?:kaj|[ae]sh?[eiy]|কাজ|এসে|আস))',
    ),
    label: '',
  },
  { of: 'lent', called: alone('len[dt]|borrow(?:ed)?'), label: 'lent' },
  { called: alone('highest|lowest|biggest|smallest|max(?:imum)?|min(?:imum)?|sh?obch[ea]y?e|সবচেয়ে') },
  // tax that is cut is an amount of its own
  {
    called: writtenSo(
      '^(?!.*(?:tax|tds|ট্যাক্স|কর|loan|লোন|fund)).*(?<![\\p{L}\\p{M}])(?:cut|deducted|kat(?:a|s?e|ch?he)|কাটা|কেটেছে)(?![\\p{L}\\p{M}])',
    ),
  },
  { called: alone('miss(?:ed)?|unanswered|los[et]|cancell?ed|rejected|refused') },
]

/** What “how much did they earn?” or “how much did we pay them?” means, unless another amount is named. */
const PAY: Called[] = [
  {
    of: 'gross',
    called: alone('gross|before tax|salar(?:y|ies)|wages?|pay|earn(?:s|ed)?|beton|গ্রস|বেতন'),
    label: 'before tax',
  },
  {
    of: 'paidToThem',
    called: alone(
      '(?:we|i) (?:pay|paid|g[ia]ve|sen[dt])|went to|(?:was|were|is|been|got|gets?) .{0,40}paid|(?<!we )(?:got|gets?)|from us|di(?:l[ao]m|y?ech?h?i|[sc]h?i)|দিয়েছি|দিলাম|দিছি|দিসি',
    ),
    label: 'paid to them',
  },
  {
    of: 'paidByThem',
    called: alone(
      'pay|paid|g[ia]ve us|sen[dt] us|c[ao]me in|we (?:got|get|received?)|di(?:[sc]h?e|y?ech?h?e)|pe(?:l[ao]m|y?ech?h?i)|দিয়েছে|দিছে|দিসে|পেলাম|পেয়েছি',
    ),
    label: 'paid by them',
  },
]
/** What is asked for with each kind of amount, where the answer has it beside another */
const MAIN = {
  pay: PAY,
  // "what does production cost?": what its people are paid
  cost: [{ of: 'gross', called: /./, label: 'before tax' }],
  sales: [{ of: 'sales', called: /./, label: '' }],
  owed: [
    {
      of: 'owedToThem',
      called: alone(`(?:we|company) (?:still )?owe|(?:do|does|did) (?:we|the company) .{0,20}owe|${WE_GIVE}`),
      label: 'owed by the company',
    },
    { of: 'owedByThem', called: /./, label: 'owed to the company' },
  ],
} satisfies Record<string, Called[]>

const BEFORE_TAX = /,? (?:before|without|with|plus) (?:VAT|tax)(?!\p{L})/gu
/** Not the commas of “৳1,43,500” */
const BETWEEN_AMOUNTS = /[,;.] /

/** Neither the minutes of 7:47 nor a year */
const FIGURE =
  /(?<bold>\*\*)?(?:(?<minus>−)?৳(?<taka>\d[\d,]*(?:\.\d+)?)|(?=\d+[hm]\b)(?:(?<hours>\d+)h ?)?(?:(?<minutes>\d+)m\b)?|(?<![\d:.,])(?<count>\d+(?:,\d+)*(?:\.\d+)?)(?:\*\*)? (?!(?:of|on|in|at|as|is|was|were|has|and|or|to|by|from|for|so|until|with|without|before|after|once|than)\b)(?:open (?=\p{Ll}))?(?<word>\p{Ll}+))/gu
const HOW_MUCH_MONEY = writtenSo('how much|(?:koto|কত) ?(?:taka|টাকা)')
const HOW_MANY = writtenSo(
  'how many|(?:koy|koto) ?(?:ta|ti|jon|din|bar)(?!\\p{L})|(?:কয়|কত) ?(?:টা|টি|জন|দিন|বার)(?![\\p{L}\\p{M}])',
)
