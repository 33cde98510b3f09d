import { lazy, Suspense, useEffect, useRef, useState } from 'react'
import { useAppEvent } from '../../core/app-events'
import { useAuth } from '../../core/auth'
import { markPage } from '../../core/learned-reads'
import { BrandWordmark } from '../../ui/brand-lockup'
import { Button } from '../../ui/button'
import { FacesProvider } from '../../ui/faces'
import { focusPage } from '../../ui/focus-restore'
import { shellNav } from '../../ui/history-layers'
import { mergeClasses } from '../../ui/merge-classes'
import { Sheet, SheetContent, SheetTitle } from '../../ui/sheet'
import { TooltipProvider } from '../../ui/tooltip'
import { useIsDesktop } from '../../ui/use-media'
import { AnnouncementBanner } from '../chrome/announcement-banner'
import { NavRail, RailEdge } from '../chrome/nav-rail'
import { RailProvider, useRail } from '../chrome/rail'
import { Sidebar } from '../chrome/sidebar'
import { TabBar } from '../chrome/tab-bar'
import { ThemeProvider } from '../chrome/theme'
import { TopBar } from '../chrome/top-bar'
import { useKeyboardFlag } from '../chrome/use-keyboard-flag'
import { ViewAsBanner } from '../chrome/view-as-banner'
import { Shortcuts } from '../help/shortcuts'
import { allows as mayOpen } from '../navigation/access'
import { firstWord } from '../navigation/navigation'
import type { Route } from '../navigation/routes'
import { useRoute } from '../navigation/use-route'
import { PeekPanel } from '../peek/peek-panel'
import { StartProvider } from '../start/start-context'
import { UpdateStrip } from '../update/update-strip'
import { AppCtx } from './app-context'
import { PageBoundary } from './boundaries'
import { Overlays } from './overlays'
import { PageRouter } from './page-router'
import { isDetail, labelOf, navigation, pages } from './registry'
import { usePageList } from './test-window'

const CommandPalette = lazy(() =>
  import('../search/command-palette').then(({ CommandPalette }) => ({ default: CommandPalette })),
)

/** The frame in which every page of every module is drawn. */
export function Shell() {
  return (
    <ThemeProvider>
      <RailProvider>
        <TooltipProvider delayDuration={250} skipDelayDuration={400}>
          <OpenApp />
        </TooltipProvider>
      </RailProvider>
    </ThemeProvider>
  )
}

function OpenApp() {
  const auth = useAuth()
  if (!auth) throw new Error('The shell opens behind the sign-in gate')
  const { boot, params } = auth
  const { rail } = useRail()
  const isDesktop = useIsDesktop()
  const [menu, setMenu] = useState(false)
  const [shortcuts, setShortcuts] = useState(false)
  const [searching, setSearching] = useSearchKey()
  const [refreshes, setRefreshes] = useState(0)

  const allows = (page: string) => mayOpen(navigation, boot, page)
  const {
    route: asked,
    go,
    back,
    labels,
  } = useRoute({ params, allows, isDetail, labelOf, whenLoaded: pages.whenLoaded })
  const route = allows(asked.page) ? asked : { page: 'home', params: {} }

  useAppEvent('vkx:refresh', () => setRefreshes(refreshes + 1))
  useEffect(() => {
    markPage(asked.page)
    setMenu(false)
  }, [asked.page])
  useEffect(() => {
    Object.assign(shellNav, { page: () => route.page, home: () => go('home') })
  })
  const title = usePageTitle(route.page)
  usePageFocus(route)
  useKeyboardFlag()
  useIdlePreload(allows)
  usePageList(allows)

  return (
    <AppCtx
      value={{
        role: boot.me.role,
        user: boot.me,
        route,
        go,
        back,
        allows,
        openSearch: () => setSearching(true),
      }}
    >
      <FacesProvider on={boot.me.role !== 'guest'}>
        <StartProvider>
          <div data-app-root="" className="flex h-dvh flex-col pt-[env(safe-area-inset-top)]">
            <Button onClick={focusPage} className="fixed top-2 left-2 z-50 not-focus-visible:-translate-y-16">
              Skip to the page
            </Button>
            <p role="status" className="sr-only">
              {title}
            </p>
            {boot.viewAs ? (
              <ViewAsBanner viewAs={boot.viewAs} />
            ) : (
              <AnnouncementBanner announcement={boot.announcement} who={boot.me.email} />
            )}
            <TopBar onMenu={() => setMenu(true)} openShortcuts={() => setShortcuts(true)} labels={labels} />
            <div className="flex min-h-0 grow">
              {isDesktop && (
                <aside
                  data-shell="side"
                  data-rail={rail || undefined}
                  className={mergeClasses(
                    'relative shrink-0 border-line border-r transition-[width] duration-[240ms] ease-out motion-reduce:transition-none',
                    rail ? 'w-[68px]' : 'w-[260px]',
                  )}
                >
                  {rail ? <NavRail /> : <Sidebar />}
                  <RailEdge />
                </aside>
              )}
              <main
                data-page={route.page}
                tabIndex={-1}
                className="relative min-w-0 grow outline-none"
                key={`${mountKey(route)}|${refreshes}`}
              >
                <PageBoundary onHome={() => go('home')}>
                  <PageRouter />
                </PageBoundary>
              </main>
            </div>
            {!isDesktop && <UpdateStrip />}
            {!isDesktop && <TabBar />}
          </div>
          <PeekPanel />
          <Suspense>
            <CommandPalette
              open={searching}
              setOpen={setSearching}
              openShortcuts={() => setShortcuts(true)}
            />
          </Suspense>
          <Sheet open={menu} onOpenChange={setMenu}>
            <SheetContent side="left" className="w-[300px] gap-0 p-0" aria-describedby={undefined}>
              <SheetTitle className="sr-only">Menu</SheetTitle>
              <div className="flex h-14 items-center px-5">
                <BrandWordmark />
              </div>
              <div className="min-h-0 grow">
                <Sidebar onNavigate={() => setMenu(false)} />
              </div>
            </SheetContent>
          </Sheet>
          <Shortcuts open={shortcuts} setOpen={setShortcuts} />
          <Overlays />
        </StartProvider>
      </FacesProvider>
    </AppCtx>
  )
}

/** A module stays mounted while moving among its pages; pages of their own start afresh. */
function mountKey({ page, params }: { page: string; params: object }) {
  const module = firstWord(page)
  return navigation.pages.get(module)?.load && page.includes('.') ? module : page + JSON.stringify(params)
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

/** Named in the window's title, and told to those who don't see the page change. */
function usePageTitle(page: string) {
  const label = labelOf(page).replace(/^the /, '')
  const named = page !== 'home' && label !== 'last page'
  const title = named ? `${label.replace(/^./, letter => letter.toUpperCase())} · VexoKX` : 'VexoKX'
  useEffect(() => {
    document.title = title
  }, [title])
  return title
}

/** Ctrl+K or ⌘K opens the search from anywhere, and closes it. */
function useSearchKey() {
  const [searching, setSearching] = useState(false)
  useEffect(() => {
    const onKey = (event: KeyboardEvent) => {
      if (event.key.toLowerCase() !== 'k' || !(event.ctrlKey || event.metaKey)) return
      event.preventDefault()
      setSearching(open => !open)
    }
    addEventListener('keydown', onKey)
    return () => removeEventListener('keydown', onKey)
  }, [])
  return [searching, setSearching] as const
}

function useIdlePreload(allows: (page: string) => boolean) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, with what the person could open at the start
  useEffect(() => {
    pages.preloadIdle([...navigation.pages.keys()].filter(allows))
  }, [])
}
