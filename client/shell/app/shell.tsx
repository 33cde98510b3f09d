/*
 * Builds the frame around the pages: providers outside, then bars, side column and page, with the
 * panels and dialogs beside them. OpenApp takes the session, turns the asked route into one the
 * person may open, and hands it down through AppCtx. Whether the menu, the shortcuts and the
 * search are open is held here, because the bars, the keyboard and the dialogs all change it.
 * Pages that fill the window get none of the bars.
 */
import { lazy, Suspense, useEffect, useState } from 'react'
import { VexoParts, VexoProvider } from '../../assistant'
import { AppCtx } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { fetchedLater } from '../../core/fetched-later'
import { markPage } from '../../core/learned-reads'
import { AnnouncementBanner } from '../../ui/announcement-banner'
import { Button } from '../../ui/button'
import { FacesProvider } from '../../ui/faces'
import { focusPage } from '../../ui/focus-restore'
import { shellNav } from '../../ui/history-layers'
import { TooltipProvider } from '../../ui/tooltip'
import { useIsDesktop } from '../../ui/use-media'
import { useWindowKeys } from '../../ui/use-window-keys'
import { TabBar } from '../chrome/tab-bar'
import { ThemeProvider } from '../chrome/theme'
import { TopBar } from '../chrome/top-bar'
import { useKeyboardFlag } from '../chrome/use-keyboard-flag'
import { MOST_USED } from '../chrome/use-tabs'
import { ViewAsBanner } from '../chrome/view-as-banner'
import { Shortcuts } from '../help/shortcuts'
import { insteadOf, allows as mayOpen } from '../navigation/access'
import { pageFact } from '../navigation/navigation'
import { useRoute } from '../navigation/use-route'
import { PeekPanel } from '../peek/peek-panel'
import { MenuSheet } from '../sidebar/menu-sheet'
import { RailProvider } from '../sidebar/rail'
import { SideColumn } from '../sidebar/side-column'
import { StartProvider } from '../start/start-context'
import { UpdateStrip } from '../update/update-strip'
import { Overlays } from './overlays'
import { PageFrame, PageTitle } from './page-frame'
import { isPhoneDetail, labelOf, navigation, pages, recordOf, titleOf } from './registry'
import { useAnnouncement } from './use-announcement'
import { usePageList } from './use-page-list'

/**
 * React's lazy needs a module with a default export, so the named component is wrapped as one. The
 * palette has a Suspense boundary of its own further down, so waiting for its code doesn't hide
 * the rest of the frame.
 */
const CommandPalette = lazy(() =>
  fetchedLater(() => import('../search/command-palette')).then(({ CommandPalette }) => ({
    default: CommandPalette,
  })),
)

/** The frame in which every page of every module is drawn. */
export function Shell() {
  return (
    <ThemeProvider>
      <TooltipProvider delayDuration={250} skipDelayDuration={400}>
        <OpenApp />
      </TooltipProvider>
    </ThemeProvider>
  )
}

function OpenApp() {
  const auth = useAuth()
  // Everything below reads boot without a check, so a missing session stops here with a clear
  // message.
  if (!auth) throw new Error('The shell opens behind the sign-in gate')
  const { boot, params } = auth
  const announcement = useAnnouncement(boot)
  const isDesktop = useIsDesktop()
  const [menu, setMenu] = useState(false)
  const [shortcuts, setShortcuts] = useState(false)
  const [searching, setSearching] = useSearchKey()

  // The access check bound to this session. Routing, preloading, the page list and the context all
  // use this one function, so they agree on what the person may open.
  const allows = (page: string) => mayOpen(navigation, boot, page)
  const {
    route: asked,
    go,
    back,
    labels,
  } = useRoute({ params, allows, isPhoneDetail, recordOf, labelOf, whenPageLoaded: pages.whenPageLoaded })
  const route = allows(asked.page) ? asked : { page: insteadOf(navigation, boot, asked.page), params: {} }
  // Decides on the announcement, top bar, side column, assistant parts and tab bar together. The
  // view-as banner doesn't depend on it and shows on window-filling pages too.
  const hasBars = !pageFact(navigation, route.page, 'fillsWindow')

  // Tied to the page name alone: moving from one record to another on the same page neither marks
  // the page again nor closes the menu.
  useEffect(() => {
    markPage(asked.page)
    setMenu(false)
  }, [asked.page])
  // Has no dependency list on purpose of freshness: it runs after each render, so code outside
  // React that calls shellNav gets the current page and the current go. With an empty list both
  // would stay those of the first render.
  useEffect(() => {
    Object.assign(shellNav, { page: () => route.page, home: () => go('home') })
  })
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
        // This one just opens the search, while the keyboard shortcut also closes it.
        openSearch: () => setSearching(true),
      }}
    >
      <FacesProvider on={boot.me.role !== 'guest'}>
        <VexoProvider page={{ ...route, label: titleOf(route.page) }}>
          <RailProvider>
            <StartProvider>
              <div data-app-root="" className="flex h-dvh flex-col pt-(--sa-top)">
                <Button
                  onClick={focusPage}
                  className="fixed top-2 left-2 z-50 not-focus-visible:-translate-y-16"
                >
                  Skip to the page
                </Button>
                <PageTitle />
                {boot.viewAs && <ViewAsBanner viewAs={boot.viewAs} />}
                {hasBars && !boot.viewAs && (
                  <AnnouncementBanner announcement={announcement} who={boot.me.email} />
                )}
                {hasBars && (
                  <TopBar
                    onMenu={() => setMenu(true)}
                    openShortcuts={() => setShortcuts(true)}
                    labels={labels}
                  />
                )}
                <div className="flex min-h-0 grow">
                  {hasBars && isDesktop && <SideColumn />}
                  <PageFrame />
                  {hasBars && <VexoParts areasOf={areasOf} />}
                </div>
                {hasBars && !isDesktop && <UpdateStrip />}
                {hasBars && !isDesktop && <TabBar />}
              </div>
              <PeekPanel />
              <Suspense>
                <CommandPalette
                  open={searching}
                  setOpen={setSearching}
                  openShortcuts={() => setShortcuts(true)}
                />
              </Suspense>
              <MenuSheet open={menu} setOpen={setMenu} />
              <Shortcuts open={shortcuts} setOpen={setShortcuts} />
              <Overlays />
            </StartProvider>
          </RailProvider>
        </VexoProvider>
      </FacesProvider>
    </AppCtx>
  )
}

/**
 * Kept outside the component, so VexoParts gets the same function on each render.
 */
const areasOf = (page: string) => pageFact(navigation, page, 'areas')

/** Ctrl+K or ⌘K opens the search from anywhere, and closes it. */
function useSearchKey() {
  const [searching, setSearching] = useState(false)
  useWindowKeys(event => {
    // Lower-casing lets the shortcut work with Caps Lock or Shift, when the key arrives as "K".
    // Either modifier will do, on any platform.
    if (event.key.toLowerCase() !== 'k' || !(event.ctrlKey || event.metaKey)) return
    // Keeps the browser from acting on its own shortcut for the same keys. It comes after the
    // check, so other keys are left alone.
    event.preventDefault()
    setSearching(!searching)
  })
  return [searching, setSearching] as const
}

function useIdlePreload(allows: (page: string) => boolean) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, with what the person could open at the start
  useEffect(() => {
    // The most used pages come first and the rest follow in navigation order. The filter drops
    // what the person may not open, so no code is fetched for it. A page in both lists is passed
    // on twice.
    pages.preloadIdle([...MOST_USED, ...navigation.pages.keys()].filter(allows))
  }, [])
}
