import type { DocumentSuggestion } from '../../../model/documents/hub'
import { folderOf, MONEY_KINDS, PEOPLES_KINDS } from '../document-kinds'
import type { Document } from '../documents'

/**
 * What was read of a paper, as far as it is kept: people's identity, tax and account numbers are sealed wherever else they
 * lie.
 */
export function withoutSealed(document: Document): Document {
  const { words, summary, fields, suggest } = document
  const kept = keptOf(document)
  if (kept === KEPT.all) return document
  return {
    ...document,
    ...(kept === KEPT.nothing
      ? { words: '', summary: '', fields: {} }
      : {
          ...(words && { words: withoutNumbers(words) }),
          ...(summary && { summary: withoutNumbers(summary) }),
          ...(fields && { fields: fieldsWithout(fields) }),
        }),
    ...(suggest && { suggest: suggestedWithout(suggest, kept) }),
  }
}

export const KEPT = { nothing: 0, words: 1, all: 2 }

/** What of a paper's text is kept; where that becomes more, it has to be read again. */
export function keptOf(document: Document) {
  if (isIdentity(document)) return KEPT.nothing
  const { status, suggest, tellsPay } = document
  const read = status === 'review' ? suggest : undefined
  const type = read?.type || document.type
  const isTheirs = (read?.personId || document.personId) && !MONEY_KINDS.includes(type)
  return isTheirs || tellsPay || PEOPLES_KINDS.includes(type) ? KEPT.words : KEPT.all
}

/** An upload is one as soon as it looks like one. */
export const isIdentity = ({ type, status, suggest }: Document) =>
  [type, status === 'review' && suggest?.type].some(type => type && folderOf(type) === 'id_scans')

function suggestedWithout({ fields, summary, ...suggest }: DocumentSuggestion, kept: number) {
  if (kept === KEPT.nothing) return suggest
  return {
    ...suggest,
    ...(fields && { fields: fieldsWithout(fields) }),
    ...(summary && { summary: withoutNumbers(summary) }),
  }
}

const fieldsWithout = (fields: Record<string, string>) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => withoutNumbers(value) === value))

/** Also "4820 1642 9190"; a year beside other numbers stays. */
const GROUP = String.raw`(?!(?:19|20|১৯|২০)\p{N}{2}(?!\p{N}))\p{N}{3,6}(?!\p{N})`
const LONG_NUMBER = new RegExp(
  String.raw`(?<![\p{L}\p{M}\p{N}])(?:\p{L}{0,3}\p{N}{7,}|${GROUP}(?:[ .-]${GROUP}){2,}|\p{N}{5}[ -]\p{N}{6}(?!\p{N}))\s?`,
  'gu',
)

const withoutNumbers = (text: string) => text.replaceAll(LONG_NUMBER, '')
