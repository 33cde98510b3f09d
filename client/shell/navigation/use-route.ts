import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { olderRoute, parseRoute, type Route, routeUrl, sameRoute } from '../../core/routes'
import { closeLayersThen, navHistoryMode } from '../../ui/history-layers'
import { hasUnsavedChanges, mayLeave } from '../../ui/leave-guard'
import {
  browserAnimated,
  chooseDirection,
  type Direction,
  historyBack,
  runPageTransition,
} from './page-transition'

interface Entry {
  page: string
  route: string
  dir: Direction
}

/** What the browser keeps with an entry of its history. */
interface KeptState {
  vkx: number
  page: string
  params: Route['params']
  sk: string
  dir: Direction
}
const keptIn = (state: unknown) => (state ?? {}) as Partial<KeptState>

interface RouteOptions {
  /** the address's parameters when the app was opened */
  params: Record<string, string>
  allows(page: string): boolean
  isPhoneDetail(page: string): boolean
  /** whose page it is, where the next record's starts afresh */
  recordOf?(route: Route): string | undefined
  labelOf(page: string): string
  /** settles when a page's code is there; nothing when it is already */
  whenPageLoaded(page: string): Promise<void> | undefined
}

/** The app's own history over the browser's: pages by key, Back and Forward with names. */
export function useRoute({ params, allows, isPhoneDetail, recordOf, labelOf, whenPageLoaded }: RouteOptions) {
  const [route, setRoute] = useState<Route>(
    () => parseRoute(location.search, location.hash) ?? olderRoute(params) ?? { page: 'home', params: {} },
  )
  const stack = useRef<{ index: number; max: number; entries: (Entry | undefined)[] }>(undefined)
  const shown = useRef(route)
  /** steps of history that were taken back, until somebody says that the page may be left */
  const heldSteps = useRef(0)

  if (!stack.current) {
    const { vkx: index = 0, sk, dir = 'none' } = keptIn(history.state)
    const entries: (Entry | undefined)[] = []
    entries[index] = entryOf(route, dir)
    stack.current = { index, max: index, entries }
    // an overlay that was open when the page was loaded again has left its entry on top
    closeLayersThen(() => {
      if (shown.current === route) writeEntry('replace', { index, route, dir, sk })
    })
  }
  const at = stack.current

  const labelsNow = (): { back?: string; fwd?: string } => {
    const name = (index: number, otherwise: string) => {
      const entry = at.entries[index]
      return entry ? labelOf(entry.page) : otherwise
    }
    return {
      back: at.index > 0 ? name(at.index - 1, 'the last page') : undefined,
      fwd: at.index < at.max ? name(at.index + 1, 'the next page') : undefined,
    }
  }
  const [labels, setLabels] = useState(labelsNow)
  const relabel = () => setLabels(labelsNow())

  const show = (next: Route, direction: Direction) => {
    const changesPage = next.page !== shown.current.page
    shown.current = next
    if (!changesPage) return setRoute(next)
    void runPageTransition({ direction, loaded: whenPageLoaded(next.page), apply: () => setRoute(next) })
  }

  const leavesPage = (next: Route) =>
    next.page !== shown.current.page || recordOf?.(next) !== recordOf?.(shown.current)

  const go = (page: string, given: Record<string, unknown> = {}, options: { replace?: boolean } = {}) => {
    // a record that was just saved for the first time gets its own address
    const isSame = page === shown.current.page && options.replace
    if (isSame || !leavesPage({ page, params: textsOf(given) }) || !hasUnsavedChanges())
      openPage(page, given, options)
    else void mayLeave().then(leaves => leaves && openPage(page, given, options))
  }

  const openPage = (page: string, given: Record<string, unknown>, { replace = false }) => {
    const next = { page, params: textsOf(given) }
    const direction = chooseDirection(shown.current.page, page, isPhoneDetail)
    if (!sameRoute(next, shown.current)) {
      const mode = navHistoryMode() === 'replace' || replace ? 'replace' : 'push'
      // what takes the place of an overlay's entry still comes after the page beneath it
      const index = replace ? at.index : at.index + 1
      if (writeEntry(mode, { index, route: next, dir: direction })) {
        at.index = index
        at.max = index
        at.entries.length = index
        at.entries[index] = entryOf(next, direction)
        relabel()
      }
    }
    show(next, direction)
  }

  const back = (page: string, given: Route['params'] = {}) =>
    closeLayersThen(() => {
      const previous = at.entries[at.index - 1]
      // after a reload nothing is known of the pages before
      const leadsOn =
        !previous || (previous.route !== entryOf(shown.current, 'none').route && allows(previous.page))
      if (at.index > 0 && leadsOn) historyBack()
      else if (allows(page)) go(page, given, { replace: true })
      else go('home', {}, { replace: true })
    })

  const onStep = useEffectEvent((event: PopStateEvent) => {
    const state = keptIn(event.state)
    const parsed = parseRoute(location.search, location.hash)
    const next = { page: state.page ?? parsed?.page ?? 'home', params: state.params ?? parsed?.params ?? {} }
    const index = state.vkx ?? Math.max(0, at.index - 1)
    if (heldSteps.current) {
      const steps = heldSteps.current
      heldSteps.current = 0
      void mayLeave().then(leaves => leaves && closeLayersThen(() => history.go(steps)))
      return
    }
    if (index !== at.index && leavesPage(next) && hasUnsavedChanges()) {
      heldSteps.current = index - at.index
      history.go(-heldSteps.current)
      return
    }
    const left = at.entries[at.index]
    const entered = left?.dir ?? (isPhoneDetail(shown.current.page) ? 'push' : 'fade')
    const direction = index < at.index ? (entered === 'push' ? 'pop' : 'fade') : (state.dir ?? 'fade')
    at.index = index
    at.max = Math.max(at.max, index)
    at.entries[index] = entryOf(next, state.dir ?? 'none')
    relabel()
    show(next, browserAnimated(event, direction))
  })
  useEffect(() => {
    addEventListener('popstate', onStep)
    return () => removeEventListener('popstate', onStep)
  }, [])

  return { route, go, back, labels }
}

function writeEntry(
  mode: 'push' | 'replace',
  { index, route, dir, sk = randomKey() }: { index: number; route: Route; dir: Direction; sk?: string },
) {
  const state: KeptState = { vkx: index, page: route.page, params: route.params, sk, dir }
  try {
    history[`${mode}State`](state, '', routeUrl(route.page, route.params))
    return true
  } catch {
    return false
  }
}

const entryOf = (route: Route, dir: Direction): Entry => ({
  page: route.page,
  route: route.page + JSON.stringify(route.params),
  dir,
})

const textsOf = (params: Record<string, unknown>) =>
  Object.fromEntries(
    Object.entries(params)
      .filter(([, value]) => value !== undefined && value !== null)
      .map(([name, value]) => [name, String(value)]),
  )

const randomKey = () => Math.random().toString(36).slice(2, 10).padEnd(8, '0')
