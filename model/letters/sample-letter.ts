/*
 * Makes a finished letter paper from a template without asking anybody for details. Each ask gets
 * a made-up answer, private fields get sample values, and all of these become the values that fill
 * both subject and body. The reference, signer and check link are settled on the way, and
 * letterPaper puts everything together.
 */
import { checkLink, SAMPLE_CODE } from './check-link'
import { fieldLabels, letterFieldValues, softFields } from './field-values'
import type { LetterAsk, LetterAudience, LetterLibrary, LetterPerson, LetterTemplate } from './letter'
import { fillSubject, letterBody } from './letter-body'
import { letterPaper } from './letter-paper'
import { askDefault } from './letter-texts'

interface SampleInput {
  library: Pick<LetterLibrary, 'fields' | 'refExample' | 'seal' | 'verify'>
  audience: LetterAudience
  template: Pick<LetterTemplate, 'key' | 'code' | 'subject' | 'body' | 'asks' | 'opts'>
  person: LetterPerson
  today: string
  /** where check pages are found */
  origin: string
}

/** A template as a letter to somebody, with made-up details where it would ask for them. */
export function sampleLetter({ library, audience, template, person, today, origin }: SampleInput) {
  const { asks, opts } = template
  // With the code "EXP", "PADMA/NOC/2026/001" becomes "PADMA/EXP/2026/001".
  const ref = library.refExample.replace('NOC', template.code)
  const values = letterFieldValues({
    person,
    audience,
    asks,
    answers: Object.fromEntries(asks.map(ask => [ask.key, sampleAnswer(ask, today)])),
    privateValues: samplePrivateValues(library),
    today,
    ref,
  })
  const labels = fieldLabels(library.fields, asks)
  return letterPaper({
    audience,
    person,
    opts,
    by: signerOf(audience, template.key),
    subject: fillSubject(template.subject, values, labels, []),
    body: letterBody(template.body, { values, soft: softFields(asks), labels }).blocks,
    ref,
    today,
    seal: library.seal,
    checkLink: library.verify ? checkLink(origin, SAMPLE_CODE) : '',
  })
}

/** Who signs a letter unless somebody picks another. */
export const defaultSigner = ({ signatories }: Pick<LetterAudience, 'signatories'>, template: string) =>
  signatories.find(({ defaultFor }) => defaultFor.includes(template))

/**
 * Falls back from the template's own signatory to the first one listed, then to whoever is signed
 * in.
 */
const signerOf = (audience: LetterAudience, template: string) =>
  defaultSigner(audience, template) ?? audience.signatories[0] ?? audience.signer

/**
 * The parts add up to the gross: 42500 + 21250 + 4250 + 2500 + 14500 = 85000. Keep it so when
 * changing one.
 */
const SALARY = {
  grossSalary: '85000',
  basicSalary: '42500',
  houseRent: '21250',
  medicalAllowance: '4250',
  conveyance: '2500',
  otherAllowance: '14500',
}

/**
 * SALARY comes last, so its amounts replace the samples of fields with the same keys.
 */
const samplePrivateValues = ({ fields }: Pick<LetterLibrary, 'fields'>) => ({
  ...Object.fromEntries(
    fields.filter(({ group }) => group === 'Private').map(({ key, sample }) => [key, sample]),
  ),
  ...SALARY,
})

/**
 * A default goes before the type: "today+30" on 2026-03-03 gives 2026-04-02. Texts and numbers
 * without one show their label.
 */
function sampleAnswer(ask: LetterAsk, today: string) {
  if (ask.def) return askDefault(ask, today)
  if (ask.type === 'date') return today
  if (ask.type === 'money') return SALARY.grossSalary
  return ask.type === 'select' ? (ask.options?.[0] ?? ask.label) : ask.label
}
