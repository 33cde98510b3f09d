/*
 * Shows the company's closed days for last year, this year or next, and lets admins seed, add,
 * edit and remove them. The chosen year drives the load; the loaded list, minus rows hidden by a
 * removal, then feeds the count, the working-day tally and the rows. One piece of state decides
 * what the editor holds, whether a new day or an existing one. Seeding, saving and removing all
 * end in the same refresh of the list and of the shared boot data, so the two don't drift apart.
 */
import { CalendarPlus, Trash2 } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import { shortDay } from '../../../model/dates'
import { type CompanyHoliday, HOLIDAY_KINDS } from '../../../model/time/holidays'
import { isClosedWeekday } from '../../../model/time/work-week'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { nearestScroller } from '../../ui/nearest-scroller'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { undoToast, useHiddenSet } from '../../ui/undo-toast'
import { useTime } from '../use-time-boot'
import { askAbsences } from './ask-absences'
import { HolidayEditor } from './holiday-editor'

/** The days the company is closed, a year at a time. */
export function HolidaysPage() {
  const { boot, reload: reloadBoot } = useTime()
  const { today, isAdmin, settings } = boot
  // The year is read off the front of the date text, so "2025-03-14" gives 2025 without passing
  // through a Date and its time zone.
  const thisYear = Number(today.slice(0, 4))
  const [year, setYear] = useState(thisYear)
  // The year travels with its list, so the empty state names the year that list was read for, not
  // just the tab picked last.
  const { data, error, reload } = useLoaded(
    async () => ({ year, list: await rpc('time.holidays.list', year) }),
    [year],
  )
  const [edited, setEdited] = useState<Partial<CompanyHoliday>>()
  const { busy: adding, step } = useStep()
  // Removal has its own step, so its progress doesn't show as "Adding…" or disable the seeding
  // button, which follow only the first one.
  const { step: stepOfRemoval } = useStep()
  const { gone, hide, show } = useHiddenSet()

  // Both are needed: the list feeds this page, while boot carries its own holidays for the rest of
  // the time pages. Reloading one alone would leave the other stale.
  const changed = () => Promise.all([reload(), reloadBoot()])
  const addPublicHolidays = () =>
    step('add', async () => {
      const { added } = await rpc('time.holidays.seed', year)
      // Waiting here keeps the step running until the new rows are read, so the toast comes after
      // the refresh. A count of 0 is no failure; it only changes the wording.
      await changed()
      toast.success(added ? `${plural(added, 'holiday')} added.` : 'Every government holiday is already in.')
    })
  const remove = (holiday: CompanyHoliday) =>
    stepOfRemoval('remove', async () => {
      const { id, name } = holiday
      // Comes before the toast is built, so a "no" here leaves the row in view and nothing is
      // sent.
      if (!(await askAbsences(holiday))) return
      undoToast({
        done: `${name} removed.`,
        hide: () => hide(id),
        restore: () => show(id),
        run: () => rpc('time.holidays.remove', id),
        // The id is unhidden only after the reload. The other way round, the old list would still
        // hold the removed holiday and its row would flash back.
        onDone: () => void changed().then(() => show(id)),
      })
    })

  // Filtering here rather than in the rows keeps the counts and the empty state in step with a row
  // that has just been hidden. It stays undefined before the first load, so that isn't taken for
  // an empty year.
  const holidays = data?.list.filter(({ id }) => !gone.has(id))
  // Takes the first match, so the list has to be in date order. Dates compare as text, and a
  // holiday today still counts as next. Other years give false, which matches no row.
  const next = year === thisYear && holidays?.find(({ day }) => day >= today)
  const working = holidays?.filter(({ day }) => !isClosedWeekday(settings, day))
  const addButton = (
    <Button variant="outline" data-tour="hol-load" disabled={Boolean(adding)} onClick={addPublicHolidays}>
      {adding ? 'Adding…' : 'Add public holidays'}
    </Button>
  )
  return (
    <Page width="read">
      <PageHeader
        title="Holidays"
        desc="Days the company is closed. Leave doesn't count them, and deadlines move around them."
        actions={isAdmin && addButton}
        primary={
          isAdmin
            ? {
                icon: CalendarPlus,
                label: 'Add a day',
                // A new day starts on 1 January of the year in view, so with 2026 chosen the
                // editor opens at 2026-01-01. It carries no id, unlike a row opened for editing.
                onClick: () => setEdited({ day: `${year}-01-01`, kind: 'company' }),
              }
            : undefined
        }
      />
      <Tabs
        label="Year"
        variant="underline"
        // says which year it is also where the page begins further down
        className="sticky top-0 z-10 mb-5 bg-background"
        tabs={[thisYear - 1, thisYear, thisYear + 1].map(one => ({ id: String(one), label: one }))}
        value={String(year)}
        onChange={id => setYear(Number(id))}
      />
      {!data && <NotLoaded rows={8} error={error} retry={reload} />}
      {holidays?.length === 0 && (
        <EmptyState
          title={`No holidays for ${data?.year} yet`}
          body={
            isAdmin
              ? "Add this year's public holidays in one tap, then remove the days your company works."
              : "Your People admin hasn't added them yet."
          }
          action={isAdmin && addButton}
        />
      )}
      {Boolean(holidays?.length) && (
        <>
          <p className="mb-3 text-compact text-muted">
            {plural(holidays?.length ?? 0, 'holiday')}, {working?.length} on working days.
            {holidays?.some(({ estimate }) => estimate) &&
              " Days marked expected depend on the moon or wait for the government's list, and may move by a day or two."}
            {isAdmin && holidays?.some(({ estimate }) => estimate) && ' Open one to confirm or change it.'}
          </p>
          <Card>
            {holidays?.map(holiday => (
              <HolidayRow
                key={holiday.id}
                opensHere={holiday === next}
                holiday={holiday}
                past={holiday.day < today}
                {...(isAdmin && { onOpen: () => setEdited(holiday), onRemove: () => remove(holiday) })}
              />
            ))}
          </Card>
        </>
      )}
      <HolidayEditor
        holiday={edited}
        onClose={() => setEdited(undefined)}
        onSaved={() => {
          setEdited(undefined)
          // The editor closes at once and the refresh runs on behind it.
          void changed()
        }}
      />
    </Page>
  )
}

