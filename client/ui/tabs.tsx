/*
 * Draws a row of buttons of which one is chosen, either as tabs or as radio buttons. The choice
 * belongs to the caller: a click or a key calls onChange, and the strip changes once a new value
 * comes back. One button can be reached by Tab, and from there keys move the focus and the choice
 * together. The marker behind or below the chosen button is one shared motion element, which
 * slides as the choice moves.
 */
import { motion } from 'motion/react'
import { type KeyboardEvent, type ReactNode, useId, useRef } from 'react'
import { CountBadge } from './badge'
import { HScroll } from './hscroll'
import { mergeClasses } from './merge-classes'
import { SPRING } from './motion'
import { placeAfter } from './place-after'

export interface TabItem {
  id: string
  label: ReactNode
  /**
   * Null or undefined leaves it out, but 0 is shown.
   */
  count?: number | string | null
  badge?: number
  disabled?: boolean
  /** the key that chooses it, where the page listens for one */
  shortcut?: string
}

interface TabsProps {
  tabs: TabItem[]
  value: string
  onChange(id: string): void
  size?: 'md' | 'sm'
  variant?: 'pill' | 'underline'
  stretch?: boolean
  /**
   * Holds for the whole strip. It isn't handed on to the buttons, which can still take the focus,
   * so choose and move must both refuse by themselves.
   */
  disabled?: boolean
  /** with buttons that scroll to those that find no room */
  arrows?: boolean
  label?: string
  role?: 'tablist' | 'radiogroup'
  /**
   * Names the group in which the marker slides; it isn't set as the element's id.
   */
  id?: string
  className?: string
}

export function Tabs({
  tabs,
  value,
  onChange,
  size = 'md',
  variant = 'pill',
  stretch = false,
  disabled = false,
  arrows = false,
  label,
  role = 'tablist',
  id,
  className,
}: TabsProps) {
  const strip = useRef<HTMLDivElement>(null)
  // Strips that shared a layoutId would pull one marker back and forth between them, so a strip
  // without an id gets a name of its own.
  const ownId = useId()
  // one of them is always reached by Tab
  const entry = tabs.some(tab => tab.id === value) ? value : tabs.find(tab => !tab.disabled)?.id

  // Also calls onChange for the tab that is chosen already, so a caller must put up with the same
  // id twice.
  const choose = (id: string) => !disabled && onChange(id)
  const move = (event: KeyboardEvent, from: string) => {
    if (disabled) return
    // Places are counted among the tabs that can be chosen, so a disabled one is skipped: from
    // Day, past a disabled Week, the next place is Month.
    const enabled = tabs.filter(tab => !tab.disabled)
    const target =
      enabled[
        placeAfter(
          event.key,
          enabled.findIndex(tab => tab.id === from),
          enabled.length,
        )
      ]
    // A key that leads to no tab keeps its usual effect, which is why preventDefault comes after
    // this.
    if (!target) return
    event.preventDefault()
    // The focus goes by place in the full list, since disabled tabs have buttons too. This needs
    // the strip's children to be just the buttons, in the order of tabs: with a disabled Week,
    // Month is second among the enabled but third here.
    const buttons = strip.current?.children as HTMLCollectionOf<HTMLElement> | undefined
    buttons?.[tabs.indexOf(target)]?.focus()
    choose(target.id)
  }

  return (
    <HScroll
      ref={strip}
      role={role}
      aria-label={label}
      aria-disabled={disabled || undefined}
      snap={false}
      arrows={arrows}
      className={mergeClasses(
        'flex max-w-full shrink-0',
        variant === 'pill'
          ? 'w-fit rounded-[10px] bg-surface p-0.5'
          : 'gap-5 shadow-[inset_0_-1px_0_var(--line)]',
        stretch && 'w-full',
        disabled && 'opacity-55 [&>button]:cursor-not-allowed',
        className,
      )}
    >
      {tabs.map(tab => (
        <Tab
          key={tab.id}
          tab={tab}
          chosen={tab.id === value}
          reached={tab.id === entry}
          role={role}
          scope={id ?? ownId}
          className={mergeClasses(SIZES[variant][size], stretch && 'flex-1')}
          variant={variant}
          onClick={() => choose(tab.id)}
          onKeyDown={event => move(event, tab.id)}
        />
      ))}
    </HScroll>
  )
}

/**
 * Read while rendering, when the module has run to its end, so it may stand below Tabs.
 */
const SIZES = {
  pill: { md: 'h-8 px-3 text-compact', sm: 'h-7 px-2.5 text-compact' },
  underline: { md: 'h-10 text-sm', sm: 'h-9 text-compact' },
}

interface TabProps {
  tab: TabItem
  chosen: boolean
  /**
   * Whether Tab stops here. The others get a tabIndex of -1 and are reached by the strip's keys.
   */
  reached: boolean
  role: 'tablist' | 'radiogroup'
  variant: 'pill' | 'underline'
  scope: string
  className: string
  onClick(): void
  onKeyDown(event: KeyboardEvent): void
}

/**
 * What isn't taken out by name lands on the button: now that is onClick and onKeyDown. A new prop
 * must be named here, or it ends up as an attribute in the page.
 */
function Tab({ tab, chosen, reached, role, variant, scope, className, ...handlers }: TabProps) {
  const { label, count, badge = 0, disabled, shortcut } = tab
  // A screen reader hears the choice through a different attribute for each role: aria-selected
  // belongs to a tab, aria-checked to a radio button.
  const state =
    role === 'tablist' ? { role: 'tab', 'aria-selected': chosen } : { role: 'radio', 'aria-checked': chosen }
  return (
    <button
      {...state}
      {...handlers}
      type="button"
      disabled={disabled}
      aria-keyshortcuts={shortcut}
      title={shortcut && `${label} (${shortcut})`}
      tabIndex={reached ? 0 : -1}
      className={mergeClasses(
        'no-hit -outline-offset-2 relative isolate flex shrink-0 items-center justify-center gap-1.5 whitespace-nowrap font-medium text-muted transition-colors max-sm:h-11',
        'hover:text-foreground disabled:pointer-events-none disabled:opacity-45',
        variant === 'pill' ? 'rounded-md' : 'rounded-t-sm',
        chosen && 'text-foreground',
        className,
      )}
    >
      {chosen && (
        <motion.span
          layoutId={scope}
          transition={SPRING}
          className={
            variant === 'pill'
              ? '-z-10 absolute inset-0 rounded-md bg-card shadow-raised ring-1 ring-line'
              : 'absolute inset-x-0 bottom-0 h-0.5 rounded-full bg-violet'
          }
        />
      )}
      <span className="flex items-center gap-1.5">
        {label}
        {count != null && (
          <span
            className={mergeClasses('num text-faint', chosen && variant === 'underline' && 'text-violet-ink')}
          >
            {count}
          </span>
        )}
        <CountBadge n={badge} />
      </span>
    </button>
  )
}
