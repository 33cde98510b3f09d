import type { ProofKind } from '../../../model/money/proof'
import { readAmountInput } from '../../../model/money-text'
import type { Poisha } from '../../../model/poisha'
import type { Document } from '../../documents'
import { DOCUMENT_TYPES } from '../entries/proofs'

/** What a paper says that Money looks for; read by Documents, and filed or not yet. */
export interface PaperFacts {
  type: string
  issued: string
  /** the one on it, or the one on which it came */
  day: string
  /** in taka */
  amount: Poisha | undefined
  /** in hundredths of another currency */
  foreign: { cur: string; fc: number } | undefined
  /** of the bill, the invoice or the challan */
  number: string
  /** whether it says the name of somebody */
  names(name: string): boolean
  /** whether it says the number of an account that ends so */
  hasAccount(last4: string): boolean
}

export function paperFacts({ status, suggest, ...document }: Document): PaperFacts {
  const {
    type,
    issued,
    fields = {},
    title,
    names = [],
    words = '',
    at,
  } = {
    ...document,
    ...(status === 'review' && suggest),
  }
  const amount = readAmountInput(fields.amount ?? '')
  const said = [title, words, ...names].join(' ')
  return {
    type,
    issued,
    day: issued || at.slice(0, 10),
    amount: fields.currency ? undefined : amount,
    foreign: fields.currency && amount ? { cur: fields.currency, fc: amount } : undefined,
    number: fields.invoice_no ?? fields.bill_no ?? fields.challan_no ?? '',
    names: namedIn(said),
    hasAccount: last4 => accountsIn(said).some(number => number.endsWith(last4)),
  }
}

/** Whole, or with the first digits hidden; a short number may be anything. */
const accountsIn = (text: string) => wordsOf(text).filter(word => /^[\dx]{4,}\d{4}$/.test(word))

/** Tells whether a text says the name of somebody, in whatever order. */
export function namedIn(text: string) {
  // of hundreds of papers, most are asked for no name
  let said: Set<string> | undefined
  return (name: string) => {
    const words = said ?? new Set(wordsOf(text))
    said = words
    const telling = wordsOf(name.replace(ABROAD, '')).filter(word => !FORMS.includes(word))
    return telling.length > 0 && telling.every(word => words.has(word))
  }
}

/** However it is typed. */
export const carries = ({ number }: PaperFacts, ref: string) =>
  Boolean(number) && number.toLowerCase() === ref.toLowerCase()

/** As the words of a document are kept: those of one letter aren't. */
const wordsOf = (text: string) => text.toLowerCase().match(/[\p{L}\p{M}\p{N}]{2,40}/gu) ?? []

/** Half of all suppliers have them in their names, and papers leave them out. */
const ABROAD = /(?<=\S \S+) (?:ab|gmbh|inc|llc|bv|oy)\.?$/i
const FORMS = ['ltd', 'limited', 'pvt', 'private', 'plc', 'llc', 'co', 'company', 'and', 'the']

/** What a document of some type proves an entry as. */
export const proofKindOf = (type: string): ProofKind =>
  (Object.keys(DOCUMENT_TYPES) as ProofKind[]).find(kind => DOCUMENT_TYPES[kind] === type) ?? 'other'
