import type { ConnectorTarget, TargetDelivery } from '../../../model/connectors/targets'
import { seenWith } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'

/** An address to which things are sent; the address itself and what signs them lie in the connection of the same id. */
export interface StoredTarget
  extends Pick<ConnectorTarget, 'kind' | 'name' | 'urlHint' | 'events' | 'enabled'> {
  /** a person's id */
  by: string
}

export const Targets = kind<StoredTarget>('connector_target', {
  area: 'settings',
  seenBy: seenWith('owner'),
  history: true,
})

/** One message to one target. */
export interface Delivery extends Pick<TargetDelivery, 'event' | 'test' | 'code' | 'ms' | 'attempts'> {
  target: string
  /** as it's sent, or the sentence that a chat gets */
  body: string
  /** the moment at which it happened */
  at: string
  /** from when on it's sent; empty once it arrived or was given up */
  due: string
  hasArrived: boolean
  error: string
  /** tells of somebody who was erased since */
  isOfErased?: true
}

export const Deliveries = kind<Delivery>('connector_delivery', {
  area: null,
  seenBy: seenWith('owner'),
  download: false,
  columns: ['target', 'due', 'at'],
  indexes: [
    ['target', 'due', 'at'],
    ['target', 'at'],
  ],
})
