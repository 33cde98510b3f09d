/*
 * Loads the colleagues for the people pickers, keeps a toast up while loading fails, and hands out
 * an empty list until there is data.
 */
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useLoadFailure } from './use-load-failure'

/** Colleagues who can take part in hiring. */
export function useTeam() {
  // The fallback `[]` is a new array on each render, so don't rely on its identity in the
  // dependencies of an effect.
  const {
    data = [],
    error,
    reload,
  } = useLoaded(() => rpc('hiring.team'), [], {
    live: false,
    seenAs: 'hiring.team',
  })
  useLoadFailure(
    'hiring-team',
    error && `Couldn't load the team list, so the people pickers are empty. ${error}`,
    reload,
  )
  return data
}
