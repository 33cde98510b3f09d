import type { ConnectorMethods } from '../../model/connectors/methods'
import { type MethodsOf, read } from '../kernel/method'
import { connectorsOverview } from './overview'

export const methods: MethodsOf<ConnectorMethods> = {
  'connectors.overview': read({
    title: 'See what the company is connected to',
    may: 'owner',
    takes: [],
    run: connectorsOverview,
  }),
}
