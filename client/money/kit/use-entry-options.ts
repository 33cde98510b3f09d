import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

/** The accounts, places and people that a form of the books offers; those known already do where new ones don't come. */
export function useEntryOptions() {
  const { data, error, reload } = useLoaded(() => rpc('acc.entry.options'), [], {
    seenAs: 'money:options',
    live: false,
  })
  return { data, error: data ? undefined : error, reload }
}
