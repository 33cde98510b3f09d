/*
 * Shows a sentence on the best hours to call and, below it, a bar for each hour with the share of
 * calls answered. The counts and the call hours come with the leads data; `bestHours` turns them
 * into the sentence and the list of hours to highlight. The outer component decides whether there
 * is anything to show and whether the bars are folded away. The bars keep track of the hour being
 * pointed at and write its figures above the chart.
 */
import { useState } from 'react'
import { nowBd } from '../../core/bd-clock'
import { hourOfDay } from '../../core/own-clock'
import { OTHER_COLOR, seriesColor } from '../../ui/charts/colors'
import { Legend } from '../../ui/charts/legend'
import { LinkButton } from '../../ui/form/link-button'
import { InfoTip } from '../../ui/info-tip'
import { Card, Section } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { useLeads } from '../data/leads-data'
import { bestHours, DAY_ORDER } from './best-hours'

/** At which hours calls are answered. */
export function PickupChart() {
  const { boot } = useLeads()
  // Folds away the bars alone; the headline stays. The choice isn't stored, so the chart is open
  // again after a new mount.
  const [isShown, setShown] = useState(true)
  // `nowBd` carries the Dhaka wall clock in its UTC fields, so the hour has to be read with
  // `getUTCHours`. At 08:00 UTC that gives 14, whatever zone the browser is in.
  const best = bestHours(boot.pickup, boot.callHours, nowBd().getUTCHours())
  // Too few calls to say anything hides the whole section. This stands below the hooks, which must
  // run in the same order on each render.
  if (!best) return null
  return (
    <Section
      tour="today-pickup"
      title="When people pick up"
      aside={
        <LinkButton quiet aria-expanded={isShown} onClick={() => setShown(!isShown)}>
          {isShown ? 'Hide chart' : 'Show chart'}
        </LinkButton>
      }
    >
      <Card className="p-4">
        <p className="text-sm">
          {best.headline}
          {best.about && (
            <InfoTip label="About this chart" className="ml-1 align-middle">
              {best.about}
            </InfoTip>
          )}
        </p>
        {isShown && <HourBars best={best.hours} />}
      </Card>
    </Section>
  )
}

/**
 * Bars and legend share this value, so the legend can't name a different colour from the one
 * drawn.
 */
const GOOD = seriesColor(0)

function HourBars({ best }: { best: number[] }) {
  const { pickup, callHours } = useLeads().boot
  // Undefined means that no hour is pointed at. Test for it explicitly, as hour 0 is midnight and
  // would count as false.
  const [pointed, point] = useState<number>()
  const now = nowBd().getUTCHours()
  // The start belongs to the call hours and the stop doesn't: 9 and 21 shade the hours 9 to 20.
  const [start, stop] = callHours
  // Serves both the line above the chart and the label of each bar, which is why that line can be
  // hidden from screen readers. 7 answered of 10 calls reads 70%; an hour without calls gets words
  // instead, as 0 / 0 would give NaN.
  const textOf = (hour: number) => {
    const [calls, answered] = pickup[hour] ?? [0, 0]
    return calls
      ? `${hourOfDay(hour)}: ${Math.round((answered / calls) * 100)}% · ${answered} of ${calls} answered`
      : `${hourOfDay(hour)}: no calls yet`
  }
  // Grid and bars share one scale: h-28 is 112 px at the usual root size of 16 px, so `top * 1.12`
  // puts the lines at 0, 56 and 112 px for 100%, 50% and 0%. Change the height and that factor has
  // to change too. The hour labels go by place in `DAY_ORDER`, not by the hour itself.
  return (
    <div className="mt-3">
      <p className="num h-5 text-compact text-muted" aria-hidden="true">
        {pointed !== undefined && textOf(pointed)}
      </p>
      <div className="flex gap-2">
        <div className="num flex h-28 flex-col justify-between text-2xs text-muted leading-none">
          {['100%', '50%', '0%'].map(line => (
            <span key={line}>{line}</span>
          ))}
        </div>
        {/* what is pointed at stays until the pointer leaves all of them */}
        <div className="relative min-w-0 grow" onPointerLeave={() => point(undefined)}>
          {[0, 50, 100].map(top => (
            <span key={top} className="absolute inset-x-0 h-px bg-line" style={{ top: `${top * 1.12}px` }} />
          ))}
          <div className="relative flex h-28">
            {DAY_ORDER.map(hour => {
              const [calls, answered] = pickup[hour] ?? [0, 0]
              // An hour without calls has no bar and can't be reached by keyboard. With calls the
              // bar is at least 3% high, so that 0 of 10 answered still differs from never called.
              return (
                <span
                  key={hour}
                  role="img"
                  aria-label={textOf(hour)}
                  tabIndex={calls ? 0 : undefined}
                  onPointerEnter={() => point(hour)}
                  onFocus={() => point(hour)}
                  onBlur={() => point(undefined)}
                  className={mergeClasses(
                    'flex min-w-0 grow basis-0 items-end px-px transition-opacity',
                    hour >= start && hour < stop && 'bg-surface/60',
                    pointed !== undefined && pointed !== hour && 'opacity-45',
                  )}
                >
                  {calls > 0 && (
                    <span
                      className="w-full rounded-t-[2px]"
                      style={{
                        height: `${Math.max(3, (answered / calls) * 100)}%`,
                        background: best.includes(hour) ? GOOD : OTHER_COLOR,
                      }}
                    />
                  )}
                </span>
              )
            })}
          </div>
          <div className="num flex h-8 text-[10px] text-muted tracking-tight">
            {DAY_ORDER.map((hour, place) => (
              <span key={hour} className="relative min-w-0 grow basis-0">
                {hour === now && (
                  <span className="absolute top-1 left-1/2 size-1.5 -translate-x-1/2 rounded-full bg-foreground" />
                )}
                {place % 3 === 0 && (
                  <span className="absolute top-3 left-0 whitespace-nowrap">
                    {hourOfDay(hour).replace(' ', '')}
                  </span>
                )}
              </span>
            ))}
          </div>
        </div>
      </div>
      <Legend
        items={[
          { name: 'Best hours', color: GOOD },
          { name: 'Other hours', color: OTHER_COLOR },
          { name: 'Your call hours', color: 'var(--surface)' },
          { name: 'Now', color: 'var(--ink)' },
        ]}
      />
    </div>
  )
}
