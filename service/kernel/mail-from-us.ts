import type { ChangeCall } from './call'
import { randomText } from './ids'
import { job } from './job'
import { sendReady } from './mail'
import type { MailText } from './mail-page'

interface Message extends MailText {
  subject: string
}

/** Writes to somebody in the name of those who run VexoKX, also in a company that may write to nobody. */
export function mailFromUs(call: ChangeCall, to: string, message: Message) {
  const id = randomText()
  call.later(sendFromUs, { id, to, ...message }, { key: id })
}

export const sendFromUs = job<Message & { id: string; to: string }>('mail from us', {
  always: true,
  prepare: sendReady,
  run() {},
})
