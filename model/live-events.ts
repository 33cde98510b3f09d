import type { ChatLiveEvents } from './chat/live'
import type { KernelLiveEvents } from './kernel/live'
import type { NotifyLiveEvents } from './notify/live'

/** What open pages hear without asking. Each module declares its own, by the event's `t`. */
export interface LiveEvents extends ChatLiveEvents, KernelLiveEvents, NotifyLiveEvents {}

export type LiveEvent = {
  [Type in keyof LiveEvents]: { t: Type } & LiveEvents[Type]
}[keyof LiveEvents]

/** As it travels: with the last number it heard, a page that was away asks for what it missed. */
export type NumberedEvent = LiveEvent & { n?: number }
