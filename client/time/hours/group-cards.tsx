/*
 * Draws a card for each department or team, with hours bars that can be compared from card to
 * card. GroupCards works out one scale from all the groups and passes it down; GroupCard uses it
 * to place the bar and the marks for the policy minimum and for 100%. Rule draws those marks as
 * well as their samples in the legend. A press on a card reports the group's name.
 */
import type { HoursGroup } from '../../../model/time/hours'
import { plural } from '../../../model/words'
import { Swatch } from '../../ui/charts/swatch'
import { mergeClasses } from '../../ui/merge-classes'
import { flagsText, hoursText, percentText } from './hours-words'

interface GroupCardsProps {
  groups: HoursGroup[]
  /** the least share of the hours that the policy allows */
  minPct: number
  onPick(name: string): void
}

/** Departments or teams side by side, on one scale. */
export function GroupCards({ groups, minPct, onPick }: GroupCardsProps) {
  // The top of the scale is the highest share rounded up to a full ten, and at least 110, which
  // keeps the mark for 100% off the very edge. Shares of 87 and 123 give 130; 87 and 95 give 110.
  // Null counts as 0, and with no groups the inner maximum is -Infinity, so 110 wins.
  const scale = Math.max(
    110,
    Math.ceil(Math.max(...groups.map(({ totals }) => totals.hoursPct ?? 0)) / 10) * 10,
  )
  return (
    <>
      <ul className="num mb-3 flex flex-wrap gap-x-4 gap-y-1.5 text-compact text-muted">
        <li className="flex items-center gap-1.5">
          <Swatch color="var(--violet)" />
          Hours worked, share of expected
        </li>
        <li className="flex items-center gap-2">
          <Rule />
          Expected
        </li>
        <li className="flex items-center gap-2">
          <Rule dashed />
          Policy minimum, {minPct}%
        </li>
      </ul>
      <ul className="grid gap-3 sm:grid-cols-2 xl:grid-cols-3">
        {groups.map(group => (
          <li key={group.name}>
            <GroupCard group={group} minPct={minPct} scale={scale} onPick={() => onPick(group.name)} />
          </li>
        ))}
      </ul>
    </>
  )
}

interface GroupCardProps {
  group: HoursGroup
  minPct: number
  /**
   * The percentage that fills a whole bar. It has to be the same for all the cards, or equal
   * lengths would mean different shares.
   */
  scale: number
  onPick(): void
}

function GroupCard({ group: { name, people, totals, flags }, minPct, scale, onPick }: GroupCardProps) {
  const { hoursPct, attendanceRate, punctuality, avgWeekMin } = totals
  // A null share can't be judged, so it isn't marked low and its bar stays empty. A share equal to
  // the minimum isn't low either.
  const isLow = hoursPct !== null && hoursPct < minPct
  // Turns a percentage into a place along the bar: on a scale of 130, 65 lies at 50% and 100 at
  // about 77%. The cap matters for a policy minimum above the scale, whose mark would otherwise
  // leave the track.
  const across = (percent: number) => `${Math.min(100, (percent / scale) * 100)}%`
  // A screen reader meets the bar as an image, so this sentence has to say what the length and the
  // warning colour show.
  const words = `Hours worked: ${percentText(hoursPct)} of expected${isLow ? `, under the ${minPct}% minimum` : ''}`
  // Spans stand in for blocks because a button may hold phrasing content only. The attendance bar
  // doesn't use the shared scale: it runs from 0 to 100, so the rate itself is the width.
  return (
    <button
      type="button"
      onClick={onPick}
      className="no-hit flex h-full w-full flex-col gap-3 rounded-lg border border-line p-4 text-left text-sm transition-colors hover:border-line-strong"
    >
      <span className="flex w-full items-baseline justify-between gap-3">
        <span className="truncate font-medium">{name}</span>
        <span className="num shrink-0 text-compact text-muted">{plural(people, 'person', 'people')}</span>
      </span>
      <span className="num font-semibold text-xl">
        {hoursText(avgWeekMin)} <span className="font-normal text-compact text-muted">a person a week</span>
      </span>
      <span className="num w-full">
        <span className="flex justify-between text-compact">
          <span className="text-muted">Hours</span>
          <span className={mergeClasses(isLow && 'text-warn')}>{percentText(hoursPct)} of expected</span>
        </span>
        <span role="img" aria-label={words} className="relative mt-1.5 block h-2 rounded-full bg-surface">
          <span
            className={mergeClasses('block h-full rounded-full', isLow ? 'bg-warn' : 'bg-violet')}
            style={{ width: across(hoursPct ?? 0) }}
          />
          <Rule dashed at={across(minPct)} />
          <Rule at={across(100)} />
        </span>
      </span>
      <span className="num w-full">
        <span className="flex justify-between text-compact">
          <span className="text-muted">Attendance</span>
          <span>{percentText(attendanceRate)}</span>
        </span>
        <span
          role="img"
          aria-label={`Attendance ${percentText(attendanceRate)}`}
          className="mt-1.5 block h-1 rounded-full bg-surface"
        >
          <span
            className="block h-full rounded-full bg-violet/40"
            style={{ width: `${Math.min(100, attendanceRate ?? 0)}%` }}
          />
        </span>
      </span>
      <span className="num mt-auto flex w-full justify-between gap-4 text-compact text-muted">
        <span>On time {percentText(punctuality)}</span>
        <span className="flex items-center gap-1.5">
          {flags > 0 && <span aria-hidden="true" className="size-2 rounded-full bg-warn" />}
          {flagsText(flags)}
        </span>
      </span>
    </button>
  )
}

/** What a bar is measured by; without a place it stands for itself. */
const Rule = ({ at, dashed }: { at?: string; dashed?: boolean }) => (
  <span
    aria-hidden="true"
    className={mergeClasses(
      'border-foreground border-l-2',
      dashed && 'border-muted border-dotted',
      at ? 'absolute -top-1 -bottom-1' : 'h-3.5',
    )}
    style={{ left: at }}
  />
)
