import { useEffect, useRef, useState } from 'react'
import { useApp } from '../../core/app-context'
import { useAppEvent } from '../../core/app-events'
import { useOwnBadges } from '../../core/own-badges'
import type { Route } from '../../core/routes'
import { focusPage } from '../../ui/focus-restore'
import { PageWidth, usePageWidth } from '../../ui/page-room'
import { useRecordTitle } from '../../ui/record-title'
import { moduleOf } from '../navigation/navigation'
import { useStart } from '../start/start-context'
import { PageBoundary } from './boundaries'
import { PageRouter } from './page-router'
import { navigation, titleOf } from './registry'

/** Where the open page is drawn. */
export function PageFrame() {
  const { route, go } = useApp()
  const [refreshes, setRefreshes] = useState(0)
  useAppEvent('vkx:refresh', () => setRefreshes(refreshes + 1))
  usePageFocus(route)
  const { width, watch } = usePageWidth()
  const { holdsPage } = useStart()
  return (
    <main
      ref={watch}
      data-page={route.page}
      tabIndex={-1}
      className="relative min-w-0 grow outline-none"
      key={`${mountKey(route)}|${refreshes}`}
    >
      <PageBoundary onHome={() => go('home')}>
        <PageWidth value={width}>{!holdsPage && <PageRouter />}</PageWidth>
      </PageBoundary>
    </main>
  )
}

/** A module stays mounted while moving among its pages; pages of their own start afresh. */
function mountKey({ page, params }: Route) {
  const module = moduleOf(page)
  const { load, followsAddress } = navigation.pages.get(module) ?? {}
  return load && (followsAddress || page.includes('.')) ? module : page + JSON.stringify(params)
}

/** The next page takes the focus when what had it went with the last one. */
function usePageFocus({ page, params }: Route) {
  const shown = useRef('')
  const address = page + JSON.stringify(params)
  useEffect(() => {
    if (shown.current && document.activeElement === document.body) focusPage()
    shown.current = address
  }, [address])
}

/** Names the page in the window's title, and to those who don't see it change. */
export function PageTitle() {
  const { page } = useApp().route
  const name = titleOf(page)
  const record = useRecordTitle()
  const place = page !== 'home' && name !== 'Last page' && name
  const title = [record, place, 'VexoKX'].filter(Boolean).join(' · ')
  const { chat: waiting = 0 } = useOwnBadges()
  useEffect(() => {
    document.title = waiting ? `(${waiting > 99 ? '99+' : waiting}) ${title}` : title
  }, [title, waiting])
  return (
    <p role="status" className="sr-only">
      {title}
    </p>
  )
}
