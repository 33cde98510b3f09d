export type PushButton = 'approve' | 'done'

/** One message to a person's device, as a browser subscription receives it. */
export interface PushPayload {
  title: string
  /** stands before the body, with a colon */
  subtitle?: string
  body: string
  /** one stack a conversation or record: a later message with the same tag replaces the earlier one */
  tag?: string
  /** a replacing message rings again */
  loud?: boolean
  sound?: boolean
  avatar?: string
  /** ms */
  ts?: number
  /** the app page a tap opens, on the app's own origin */
  link?: string
  /** one-use key that lets a button do its work as the receiver */
  act?: string
  actions?: PushButton[]
  /** delivery key of a chat message, 64 hexadecimal characters */
  ack?: string
}

/** The kinds of messages that a phone's own settings tell apart. */
export type PushChannel = 'messages' | 'approvals' | 'work' | 'updates'
