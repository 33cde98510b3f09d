import { checkLink } from '../../../model/letters/check-link'
import { unprintableText } from '../../../model/letters/compose-letter'
import type { LetterPerson } from '../../../model/letters/letter'
import { withNumber } from '../../../model/letters/letter-paper'
import { unprintableOn } from '../../../model/papers/printable'
import { normText } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { OwnLetter } from '../../kernel/module'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { logDisclosure, People } from '../../people'
import { LETTER_FIELDS } from '../fields'
import { audienceOf } from '../library'
import { takeReferences } from '../numbers/references'
import { checkSignsForPay } from '../private-values'
import { letterTemplate, letterTemplates } from '../templates/templates'
import { takeBack } from './follow'
import { issueLetter } from './issue-letters'
import { IssuedDocuments } from './issued-documents'
import { paperOf } from './send-file'
import { letterFile, takenReference, type WrittenLetter, writeLetter } from './write-letters'

/** A letter that follows from a decision made elsewhere: a job writes it in the name of whoever decided. */
export interface DecidedLetter {
  template: string
  /** what a letter is called that the company wrote for it; older ones don't tell */
  ownName?: string
  ref: string
  personId: string
  /** what they were until then; older ones don't tell */
  formerTitle?: string
  answers: Record<string, string>
  /** private details that the decision itself tells, such as the new pay */
  privateValues: Record<string, string>
}

/** The letter that the company uses for something: its `own` from Hiring, else one of Documents by that name, else the built-in one. */
export function letterFor(call: ReadCall, builtIn: string, ownName: string) {
  const template =
    letterTemplates(call).find(
      ({ builtin, hidden, name }) => !builtin && !hidden && normText(name) === normText(ownName),
    ) ?? letterTemplate(call, builtIn)
  const { key, code } = template
  const own = ownLetter(call, ownName)
  return { key, code, name: own?.name ?? template.name, own: Boolean(own) }
}

const ownLetter = (call: ReadCall, name: string) =>
  call.modules.list.find(module => module.ownLetter)?.ownLetter?.(call, name)

/** Gives each of some letters its number. */
export const numberLetters = (
  call: ChangeCall,
  { key, name, code }: ReturnType<typeof letterFor>,
  count: number,
) => takeReferences(call, { template: key, name, code }, count).map(({ ref }) => ref)

/** The right to decide was asked for when it was decided; what the letter says of pay is signed as in any other. */
export function writeDecidedLetter(call: ReadCall, letter: DecidedLetter): Promise<DecidedPaper> {
  if (Object.keys(letter.privateValues).length)
    checkSignsForPay(call, [letter.personId], letter.answers.effective)
  const person = call.records(People).need(letter.personId)
  const audience = audienceOf(call, [{ ...person, jobTitle: letter.formerTitle ?? person.jobTitle }])
  const own = letter.ownName && ownLetter(call, letter.ownName)
  if (own) return writeOwn(call, own, letter, audience.people[0] ?? refuseUnseen())
  const template = letterTemplate(call, letter.template)
  const { body, subject } = template
  const draft = {
    template,
    body,
    subject,
    answers: letter.answers,
    fills: {},
    fields: LETTER_FIELDS,
    seal: '',
  }
  return writeLetter(call, { ...draft, by: undefined, audience }, letter)
}

type DecidedPaper = WrittenLetter & { discloses?: string }

async function writeOwn(
  call: ReadCall,
  own: OwnLetter,
  { template, ref, answers, privateValues }: DecidedLetter,
  addressee: LetterPerson,
): Promise<DecidedPaper> {
  const { verify } = takenReference(call, ref, template)
  const { paper: written, ...about } = own.write(addressee, { ...answers, ...privateValues })
  const paper = withNumber(written, ref, verify && checkLink(call.office.settings.origin, verify))
  const unprintable = unprintableOn(paper)
  if (unprintable.length) refuse(unprintableText(unprintable))
  const named = { title: own.name, person: addressee.name, ref }
  const file = await letterFile(call, paper, named)
  return { ...named, ...about, personId: addressee.id, verify, file, toSign: undefined }
}

/** Answers the id of the paper in their record. */
export function issueDecidedLetter(call: ChangeCall, letter: DecidedLetter, written: DecidedPaper) {
  const { key, opts, grp } = letterTemplate(call, letter.template)
  const { title, discloses } = written
  if (discloses) logDisclosure(call, letter.personId, discloses, `For a letter: ${title}`)
  const sending = {
    template: key,
    answers: letter.answers,
    note: '',
    needsAck: Boolean(opts.ack),
    notify: true,
  }
  return paperOf(issueLetter(call, sending, written, { name: title, grp }))
}

/** Of a decision that something else took the place of; `paper` is what stands in their record. */
export function withdrawDecidedLetter(call: ChangeCall, paper: string, why: string) {
  const issued = call.records(IssuedDocuments).get(paper.slice(paperOf('').length))
  if (issued?.status === 'issued') takeBack(call, issued, why)
}
