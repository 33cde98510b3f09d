import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

/** How the books are set up; what was seen last shows at once. */
export const useSetup = () =>
  useLoaded(() => rpc('acc.setup.get'), [], { seenAs: 'money:setup', freshFor: 3000 })
