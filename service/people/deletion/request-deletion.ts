import { addDays, dayBegins, todayBd } from '../../../model/dates'
import { letterDate } from '../../../model/letters/letter-texts'
import { DELETE_WORD, type DeletionInfo, isDeleteWord } from '../../../model/people/account-deletion'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { randomText } from '../../kernel/ids'
import { mailFromUs } from '../../kernel/mail-from-us'
import { endAllPrivateKeysOf } from '../../kernel/private-keys'
import { refuse } from '../../kernel/refusal'
import { supportContact } from '../../kernel/support-contact'
import { notify } from '../../notify'
import { endAccess } from '../access/access'
import { withRole } from '../access/with-role'
import { everyone } from '../everyone'
import { companyOwners } from '../owners'
import { People } from '../people'
import { deleteAccount } from './delete-account'
import { COOLING_OFF, listDeletion } from './deletion-requests'

export function deletionInfo(call: ReadCall): DeletionInfo {
  const { email, deletion } = call.records(People).need(call.me.id)
  return {
    ...{ email, days: COOLING_OFF, soleOwner: isSoleOwner(call), pending: deletion?.due ?? '' },
    ...(call.company.state !== 'active' && { writeTo: supportContact(call.office.settings) }),
  }
}

const isSoleOwner = (call: ReadCall) =>
  call.me.role === 'owner' &&
  !everyone(call).list.some(({ id, role, signIn }) => role === 'owner' && signIn && id !== call.me.id)

/** Closes the caller's own sign-in at once; what tells of them is erased once they had time to say it wasn't them. */
export function requestDeletion(call: ChangeCall, { confirm, reason }: { confirm: string; reason: string }) {
  if (!isDeleteWord(confirm)) refuse(`Type ${DELETE_WORD} to confirm.`)
  const { id, name, email, role, deletion } = call.records(People).need(call.me.id)
  if (deletion) return { due: deletion.due }

  const due = addDays(todayBd(call.now), COOLING_OFF)
  const request = { id: randomText(), due }
  call.records(People).change(id, { signIn: false, deletion: request })
  call.later(deleteAccount, { person: id }, { at: new Date(dayBegins(due)), key: id })
  const asked = { person: id, name, email, role, reason, requested_at: call.now.toISOString() }
  call.later(listDeletion, { ...request, ...asked }, { key: request.id })
  tellCompany(call, name, due)
  mailFromUs(call, email, receiptOf(call, due))
  endAccess(call, id)
  endAllPrivateKeysOf(call, id)
  return { due }
}

function tellCompany(call: ChangeCall, name: string, due: string) {
  notify(call, {
    to: [...companyOwners(call), ...withRole(call, 'admin', 'people')],
    kind: 'general',
    event: 'people.deleting',
    text: `${name} is deleting their account. Their sign-in is closed, and their details are erased on ${letterDate(due)}: hand over their work before then.`,
    about: call.me.id,
    link: `people.profile?id=${call.me.id}`,
  })
}

function receiptOf(call: ReadCall, due: string) {
  return {
    subject: 'Your VexoKX account is being deleted',
    lines: [
      `You asked us to delete your account at ${companyDetails(call).name}. Your sign-in is closed on every device.`,
      `Your personal details will be erased by ${letterDate(due)}. We'll email you again when it's done.`,
    ],
    foot: `If you never asked for this, tell ${supportContact(call.office.settings)} before then, and nothing is erased.`,
  }
}
