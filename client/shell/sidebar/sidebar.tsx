/*
 * Draws the full navigation, with sections that fold and entries that unfold, and keeps both
 * choices on the device. The route tells which entry is current, and a stored choice goes before
 * that when deciding what is open. Pages are opened through one function that also tells the
 * parent, so a sheet around it can close. After a page change the entry around it is unfolded, and
 * a little later its row is scrolled into view.
 */
import { ChevronDown } from 'lucide-react'
import { useEffect, useEffectEvent, useRef } from 'react'
import { sumOf } from '../../../model/numbers'
import { useApp } from '../../core/app-context'
import { CountBadge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'
import { Collapse } from '../../ui/motion'
import { navigation } from '../app/registry'
import { AccountMenu } from '../chrome/account-menu'
import { navEntryOf } from '../navigation/navigation'
import { type ShownEntry, useNav } from '../navigation/use-nav'
import { GettingStarted } from '../start/getting-started'
import { UpdateCard } from '../update/update-card'
import { NavRow } from './nav-row'
import { useStoredFlags } from './use-stored-flags'

/** Every place this person can go to; on phones it stands in the menu sheet. */
export function Sidebar({ onNavigate }: { onNavigate?(): void }) {
  const { route, go } = useApp()
  const sections = useNav()
  // Keyed by the section's label, so a section with a new label starts unfolded.
  const [folded, setFolded] = useStoredFlags('vkx-nav-fold')
  // Keyed by entry id, with three states: true and false are choices made by hand, and a missing
  // one follows the route. An entry never touched is open while its page is shown and closes once
  // the person goes elsewhere.
  const [opened, setOpened] = useStoredFlags('vkx-nav-open')
  const around = navEntryOf(navigation, route.page)
  const list = useActiveInView(route.page)

  // Only a stored false needs changing, since a missing flag already opens the current entry.
  // Reading the flags in an effect event keeps them from triggering the effect; otherwise closing
  // the current entry by hand would open it again at once.
  const unfold = useEffectEvent(() => {
    if (around && opened[around] === false) setOpened(around, true)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: only coming from another entry opens this one
  useEffect(unfold, [around])

  const open = (page: string) => {
    go(page)
    onNavigate?.()
  }

  return (
    <div className="flex h-full flex-col">
      <nav
        ref={list}
        data-tour="nav"
        aria-label="Main"
        className="quiet-scroll grow space-y-4 overflow-y-auto px-2.5 py-3"
      >
        {sections.map(({ label, items }) => (
          <div key={label}>
            {label && (
              <SectionHeader
                label={label}
                folded={folded[label] === true}
                badge={sumOf(items, ({ badge }) => badge)}
                onClick={() => setFolded(label, !folded[label])}
              />
            )}
            <Collapse open={!label || !folded[label]} className="space-y-px">
              {items.map(item => (
                <Entry
                  key={item.id}
                  entry={item}
                  isOpen={opened[item.id] ?? around === item.id}
                  onToggle={isOpen => setOpened(item.id, isOpen)}
                  isAround={around === item.id}
                  open={open}
                />
              ))}
            </Collapse>
          </div>
        ))}
      </nav>
      <div className="space-y-2 border-line border-t p-2">
        <UpdateCard />
        <GettingStarted onOpen={onNavigate} />
        <AccountMenu onLeave={onNavigate} />
      </div>
    </div>
  )
}

interface SectionHeaderProps {
  label: string
  folded: boolean
  badge: number
  onClick(): void
}

/**
 * The badge is the sum over the section's entries. It shows only while folded, when the rows with
 * their own counts are hidden.
 */
function SectionHeader({ label, folded, badge, onClick }: SectionHeaderProps) {
  return (
    <button
      type="button"
      aria-expanded={!folded}
      onClick={onClick}
      className="no-hit group mb-1 flex h-6 w-full items-center gap-1 rounded-sm px-2.5 text-left font-medium text-faint text-xs hover:text-foreground"
    >
      {label}
      <ChevronDown
        aria-hidden="true"
        className={mergeClasses(
          'size-3 opacity-0 transition group-hover:opacity-100 group-focus-visible:opacity-100',
          folded && '-rotate-90 opacity-100',
        )}
      />
      {folded && <CountBadge n={badge} className="ml-auto" />}
    </button>
  )
}

interface EntryProps {
  entry: ShownEntry
  isOpen: boolean
  isAround: boolean
  onToggle(open: boolean): void
  open(page: string): void
}

/**
 * While closed, an entry carries the badge and the active mark on behalf of the rows under it.
 * Once open it gives up both, so neither appears twice.
 */
function Entry({ entry: { pages, ...entry }, isOpen, isAround, onToggle, open }: EntryProps) {
  const [only, ...more] = pages
  // An entry with a single page has nothing to unfold, so its row leads straight there.
  if (only && !more.length) return <NavRow {...entry} page={only.page} onClick={() => open(only.page)} />
  return (
    <>
      <NavRow
        {...entry}
        badge={isOpen ? 0 : entry.badge}
        active={isAround && !isOpen}
        expanded={isOpen}
        onClick={() => onToggle(!isOpen)}
      />
      <Collapse open={isOpen} className="space-y-px pt-px">
        {pages.map(page => (
          <NavRow key={page.id} {...page} sub onClick={() => open(page.page)} />
        ))}
      </Collapse>
    </>
  )
}

/** A moment after the page changed, its row is brought into view. */
function useActiveInView(page: string) {
  const list = useRef<HTMLElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each page
  useEffect(() => {
    // Measuring waits because an entry may still be unfolding right after the change, which moves
    // the rows.
    const timer = setTimeout(() => {
      // The first match is enough: a closed entry has the mark itself and stands before its hidden
      // rows, and an open one leaves it to the row of the page.
      const row = list.current?.querySelector('[aria-current=page]')
      const [outer, inner] = [list.current?.getBoundingClientRect(), row?.getBoundingClientRect()]
      // The lowest 56 px count as out of view. In a list from 0 to 600, a row ending at 550 is
      // scrolled to the middle, while one ending at 540 stays put.
      if (outer && inner && (inner.top < outer.top || inner.bottom > outer.bottom - 56))
        row?.scrollIntoView({ block: 'center', behavior: 'smooth' })
    }, 260)
    // Another page within the 260 ms cancels the earlier scroll.
    return () => clearTimeout(timer)
  }, [page])
  return list
}
