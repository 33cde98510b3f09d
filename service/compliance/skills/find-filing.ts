import type { ComplianceBoot } from '../../../model/compliance/boot'
import { byDue, type ComplianceTask, isTaskOpen } from '../../../model/compliance/task'
import { longDayText } from '../../../model/dates'
import { isSameName } from '../../../model/names'
import { someRecord, someText, Unclear, type ValuesOf, type Work } from '../../kernel/skill'

/** What people name when they ask for a filing, in the words they have for it. */
export const FILINGS = [
  'VAT return',
  'TDS',
  'income tax',
  'advance tax',
  'advance income tax',
  'withholding',
  'trade licence',
  'fire licence',
  'factory licence',
  'environmental clearance',
  'import registration',
  'export registration',
  'boiler',
  'bond',
  'RJSC',
  'audit',
  'insurance',
  'Mushak',
  'ভ্যাট রিটার্ন',
  'আয়কর',
  'উৎসে কর',
  'ট্যাক্স',
  'ট্রেড লাইসেন্স',
  'ফায়ার লাইসেন্স',
]

/** What a skill for one task of Compliance takes. */
export const WHICH_FILING = {
  filing: someText('the filing or task, in words of its name', FILINGS),
  record: someRecord('the compliance task that they mean by “it”'),
}

export const filingsOf = async (work: Work) => (await work.ask('legacy:apiKxBoot')) as ComplianceBoot

/**
 * The task that somebody means: the one they look at, or the next of those that are called so. What is changed has to hold
 * every word: "the papers of Karim" aren't those for the bank.
 */
export function filingMeant(
  { tasks }: ComplianceBoot,
  { filing: said = '', record }: ValuesOf<typeof WHICH_FILING>,
  { isToChange = false } = {},
): ComplianceTask {
  const filing = said.replace(/^(?:the )?filing (?=[“"])/i, '').replaceAll(/[“”"]/g, '')
  const shown = record?.source === 'compliance' && tasks.find(({ id }) => id === record.id)
  if (shown && !wordsOf(filing).length) return shown
  const open = tasks.filter(isTaskOpen).sort(byDue)
  const named = open.find(({ t }) => isSameName(t, filing))
  if (named) return named
  const found = bestFor(filing, open, ({ t }) => t)
  // of what comes back each month, the next one is meant
  const next = [...new Map(found.toReversed().map(task => [task.rid || task.id, task])).values()].sort(byDue)
  const [only, ...others] = next
  if (only && !others.length && (!isToChange || holdsAll(only.t, filing))) return only
  // of "the fire licence", other licences are only the nearest
  const isThere = next.some(({ t }) => holdsAll(t, filing))
  throw new Unclear('filing', {
    question:
      filing && !isThere ? `I can't find “${filing}” among the open tasks. Which one is it?` : 'Which task?',
    options: (only ? next : open).slice(0, 6).map(({ t, due }) => ({
      label: t,
      ...(due && { description: `Due ${longDayText(due)}` }),
    })),
  })
}

/** The obligations that a question is about; those that apply to this company first. */
export const rulesFor = (text: string, { rules }: Pick<ComplianceBoot, 'rules'>) => {
  // “Annual General Meeting” is also part of the name of the first one
  const found = bestFor(text, rules, ({ t, cat }) => `${t} ${cat}`).sort(
    (one, other) => one.t.length - other.t.length,
  )
  const applying = found.filter(({ on }) => on)
  return applying.length ? applying : found
}

/** Those in which most of the words stand, if any of them does. */
function bestFor<Each>(text: string, list: Each[], textOf: (each: Each) => string): Each[] {
  const asked = wordsOf(text)
  const scored = list.map(each => {
    const words = wordsOf(textOf(each))
    return { each, score: asked.filter(one => words.some(other => isSameWord(one, other))).length }
  })
  const best = Math.max(0, ...scored.map(({ score }) => score))
  return best ? scored.flatMap(({ each, score }) => (score === best ? each : [])) : []
}

export function holdsAll(title: string, asked: string) {
  const words = wordsOf(title)
  return wordsOf(asked).every(one => words.some(other => isSameWord(one, other)))
}

/** "renewal" is "renew", and "taxes" are "tax". */
const isSameWord = (one: string, other: string) => {
  const [short, long] = one.length < other.length ? [one, other] : [other, one]
  return long.startsWith(short) && (short === long || short.length >= 3)
}

/** What of a name tells which one is meant, in English. */
export const wordsOf = (text: string) =>
  (inEnglish(text.toLowerCase()).match(/[\p{L}\p{M}\d]+/gu) ?? [])
    .flatMap(word => IN_FULL.get(word) ?? word)
    .filter(word => !SAID_ANYWAY.has(word))

const IN_FULL = new Map<string, string[]>(
  Object.entries({
    ait: ['advance', 'income', 'tax'],
    mushak: ['vat', 'return'],
    agm: ['annual', 'general', 'meeting'],
    corporate: ['company'],
  }),
)

const SAID_ANYWAY = new Set(
  'a an the of to for in on our my we us it this that is do does what when which need needs needed required due date next last deadline joma jomar dewar dite submit submitted filed kore time te e bangladesh and or company’s company office er ta ের এর র টা টার অফিস অফিসের কোম্পানির আমাদের amader'.split(
    ' ',
  ),
)

/** Bangla letters can be written in two ways, which look alike. */
const inEnglish = (text: string) =>
  IN_ENGLISH.reduce(
    (said, [other, english]) => said.replaceAll(other.normalize(), ` ${english} `),
    text.normalize(),
  )

const IN_ENGLISH: [string, string][] = [
  ['joint stock', 'rjsc'],
  ['জয়েন্ট স্টক', 'rjsc'],
  ['ট্রেড লাইসেন্স', 'trade licence'],
  ['ফায়ার', 'fire'],
  ['কারখানা', 'factory'],
  ['পরিবেশ', 'environmental'],
  ['ছাড়পত্র', 'clearance'],
  ['poribesh', 'environmental'],
  ['charpotro', 'clearance'],
  ['বয়লার', 'boiler'],
  ['বন্ড', 'bond'],
  ['লাইসেন্স', 'licence'],
  ['license', 'licence'],
  ['নবায়ন', 'renew'],
  ['ভ্যাট', 'vat'],
  ['tds', 'salary tax deducted'],
  ['টিডিএস', 'salary tax deducted'],
  ['উৎসে', 'tax deducted'],
  ['রিটার্ন', 'return'],
  ['আয়কর', 'income tax'],
  ['বেতন', 'salary'],
  ['বীমা', 'insurance'],
  ['ইন্স্যুরেন্স', 'insurance'],
  ['ইনস্যুরেন্স', 'insurance'],
  ['ইন্সুরেন্স', 'insurance'],
  ['bima', 'insurance'],
  ['ট্যাক্স', 'tax'],
]
