/*
 * Puts a screen's content into a scrolling box of its own, centred at one of a few set widths. One
 * ref to that box goes to the hooks for pulling, scroll position and focus, so they all work on
 * the same element. The content is wrapped in a context, through which whatever is drawn inside
 * can tell that it stands in a page.
 */
import { RefreshCw } from 'lucide-react'
import { createContext, type ReactNode, useContext, useRef } from 'react'
import { mergeClasses } from './merge-classes'
import { useFocusRestore } from './use-focus-restore'
import { useMedia } from './use-media'
import { usePullToRefresh } from './use-pull-to-refresh'
import { useScrollRestore } from './use-scroll-restore'

/**
 * The keys are also the type of the `width` prop, so a new entry here is at once a width that
 * callers may name.
 */
const WIDTHS = {
  wide: 'vkx-wide max-w-[1200px] 2xl:max-w-[1360px]',
  dash: 'vkx-wide max-w-[1280px] 2xl:max-w-[1480px]',
  split: 'vkx-wide max-w-[1280px] 2xl:max-w-[1480px]',
  full: 'vkx-wide vkx-full max-w-[1680px]',
  read: 'max-w-[760px]',
  form: 'max-w-[620px]',
}

/**
 * Without a Page above it, a component reads false.
 */
const InPageContext = createContext(false)
export const useInPage = () => useContext(InPageContext)

/** A page's own scroller: it comes back to where it was, and on phones pulling it down reads it anew. */
export function Page({ width = 'wide', children }: { width?: keyof typeof WIDTHS; children: ReactNode }) {
  const scroller = useRef<HTMLDivElement>(null)
  // Both must hold: a touch tablet 1024 px wide gets no indicator, nor does a mouse in a narrow
  // window.
  const pulls = useMedia('(pointer: coarse) and (max-width: 1023px)')
  // Hooks can't be called conditionally, so this one runs everywhere and is told by `pulls`
  // whether pulling applies.
  const { busy } = usePullToRefresh(scroller, pulls)
  useScrollRestore(scroller)
  useFocusRestore(scroller)

  return (
    <div
      ref={scroller}
      // what the keyboard comes to is scrolled clear of the tabs
      className="quiet-scroll relative h-full scroll-pb-[calc(16px+var(--above-tabs,0px))] overflow-y-auto overflow-x-clip overscroll-contain"
    >
      {pulls && (
        <div
          aria-hidden="true"
          data-busy={busy || undefined}
          className="ptr-ind absolute top-0 left-1/2 z-10 grid size-9 place-items-center rounded-full bg-card text-violet-ink shadow-float"
        >
          <RefreshCw className="size-4" />
        </div>
      )}
      {busy && (
        <span role="status" className="sr-only">
          Refreshing
        </span>
      )}
      <div
        className={mergeClasses(
          // the last line stays clear of the floating button
          'ptr-body mx-auto px-4 pt-4 pb-[calc(88px+var(--above-tabs,0px)+var(--below-tabs,0px))] md:px-8 md:pt-8 md:pb-[calc(64px+var(--above-tabs,0px))]',
          WIDTHS[width],
        )}
      >
        <InPageContext value={true}>{children}</InPageContext>
      </div>
    </div>
  )
}
