import { rpc } from '../core/rpc'

export const connectorsApi = {
  overview: () => rpc('connectors.overview'),
}
