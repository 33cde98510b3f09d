/*
 * Turns a notice into push messages, one for each device of a person, and hands them to
 * `sendPush`. Quiet settings are asked once for the person; the message is then built anew per
 * device, because its link depends on the platform and its button key on the device.
 */
import type { PushButton } from '../../model/push'
import type { ChangeCall } from '../kernel/call'
import type { PushMessage } from '../kernel/push-sender'
import type { Rec } from '../kernel/store/kind'
import { makeButtonKey } from './buttons'
import { type Device, devicesOf } from './devices'
import { KINDS } from './kinds'
import type { Notice } from './notice'
import { isOnLeave } from './on-leave'
import { pageAddress, pagePath } from './page-path'
import { makeReceiptKey } from './receipts'
import { sendPush } from './send-push'
import { settingsOf } from './settings'

/** Sends a notice to all devices of a person, unless these are to be quiet now. */
export function pushNotice(call: ChangeCall, person: string, notice: Notice) {
  // Locked kinds skip the question and are sent even while the person's devices are quiet.
  if (!KINDS[notice.kind].locked && isQuiet(call, person)) return
  for (const device of devicesOf(call, person)) sendPush(call, device, messageOf(call, device, notice))
}

function isQuiet(call: ChangeCall, person: string) {
  const { off, until, leave } = settingsOf(call, person).quiet
  // Leave comes last, so the modules are asked about it only if nothing else already keeps the
  // devices quiet.
  return off || until || (leave && isOnLeave(call, person))
}

function messageOf(
  call: ChangeCall,
  { id, person, registration }: Rec<Device>,
  { kind, text, link = '', by = '', buttons, receipt }: Notice,
): PushMessage {
  const { channel } = KINDS[kind]
  // Loudness and sound are separate: `approvals` gets both, `work` a sound without being loud,
  // `updates` neither.
  const isUrgent = channel === 'messages' || channel === 'approvals'
  return {
    title: call.member(by)?.name ?? 'VexoKX',
    body: text,
    channel,
    loud: isUrgent,
    sound: channel !== 'updates',
    ts: call.now.getTime(),
    // a phone opens whole addresses, a browser only paths of its own origin
    link: registration.platform === 'web' ? pagePath(call, link) : pageAddress(call, link),
    ...(link && { tag: link }),
    ...(buttons && {
      act: makeButtonKey(call, id, buttons),
      actions: Object.keys(buttons) as PushButton[],
    }),
    ...(receipt && { ack: makeReceiptKey(call, person, receipt) }),
  }
}
