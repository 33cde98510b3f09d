/*
 * Shows one setup section at a time, picked by the page's params, with a list of sections beside
 * it. The SECTIONS table drives the whole page: which sections somebody is offered, what the list
 * shows and what gets rendered. The open section is not kept in state; a tap writes its id into
 * the route, and the page works out the rest from there. Old section links are sent on first, then
 * access is checked, then a section is chosen. Until setup is confirmed, admins also get a button
 * that saves this and leads to the Time home page.
 */
import {
  CalendarDays,
  CalendarRange,
  Clock,
  ListChecks,
  type LucideIcon,
  MapPin,
  Scale,
  UserCheck,
} from 'lucide-react'
import { type ReactNode, useEffect } from 'react'
import { toast } from 'sonner'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { Button } from '../../ui/button'
import { HScroll } from '../../ui/hscroll'
import { mergeClasses } from '../../ui/merge-classes'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { WorkPatternsPage } from '../patterns/work-patterns-page'
import { useTime } from '../use-time-boot'
import { AttendanceSection } from './attendance-section'
import { LeaveKindsSection } from './leave-kinds-section'
import { LocationsSection } from './locations-section'
import { RulesSection } from './rules-section'
import { StartHereSection } from './start-here-section'
import { useSaveTimeSettings } from './use-save-time-settings'
import { WorkWeekSection } from './work-week-section'

/**
 * One entry of the section table. Without forManagers a section is offered to admins alone.
 */
interface SetupSection {
  label: string
  icon: LucideIcon
  /** managers see it too */
  forManagers?: boolean
  /**
   * Called only for the open section. The person comes from the route; the work patterns entry
   * passes it on and the others ignore it.
   */
  show(person?: string): ReactNode
}

/**
 * The keys are the ids used as "s" in links, including those of the Start here steps, and they end
 * up in the "setup-to-" marks that the tour looks for. Renaming one breaks both. The order of the
 * keys is the order of the section list.
 */
const SECTIONS: Record<string, SetupSection> = {
  start: { label: 'Start here', icon: ListChecks, show: () => <StartHereSection /> },
  week: { label: 'Work week', icon: CalendarDays, show: () => <WorkWeekSection /> },
  patterns: {
    label: 'Work patterns',
    icon: Clock,
    forManagers: true,
    show: person => <WorkPatternsPage person={person} />,
  },
  attendance: { label: 'Attendance & reviews', icon: UserCheck, show: () => <AttendanceSection /> },
  rules: { label: 'Rules & limits', icon: Scale, show: () => <RulesSection /> },
  locations: { label: 'Locations', icon: MapPin, show: () => <LocationsSection /> },
  leave: { label: 'Kinds of leave', icon: CalendarRange, show: () => <LeaveKindsSection /> },
}

/** Sections of older links that have a page of their own now. */
const SETUP_REDIRECTS: Record<string, string> = { schedule: 'time.calendar', holidays: 'time.holidays' }

/** How the company's time works, a section at a time. */
export function TimeSetupPage({ params }: PageProps) {
  const { s, section: named = '', p: person } = params
  // Links may name the section as "s" or as "section", and "s" wins when both are given. With
  // neither, the empty text matches no section and the default below applies.
  const section = s ?? named
  const { isAdmin, canManage, settings } = useTime().boot
  const { go } = useApp()
  const moved = SETUP_REDIRECTS[section]
  // Navigation is a side effect, so it waits until after the render. Replacing the history entry
  // matters: otherwise Back would land on the old link and be sent forward again.
  useEffect(() => {
    if (moved) go(moved, {}, { replace: true })
  }, [moved, go])
  // Draws nothing for the moment before the redirect. It has to stay below the effect, because
  // hooks must run in the same order on every render.
  if (moved) return null
  // Checked after the redirect, so an old link to the schedule or the holidays still works for
  // somebody who can't open setup.
  if (!canManage)
    return (
      <Page width="read">
        <PageHeader title="Time setup" />
        <p className="text-muted">Only owners, People admins and managers can open Time setup.</p>
      </Page>
    )
  // Admins are offered all seven sections. A manager who is no admin gets only Work patterns, so
  // the list has one entry and the navigation is left out.
  const offered = Object.entries(SECTIONS).filter(([, { forManagers }]) => isAdmin || forManagers)
  const hasSections = offered.length > 1
  const first = isAdmin && !settings.setupDone ? 'start' : 'patterns'
  // Looks for the requested section, then for the default one. Searching the offered list and not
  // the whole table is what keeps a manager who follows a link to "rules" on Work patterns. The
  // last fallback satisfies the type checker: the default is among the offered sections for admins
  // and managers alike.
  const [open, { show }] = offered.find(([id]) => id === section) ??
    offered.find(([id]) => id === first) ?? ['patterns', SECTIONS.patterns as SetupSection]
  return (
    <Page width="dash">
      <PageHeader
        title="Time setup"
        desc={
          isAdmin
            ? "How your company's time works: the week, each person's hours, attendance and leave."
            : 'The working hours of the people who report to you.'
        }
        actions={isAdmin && !settings.setupDone && <LooksRight />}
      />
      <div
        className={mergeClasses(
          'grid grid-cols-[minmax(0,1fr)] gap-x-10 gap-y-5',
          hasSections && 'lg:grid-cols-[232px_minmax(0,1fr)]',
        )}
      >
        {hasSections && (
          <nav
            aria-label="Sections"
            data-tour="setup-nav"
            className="max-lg:sticky max-lg:top-0 max-lg:z-10 max-lg:bg-background max-lg:py-2"
          >
            <HScroll className="flex gap-1 lg:sticky lg:top-6 lg:flex-col">
              {offered.map(([id, { label, icon: Icon }]) => (
                <button
                  key={id}
                  type="button"
                  aria-current={id === open ? 'page' : undefined}
                  data-tour={`setup-to-${id}`}
                  onClick={() => go('time.setup', { s: id })}
                  className={mergeClasses(
                    'no-hit flex h-9 shrink-0 items-center gap-2.5 whitespace-nowrap rounded-md px-3 text-muted text-sm transition-colors hover:bg-hover max-sm:h-10',
                    id === open && 'bg-surface font-medium text-foreground hover:bg-surface',
                  )}
                >
                  <Icon className="size-4" aria-hidden="true" />
                  {label}
                </button>
              ))}
            </HScroll>
          </nav>
        )}
        <div key={open} className="@container min-w-0">
          {show(person)}
        </div>
      </div>
    </Page>
  )
}

/**
 * Saving shows setupDone as true before the server answers, so the page takes this button away
 * while its handler is still running. The handler carries on regardless, and a refused save puts
 * the flag and the button back.
 */
function LooksRight() {
  const { go } = useApp()
  const save = useSaveTimeSettings()
  return (
    <Button
      onClick={async () => {
        // A refused save has already shown its error inside the hook, so this only has to stop
        // before the success message and the move to the home page.
        if (!(await save({ setupDone: true }))) return
        toast.success('Done. Everyone can use Time now.')
        go('time.home')
      }}
    >
      Looks right
    </Button>
  )
}
