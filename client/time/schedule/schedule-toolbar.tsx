/*
 * Draws the controls over the schedule: stepping back and forth, a jump to today, a date picker,
 * the filter, a legend and the view tabs. Each of them reads from and writes to the shared shown
 * object, so nothing is stored here. Stepping and picking work before the index has loaded; the
 * filter and the legend need its data and appear only afterwards.
 */
import { ChevronDown, ChevronLeft, ChevronRight, CircleHelp } from 'lucide-react'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { Tabs } from '../../ui/tabs'
import { ICON_BUTTON, TOOLBAR_BUTTON } from '../../ui/toolbar'
import { useTime } from '../use-time-boot'
import { MarksLegend } from './marks-legend'
import { MonthNavigator } from './month-navigator'
import { periodOf, periodTitle, SCHEDULE_VIEWS } from './periods'
import { ScheduleFilter } from './schedule-filter'
import type { ShownSchedule } from './use-shown-schedule'

/** What the schedule shows: which view, of when, and of whom. */
export function ScheduleToolbar({ shown }: { shown: ShownSchedule }) {
  const { index, view, date, isPhone, filter, setFilter, pick, step, setView, openPerson } = shown
  const { today } = useTime().boot
  const { from, to } = periodOf(shown)
  // Mutes the Today button when today is already in view, though it can still be pressed. The day
  // view compares the date itself, the others the whole period: with today on the 12th, a week
  // from the 10th to the 16th counts as now, but the day view on the 13th does not.
  const isNow = view === 'day' ? date === today : from <= today && today <= to
  // Used twice below, as the visible text and at the start of the button's spoken label, so both
  // name the same period.
  const title = periodTitle(shown, today)
  // Built once and placed in one of two spots: first on a phone, where the tabs stretch, and last
  // on wider screens. The shortcut letters come from the key field of SCHEDULE_VIEWS.
  const views = (
    <Tabs
      label="View"
      size={isPhone ? 'md' : 'sm'}
      stretch={isPhone}
      tabs={SCHEDULE_VIEWS.map(({ id, label, key }) => ({ id, label, shortcut: key.toUpperCase() }))}
      value={view}
      onChange={id => setView(id as typeof view)}
    />
  )
  // The person view has no filter, as it shows a single person with a switcher of its own. Before
  // the index arrives this holds undefined, which React renders as nothing.
  const filterButton = index && view !== 'person' && (
    <ScheduleFilter data={index.data} filter={filter} onChange={setFilter} onOpenPerson={openPerson} />
  )
  return (
    <div className="mb-4 flex flex-wrap items-center gap-x-3 gap-y-3">
      {isPhone && views}
      <div className="flex items-center gap-1 max-sm:flex-1 max-sm:gap-0">
        <button
          type="button"
          title="Previous (←)"
          aria-label="Previous"
          className={ICON_BUTTON}
          onClick={() => step(-1)}
        >
          <ChevronLeft />
        </button>
        <Button
          variant="ghost"
          size="sm"
          title="Today (T)"
          className={mergeClasses('max-sm:px-2', isNow && 'text-muted')}
          onClick={() => pick(today)}
        >
          Today
        </Button>
        <button
          type="button"
          title="Next (→)"
          aria-label="Next"
          className={ICON_BUTTON}
          onClick={() => step(1)}
        >
          <ChevronRight />
        </button>
        <MonthNavigator date={date} today={today} weekStart={shown.weekStart} onPick={pick}>
          <button
            type="button"
            aria-label={`${title}. Pick a date`}
            className="hit ml-1 flex items-center gap-1 rounded-md px-2 py-1 text-left font-semibold leading-tight transition-colors hover:bg-hover"
          >
            {title}
            <ChevronDown className="size-4 shrink-0 text-muted" aria-hidden="true" />
          </button>
        </MonthNavigator>
      </div>
      <div className="ml-auto flex flex-wrap items-center gap-2">
        {filterButton}
        {!isPhone && index && (
          <Popover>
            <PopoverTrigger className={TOOLBAR_BUTTON} aria-label="What the marks mean">
              <CircleHelp />
            </PopoverTrigger>
            <PopoverContent align="end" className="w-[460px]">
              <h2 className="mb-4 font-semibold text-sm">What the marks mean</h2>
              <MarksLegend index={index} />
              <p className="mt-4 border-line border-t pt-3 text-compact text-muted">
                Keys: D, W, M, P switch view · T today · ← → move
              </p>
            </PopoverContent>
          </Popover>
        )}
        {/* at the edge, where it stays under the pointer while the others come and go */}
        {!isPhone && views}
      </div>
    </div>
  )
}
