import type { Traits } from '../read-names'
import type { ConnectorsOverview } from './overview'

export interface ConnectorMethods {
  'connectors.overview'(): ConnectorsOverview
}

export const connectorTraits = {} as const satisfies Traits<ConnectorMethods>
