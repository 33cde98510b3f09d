import type { ChangeCall, ReadCall } from '../../kernel/call'
import { ChatSettings } from './message-records'

/** Whether others see what somebody has read; on until they switch it off. */
export const showsReceipts = (call: ReadCall, person: string) =>
  call.records(ChatSettings).get(person)?.receipts ?? true

export function showReceipts(call: ChangeCall, receipts: boolean) {
  const { id: person } = call.me
  call.records(ChatSettings).put({ id: person, person, receipts })
  call.send(person, { t: 'chat.receipts-setting' })
  return { receipts }
}
