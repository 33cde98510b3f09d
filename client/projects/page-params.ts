import { useContext, useEffect, useEffectEvent, useState } from 'react'
import { routeUrl } from '../core/routes'
import { InnerPage } from '../ui/entry-key'
import { writePageEntry } from '../ui/history-layers'

export type Params = Record<string, string>

/**
 * What the open page shows, as its address says. A page changes it in place: Back leads to the page before, not
 * through every filter that was tried.
 */
export function usePageParams(page: string, given: Params) {
  // a page that somebody only peeks at leaves the address to the one behind it
  const ownsAddress = !useContext(InnerPage)
  const [kept, setKept] = useState(() => ({
    given,
    // drawn anew, it goes on where it was
    params: (ownsAddress && entryOf(page)?.params) || given,
  }))
  const params = kept.given === given ? kept.params : given
  if (kept.given !== given) setKept({ given, params })

  const setParams = (next: Record<string, string | undefined> = {}) =>
    setKept({ given, params: withoutEmpty(next) })
  useEffect(() => {
    if (ownsAddress) writePageEntry(() => writeAddress(page, params))
  }, [page, params, ownsAddress])

  const onUrl = useEffectEvent((event: Event) => {
    const { detail } = event as CustomEvent<{ page: string; params: Params }>
    if (detail.page === page) setParams(detail.params)
  })
  useEffect(() => {
    const listener = (event: Event) => onUrl(event)
    addEventListener('pj-url', listener)
    return () => removeEventListener('pj-url', listener)
  }, [])

  return { params, setParams }
}

const withoutEmpty = (params: Record<string, string | undefined>) =>
  Object.fromEntries(Object.entries(params).filter((entry): entry is [string, string] => Boolean(entry[1])))

function writeAddress(page: string, params: Params) {
  const entry = entryOf(page)
  if (!entry || JSON.stringify(entry.params) === JSON.stringify(params)) return
  try {
    history.replaceState({ ...entry, params }, '', routeUrl(page, params))
  } catch {
    // browsers refuse too many in a short time; the page shows what was asked for all the same
  }
}

/** The browser's current entry, if it's this page's. */
function entryOf(page: string) {
  const entry = history.state as { page?: string; params?: Params } | null
  return entry?.page === page ? entry : undefined
}
