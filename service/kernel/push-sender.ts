import type { PushRegistration } from '../../model/notify/methods'
import type { PushChannel, PushPayload } from '../../model/push'

/** Carries messages to one sort of device. It throws when trying again later may help. */
interface PushSender {
  send(device: PushRegistration, message: PushMessage): Promise<PushResult>
}

export interface PushSenders {
  phones?: PushSender | undefined
  /** with the public key that browsers subscribe with */
  browsers?: (PushSender & { key: string }) | undefined
}

export interface PushMessage extends PushPayload {
  /** under which of the phone's own settings it rings */
  channel: PushChannel
}

export type PushResult =
  | { ok: true }
  | {
      ok: false
      /** the cause in one word, for whoever looks after the service */
      code: string
      /** what went wrong and what the person can do, in their words */
      why: string
      fix: string
      /** the device will never take a message again */
      gone?: boolean
      /** it lies with the service, not with the device */
      isOurs?: boolean
    }
