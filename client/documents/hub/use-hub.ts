/*
 * Keeps the hub's filter, date range and search, and loads the boot data and the list that go with
 * them. A changed filter or settled search loads the list anew, while `refresh` reads both again
 * after a short wait. The date range lives twice, as picked in `added` and as `from` and `to` in
 * the filter, and `show` and `setAdded` keep the two in step.
 */
import { useCallback, useEffect, useState } from 'react'
import { todayBd } from '../../../model/dates'
import { DOCUMENT_VIEWS, type DocumentFilter, type DocumentView } from '../../../model/documents/hub'
import { type DateRange, rangeFromPreset } from '../../core/date-ranges'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { usePages } from '../../core/use-pages'
import { useKeptState } from '../../ui/use-kept-state'

/**
 * All three are milliseconds.
 */
const TYPING = 250
const GATHERING = 400
const SORTING = 10_000

export type HubFilter = Omit<DocumentFilter, 'q' | 'view'> & { view: DocumentView }

const anyTime = () => rangeFromPreset('all', todayBd())

/** What the hub shows, as its filters and its search say. */
export function useHub(params: Record<string, string>) {
  const { view, person, shelf, module, link } = params
  // The params give the starting filter; a view that isn't a known one becomes `all`.
  const [filter, setFilter] = useKeptState<HubFilter>('documents.filter', () => ({
    view: DOCUMENT_VIEWS.find(one => one === view) ?? 'all',
    ...(person && { person }),
    ...(shelf && { shelf }),
    ...(module && { module }),
    ...(link && { link }),
  }))
  const [added, setAdded] = useKeptState<DateRange>('documents.added', anyTime)
  const [query, setQuery] = useKeptState('documents.q', '')
  const words = useSettled(query.trim())

  const boot = useLoaded(() => rpc('documents.boot'))
  // The `filing` view has no list of documents, so it gets an empty page without a call.
  const isListed = filter.view !== 'filing'
  const list = usePages(
    asked =>
      isListed
        ? rpc('documents.list', { ...filter, ...(words && { q: words }), ...asked })
        : Promise.resolve({ items: [] }),
    [filter, words],
  )
  const refresh = useGathered(() => {
    void boot.reload()
    void list.reload()
  })
  useWhileSorting(filter.view === 'review', refresh)

  return {
    filter,
    /** leaves every other filter behind */
    show: (next: HubFilter) => {
      setFilter(next)
      // A filter without a start date would otherwise leave the old range standing in the picker.
      if (!next.from) setAdded(anyTime())
    },
    change: (changes: Partial<HubFilter>) => setFilter(was => ({ ...was, ...changes }) as HubFilter),
    added,
    setAdded: (range: DateRange) => {
      setAdded(range)
      // Any time is sent as no bounds at all, which also clears those of an earlier range.
      const isAnyTime = range.preset === 'all'
      setFilter(was => ({
        ...was,
        from: isAnyTime ? undefined : range.from,
        to: isAnyTime ? undefined : range.to,
      }))
    },
    query,
    setQuery,
    boot,
    list,
    refresh,
  }
}

export type Hub = ReturnType<typeof useHub>

/** What is typed, once somebody pauses; an emptied search counts at once. */
function useSettled(text: string) {
  const [settled, setSettled] = useState(text)
  useEffect(() => {
    // Each key starts the wait again, so a word typed without a 250 ms pause is searched once.
    const timer = setTimeout(() => setSettled(text), text ? TYPING : 0)
    return () => clearTimeout(timer)
  }, [text])
  // An emptied text counts in this very render; the timer of 0 then clears `settled`, so the old
  // words don't come back with the next key.
  return text && settled
}

/** Changes come in handfuls: they are read together. */
function useGathered(read: () => void) {
  // Counts the askings; at 0 nobody has asked, so mounting reads nothing.
  const [asked, setAsked] = useState(0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: each asking starts the wait again
  useEffect(() => {
    if (!asked) return
    // Counted from the last asking: calls at 0, 300 and 500 ms lead to one read at about 900.
    const timer = setTimeout(read, GATHERING)
    return () => clearTimeout(timer)
  }, [asked])
  // Has to stay the same function between renders, or the interval that depends on it would start
  // over each time.
  return useCallback(() => setAsked(count => count + 1), [])
}

/** Uploads are read one after the other, and nothing tells when the next one is. */
function useWhileSorting(isSorting: boolean, refresh: () => void) {
  useEffect(() => {
    if (!isSorting) return
    // A hidden tab skips its turn but keeps the interval, so reading resumes within ten seconds of
    // its return.
    const timer = setInterval(() => !document.hidden && refresh(), SORTING)
    return () => clearInterval(timer)
  }, [isSorting, refresh])
}
