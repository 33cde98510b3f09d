import { errorOr } from '../core/error-texts'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'

export function usePacks() {
  const { data, failure, reload } = useLoaded(() => rpc('packs.list'))
  return { data, err: failure === undefined ? '' : errorOr(failure, "Couldn't load the packs."), reload }
}
