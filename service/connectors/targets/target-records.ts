import type { ConnectorTarget } from '../../../model/connectors/targets'
import { seenWith } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'

/** An address to which things are sent; what opens it lies in the connection of the same id. */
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
