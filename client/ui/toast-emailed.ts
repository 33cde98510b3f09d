import { toast } from 'sonner'
import { emailsLeave } from '../core/mail-state'

export const NOT_EMAILED =
  "The email hasn't left: VexoKX has no mail server yet. Whoever runs it finds it in the outbox folder."

/** Says that an email is on its way, where one can be, and else what was done without it. */
export function toastEmailed(sent: string, done = 'Saved.') {
  if (emailsLeave()) toast.success(sent)
  else toast.warning(`${done} ${NOT_EMAILED}`)
}
