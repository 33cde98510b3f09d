import type { ReadCall } from '../../kernel/call'
import type { Said } from '../engine/engine'
import { type KeptMessage, Messages } from '../records'

/** What the engine is told of a long conversation. */
const MOST_MESSAGES = 20

/** The last of what was said, in its order. */
export const lastMessages = (call: ReadCall, thread: string) =>
  call.records(Messages).find({ thread }, { by: 'at', down: true, limit: MOST_MESSAGES }).reverse()

export const saidIn = (messages: KeptMessage[]) =>
  messages.flatMap((message): Said[] =>
    message.who === 'person'
      ? [{ who: 'person', text: message.body.text, ...(message.from && { page: message.from.page }) }]
      : (message.said ?? [{ who: 'vexo', text: message.body.text }]),
  )
