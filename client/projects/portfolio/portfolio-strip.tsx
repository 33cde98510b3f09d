/*
 * Draws three panels side by side from the same rated projects: their standing, the work due in
 * the next seven days, and the nearest deadlines. The counting is done by the functions in
 * portfolio-figures, so the panels only turn counts into bars and words. Nothing is kept in state,
 * and clicking a deadline passes a project's id up through onOpen.
 */
import type { ReactNode } from 'react'
import { daysBetween, dayText, parseIsoDate, WEEKDAY_NAMES, weekdayOf } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkItem } from '../../../model/projects/work'
import { plural, pluralWord } from '../../../model/words'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { type Deadline, dueThisWeek, nextDeadlines, standingHeadline, standingsOf } from './portfolio-figures'
import type { RatedProject } from './rated-projects'
import { TONE_COLORS } from './tone-colors'

interface PortfolioStripProps {
  boot: ProjectsBoot
  /**
   * Undefined is told apart from an empty list: the first shows a dash in place of the sum, the
   * second a 0.
   */
  issues: WorkItem[] | undefined
  rated: RatedProject[]
  onOpen(project: string): void
}

/** All active projects at a glance: how they stand, what the week brings, what comes next. */
export const PortfolioStrip = ({ boot, issues, rated, onOpen }: PortfolioStripProps) => (
  <section
    aria-label="Portfolio"
    className="mb-4 grid overflow-clip rounded-lg border border-line bg-card max-lg:divide-y lg:grid-cols-3 lg:divide-x divide-line"
  >
    <Standings rated={rated} />
    <DueThisWeek boot={boot} issues={issues} rated={rated} />
    <NextDeadline boot={boot} rated={rated} onOpen={onOpen} />
  </section>
)

const Panel = ({ title, children }: { title: string; children: ReactNode }) => (
  <div className="flex min-w-0 flex-col p-4">
    <h2 className="mb-2 text-compact text-muted">{title}</h2>
    {children}
  </div>
)

function Standings({ rated }: { rated: RatedProject[] }) {
  const groups = standingsOf(rated)
  // The bar and its spoken label leave out empty groups, which would otherwise add gaps of their
  // own. The legend below lists all groups and fades those at 0. A part grows by its count, so 3
  // on track and 1 at risk split the bar three to one.
  const shown = groups.filter(({ count }) => count)
  // The 0 covers a tone that has no group, so the sums and the headline always get a number.
  const countOf = (tone: string) => groups.find(group => group.tone === tone)?.count ?? 0
  return (
    <Panel title="How they stand">
      <p className="font-semibold text-base">{standingHeadline(countOf('good'), rated.length)}</p>
      <div
        role="img"
        aria-label={shown.map(({ count, name }) => `${count} ${name.toLowerCase()}`).join(', ')}
        className="mt-3 flex h-2 gap-0.5"
      >
        {shown.map(({ tone, count }) => (
          <span
            key={tone}
            className="rounded-full"
            style={{ flexGrow: count, background: TONE_COLORS[tone] }}
          />
        ))}
      </div>
      <ul className="mt-3 flex flex-wrap gap-x-4 gap-y-1 text-muted text-xs">
        {groups.map(({ tone, name, count }) => (
          <li key={tone} className="flex items-center gap-1.5 whitespace-nowrap">
            <span
              className={mergeClasses('size-2 rounded-full', !count && 'opacity-45')}
              style={{ background: TONE_COLORS[tone] }}
            />
            {name}{' '}
            <span className={mergeClasses('num', count && 'font-medium text-foreground')}>{count}</span>
          </li>
        ))}
      </ul>
      {countOf('warn') + countOf('bad') > 0 && (
        <p className="mt-auto pt-3 text-muted text-xs max-sm:hidden">
          The cards below put the ones that need a look first.
        </p>
      )}
    </Panel>
  )
}

/**
 * The least height in per cent for a day with anything due. With 10 items on the busiest day, a
 * day with 1 would come to 10% and is raised to 18%, while a day with 5 keeps its 50%.
 */
const LOWEST_BAR = 18

