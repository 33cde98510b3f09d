import type { SentNotice } from './notice'

export interface NoticesWaiting {
  /** a notice, or a later end of one, that an owner hasn't answered */
  'notices.approval': SentNotice
}
