/*
 * Draws the bar above the pages: menu and fold buttons, wordmark, history, search, and the tools
 * at the right. Width and page decide what shows, mostly through CSS classes, so much of it stays
 * in the document while hidden. When a phone-sized screen shows a page with a detail title,
 * DetailHead takes the place of the menu button and the wordmark. The bar also keeps a flag on the
 * root element that tells styles whether the page is scrolled.
 */
import {
  ArrowLeft,
  ArrowRight,
  type LucideIcon,
  Menu,
  PanelLeftClose,
  PanelLeftOpen,
  Search,
} from 'lucide-react'
import { useEffect } from 'react'
import { VexoButton } from '../../assistant'
import { useApp } from '../../core/app-context'
import { NotificationBell } from '../../notify'
import { BrandWordmark } from '../../ui/brand/brand-lockup'
import { mergeClasses } from '../../ui/merge-classes'
import { BackButton } from '../../ui/page-header'
import { useRecordTitle } from '../../ui/record-title'
import { ICON_BUTTON } from '../../ui/toolbar'
import { Tooltip, TooltipContent, TooltipKeys, TooltipTrigger } from '../../ui/tooltip'
import { navigation } from '../app/registry'
import { GetAppButton } from '../get-app/get-app-button'
import { GET_APP_HIDDEN, showGetApp } from '../get-app/offered'
import { HelpMenu } from '../help/help-menu'
import { historyBack } from '../navigation/page-transition'
import { useRail } from '../sidebar/rail'
import { ThemeMenu } from './theme-menu'

interface TopBarProps {
  onMenu(): void
  openShortcuts(): void
  /**
   * Names of the pages one step back and forward. A missing name means there is nowhere to go, and
   * its button is disabled.
   */
  labels: { back?: string; fwd?: string }
}

/** Stands above every page; on phones it becomes the head of an open record. */
export function TopBar({ onMenu, openShortcuts, labels }: TopBarProps) {
  const { route, go, openSearch } = useApp()
  // Gets the page name alone, so the flag is cleared on a change of page but not on a change of
  // record within one page.
  useScrolledFlag(route.page)
  // The title to fall back on, and at the same time the sign that this page becomes a record's
  // head on phones. An empty or missing one leaves the ordinary bar.
  const detail = navigation.subpages.get(route.page)?.detail
  // Hides the parts that give way to DetailHead below the sm width. DetailHead has the opposite
  // class, so from sm up the ordinary parts return.
  const notOnDetail = detail ? 'max-sm:hidden' : ''

  return (
    <header
      data-shell="top"
      className="vkx-top z-20 flex h-14 shrink-0 items-center gap-1 border-transparent border-b bg-background px-2 sm:px-3 lg:border-line"
    >
      {detail && <DetailHead title={detail} />}
      <button
        type="button"
        aria-label="Open menu"
        data-tour="menu"
        onClick={onMenu}
        className={mergeClasses(ICON_BUTTON, 'lg:hidden', notOnDetail)}
      >
        <Menu className="size-5!" />
      </button>
      <FoldButton />
      <button
        type="button"
        aria-label="Vexo KX, home"
        onClick={() => go('home')}
        className={mergeClasses(
          'hit rounded-md px-2 py-1.5 text-left transition-colors hover:bg-hover lg:w-[184px]',
          notOnDetail,
        )}
      >
        <BrandWordmark />
      </button>
      <div data-tour="history" className="flex max-sm:hidden">
        <HistoryButton
          icon={ArrowLeft}
          way="Back"
          to={labels.back}
          onClick={historyBack}
          className={labels.back ? '' : 'max-lg:hidden'}
        />
        <HistoryButton
          icon={ArrowRight}
          way="Forward"
          to={labels.fwd}
          onClick={() => history.forward()}
          className="max-lg:hidden"
        />
      </div>
      <SearchOpener onClick={openSearch} small={Boolean(detail)} />
      <div className="ml-auto flex items-center gap-0.5">
        <VexoButton />
        <span className="flex max-sm:hidden">
          <HelpMenu openShortcuts={openShortcuts} />
          <ThemeMenu />
        </span>
        {showGetApp(GET_APP_HIDDEN) && <GetAppButton />}
        <NotificationBell go={go} page={route.page} />
      </div>
    </header>
  )
}

function FoldButton() {
  const { rail, toggle } = useRail()
  const words = rail ? 'Expand sidebar' : 'Collapse sidebar'
  // Both icons are drawn in the same grid cell and one is made transparent. That lets them fade
  // into each other, which swapping the elements wouldn't.
  const iconLook = (isShown: boolean) =>
    mergeClasses('col-start-1 row-start-1 transition-opacity duration-200', !isShown && 'opacity-0')
  return (
    <Tooltip>
      <TooltipTrigger asChild>
        <button
          type="button"
          aria-label={words}
          aria-keyshortcuts="["
          aria-pressed={rail}
          data-tour="rail"
          onClick={toggle}
          className={mergeClasses(ICON_BUTTON, 'max-lg:hidden')}
        >
          <PanelLeftClose className={iconLook(!rail)} />
          <PanelLeftOpen className={iconLook(rail)} />
        </button>
      </TooltipTrigger>
      <TooltipContent side="bottom">
        {words}
        <TooltipKeys keys="[" />
      </TooltipContent>
    </Tooltip>
  )
}

