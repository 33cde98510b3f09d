/*
 * Draws the bottom bar for small screens and takes a person between its sections. Tabs come from
 * useTabs and their counts from the navigation entries. Touching a tab starts warming its page,
 * and the click that follows either navigates or scrolls the open page to its top. A long press on
 * the bar opens the picker.
 */
import { useState } from 'react'
import { useApp } from '../../core/app-context'
import { prefersReducedMotion } from '../../core/device'
import { haptics } from '../../core/haptics'
import { CountBadge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'
import { useLongPress } from '../../ui/use-long-press'
import { useRootFlag } from '../../ui/use-root-flag'
import { pages } from '../app/registry'
import { moduleOf } from '../navigation/navigation'
import { useNav } from '../navigation/use-nav'
import { TabBarPicker } from './tab-bar-picker'
import { type Tab, useTabs } from './use-tabs'

const LONG_PRESS = 600

/** The sections under the thumb; a long press lets a person choose them. */
export function TabBar() {
  const { route, go } = useApp()
  // The groups are flattened, since a badge is looked up by page and the group doesn't matter.
  const entries = useNav().flatMap(({ items }) => items)
  const { tabs } = useTabs()
  const [picking, setPicking] = useState(false)
  // Its handlers go on the nav element, so one set covers all the tabs.
  const longPress = useLongPress(() => setPicking(true), { after: LONG_PRESS })
  // floating buttons and bottom bars stand above the tabs
  useRootFlag('data-tabs')

  // An entry can hold several pages, so the tab's page is sought among them all and the first
  // entry that has it gives the count. Without an entry or a badge the count is 0.
  const badgeOf = (page: string) =>
    entries.find(({ pages }) => pages.some(own => own.page === page))?.badge ?? 0
  const press = ({ page }: Tab) => {
    // Compares exact pages, whereas the highlight below compares modules. On another page of the
    // same module the tab is lit, yet a press still goes to the tab's own page.
    if (route.page === page) return scrollToTop()
    haptics.tap()
    go(page)
  }

  return (
    <>
      <nav
        aria-label="Main"
        data-tour="tabs"
        data-shell="tabs"
        {...longPress}
        className="vkx-tabs fixed inset-x-0 bottom-0 z-30 flex border-line border-t bg-background pb-[env(safe-area-inset-bottom)] lg:hidden"
      >
        {tabs.map(tab => {
          // Judged by module, so the tab stays lit while a person is on a deeper page of its
          // section.
          const active = moduleOf(tab.page) === moduleOf(route.page)
          const Icon = tab.icon
          return (
            <button
              key={tab.page}
              type="button"
              aria-current={active ? 'page' : undefined}
              onPointerDown={() => pages.warmPage(tab.page)}
              onClick={() => press(tab)}
              className={mergeClasses(
                'no-hit flex h-14 min-w-0 flex-1 flex-col items-center justify-center gap-0.5 text-2xs text-muted',
                active && 'font-medium text-foreground',
              )}
            >
              <span className="relative">
                <Icon
                  className={mergeClasses('size-[22px]', active && 'text-violet-ink')}
                  strokeWidth={active ? 2.2 : 1.8}
                />
                <CountBadge n={badgeOf(tab.page)} corner className="-right-2.5" />
              </span>
              <span className="max-w-full truncate">{tab.label}</span>
            </button>
          )
        })}
      </nav>
      <TabBarPicker open={picking} onClose={() => setPicking(false)} />
    </>
  )
}

function scrollToTop() {
  // Takes the first scroll area in document order that has moved: with offsets 0, 340 and 80, just
  // the second one is sent to the top. If none has moved, nothing happens.
  const scroller = [...document.querySelectorAll('main .quiet-scroll, main [data-scroller]')].find(
    ({ scrollTop }) => scrollTop > 0,
  )
  scroller?.scrollTo({ top: 0, behavior: prefersReducedMotion() ? 'instant' : 'smooth' })
}
