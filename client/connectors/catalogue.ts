import type { Connections, Connector } from './connector'
import { leadForms } from './lead-sources/lead-forms'
import { metaAds } from './lead-sources/meta-ads'

/** All connectors, in the order of their cards. */
const CONNECTORS: Connector[] = [leadForms, metaAds]

/** Those that the company has a use for. */
export const connectorCatalogue = ({ overview }: Connections) =>
  CONNECTORS.filter(({ module }) => overview?.modules.includes(module))
