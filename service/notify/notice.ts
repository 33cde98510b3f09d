import type { NotifyKind } from '../../model/notify/kinds'
import type { Buttons } from './buttons'

export interface Notice {
  /** ids of people; whoever caused it is left out */
  to: string | readonly string[]
  kind: NotifyKind
  /** as the module lists it in `notifies` */
  event: string
  /** a sentence that stands alone: it is also the subject of the mail */
  text: string
  /** a page with its parameters: `leads.lead?id=7` */
  link?: string
  /** somebody of whom it tells: it goes when they are erased */
  about?: string
  /** who caused it, when that isn't the caller; empty to tell the caller as well */
  by?: string
  /** what can be done from the message on a phone or in a browser */
  buttons?: Buttons
  /** it goes with a mail of its own, which everybody gets */
  mailed?: boolean
  /** for those who are told alone: an owner who looks at the app as them doesn't read it */
  isPrivate?: true
  /** `push.delivered` tells of this once a device showed the message */
  receipt?: string
}
