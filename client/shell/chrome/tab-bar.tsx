import { Check, type LucideIcon } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { raise, useAppEvent } from '../../core/app-events'
import { deviceStorage } from '../../core/device-storage'
import { haptics } from '../../core/haptics'
import { CountBadge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { Sheet, SheetContent, SheetDescription, SheetFooter, SheetHeader, SheetTitle } from '../../ui/sheet'
import { useApp } from '../app/app-context'
import { navigation, pages } from '../app/registry'
import { entryTo, firstWord } from '../navigation/navigation'
import { useNav } from './use-nav'

interface Tab {
  page: string
  label: string
  icon: LucideIcon
}

const MOST = 5
const LONG_PRESS = 600
/** What most people use most, in the order of the bar. */
const CANDIDATES = [
  ['home', 'Home'],
  ['money.home', 'Money'],
  ['projects.mywork', 'My work'],
  ['chat', 'Chat'],
  ['time.home', 'Time'],
  ['leads.today', 'Leads'],
  ['compliance.overview', 'Compliance'],
  ['training.home', 'Onboarding'],
  ['people.directory', 'People'],
]

/** The sections under the thumb; a long press lets a person choose them. */
export function TabBar() {
  const { route, go } = useApp()
  const { sections } = useNav()
  const { tabs } = useTabs()
  const [picking, setPicking] = useState(false)
  const longPress = useLongPress(() => setPicking(true))
  useTabSpace()

  const badgeOf = (page: string) =>
    sections
      .flatMap(({ items }) => items)
      .find(({ entry, children }) => entry.page === page || children.some(child => child.page === page))
      ?.badge ?? 0
  const press = ({ page }: Tab) => {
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
        onContextMenu={event => event.preventDefault()}
        {...longPress}
        className="vkx-tabs fixed inset-x-0 bottom-0 z-30 flex border-line border-t bg-background pb-[env(safe-area-inset-bottom)] lg:hidden"
      >
        {tabs.map(tab => {
          const active = firstWord(tab.page) === firstWord(route.page)
          const Icon = tab.icon
          return (
            <button
              key={tab.page}
              type="button"
              aria-current={active ? 'page' : undefined}
              onPointerDown={() => pages.warm(tab.page)}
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

function useTabs() {
  const { user, allows } = useApp()
  const key = `vkx.tabs.${user.email.toLowerCase()}`
  const [chosen, setChosen] = useState(() => readChoice(key))
  const enabled = CANDIDATES.flatMap(([page = '', label = '']): Tab[] => {
    const entry = entryTo(navigation, page)
    return entry && allows(page) ? [{ page, label, icon: entry.icon }] : []
  })
  const picked = enabled.filter(({ page }) => page === 'home' || chosen?.includes(page))
  const tabs = (chosen && picked.length > 1 ? picked : enabled).slice(0, MOST)
  const save = (choice?: string[]) => {
    deviceStorage.set(key, choice ? JSON.stringify(choice) : '')
    raise('vkx:tabs-changed')
  }
  useAppEvent('vkx:tabs-changed', () => setChosen(readChoice(key)))
  return { tabs, enabled, save }
}

function readChoice(key: string): string[] | undefined {
  try {
    const choice = JSON.parse(deviceStorage.get(key))
    return Array.isArray(choice) && choice.every(page => typeof page === 'string') ? choice : undefined
  } catch {
    return undefined
  }
}

export function TabBarPicker({ open, onClose }: { open: boolean; onClose(): void }) {
  const { tabs, enabled, save } = useTabs()
  const [selected, setSelected] = useState<string[]>([])
  const [wasOpen, setWasOpen] = useState(open)
  if (open !== wasOpen) {
    setWasOpen(open)
    if (open) setSelected(tabs.map(({ page }) => page))
  }
  const toggle = (page: string) =>
    setSelected(selected.includes(page) ? selected.filter(other => other !== page) : [...selected, page])
  const finish = (choice?: string[]) => {
    save(choice)
    onClose()
  }
  return (
    <Sheet open={open} onOpenChange={next => !next && onClose()}>
      <SheetContent side="bottom" className="mx-auto max-w-lg">
        <SheetHeader>
          <SheetTitle>Choose your tabs</SheetTitle>
          <SheetDescription>
            Home stays first. Pick up to four more for the bar at the bottom; the rest stay in the menu and in
            search.
          </SheetDescription>
        </SheetHeader>
        <div className="-mx-2">
          {enabled.map(({ page, label, icon: Icon }) => {
            const isHome = page === 'home'
            const checked = isHome || selected.includes(page)
            return (
              <button
                key={page}
                type="button"
                role="checkbox"
                aria-checked={checked}
                disabled={isHome || (!checked && selected.length >= MOST)}
                onClick={() => toggle(page)}
                className="no-hit flex h-12 w-full items-center gap-3 rounded-md px-2 text-left hover:bg-hover disabled:opacity-50"
              >
                <Icon className="size-5 text-muted" />
                <span className="grow">{label}</span>
                {isHome && <span className="text-muted text-xs">always</span>}
                <span
                  className={mergeClasses(
                    'grid size-5 place-items-center rounded-full border border-line-strong',
                    checked && 'border-violet bg-violet text-on-violet',
                  )}
                >
                  {checked && <Check className="size-3" strokeWidth={3} />}
                </span>
              </button>
            )
          })}
        </div>
        <p className="num text-compact text-muted">{selected.length} of 5 slots used.</p>
        <SheetFooter>
          <Button variant="ghost" onClick={() => finish()}>
            Use the usual tabs
          </Button>
          <Button onClick={() => finish([...new Set(['home', ...selected])])}>Save</Button>
        </SheetFooter>
      </SheetContent>
    </Sheet>
  )
}

/** The click that ends a long press does nothing more. */
function useLongPress(action: () => void) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const fired = useRef(false)
  const cancel = () => clearTimeout(timer.current)
  return {
    onPointerDown: () => {
      fired.current = false
      timer.current = setTimeout(() => {
        fired.current = true
        action()
      }, LONG_PRESS)
    },
    onPointerUp: cancel,
    onPointerLeave: cancel,
    onClickCapture: (event: React.MouseEvent) => {
      if (!fired.current) return
      fired.current = false
      event.stopPropagation()
      event.preventDefault()
    },
  }
}

/** Floating buttons and bottom bars stand above the tabs. */
function useTabSpace() {
  useEffect(() => {
    const { dataset } = document.documentElement
    dataset.tabs = ''
    return () => {
      delete dataset.tabs
    }
  }, [])
}

function scrollToTop() {
  const scroller = [...document.querySelectorAll('main .quiet-scroll, main [data-scroller]')].find(
    ({ scrollTop }) => scrollTop > 0,
  )
  const smooth = !matchMedia('(prefers-reduced-motion: reduce)').matches
  scroller?.scrollTo({ top: 0, behavior: smooth ? 'smooth' : 'instant' })
}
