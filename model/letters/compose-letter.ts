import type { Paper } from '../papers/paper'
import { unprintableOn } from '../papers/printable'
import { fillSignatures } from '../signing/signature-places'
import { type FieldValues, fieldKeysOf, fieldLabels, letterFieldValues, softFields } from './field-values'
import type { LetterAudience, LetterField, LetterPerson, LetterTemplate, Signer } from './letter'
import { fillSubject, letterBody } from './letter-body'
import type { LetterDoc } from './letter-doc'
import { letterPaper } from './letter-paper'
import { letterDate } from './letter-texts'
import { CUSTOM_LETTER } from './requests'

/** Whatever letters to several people have in common. */
export interface LetterDraft {
  audience: Pick<LetterAudience, 'company' | 'letterhead' | 'signer'>
  fields: LetterField[]
  template: Pick<LetterTemplate, 'key' | 'name' | 'asks' | 'opts'>
  /** as used: either may have been changed for this letter */
  body: LetterDoc
  subject: string
  /** to what the template asks */
  answers: Record<string, string>
  /** typed for what isn't known of somebody, or of the company */
  fills: Record<string, string>
  /** whoever writes it, unless given */
  by?: Signer | undefined
  /** its picture; empty to go without one */
  seal: string
  /** whoever has something to sign on it is asked to do so in the app, if they can sign in */
  toSign?: boolean | undefined
}

interface Addressed {
  person: LetterPerson
  privateValues?: Record<string, string> | undefined
  ref: string
  day: string
  /** the address of its check page, or empty */
  checkLink: string
}

/** One person's letter: the same on the screen of whoever writes it and in the file that is sent. */
export function composeLetter(draft: LetterDraft, { person, ref, day, checkLink, ...rest }: Addressed) {
  const { audience, fields, template, body, by, seal } = draft
  const labels = fieldLabels(fields, template.asks)
  const values = valuesFor(draft, { person, ref, day, ...rest })
  const filled = letterBody(body, { values, soft: softFields(template.asks), labels })
  const missing = [...filled.missing]
  const subject = fillSubject(draft.subject, values, labels, missing)
  const signer = draft.toSign && template.opts.sign && !person.isOffline ? person.id : undefined
  const paper: Paper = letterPaper({
    audience,
    person,
    opts: { ...template.opts, seal: Boolean(seal) },
    ...(by && { by }),
    subject,
    body: filled.blocks,
    ref,
    today: day,
    seal,
    checkLink,
    signer,
  })
  return { paper, signer, subject, missing, unprintable: unprintableOn(paper) }
}

/** As it goes out: where somebody is asked to sign, it says so. */
export const paperToSend = ({ paper, signer }: { paper: Paper; signer: string | undefined }, name: string) =>
  signer ? fillSignatures(paper, new Map([[signer, { awaits: name }]])) : paper

export const unprintableText = (signs: string[]) =>
  `Letters can't print ${signs.slice(0, 10).join(' ')}. Take ${signs.length > 1 ? 'them' : 'it'} out, or write it another way.`

/** Dates of a profile: typed as days, printed in words. */
export const DATE_DETAIL_KEYS = ['joinDate', 'probationEnd']
export const COMPANY_DETAIL_KEYS = ['companyPhone', 'companyEmail', 'companyAddress', 'legalName', 'company']

/** What is known of somebody comes first; what was typed fills the gaps. */
export function valuesFor(
  { audience, fields, template, answers, fills }: LetterDraft,
  { person, privateValues, ref, day }: Omit<Addressed, 'checkLink'>,
): FieldValues {
  const typed = Object.entries(fills).filter(([, text]) => text.trim())
  const isPrivate = new Set(fields.filter(({ group }) => group === 'Private').map(({ key }) => key))
  const values = letterFieldValues({
    person,
    audience,
    asks: template.asks,
    answers,
    // pay that was typed is printed as pay that is known, also in words
    privateValues: { ...Object.fromEntries(typed.filter(([key]) => isPrivate.has(key))), ...privateValues },
    today: day,
    ref,
  })
  for (const [key, text] of typed)
    if (!values[key]) values[key] = DATE_DETAIL_KEYS.includes(key) ? letterDate(text.trim()) : text.trim()
  return values
}

/** What lists call the letter: one in somebody's own words goes by its subject. */
export function letterTitle({ template, subject }: Pick<LetterDraft, 'template' | 'subject'>, filled = '') {
  if (template.key !== CUSTOM_LETTER.key) return template.name
  return filled.trim() || subject.replaceAll(/\{[a-z\d]+\}/gi, '').trim() || 'Letter'
}

export interface MissingDetail {
  key: string
  label: string
  /** whose letters lack it */
  people: string[]
}

/** What has to be typed before these letters can go out, in the order in which it's met. */
export function missingDetails(draft: LetterDraft, letters: { name: string; missing: string[] }[]) {
  const keys = new Map(
    [...fieldLabels(draft.fields, draft.template.asks)].map(([key, label]) => [label, key] as const),
  )
  const found = new Map<string, MissingDetail>()
  const used = fieldKeysOf(draft.body)
  for (const { name, missing } of letters)
    for (const label of missing) {
      const key = keys.get(label) ?? label
      // it follows from the figure
      if (key === 'grossSalaryWords' && used.includes('grossSalary')) continue
      const detail = found.get(key) ?? { key, label, people: [] }
      detail.people.push(name)
      found.set(key, detail)
    }
  return [...found.values()]
}

/** A letter in somebody's own words that has none yet: signed, it would be a blank page for anybody to fill. */
export const isUnwritten = (
  { key, edited, body }: Pick<LetterTemplate, 'key' | 'edited' | 'body'>,
  used: LetterDoc,
) => key === CUSTOM_LETTER.key && !edited && isSameWording(used, body)

/** The same words in the same form: an editor also writes down the attributes that nobody set. */
export const isSameWording = (one: LetterDoc, other: LetterDoc) => plainText(one) === plainText(other)

const plainText = (doc: LetterDoc) =>
  JSON.stringify(doc, (name, value) => {
    if (name !== 'attrs' || !value) return value
    const set = Object.entries(value).filter(([, attribute]) => attribute != null)
    return set.length ? Object.fromEntries(set) : undefined
  })
