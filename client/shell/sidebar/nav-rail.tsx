/*
 * Draws the navigation as a column of icon buttons and settles for each entry what pointing at it
 * does. An entry with exactly one page goes there when pressed and has a tooltip, which yields to
 * the picture card; other entries open a flyout with a row for each page. Both kinds are built on
 * RailButton, which passes the handlers of the parts around it on to the real button.
 */
import { type ComponentProps, useState } from 'react'
import { useApp } from '../../core/app-context'
import { CountBadge } from '../../ui/badge'
import { HoverCard, HoverCardContent, HoverCardTrigger } from '../../ui/hover-card'
import { mergeClasses } from '../../ui/merge-classes'
import { PagePreview } from '../../ui/page-preview'
import { Tooltip, TooltipContent, TooltipKeys, TooltipTrigger } from '../../ui/tooltip'
import { pages } from '../app/registry'
import { AccountMenu } from '../chrome/account-menu'
import { goKeysTo } from '../help/shortcuts'
import { type ShownEntry, useNav } from '../navigation/use-nav'
import { GettingStarted } from '../start/getting-started'
import { UpdateCard } from '../update/update-card'
import { NavPreviewCard } from './nav-preview-card'
import { NavRow } from './nav-row'
import { useFlyoutKeys } from './use-flyout-keys'

/** The folded sidebar: an icon for each entry; those with more under them open beside it. */
export function NavRail() {
  // A line divides the sections. The first one gets none, because its index 0 counts as false.
  const sections = useNav()
  return (
    <div className="flex h-full flex-col items-center">
      <nav
        data-tour="nav"
        aria-label="Main"
        className="hscroll flex w-full grow flex-col items-center gap-1 overflow-y-auto py-3"
      >
        {sections.map(({ label, items }, index) => (
          <div
            key={label}
            className={mergeClasses('flex flex-col gap-1', index && 'mt-1 border-line border-t pt-2')}
          >
            {items.map(item => (
              <RailEntry key={item.id} entry={item} />
            ))}
          </div>
        ))}
      </nav>
      <div className="space-y-1 border-line border-t p-2">
        <UpdateCard compact />
        <GettingStarted compact />
        <AccountMenu compact />
      </div>
    </div>
  )
}

function RailEntry({ entry }: { entry: ShownEntry }) {
  const { go } = useApp()
  // True while the picture card is up. The tooltip is taken out then, since both would name the
  // entry at the same side.
  const [previewed, setPreviewed] = useState(false)
  const [only, ...more] = entry.pages
  // One page gives an empty rest and stays here. Two pages leave one over and go to the flyout, as
  // does an entry without pages.
  if (!only || more.length) return <RailFlyout entry={entry} />
  return (
    <Tooltip disableHoverableContent>
      <NavPreviewCard id={entry.id} title={entry.label} onShown={setPreviewed}>
        <TooltipTrigger asChild>
          <RailButton
            entry={entry}
            onClick={() => go(only.page)}
            onPointerEnter={() => pages.warmPage(only.page)}
            onFocus={() => pages.warmPage(only.page)}
          />
        </TooltipTrigger>
      </NavPreviewCard>
      {!previewed && (
        <TooltipContent side="right">
          {entry.label}
          <TooltipKeys keys={goKeysTo(only.page)} />
        </TooltipContent>
      )}
    </Tooltip>
  )
}

/**
 * Hovering, pressing and the keyboard all drive the same open state, so the panel can be opened
 * one way and closed another.
 */
function RailFlyout({ entry }: { entry: ShownEntry }) {
  const { go } = useApp()
  const [open, setOpen] = useState(false)
  const keys = useFlyoutKeys(setOpen)
  // Blurring inside the panel can already close it through its onBlur. The last call covers a
  // choice made while the focus was elsewhere.
  const choose = (page: string) => {
    // the row goes with the panel, and the page takes the focus
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
    go(page)
    setOpen(false)
  }
  return (
    <HoverCard open={open} onOpenChange={setOpen} openDelay={90} closeDelay={160}>
      <HoverCardTrigger asChild>
        <RailButton
          entry={entry}
          aria-haspopup="menu"
          aria-expanded={open}
          onClick={() => {
            // Pressing an entry that is already active only opens the panel, so the person isn't
            // moved from the page they are on to the first one.
            if (!entry.active && entry.pages[0]) go(entry.pages[0].page)
            // Sets rather than toggles: hovering may have opened the panel before the press, which
            // must not close it again.
            setOpen(true)
          }}
          {...keys.button}
        />
      </HoverCardTrigger>
      <HoverCardContent {...keys.panel} side="right" align="start" className="w-[284px] p-2">
        <PagePreview still crop id={entry.id} className="mb-2 max-w-none rounded-md" />
        <p className="px-2.5 pt-1 font-semibold text-sm">{entry.label}</p>
        <p className="px-2.5 pb-2 text-muted text-xs">{entry.desc}</p>
        {entry.pages.map(page => (
          <NavRow key={page.id} {...page} onClick={() => choose(page.page)} />
        ))}
      </HoverCardContent>
    </HoverCard>
  )
}

/**
 * The spread carries the handlers that the triggers hand down, so hovering depends on it. What
 * follows it wins: aria-current comes from the entry alone, and a className passed in has no
 * effect. NavPreviewCard reads aria-current from this button to leave out the open page.
 */
function RailButton({ entry, ...rest }: ComponentProps<'button'> & { entry: ShownEntry }) {
  const { icon: Icon, label, badge, active } = entry
  return (
    <button
      type="button"
      {...rest}
      aria-current={active ? 'page' : undefined}
      className={mergeClasses(
        'no-hit relative grid size-10 place-items-center rounded-lg text-muted transition-colors hover:bg-hover hover:text-foreground',
        active && 'bg-hover text-violet-ink',
      )}
    >
      <Icon className="size-[18px]" aria-hidden="true" />
      <span className="sr-only">{label}</span>
      <CountBadge n={badge} corner />
    </button>
  )
}