function DetailHead({ title }: { title: string }) {
  const { route, back } = useApp()
  // The open record's own title wins. The page's general title is used when there is none, so the
  // head isn't blank. The title also serves as the paragraph's key, so a new one mounts a new
  // element and the fade-in plays again. In the back button's label it is cut to 40 characters.
  const record = useRecordTitle() ?? title
  // Handed to back() as the page this one belongs under, with home for a subpage that names no
  // parent.
  const parent = navigation.subpages.get(route.page)?.under ?? 'home'
  return (
    <div className="flex min-w-0 grow items-center sm:hidden">
      <BackButton label={`Back from ${record.slice(0, 40)}`} onClick={() => back(parent)} className="ml-0" />
      <p key={record} className="vkx-fade-in truncate font-semibold text-base">
        {record}
      </p>
    </div>
  )
}

interface HistoryButtonProps {
  icon: LucideIcon
  way: 'Back' | 'Forward'
  /**
   * Decides both the words and the state: with "Tasks" the label reads "Back to Tasks" and the
   * button works; without a name it reads "Back" and is disabled.
   */
  to?: string
  onClick(): void
  className: string
}

function HistoryButton({ icon: Icon, way, to, onClick, className }: HistoryButtonProps) {
  const label = to ? `${way} to ${to}` : way
  return (
    <Tooltip>
      <TooltipTrigger asChild>
        <button
          type="button"
          aria-label={label}
          disabled={!to}
          onClick={onClick}
          className={mergeClasses(ICON_BUTTON, className)}
        >
          <Icon />
        </button>
      </TooltipTrigger>
      <TooltipContent side="bottom">{label}</TooltipContent>
    </Tooltip>
  )
}

/**
 * When small, it shrinks to an icon on phone widths to leave room for the record's title. The word
 * "Search" is then hidden from sight but kept for screen readers, as the button has no other
 * label.
 */
function SearchOpener({ onClick, small }: { onClick(): void; small: boolean }) {
  return (
    <button
      type="button"
      aria-keyshortcuts="Meta+K Control+K"
      data-tour="search"
      onClick={onClick}
      className={mergeClasses(
        'hit mx-auto flex h-9 w-full max-w-[440px] items-center gap-2 rounded-full border border-line bg-surface px-3 text-compact text-muted transition-colors hover:border-line-strong sm:rounded-md',
        small &&
          'max-sm:mx-0 max-sm:size-9 max-sm:shrink-0 max-sm:justify-center max-sm:border-0 max-sm:bg-transparent max-sm:px-0',
      )}
    >
      <Search className="size-4 shrink-0" aria-hidden="true" />
      <span className={small ? 'max-sm:sr-only' : 'max-[22.5rem]:sr-only'}>Search</span>
      <span
        aria-hidden="true"
        className="coarse:hidden ml-auto rounded-sm border border-line px-1.5 text-2xs max-sm:hidden"
      >
        ⌘K
      </span>
    </button>
  )
}

/** Marks the page as scrolled, so that the bar shows its edge only then on small screens. */
function useScrolledFlag(page: string) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: every page starts at its top
  useEffect(() => {
    const root = document.documentElement
    // Holds the latest requested frame. Frame ids start above 0, so cancelling 0 does nothing.
    let frame = 0
    const onScroll = ({ target }: Event) => {
      // One listener hears all scrolling in the document, so what doesn't concern the bar is
      // turned away: the document itself, which is no HTMLElement, areas outside main, and
      // dialogs.
      if (!(target instanceof HTMLElement) || !target.closest('main') || target.closest('[role=dialog]'))
        return
      // Several scroll events before the next paint leave one frame, so the attribute is written
      // once with the latest position.
      cancelAnimationFrame(frame)
      // An offset of 2 pixels still counts as the top, and 3 sets the flag.
      frame = requestAnimationFrame(() => root.toggleAttribute('data-scrolled', target.scrollTop > 2))
    }
    // Scroll events of elements don't bubble, so they reach the document just in the capture
    // phase. Passive tells the browser that the handler won't hold up scrolling.
    document.addEventListener('scroll', onScroll, { capture: true, passive: true })
    return () => {
      // Has to name capture again: a listener added with it isn't removed without it.
      document.removeEventListener('scroll', onScroll, { capture: true })
      // A frame still waiting would otherwise set the flag again after the page has changed.
      cancelAnimationFrame(frame)
      root.removeAttribute('data-scrolled')
    }
  }, [page])
}