function DueThisWeek({ boot, issues, rated }: Omit<PortfolioStripProps, 'onOpen'>) {
  // Without issues the days are still built, all at 0, so the panel keeps its shape and its seven
  // columns.
  const { days, past } = dueThisWeek(boot, issues ?? [], rated)
  // Counts the seven days only; what is already past due is named separately below and isn't part
  // of this sum.
  const sum = sumOf(days, ({ count }) => count)
  // The busiest day sets the scale and fills the full height. The 1 keeps the divisor above 0 in a
  // week with nothing due. Days at 0 skip the division anyway and get a flat line of 3 pixels.
  const most = Math.max(1, ...days.map(({ count }) => count))
  return (
    <Panel title="Due this week">
      <p className="flex items-baseline gap-1.5">
        <span className="num font-semibold text-2xl leading-6">{issues ? sum : '–'}</span>
        <span className="text-compact text-muted">{pluralWord(sum, 'item')}</span>
      </p>
      <div
        role="img"
        aria-label={days.map(({ day, count }) => `${weekdayAndDay(day)}: ${count}`).join(', ')}
        className="mt-3 grid h-14 grid-cols-7 gap-1.5"
      >
        {days.map(({ day, count }) => {
          // Today is the first column, since the week runs from today and not from a fixed
          // weekday. It stands out by a stronger bar and a darker letter.
          const isToday = day === boot.today
          return (
            <span key={day} className="flex min-h-0 flex-col items-center gap-1">
              <span className="flex w-full grow items-end">
                <span
                  className={mergeClasses(
                    'w-full rounded-[3px]',
                    count ? (isToday ? 'bg-violet' : 'bg-violet/45') : 'bg-[hsl(var(--chart-track))]',
                  )}
                  style={{ height: count ? `${Math.max(LOWEST_BAR, (count / most) * 100)}%` : 3 }}
                />
              </span>
              <span
                className={mergeClasses(
                  'text-2xs leading-none',
                  isToday ? 'font-semibold text-foreground' : 'text-faint',
                )}
              >
                {WEEKDAY_NAMES[weekdayOf(day)]?.[0]}
              </span>
            </span>
          )
        })}
      </div>
      {past > 0 && <p className="mt-auto pt-3 text-bad text-xs">{past} already past due</p>}
    </Panel>
  )
}

/**
 * The full form for spoken labels and for the next deadline; the columns themselves show just the
 * first letter of the weekday.
 */
const weekdayAndDay = (day: string) => dayText(parseIsoDate(day), { weekday: true })

/**
 * The nearest deadline in large, with up to two more beneath it. A milestone and a project's own
 * end look alike here, except that a milestone also names its project.
 */
function NextDeadline({ boot, rated, onOpen }: Omit<PortfolioStripProps, 'issues'>) {
  // The list comes sorted and without past days, so the first entry is the nearest. With none at
  // all, next is undefined and the panel says so instead.
  const [next, ...later] = nextDeadlines(boot, rated)
  if (!next)
    return (
      <Panel title="Next deadline">
        <p className="text-muted text-sm">Nothing dated ahead. Give projects a target date.</p>
      </Panel>
    )
  // Never negative, because nextDeadlines drops days before today. A 0 is falsy, so it turns into
  // the word Today and the unit beside it is left out; a 3 shows as the number with its unit.
  const days = daysBetween(boot.today, next.day)
  return (
    <Panel title="Next deadline">
      <p className="flex items-baseline gap-1.5">
        <span className="num font-semibold text-2xl leading-6">{days || 'Today'}</span>
        {days > 0 && <span className="text-compact text-muted">{pluralWord(days, 'day')}</span>}
      </p>
      <button
        type="button"
        onClick={() => onOpen(next.projectId)}
        className="group mt-2 min-w-0 text-left text-sm"
      >
        <OutsideText className="block truncate font-medium group-hover:underline">{next.name}</OutsideText>
        <span className="block truncate text-muted text-xs">
          {weekdayAndDay(next.day)}
          {next.projectName && <OutsideText> · {next.projectName}</OutsideText>}
        </span>
      </button>
      {later.length > 0 && (
        <ul className="mt-auto grid gap-1.5 pt-3 text-xs max-sm:hidden">
          {later.slice(0, 2).map(deadline => (
            <LaterDeadline key={deadline.id} deadline={deadline} today={boot.today} onOpen={onOpen} />
          ))}
        </ul>
      )}
    </Panel>
  )
}

/**
 * One of the smaller entries below the nearest deadline. It opens the project even when the
 * deadline is a milestone's, since projectId is set for both kinds. The time shown is counted from
 * today and not from the deadline above it.
 */
const LaterDeadline = ({
  deadline: { name, day, projectId },
  today,
  onOpen,
}: {
  deadline: Deadline
  today: string
  onOpen(project: string): void
}) => (
  <li>
    <button
      type="button"
      onClick={() => onOpen(projectId)}
      className="flex w-full items-center gap-3 text-left hover:text-foreground"
    >
      <OutsideText className="min-w-0 grow truncate text-muted">{name}</OutsideText>
      <span className="num shrink-0">{plural(daysBetween(today, day), 'day')}</span>
    </button>
  </li>
)
