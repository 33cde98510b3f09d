import type { LetterTemplate } from '../../../model/letters/letter'
import { normText } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { People } from '../../people'
import { LETTER_FIELDS } from '../fields'
import { audienceOf } from '../library'
import { takeReferences } from '../numbers/references'
import { checkSignsForPay } from '../private-values'
import { letterTemplate, letterTemplates } from '../templates/templates'
import { takeBack } from './follow'
import { issueLetter } from './issue-letters'
import { IssuedDocuments } from './issued-documents'
import { paperOf } from './send-file'
import { type WrittenLetter, writeLetter } from './write-letters'

/** A letter that follows from a decision made elsewhere: a job writes it in the name of whoever decided. */
export interface DecidedLetter {
  template: string
  ref: string
  personId: string
  answers: Record<string, string>
  /** private details that the decision itself tells, such as the new pay */
  privateValues: Record<string, string>
}

/** The letter that the company uses for something: one of its own by that name, else the built-in one. */
export function letterFor(call: ReadCall, builtIn: string, ownName: string): LetterTemplate {
  const own = letterTemplates(call).find(
    ({ builtin, hidden, name }) => !builtin && !hidden && normText(name) === normText(ownName),
  )
  return own ?? letterTemplate(call, builtIn)
}

/** Gives each of some letters its number. */
export const numberLetters = (call: ChangeCall, { key, name, code }: LetterTemplate, count: number) =>
  takeReferences(call, { template: key, name, code }, count).map(({ ref }) => ref)

/** The right to decide was asked for when it was decided; what the letter says of pay is signed as in any other. */
export function writeDecidedLetter(call: ReadCall, letter: DecidedLetter) {
  if (Object.keys(letter.privateValues).length)
    checkSignsForPay(call, [letter.personId], letter.answers.effective)
  const template = letterTemplate(call, letter.template)
  const { body, subject } = template
  const person = call.records(People).need(letter.personId)
  const draft = {
    template,
    body,
    subject,
    answers: letter.answers,
    fills: {},
    fields: LETTER_FIELDS,
    seal: '',
  }
  return writeLetter(call, { ...draft, by: undefined, audience: audienceOf(call, [person]) }, letter)
}

/** Answers the id of the paper in their record. */
export function issueDecidedLetter(call: ChangeCall, letter: DecidedLetter, written: WrittenLetter) {
  const template = letterTemplate(call, letter.template)
  const { answers } = letter
  const sending = {
    template: template.key,
    answers,
    note: '',
    needsAck: Boolean(template.opts.ack),
    notify: true,
  }
  return paperOf(issueLetter(call, sending, written, template))
}

/** Of a decision that something else took the place of; `paper` is what stands in their record. */
export function withdrawDecidedLetter(call: ChangeCall, paper: string, why: string) {
  const issued = call.records(IssuedDocuments).get(paper.slice(paperOf('').length))
  if (issued?.status === 'issued') takeBack(call, issued, why)
}
