import type { ChangeCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { mailFromUs } from '../../kernel/mail-from-us'
import { notify } from '../../notify'
import { withRole } from '../access/with-role'
import { companyOwners } from '../owners'
import { People } from '../people'
import { stopDeletion } from './delete-account'
import { noteKept } from './deletion-requests'

/** Whoever lets somebody back in before their details are erased keeps their account. */
export function keepAccount(call: ChangeCall, id: string) {
  const { deletion, name, email } = call.records(People).need(id)
  if (!deletion) return
  stopDeletion(call, id)
  call.later(noteKept, { id: deletion.id, at: call.now.toISOString() }, { key: deletion.id })
  notify(call, {
    to: [...companyOwners(call), ...withRole(call, 'admin', 'people')],
    kind: 'general',
    event: 'people.deleting',
    text: `${name} can sign in again, so their account isn’t deleted.`,
    about: id,
    link: `people.profile?id=${id}`,
  })
  const company = companyDetails(call).name
  mailFromUs(call, email, {
    subject: 'Your VexoKX account isn’t deleted',
    lines: [
      `You asked us to delete your account at ${company}. ${company} has let you back in since, so nothing is erased.`,
      'If you still want it deleted, sign in and ask again under My account.',
    ],
  })
}
