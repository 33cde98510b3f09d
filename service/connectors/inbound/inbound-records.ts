import { seenWith } from '../../kernel/rights'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'

/** What is known of the key in use, and of the calls that came with it. */
interface Inbound {
  /** its last letters; empty while none is in use */
  end: string
  /** a person's id */
  by: string
  createdAt: string
  /** the day on which it ends, once whoever made it is no owner any more */
  endsAt?: string | undefined
  uses: number
  lastAt: string
  lastHook: string
  /** why the last call was refused */
  lastError: string
  /** when people were added, in the last hour */
  added: string[]
}

export const InboundKeys = kind<Inbound>('inbound_key', {
  area: 'settings',
  seenBy: seenWith('owner'),
  download: false,
})

export const inboundKey = single(InboundKeys, 'key', {
  ...{ end: '', by: '', createdAt: '', uses: 0, lastAt: '', lastHook: '', lastError: '' },
  added: [],
})
