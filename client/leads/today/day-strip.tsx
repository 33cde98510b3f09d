/*
 * Draws today's hours as a strip with the time gone shaded, a line for now and a clickable dot for
 * each due lead that finds room. hourStrip sets the first and last hour and turns a moment into a
 * share from 0 to 1; placeDots gives each dot its place and lane. Shares become CSS percentages,
 * so the strip stretches to any width.
 */
import { nowBd } from '../../core/bd-clock'
import { hourOfDay, timeOfDay } from '../../core/own-clock'
import { seriesColor } from '../../ui/charts/colors'
import { Legend } from '../../ui/charts/legend'
import { mergeClasses } from '../../ui/merge-classes'
import { useLeads } from '../data/leads-data'
import { useLeadsNav } from '../data/use-leads-nav'
import { hourStrip, placeDots } from './hour-strip'
import type { DayPlan, DueKind } from './plan-day'

const COLORS: Record<DueKind, string> = { du: seriesColor(0), cb: seriesColor(1), dm: seriesColor(4) }
const percent = (share: number) => `${share * 100}%`

/** The hours of today, with a dot for each lead that is still due. */
export function DayStrip({ plan: { later, fixed } }: { plan: DayPlan }) {
  const { boot, journey } = useLeads()
  const nav = useLeadsNav()
  const now = nowBd()
  // Booked times widen the strip too, though only `later` is drawn as dots. With call hours 9 to
  // 21 and nothing outside them, ticks fall at 9, 12, 15, 18 and 21, and 15 stands at 50%.
  const strip = hourStrip(
    boot.callHours,
    [...later, ...fixed].map(({ at }) => at),
  )
  // Lanes 0 to 2 put a dot 6, 24 or 42 pixels from the top, which fits the strip's height. A
  // fourth lane would need a taller strip.
  const { dots, left } = placeDots(later, strip)
  // Read in UTC, as hourStrip reads its times, so that it compares with the strip's ends. 14:30
  // gives 14.5.
  const hour = now.getUTCHours() + now.getUTCMinutes() / 60
  const gone = strip.placeOf(now)
  // `gone` is held between 0 and 1, so it cannot tell that now lies off the strip. At 22:30 on a
  // strip ending at 21, the line would otherwise stand at the right edge as if it were 21:00.
  const isOn = hour >= strip.first && hour <= strip.last
  const spoken = { dm: journey.w, cb: 'call back', du: 'next call' }
  const names = { du: 'Call due', cb: 'Call back', dm: journey.W }
  // Counts the dots drawn, not all due leads; those without room appear only in "+N more". The
  // order of `names` is the order of the legend.
  const kinds = (Object.keys(names) as DueKind[]).map(kind => ({
    ...{ name: names[kind], color: COLORS[kind] },
    value: dots.filter(dot => dot.kind === kind).length,
  }))

  return (
    <div className="mt-4">
      <div className="relative h-5 text-2xs">
        {isOn && (
          <span
            className={mergeClasses(
              'num absolute whitespace-nowrap font-medium',
              gone > 0.7 && '-translate-x-full',
            )}
            style={{ left: percent(gone) }}
          >
            Now {timeOfDay(now)}
          </span>
        )}
      </div>
      <div className="relative h-16 rounded-md border border-line">
        <div
          title="Time already gone"
          className="absolute inset-y-0 left-0 rounded-l-md bg-surface"
          style={{ width: percent(gone) }}
        />
        {strip.ticks.slice(1).map(tick => (
          <span
            key={tick}
            className="absolute inset-y-0 w-px bg-line"
            style={{ left: percent((tick - strip.first) / (strip.last - strip.first)) }}
          />
        ))}
        {isOn && (
          <span className="absolute -top-1 -bottom-1 w-0.5 bg-foreground" style={{ left: percent(gone) }} />
        )}
        {dots.map(({ lead, at, kind, place, lane }) => (
          <button
            key={lead.id}
            type="button"
            title={`${lead.name}, ${timeOfDay(at)}`}
            aria-label={`${lead.name}, ${spoken[kind]} at ${timeOfDay(at)}`}
            onClick={() => nav.profile(lead.id)}
            className="no-hit absolute size-3.5 -translate-x-1/2 rounded-full ring-2 ring-card transition-transform hover:scale-125"
            style={{ left: percent(place), top: 6 + lane * 18, background: COLORS[kind] }}
          />
        ))}
      </div>
      <div className="num relative h-5 text-2xs text-muted">
        {strip.ticks.slice(1).map(tick => (
          <span
            key={tick}
            className="absolute top-1 -translate-x-1/2 whitespace-nowrap last:data-[end]:-translate-x-full"
            data-end={tick === strip.last || undefined}
            style={{ left: percent((tick - strip.first) / (strip.last - strip.first)) }}
          >
            {hourOfDay(tick)}
          </span>
        ))}
      </div>
      {dots.length > 0 && (
        <div className="mt-2 flex flex-wrap items-center gap-x-4">
          <Legend items={kinds.filter(({ value }) => value > 0)} />
          {left > 0 && <span className="num text-compact text-muted">+{left} more</span>}
        </div>
      )}
    </div>
  )
}
