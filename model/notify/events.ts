import type { ChannelKind } from './kinds'

export interface NotifyEvents {
  /** a device showed a message whose sender wanted to know */
  'push.delivered': { person: string; receipt: string }
  /**
   * Fit for chat channels outside, which anybody may read. Whoever tells it words it for them: nothing in it is for some
   * alone, such as pay, applicants, or what a private record says.
   */
  'channels.told': { kind: ChannelKind; text: string; link: string }
}
