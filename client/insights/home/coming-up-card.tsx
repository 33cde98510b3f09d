/*
 * Merges probation ends, work anniversaries and public holidays into one list by date and shows
 * the first few as buttons that open the matching page. The people's dates come with the insights
 * from the parent, while holidays come from a separate `time.boot` load, so the list can be built
 * before or without them. `comingOf` turns the three sources into one row shape that the card
 * renders without knowing the kind. Beside the list, an effect congratulates those whose
 * anniversary is today and uses device storage to avoid repeating itself.
 */
import { Award, CalendarDays, Hourglass, type LucideIcon } from 'lucide-react'
import { useEffect } from 'react'
import { addDays, monthAbbr } from '../../../model/dates'
import type { PeopleInsights } from '../../../model/insights/people-insights'
import { firstName } from '../../../model/names'
import type { TimeBoot } from '../../../model/time/boot'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { celebrate } from '../../core/celebrate'
import { deviceStorage } from '../../core/device-storage'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { MetricCard } from '../../ui/metric-card'

/**
 * The common shape the three sources are mapped to. `day` is a date such as 2026-12-24: the card
 * cuts the 24 from position 8, and sorting relies on the same form.
 */
interface Coming {
  day: string
  title: string
  line: string
  icon: LucideIcon
  page: string
}

/**
 * Limits the rows, not the headline: with 8 dates the card says 8, lists 5 and adds "and 3 more".
 */
const SHOWN = 5
/**
 * Filters the holidays alone, as the people's dates are taken just as the insights give them. The
 * caption and the empty text spell out 30 themselves, so they have to change with it.
 */
const AHEAD = 30

/** Probation ends, anniversaries and holidays of the next weeks. */
export function ComingUpCard({ insights }: { insights?: PeopleInsights }) {
  const { go } = useApp()
  // If this load fails, the card stops waiting and shows the people's dates alone; the empty text
  // then leaves out holidays, since nothing is known of them.
  const { data: boot, error } = useLoaded(() => rpc('time.boot'), [], { seenAs: 'time.boot', persist: true })
  useAnniversaries(insights)
  const coming = insights ? comingOf(insights, boot) : []
  return (
    <MetricCard
      title="Coming up"
      link="Holidays"
      to={() => go('time.holidays')}
      loading={!insights || (!boot && !error)}
      headline={coming.length}
      caption="in the next 30 days"
    >
      {coming.length === 0 && (
        <p className="text-muted text-sm">
          {boot
            ? 'No probation ends, work anniversaries or holidays'
            : 'No probation ends or work anniversaries'}{' '}
          in the next 30 days.
        </p>
      )}
      <ul className="-mx-2">
        {coming.slice(0, SHOWN).map(({ day, title, line, icon: Icon, page }) => (
          <li key={`${day}${title}${line}`}>
            <button
              type="button"
              onClick={() => go(page)}
              className="no-hit flex w-full items-center gap-3 rounded-md px-2 py-1.5 text-left text-sm transition-colors hover:bg-hover"
            >
              <span className="num grid w-10 shrink-0 justify-items-center rounded-md bg-surface py-1 font-semibold leading-4">
                {Number(day.slice(8))}
                <span className="font-normal text-muted text-xs">{monthAbbr(day)}</span>
              </span>
              <span className="min-w-0 grow">
                <span className="block">{title}</span>
                <span className="flex items-center gap-1 text-compact text-muted">
                  <Icon className="size-3.5" aria-hidden="true" />
                  {line}
                </span>
              </span>
            </button>
          </li>
        ))}
      </ul>
      {coming.length > SHOWN && (
        <p className="mt-1 text-compact text-muted">and {coming.length - SHOWN} more</p>
      )}
    </MetricCard>
  )
}

/**
 * Without `boot` the holidays are simply an empty list. The final sort is needed because the three
 * lists are joined one after the other; dates written year first sort correctly as text.
 */
function comingOf({ today, coming }: PeopleInsights, boot?: TimeBoot): Coming[] {
  // Both ends count: from 2026-12-01 the last day is 2026-12-31, and a holiday today is still
  // shown.
  const until = addDays(today, AHEAD)
  const people = { page: 'people.directory' }
  return [
    ...coming.probation.map(({ day, name }) => ({
      ...people,
      day,
      title: name,
      line: 'probation ends',
      icon: Hourglass,
    })),
    ...coming.anniversaries.map(({ day, name, years }) => ({
      ...people,
      day,
      title: name,
      line: `${plural(years, 'year')} here`,
      icon: Award,
    })),
    ...(boot?.holidays ?? [])
      .filter(({ day }) => today <= day && day <= until)
      .map(({ day, name, estimate }) => ({
        day,
        title: name,
        line: estimate ? 'holiday · date may move' : 'holiday',
        icon: CalendarDays,
        page: 'time.holidays',
      })),
  ].sort((one, other) => one.day.localeCompare(other.day))
}

/** Once a day and device, when somebody has been here for whole years today. */
function useAnniversaries(insights?: PeopleInsights) {
  // Runs again whenever the insights object is replaced, for example after a reload, so the stored
  // mark and not the effect has to prevent a second celebration.
  useEffect(() => {
    // Before the insights arrive, `today` is empty and there are no anniversaries, so the effect
    // returns without touching storage.
    const { today = '', coming } = insights ?? {}
    const now = coming?.anniversaries.filter(({ day }) => day === today) ?? []
    // The date is part of the key, so yesterday's mark doesn't silence today.
    const key = `vkx-anniv-${today}`
    const [first] = now
    if (!first || deviceStorage.get(key)) return
    // Marked before celebrating, then read back to prove that the device kept it.
    deviceStorage.set(key, '1')
    // a device that can't remember would celebrate at each visit
    if (!deviceStorage.get(key)) return
    // Used when several share the day; a single person gets the name and years in the title
    // instead.
    const words = now.map(({ name, years }) => `${firstName(name)}: ${plural(years, 'year')}`)
    celebrate({
      page: 'people.directory',
      ...(now.length === 1
        ? {
            title: `${firstName(first.name)}'s ${plural(first.years, 'year')} here today`,
            sub: 'A good day to say thank you.',
          }
        : { title: `${now.length} work anniversaries today`, sub: words.join(' · ') }),
    })
  }, [insights])
}