/**
 * The two handlers are passed for admins only. Without them the row is plain text with no button
 * to open or remove it.
 */
interface HolidayRowProps {
  holiday: CompanyHoliday
  past: boolean
  /** the page begins at this one */
  opensHere: boolean
  onOpen?(): void
  onRemove?(): void
}

function HolidayRow({ holiday, past, opensHere, onOpen, onRemove }: HolidayRowProps) {
  const row = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // Leaves the page alone if it has already been scrolled, so a reader isn't pulled away from
    // where they are.
    if (!opensHere || !row.current || nearestScroller(row.current).scrollTop > 0) return
    // Counts as below once its bottom edge passes 80% of the window: in one 800 pixels high,
    // beyond 640. A row already in comfortable view causes no jump.
    const isBelow = row.current.getBoundingClientRect().bottom > innerHeight * 0.8
    if (isBelow) row.current.scrollIntoView({ block: 'center' })
  }, [opensHere])
  const { id, day, name, kind, estimate } = holiday
  const text = (
    <>
      <span className={mergeClasses('block font-medium text-sm', past && 'text-muted')}>{name}</span>
      <span className="block text-compact text-muted">
        {HOLIDAY_KINDS[kind]}
        {estimate && ' · expected'}
      </span>
    </>
  )
  return (
    <div
      ref={row}
      data-item=""
      className={mergeClasses(
        'group relative flex items-center gap-4 border-line border-t px-4 py-2.5 first:border-t-0',
        onOpen && 'transition-colors hover:bg-hover',
      )}
    >
      <span className="num w-20 shrink-0 text-compact text-muted">{shortDay(day, true)}</span>
      {onOpen ? (
        <button
          type="button"
          data-focus={id}
          className="no-hit min-w-0 grow text-left after:absolute after:inset-0"
          onClick={onOpen}
        >
          {text}
        </button>
      ) : (
        <span className="min-w-0 grow">{text}</span>
      )}
      {onRemove && (
        <Button
          variant="ghost"
          size="icon"
          aria-label={`Remove ${name}`}
          className="relative text-muted md:opacity-0 md:focus-visible:opacity-100 md:group-hover:opacity-100"
          onClick={onRemove}
        >
          <Trash2 />
        </Button>
      )}
    </div>
  )
}
