/*
 * Takes the joiner's photos and signature, and hands the finished details to the approvers.
 * Signing passes through the completeness check, the typed name and the mailed code before
 * sendDetails changes the status and tells those who may approve. The steps are read from what was
 * saved before, so nothing here accepts answers.
 */
import { bdMoment } from '../../../model/dates'
import { isSameName } from '../../../model/names'
import type { JoinPhoto } from '../../../model/people/joining'
import type { Person } from '../../../model/people/person'
import type { ChangeCall } from '../../kernel/call'
import { checkCode } from '../../kernel/codes'
import { dropFile, keepFile } from '../../kernel/files/keep-file'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { whoMay } from '../access/who-may'
import { changeLockedFile, lockedFile, unsealed } from '../locked-file'
import { People } from '../people'
import { keepPhoto } from '../profile/pictures'
import { joinerOf, stepsOf } from './joiner'

/** What a joiner's signing codes are good for. */
export const SIGNING = 'joining'

/** The joiner signs their agreement, and their details go to the company. */
export function signAndSend(call: ChangeCall, typedName: string, code: string, agreed: boolean) {
  const person = joinerOf(call)
  // Where a hire comes with a contract, accepting that is the last step, so this way of signing is
  // closed.
  if (call.modules.hire?.(call, person.id)?.contract)
    refuse('Read your contract and accept it: that is your last step.')
  checkIsComplete(call, person)
  const legalName = unsealed(call, lockedFile(call, person.id).legalName)
  // Checked before the code, so a mistyped name is refused without the code being looked at.
  if (!agreed || !isSameName(typedName, legalName))
    refuse(`Agree, and type your name as you saved it: ${legalName}.`)
  checkCode(call, { purpose: SIGNING, email: person.email, code })
  sendDetails(call, person, `${legalName} · code verified`)
}

/** What they told of themselves goes to the company, with what they signed. */
export function sendDetails(call: ChangeCall, person: Rec<Person>, signedAs: string) {
  // Checked again, because this can be called without signAndSend.
  checkIsComplete(call, person)
  const now = bdMoment(call.now)
  // The earlier joining details stay, such as who invited them, while the request for a correction
  // is cleared.
  call.records(People).change(person.id, {
    status: 'Submitted',
    joining: {
      ...person.joining,
      sentBack: undefined,
      agreementSignedAt: now,
      agreementSignedAs: signedAs,
      submittedAt: now,
    },
  })
  notify(call, {
    to: whoMay(call, 'people.approve'),
    kind: 'review',
    event: 'people.joiner',
    about: person.id,
    text: `${person.name} has sent their joining details. Approve them, or ask for a correction.`,
    link: 'people.joining',
  })
  call.tell('channels.told', {
    ...{ kind: 'review', text: 'Joining details wait for approval.', link: 'people.joining' },
  })
}

function checkIsComplete(call: ChangeCall, person: Rec<Person>) {
  const { s0, s1, s2 } = stepsOf(call, person)
  if (!s0 || !s1 || !s2) refuse('Finish the first three steps before signing.')
}

/** One photo of each kind; a new one takes the place of the earlier. */
export function keepJoinPhoto(call: ChangeCall, kind: JoinPhoto, received: ReceivedFile) {
  const { id } = joinerOf(call)
  if (kind === 'photo') return keepPhoto(call, id, received)
  // The earlier id has to be read before the record is changed. The old file is dropped last, when
  // the record already points to the new one.
  const before = lockedFile(call, id)[kind]
  const file = keepFile(call, received, { owner: `person:${id}`, access: 'identity' })
  changeLockedFile(call, id, { [kind]: file.id })
  if (before) dropFile(call, before)
}
