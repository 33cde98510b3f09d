import type { ChangeCall } from '../kernel/call'
import { randomText } from '../kernel/ids'
import { job } from '../kernel/job'
import { deliver } from '../kernel/mail'
import type { MailText } from '../kernel/mail-page'

interface Message extends MailText {
  subject: string
}

/** Writes to somebody in the name of those who run VexoKX, also in a company that may write to nobody. */
export function mailFromUs(call: ChangeCall, to: string, message: Message) {
  const id = randomText()
  call.later(sendFromUs, { id, to, ...message }, { key: id })
}

export const sendFromUs = job<Message & { id: string; to: string }, void>('mail from us', {
  always: true,
  prepare: (call, message) => deliver(call, message),
  run() {},
})
