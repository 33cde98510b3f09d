import { checkLink } from '../../../model/letters/check-link'
import { composeLetter, type LetterDraft, letterTitle } from '../../../model/letters/compose-letter'
import { fieldKeysOf, privateFieldCheck } from '../../../model/letters/field-values'
import type { Signer } from '../../../model/letters/letter'
import { type IssuedLetter, MOST_LETTERS } from '../../../model/letters/sending'
import { joinNames } from '../../../model/names'
import type { ReadCall } from '../../kernel/call'
import { type ReceivedFile, receiveFile } from '../../kernel/files/receive-file'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { letterAudience, letterLibrary } from '../library'
import { References } from '../numbers/references'
import { privateValues } from '../private-values'
import { isLetterAdmin } from '../rights'
import { issuableTemplate } from '../templates/templates'

export interface WrittenLetter {
  personId: string
  person: string
  ref: string
  verify: string
  title: string
  signedBy: string
  isPrivate: boolean
  file: ReceivedFile
}

/** Draws each person's letter from what is stored about them; refuses as long as something is missing. */
export async function writeLetters(call: ReadCall, letter: IssuedLetter): Promise<WrittenLetter[]> {
  const { template: key, people } = letter
  const ids = people.map(({ personId }) => personId)
  if (people.length > MOST_LETTERS || new Set(ids).size < people.length)
    refuse(`Up to ${MOST_LETTERS} letters at a time, one for each person.`)
  const template = issuableTemplate(call, key)
  if (letter.version !== undefined && letter.version !== template.version)
    refuse(
      `The wording of “${template.name}” has changed since you opened it. Choose it again at the top, and read it before you send it.`,
    )
  const isChanged = letter.body !== undefined || letter.subject !== undefined
  if (isChanged && !isLetterAdmin(call))
    refuse('Only owners and People admins can change the wording of a letter.', 'forbidden')

  const library = letterLibrary(call)
  const audience = letterAudience(call)
  const by = signerOf(audience.signatories, letter.signerId)
  const draft: LetterDraft = {
    audience,
    fields: library.fields,
    template,
    body: letter.body ?? template.body,
    subject: letter.subject ?? template.subject,
    answers: letter.answers,
    fills: letter.fills,
    by,
    seal: letter.seal ? library.seal : '',
  }
  const { keys, blocked } = privateFieldCheck(draft.body, library, template.asks)
  if (blocked) refuse(blocked, 'forbidden')
  const isPrivate = keys.length > 0 || template.asks.some(({ type }) => type === 'money')
  const known = keys.length ? privateValues(call, key, ids, fieldKeysOf(draft.body)) : {}

  const written: WrittenLetter[] = []
  for (const { personId, ref } of people) {
    const person = audience.people.find(({ id }) => id === personId) ?? refuseUnseen()
    const { verify, day } = takenReference(call, ref, key)
    const { paper, subject, missing } = composeLetter(draft, {
      person,
      privateValues: known[personId],
      ref,
      day,
      checkLink: verify && checkLink(call.office.settings.origin, verify),
    })
    if (missing.length) refuse(`This is still missing for ${person.name}: ${joinNames(missing)}.`)
    const title = letterTitle(draft, subject)
    const pdf = await paperPdf(paper, `${title} - ${person.name} (${inFileName(ref)})`, call.now)
    written.push({
      personId,
      person: person.name,
      ref,
      verify,
      title,
      signedBy: (by ?? audience.signer).name,
      isPrivate,
      file: await receiveFile(call, pdf),
    })
  }
  return written
}

function signerOf(signatories: (Signer & { id: string })[], id: string) {
  if (id === 'me') return undefined
  return signatories.find(signatory => signatory.id === id) ?? refuse('Choose who signs this letter.')
}

/** A number that the caller took for such a letter, and that none carries yet. */
export function takenReference(call: ReadCall, ref: string, template: string) {
  const taken = call.records(References).first({ ref })
  if (!taken || taken.by !== call.me.id || taken.template !== template)
    return refuse('This number was not taken for this letter. Close the letter and start again.')
  if (taken.letter) refuse(`${ref} belongs to another letter already.`, 'stale')
  return taken
}

const inFileName = (ref: string) => ref.replaceAll(/[\\/:*?"<>|]/g, '-')
