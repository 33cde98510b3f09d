import type { OutreachChannel } from '../../../model/outreach/channel'
import { RUNS_OUTREACH } from '../../../model/outreach/rights'
import { seenWith } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'
import type { Sealed } from '../../kernel/store/seal'

/** An account that calls or writes for the company; its key and settings lie in the connection to it. */
export interface StoredChannel extends Pick<OutreachChannel, 'kind' | 'provider' | 'name'> {
  /** the key of the address to which results are sent: owners paste it at the service */
  hookKey?: Sealed
}

export const Channels = kind<StoredChannel>('outreach_channel', {
  area: 'outreach',
  seenBy: seenWith(RUNS_OUTREACH),
  download: false,
})
