/*
 * Turns an order for letters into finished PDFs, one for each person. What holds for the whole
 * order is checked first and gathered into one draft; each person is then composed with their own
 * values and number, and only a letter without gaps is drawn. checkLetters runs the same checks
 * without drawing, so an order can be refused before any of it is written. Nothing is stored here:
 * callers get the written letters back, and the numbers are read but not marked as used.
 */
import { checkLink } from '../../../model/letters/check-link'
import {
  composeLetter,
  isUnwritten,
  type LetterDraft,
  letterTitle,
  paperToSend,
  unprintableText,
} from '../../../model/letters/compose-letter'
import {
  fieldKeysOf,
  isPrivateWording,
  privateFieldCheck,
  tellsPay,
} from '../../../model/letters/field-values'
import type { LetterAudience, Signer } from '../../../model/letters/letter'
import { type IssuedLetter, MOST_DUE_LETTERS, MOST_LETTERS } from '../../../model/letters/sending'
import { joinNames } from '../../../model/names'
import type { Paper } from '../../../model/papers/paper'
import type { ReadCall } from '../../kernel/call'
import { type ReceivedFile, receiveFile } from '../../kernel/files/receive-file'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { canSign } from '../../signing'
import { letterAudience, letterLibrary } from '../library'
import { References } from '../numbers/references'
import { privateValues } from '../private-values'
import { isLetterAdmin } from '../rights'
import { issuableTemplate } from '../templates/templates'
import { checkIsLonger } from './longer-probation'

/**
 * What a caller needs to store and send one letter. An empty verify means that the letter carries
 * no check link.
 */
export interface WrittenLetter {
  personId: string
  person: string
  ref: string
  verify: string
  title: string
  signedBy: string
  isPrivate: boolean
  tellsPay: boolean
  file: ReceivedFile
  /** with the place for the signature that they are asked for */
  toSign: Paper | undefined
}

/** Draws each person's letter from what is stored about them; refuses as long as something is missing. */
export async function writeLetters(call: ReadCall, letter: IssuedLetter): Promise<WrittenLetter[]> {
  const { draft, addressees } = draftLetters(call, letter)
  const written: WrittenLetter[] = []
  // One after the other. If the third refuses, the call fails and the first two are not returned
  // either.
  for (const addressee of addressees) written.push(await writeLetter(call, draft, addressee))
  return written
}

/** Refuses whatever would keep one of these letters from being written. */
export function checkLetters(call: ReadCall, letter: IssuedLetter) {
  const { draft, addressees } = draftLetters(call, letter)
  // The composed letter is thrown away; what counts is that compose refuses when something is
  // missing.
  for (const addressee of addressees) compose(call, draft, addressee)
}

function draftLetters(call: ReadCall, letter: IssuedLetter) {
  const { template: key, people } = letter
  const ids = people.map(({ personId }) => personId)
  // The higher limit needs both a due date on the order and a letter admin who sends it; a due
  // date from anybody else changes nothing.
  const most = letter.due && isLetterAdmin(call) ? MOST_DUE_LETTERS : MOST_LETTERS
  // The set drops repeated ids, so three entries for two people give 2 < 3 and are refused.
  if (people.length > most || new Set(ids).size < people.length)
    refuse(`Up to ${most} letters at a time, one for each person.`)
  const template = issuableTemplate(call, key)
  // An order without a version skips this check.
  if (letter.version !== undefined && letter.version !== template.version)
    refuse(
      `The wording of “${template.name}” has changed since you opened it. Choose it again at the top, and read it before you send it.`,
    )
  // Compared with undefined, so a body that is sent along counts as a change even if it is empty
  // or equals the template.
  const isChanged = letter.body !== undefined || letter.subject !== undefined
  if (isChanged && !isLetterAdmin(call))
    refuse('Only owners and People admins can change the wording of a letter.', 'forbidden')

  const library = letterLibrary(call)
  const audience = letterAudience(call)
  const by = signerOf(audience.signatories, letter.signerId)
  const draft = {
    audience,
    fields: library.fields,
    template,
    body: letter.body ?? template.body,
    subject: letter.subject ?? template.subject,
    answers: letter.answers,
    fills: letter.fills,
    by,
    seal: letter.seal ? library.seal : '',
    toSign: letter.toSign,
  }
  // The signer and the seal matter to this check only when the letter carries another signer than
  // the sender, or the seal. It runs on the changed body, so a private field added by hand is
  // caught too.
  const { blocked } = privateFieldCheck(
    draft.body,
    library,
    template.asks,
    draft.by || draft.seal ? draft : undefined,
  )
  if (blocked) refuse(blocked, 'forbidden')
  if (isUnwritten(template, draft.body)) refuse('This letter says nothing yet. Write it first, in Edit.')
  // Looked up once for all people, and only for fields that the body uses. Somebody without an
  // entry gets undefined, which Addressee allows.
  const known = privateValues(call, key, ids, fieldKeysOf(draft.body))
  const addressees = people.map(one => ({ ...one, privateValues: known[one.personId] }))
  return { draft, addressees }
}

