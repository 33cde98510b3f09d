/*
 * Turns written letters into issued ones, with one pass of issueLetter for each person. The number
 * has to be taken beforehand; the register entry comes next, because its id ties together the
 * number, the stored file, the paper in the person's record, the signature request and the copy.
 * issueLetters adds what concerns the whole batch: the request it answers, who is notified and the
 * log of private values.
 */
import { todayBd } from '../../../model/dates'
import { fieldKeysOf } from '../../../model/letters/field-values'
import type { IssuedLetter } from '../../../model/letters/sending'
import { fileDocument } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import { keepFile } from '../../kernel/files/keep-file'
import { References } from '../numbers/references'
import { logPrivateValues } from '../private-values'
import { answerWithLetter } from '../requests/requests'
import { issuableTemplate } from '../templates/templates'
import { deliver } from './copies'
import { IssuedDocuments } from './issued-documents'
import { askForSignature } from './letter-signatures'
import { extendProbation } from './longer-probation'
import { paperOf } from './send-file'
import { takenReference, type WrittenLetter } from './write-letters'

/** Files each letter under its number, in the register and in its person's record. */
export function issueLetters(call: ChangeCall, letter: IssuedLetter, written: WrittenLetter[]) {
  const template = issuableTemplate(call, letter.template)
  // whoever asked for it hears of that instead
  const asker = letter.requestId && answerWithLetter(call, letter.requestId, written)
  // Of two letters where the second goes to the asker, the first keeps letter.notify and the
  // second gets false, and both count as one of many. A single letter with a due date counts as
  // one of many too.
  const documents = written.map(one =>
    issueLetter(
      call,
      {
        ...letter,
        notify: letter.notify && one.personId !== asker,
        isOneOfMany: written.length > 1 || Boolean(letter.due),
      },
      one,
      template,
    ),
  )
  const people = written.map(({ personId }) => personId)
  // The letter's own body goes before the template's, so the logged fields come from the wording
  // this batch used.
  logPrivateValues(call, letter.template, people, fieldKeysOf(letter.body ?? template.body))
  return { sent: written.length, refs: written.map(({ ref }) => ref), documents }
}

interface Sending extends Pick<IssuedLetter, 'template' | 'answers' | 'note' | 'needsAck' | 'notify'> {
  isOneOfMany?: boolean
}

/** Into the register, their record and their documents; answers its id in the register. */
export function issueLetter(
  call: ChangeCall,
  { template: key, answers, note, needsAck, notify, isOneOfMany = false }: Sending,
  {
    personId,
    person,
    ref,
    verify,
    title,
    signedBy,
    isPrivate,
    tellsPay,
    file: received,
    toSign,
  }: WrittenLetter,
  { name, grp }: { name: string; grp: string },
) {
  const reference = takenReference(call, ref, key)
  // The file is empty at first because keepFile needs the entry's id to name its owner; the change
  // further down fills it in.
  const issued = call.records(IssuedDocuments).add({
    ref,
    kind: 'letter',
    title,
    note,
    at: call.now.toISOString(),
    by: call.me.id,
    // a signature says more
    needsAck: needsAck && !toSign,
    personId,
    letter: { template: key, name, answers, signedBy, verify },
    isPrivate,
    tellsPay,
    words: `${person} ${name}`,
    toAll: false,
    recipients: 1,
    file: '',
    status: 'issued',
    archived: false,
  })
  call.records(References).change(reference.id, { letter: issued.id })
  const { id: file } = keepFile(call, received, { owner: `${IssuedDocuments.name}:${issued.id}` })
  call.records(IssuedDocuments).change(issued.id, { file })
  // A shelf that FILED_AS doesn't know is filed as other. Spreading false adds no key, so access
  // and tellsPay are left out altogether where they don't apply.
  fileDocument(call, {
    id: paperOf(issued.id),
    type: FILED_AS[grp] ?? 'other',
    title: `${title} (${ref})`,
    personId,
    ...(isPrivate && { access: 'hr' }),
    ...(tellsPay && { tellsPay }),
    module: 'docs',
    issued: todayBd(call.now),
    file,
  })
  extendProbation(call, issued)
  if (toSign) askForSignature(call, issued.id, { paper: toSign, isOneOfMany })
  // The last argument is true without notify, and also for a letter to sign, for which
  // askForSignature was called just before.
  deliver(call, issued.id, [personId], !notify || Boolean(toSign))
  return issued.id
}

/** Where letters of each shelf lie in a person's record. */
const FILED_AS: Record<string, 'certificate' | 'contract' | 'job_change' | 'warning' | 'exit_paper'> = {
  certificates: 'certificate',
  joining: 'contract',
  changes: 'job_change',
  conduct: 'warning',
  leaving: 'exit_paper',
}
