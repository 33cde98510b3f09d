import type { DependencyList } from 'react'
import { errorString } from '../../core/error-texts'
import { useLoaded } from '../../core/use-loaded'

/** Loads what a screen shows, with what went wrong as a text to show beside or in place of it. */
export function useAsyncData<Data>(load: () => Promise<Data>, dependencies: DependencyList = []) {
  const { error, ...loaded } = useLoaded(load, dependencies)
  return { ...loaded, error: error === undefined ? undefined : errorString(error) }
}