interface Addressee {
  personId: string
  ref: string
  privateValues?: Record<string, string> | undefined
}

type Draft = LetterDraft & { audience: LetterAudience }

/** Draws one letter under a number that the caller took for it. */
export async function writeLetter(
  call: ReadCall,
  draft: Draft,
  addressee: Addressee,
): Promise<WrittenLetter> {
  const { template, audience, by, body, fields } = draft
  const { personId, ref } = addressee
  // Composing comes before the PDF, so a letter with gaps is refused before the slower drawing
  // starts.
  const { person, verify, letter } = compose(call, draft, addressee)
  const title = letterTitle(draft, letter.subject)
  return {
    personId,
    person: person.name,
    ref,
    verify,
    title,
    signedBy: (by ?? audience.signer).name,
    isPrivate: isPrivateWording(body, fields, template.asks, draft),
    tellsPay: tellsPay(body, fields, template.asks, draft),
    file: await letterFile(call, paperToSend(letter, person.name), { title, person: person.name, ref }),
    toSign: letter.signer ? letter.paper : undefined,
  }
}

type Named = Pick<WrittenLetter, 'title' | 'person' | 'ref'>

/**
 * Gives names such as “Longer probation - Some Person (PRB-2026-001).pdf”, with the number made
 * fit for a file name.
 */
export const letterFile = async (call: ReadCall, paper: Paper, { title, person, ref }: Named) =>
  receiveFile(call, await paperPdf(paper, `${title} - ${person} (${inFileName(ref)})`, call.now))

function compose(call: ReadCall, draft: Draft, { personId, ref, privateValues }: Addressee) {
  const { template, audience } = draft
  // The audience holds the people this caller may write to; an id outside it is refused as unseen.
  const person = audience.people.find(({ id }) => id === personId) ?? refuseUnseen()
  checkIsLonger(person, draft)
  const { verify, day } = takenReference(call, ref, template.key)
  // Asking for a signature in the app isn't enough: whoever can't sign there gets a letter for
  // ink, while others in the same order are still asked.
  const toSign = draft.toSign && canSign(call, personId)
  const letter = composeLetter(
    { ...draft, toSign },
    {
      person,
      privateValues,
      ref,
      day,
      checkLink: verify && checkLink(call.office.settings.origin, verify),
    },
  )
  const { missing, unprintable } = letter
  // Gaps are named before characters that can't be printed, and with the person's name, since an
  // order may hold many.
  if (missing.length) refuse(`This is still missing for ${person.name}: ${joinNames(missing)}.`)
  if (unprintable.length) refuse(unprintableText(unprintable))
  return { person, verify, letter }
}

/**
 * For “me” there is no other signatory, and undefined lets the letter fall back to
 * audience.signer.
 */
function signerOf(signatories: (Signer & { id: string })[], id: string) {
  if (id === 'me') return undefined
  return signatories.find(signatory => signatory.id === id) ?? refuse('Choose who signs this letter.')
}

/** A number that the caller took for such a letter, and that none carries yet. */
export function takenReference(call: ReadCall, ref: string, template: string) {
  // A number counts only for the person who took it and for the template it was taken for. One
  // that another letter carries is refused as stale, which tells a repeated send from a wrong
  // number.
  const taken = call.records(References).first({ ref })
  if (!taken || taken.by !== call.me.id || taken.template !== template)
    return refuse('This number was not taken for this letter. Close the letter and start again.')
  if (taken.letter) refuse(`${ref} belongs to another letter already.`, 'stale')
  return taken
}

/**
 * A slash would read as a folder, and Windows forbids the others in file names.
 */
const inFileName = (ref: string) => ref.replaceAll(/[\\/:*?"<>|]/g, '-')
