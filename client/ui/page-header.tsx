/*
 * Builds the head of a page: title, description, actions and, inside a section, a row of tabs. A
 * module that provides `SectionTabsContext` supplies the tabs and puts its own title in place of
 * the page's. On phones the primary action leaves the row of actions and becomes a floating
 * button, and the description is cut to two lines until it's tapped. Other differences between
 * screens are left to CSS, which also changes the order of the parts.
 */
import { ChevronLeft, type LucideIcon } from 'lucide-react'
import { createContext, type ReactNode, useContext, useRef, useState } from 'react'
import { Button } from './button'
import { InfoTip } from './info-tip'
import { mergeClasses } from './merge-classes'
import { type TabItem, Tabs } from './tabs'
import { touchWording } from './touch-wording'
import { TourButton } from './tour-button'
import { useIsPhone } from './use-media'
import { useScrollsDown } from './use-scrolls-down'

/** The one thing a page is opened for; on phones it floats under the thumb. */
interface PrimaryAction {
  icon: LucideIcon
  /**
   * The text of the button; on phones, where only the icon shows, its spoken name.
   */
  label: string
  onClick(): void
  /** something on the page itself matters more */
  quiet?: boolean
  /** the name a guided tour points at */
  tour?: string
  /**
   * On phones the floating button disappears while this is set, instead of standing there
   * disabled.
   */
  disabled?: boolean
}

/** A module whose pages share a title and a row of tabs provides them here. */
interface SectionTabs {
  id: string
  title: string
  tabs: TabItem[]
  value: string
  onChange(page: string): void
}
/**
 * Undefined outside a section: the header then shows the page's own title and no tabs.
 */
export const SectionTabsContext = createContext<SectionTabs | undefined>(undefined)

interface PageHeaderProps {
  /**
   * Not shown inside a section, whose title takes its place.
   */
  title: ReactNode
  desc?: string
  /**
   * Stands at the end of the description, or beside the title where there is none.
   */
  info?: ReactNode
  back?: ReactNode
  actions?: ReactNode
  primary?: PrimaryAction
}

export function PageHeader({ title, desc, info, back, actions, primary }: PageHeaderProps) {
  const section = useContext(SectionTabsContext)
  const isPhone = useIsPhone()
  // Has a capital because JSX takes a lower-case name for an HTML tag.
  const Icon = primary?.icon
  // Falsy without a primary action, so what is drawn under it can read `primary` unchecked. With
  // no `actions` either, the whole row is left out and takes no gap.
  const hasButton = Icon && !isPhone
  return (
    <header className="mb-6 flex flex-wrap items-start gap-x-6 gap-y-4 max-sm:mb-4 max-sm:items-center max-sm:gap-x-3 max-sm:gap-y-2">
      <div className="min-w-0 grow basis-80 max-sm:contents">
        <div className="flex min-w-0 items-center gap-2 max-sm:min-w-min max-sm:flex-1">
          {back}
          <h1
            data-hero-to=""
            className="min-w-0 font-semibold text-2xl tracking-[-0.02em] max-sm:min-w-min max-sm:text-xl"
          >
            {section?.title ?? title}
          </h1>
          {info && !desc && <InfoTip>{info}</InfoTip>}
          <TourButton className="ml-1 max-sm:hidden" />
          <TourButton compact className="sm:hidden" />
        </div>
        {desc && <Description text={desc} info={info} />}
      </div>
      {(actions || hasButton) && (
        <div className="vkx-actions flex flex-wrap items-center gap-2">
          {actions}
          {hasButton && (
            <Button
              variant={primary.quiet ? 'outline' : 'default'}
              data-tour={primary.tour}
              disabled={primary.disabled}
              onClick={primary.onClick}
            >
              <Icon />
              {primary.label}
            </Button>
          )}
        </div>
      )}
      {section && (
        <div data-tour="section-tabs" className="w-full max-sm:order-2">
          <Tabs {...section} id={`sec-${section.id}`} label={section.title} variant="underline" />
        </div>
      )}
      {primary && isPhone && <FloatingButton {...primary} />}
    </header>
  )
}

/** Out of the way of what people scroll down to; it comes back as they turn round. */
function FloatingButton({ icon: Icon, label, quiet, tour, ...press }: PrimaryAction) {
  // `press` is what remains of the action, `onClick` and `disabled`, and goes straight onto the
  // button.
  const button = useRef<HTMLButtonElement>(null)
  // Ends up in `data-away`. React would write false out as "false", and the attribute would still
  // be present, so it's turned into undefined, which removes it.
  const isAway = useScrollsDown(button)
  return (
    <button
      ref={button}
      type="button"
      data-tour={tour}
      data-away={isAway || undefined}
      aria-label={label}
      {...press}
      className={mergeClasses(
        'vkx-fab grid size-14 place-items-center rounded-xl bg-primary text-on-primary shadow-float active:scale-95 disabled:hidden',
        quiet && 'bg-card text-foreground ring-1 ring-line-strong',
      )}
    >
      <Icon className="size-6" />
    </button>
  )
}

function Description({ text, info }: { text: string; info?: ReactNode }) {
  // Only phones get the text that folds. The tip stands beside it and not within, so a press on
  // the tip doesn't fold or unfold the text.
  const isPhone = useIsPhone()
  return (
    <p className="mt-1 max-w-[60ch] text-muted text-reading max-sm:order-1 max-sm:mt-0 max-sm:flex max-sm:w-full max-sm:items-start max-sm:gap-1 max-sm:text-sm">
      {isPhone ? <ShortText>{touchWording(text)}</ShortText> : <span>{touchWording(text)}</span>}
      {info && <InfoTip className="align-middle sm:-my-1 sm:ml-1">{info}</InfoTip>}
    </p>
  )
}

/** Two lines until it's tapped. */
function ShortText({ children }: { children: ReactNode }) {
  // Starts folded on each mount; the full text is in the DOM either way, as only a CSS class cuts
  // it.
  const [whole, setWhole] = useState(false)
  const toggle = () => setWhole(!whole)
  return (
    // a real button is a box of its own, and the sign has to follow the last word
    <span
      role="button"
      tabIndex={0}
      aria-expanded={whole}
      onClick={toggle}
      onKeyDown={event => {
        // A span isn't clicked by Enter and Space as a real button is, so both are handled here;
        // other keys, Tab among them, keep their effect.
        if (event.key !== 'Enter' && event.key !== ' ') return
        // Otherwise Space would scroll the page as well.
        event.preventDefault()
        toggle()
      }}
      className={mergeClasses('no-hit cursor-text select-text', !whole && 'line-clamp-2')}
    >
      {children}
    </span>
  )
}

export function BackButton({
  onClick,
  label = 'Back',
  className,
}: {
  onClick(): void
  /**
   * Spoken only, as the button shows nothing but an arrow.
   */
  label?: string
  className?: string
}) {
  return (
    <button
      type="button"
      aria-label={label}
      onClick={onClick}
      className={mergeClasses(
        'hit -ml-2 grid size-10 shrink-0 place-items-center rounded-full transition-colors hover:bg-hover',
        className,
      )}
    >
      <ChevronLeft className="size-5" />
    </button>
  )
}
