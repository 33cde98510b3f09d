import { tellingIn } from './reading/held-together'
import { wordsOf } from './reading/read-words'
import { writtenSo } from './reading/written-so'

export interface Figure {
  /** in poisha, minutes, or as many */
  size: number
  unit: string
}

export const [TAKA, HOURS] = ['৳', 'hour']

/** The one figure of an answer that tells what was asked; none where it may be another. */
export function figureTold(told: string, asked: string): Figure | undefined {
  // what was lost is no part of what was earned
  if (/\bloss of\b/.test(told)) return undefined
  const words = tellingIn(asked)
  const units = new Set(words.map(({ typed }) => unitOf(typed)))
  const counted = new Set(figuresIn(told).map(({ unit }) => unit))
  const stems = new Set(words.flatMap(({ typed, stem }) => (counted.has(unitOf(typed)) ? [] : stem)))
  const [head = '', ...lines] = told.split('\n')
  // "Late: on 1 day" beside “Present: on 6 days”
  const about = lines.filter(line => wordsOf(line.toLowerCase()).some(({ stem }) => stems.has(stem)))
  // where it says “Late: never”, no other days are those
  const counts = [head, about.length === 1 ? about.join() : told]
  const isAmount = ({ unit }: Figure) => unit === TAKA
  const kinds: [string[], (figure: Figure) => boolean][] = [
    [counts, ({ unit }) => units.has(unit)],
    ...(HOW_MANY.test(asked) ? [] : [[[head, told], isAmount] as [string[], typeof isAmount]]),
    [counts, figure => !isAmount(figure)],
  ]
  for (const [texts, isMeant] of kinds) {
    const figures = texts.map(text => figuresIn(text).filter(isMeant)).find(({ length }) => length) ?? []
    const bold = figures.filter(({ isBold }) => isBold)
    const [first, ...others] = bold.length ? bold : figures
    // "7 customers" may be told twice
    if (first)
      return others.every(({ size, unit }) => size === first.size && unit === first.unit) ? first : undefined
  }
  return undefined
}

/** "6 people came" is told beside those who are absent, whoever was asked about. */
const figuresIn = (text: string) => figures(text).filter(({ unit, isBold }) => isBold || unit !== 'person')

const figures = (text: string) =>
  Array.from(text.matchAll(FIGURE), ({ groups = {} }): Figure & { isBold: boolean } => {
    const { bold, taka, count, word = '', hours = 0, minutes = 0 } = groups
    const number = Number((taka ?? count ?? '').replaceAll(',', ''))
    return {
      ...(taka
        ? { size: Math.round(100 * number), unit: TAKA }
        : count
          ? { size: number, unit: unitOf(word) }
          : { size: 60 * Number(hours) + Number(minutes), unit: HOURS }),
      isBold: bold !== undefined,
    }
  })

const unitOf = (word: string) => (word === 'people' ? 'person' : word.replace(/s$/, ''))

const FIGURE =
  /(?<bold>\*\*)?(?:৳(?<taka>\d[\d,]*(?:\.\d+)?)|(?=\d+[hm]\b)(?:(?<hours>\d+)h ?)?(?:(?<minutes>\d+)m\b)?|(?<count>\d[\d,]*(?:\.\d+)?)(?:\*\*)? (?<word>\p{Ll}+))/gu
const HOW_MANY = writtenSo('how many|(?:koy|koto) ?(?:ta|ti|jon|din|bar)|(?:কয়|কত) ?(?:টা|টি|জন|দিন|বার)')
