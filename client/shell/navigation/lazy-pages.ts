import { type ComponentType, createElement, type ReactPromise } from 'react'
import type { ClientModule, PageProps } from '../../core/client-module'
import { mayFetchAhead } from '../../core/device'
import { untilOnline } from '../../core/net-state'
import { prefetchPage } from '../../core/rpc'
import { whenQuiet } from '../../core/when-quiet'
import { moduleOf, type Navigation } from './navigation'

type Page = ComponentType<PageProps>
type PageCode = Promise<Page> & ReactPromise<Page>

/** The pages' code, fetched when it's first needed or about to be. */
export function lazyPages({ pages }: Navigation, gate?: ClientModule['gate']) {
  const loading = new Map<string, PageCode>()
  let preloaded = false

  const tableKeyOf = (page: string) => (pages.get(page)?.load ? page : moduleOf(page))

  function load(page: string) {
    const key = tableKeyOf(page)
    const known = loading.get(key)
    const start = pages.get(key)?.load
    if (known || !start) return known
    const fresh = withOutcome(gate?.pages.includes(moduleOf(key)) ? behind(gate.load(), start()) : start())
    loading.set(key, fresh)
    return fresh
  }

  /** A failure stays for the page to show; whoever goes there again starts afresh. */
  function loadForVisit(page: string) {
    const key = tableKeyOf(page)
    if (loading.get(key)?.status === 'rejected') loading.delete(key)
    return load(page)
  }

  return {
    load,
    /** Nothing when there is nothing to wait for; a failure is the page's own to show. */
    whenPageLoaded(page: string) {
      const known = loadForVisit(page)
      return known?.status === 'fulfilled' ? undefined : known?.then(noop, noop)
    },
    /** Somebody is about to open a page: its code and what it read last time come ahead. */
    warmPage(page: string) {
      loadForVisit(page)
      prefetchPage(page)
    },
    /** Fetches pages one by one while nothing else is to do or on its way, unless data is dear. */
    preloadIdle(keys: string[]) {
      if (preloaded || !mayFetchAhead()) return
      preloaded = true
      const waiting = [...new Set(keys.map(tableKeyOf))].filter(key => !loading.has(key))
      const next = async () => {
        // without a line all of them would fail within a second
        while (!navigator.onLine) await untilOnline()
        const key = waiting.shift()
        if (key) whenQuiet(() => load(key)?.then(next, next))
      }
      setTimeout(next, 2_500)
    },
  }
}

const noop = () => {}

/** Both are fetched at once, and drawn at once. */
async function behind(gate: ReturnType<NonNullable<ClientModule['gate']>['load']>, code: Promise<Page>) {
  const [Gate, Page] = await Promise.all([gate, code])
  return (props: PageProps) => createElement(Gate, { page: props.page }, createElement(Page, props))
}

/** Notes the outcome where React looks for it, so that a page whose code is there is drawn at once. */
function withOutcome(code: PageCode) {
  code.then(
    value => void Object.assign(code, { status: 'fulfilled', value }),
    reason => void Object.assign(code, { status: 'rejected', reason }),
  )
  return code
}
