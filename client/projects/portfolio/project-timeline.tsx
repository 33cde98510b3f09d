/*
 * Draws projects as bars on a shared scale of months, one row per project, with a marker for today
 * and diamonds for milestones. The scale is made once from today's date and passed to the rows,
 * which turn dates into per cent of its width through placeOf. Each row stacks layers on one
 * another: the planned stretch, the tinted parts that are behind or overdue, the finished part,
 * then today and the milestones. Projects with neither a start nor a target are left out.
 */
import { dayOfMoment } from '../../../model/dates'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { Milestone } from '../../../model/projects/project'
import { peekLink } from '../../core/peek-link'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { formatDay } from '../lib/day-words'
import type { RatedProject } from './rated-projects'
import { type TimelineScale, timelineScale } from './timeline-scale'
import { TONE_COLORS } from './tone-colors'

interface ProjectTimelineProps {
  boot: ProjectsBoot
  rated: RatedProject[]
  onOpen(id: string): void
}

/**
 * Used by the heading and by each row, so that the months above and the bars below share the same
 * columns. Changing it in one place only would shift the bars against the month names.
 */
const COLUMNS = 'grid grid-cols-[140px_minmax(0,1fr)] sm:grid-cols-[240px_minmax(0,1fr)] gap-4 px-4'

export function ProjectTimeline({ boot, rated, onOpen }: ProjectTimelineProps) {
  const scale = timelineScale(boot.today)
  // Place of today in per cent of the scale, for the label in the heading. The rows work out the
  // same value for their own line, so label and lines meet.
  const now = scale.placeOf(boot.today)
  // One of the two dates is enough, as a row fills in the other: the day of creation for a missing
  // start, today for a missing target.
  const dated = rated.filter(({ project }) => project.target || project.start)
  if (!dated.length)
    return (
      <p className="rounded-lg border border-line-strong border-dashed px-6 py-12 text-center text-muted text-sm">
        Give projects a start or target date to see them here.
      </p>
    )
  return (
    <div className="quiet-scroll overflow-x-auto rounded-lg border border-line bg-card">
      <div className="min-w-[760px]">
        <div className={mergeClasses(COLUMNS, 'pt-3 pb-2 text-muted text-xs')}>
          <span />
          <div className="relative grid grid-cols-8 pt-6">
            <span
              className="-translate-x-1/2 absolute top-0 rounded-full bg-violet px-2 py-0.5 font-medium text-2xs text-on-violet"
              style={{ left: `${now}%` }}
            >
              Today
            </span>
            {scale.months.map(({ month, name, isNow }) => (
              <span key={month} className={isNow ? 'font-semibold text-foreground' : undefined}>
                {name}
              </span>
            ))}
          </div>
        </div>
        {dated.map(one => (
          <TimelineRow key={one.project.id} boot={boot} rated={one} scale={scale} onOpen={onOpen} />
        ))}
      </div>
    </div>
  )
}

interface TimelineRowProps {
  boot: ProjectsBoot
  rated: RatedProject
  scale: TimelineScale
  onOpen(id: string): void
}

/**
 * In per cent of the scale, like the places. It keeps a project of a day or two visible.
 */
const SHORTEST_BAR = 1.5

/**
 * All places are per cent of the same scale, so they can be compared and subtracted. The bar goes
 * from `from` to `to`, and `done` lies between them in proportion to the progress.
 */
function TimelineRow({ boot, rated: { project, rating }, scale, onOpen }: TimelineRowProps) {
  const { id, name, start, target, createdAt, progress } = project
  const { placeOf } = scale
  const now = placeOf(boot.today)
  // Capped so that the shortest bar still fits before the right edge: a start at place 100 is
  // drawn from 98.5.
  const from = Math.min(placeOf(start || dayOfMoment(createdAt)), 100 - SHORTEST_BAR)
  // With a start at 40 and a target at 40.5 the bar ends at 41.5. The same rule covers a target
  // before the start, which would otherwise give a negative width.
  const to = Math.max(from + SHORTEST_BAR, placeOf(target || boot.today))
  // A bar from 20 to 60 at 25% progress is filled up to 20 + 40 * 25 / 100 = 30.
  const done = from + ((to - from) * progress) / 100
  const needsLook = rating.tone === 'warn' || rating.tone === 'bad'
  // The range includes scale.from but not scale.to. An empty target sorts before any date as text,
  // so milestones without a date drop out here too.
  const milestones = boot.milestones.filter(
    ({ projectId, target }) => projectId === id && target >= scale.from && target < scale.to,
  )
  // The order of the layers matters, as later ones are painted over earlier ones. For a bar from
  // 20 to 60 that is done up to 30, with today at 50 and a warn or bad rating, the stretch from 30
  // to 50 is tinted. The tint ends with the bar; what lies between a passed target and today gets
  // a stretch of its own, unless the work is at 100%.
  return (
    <button
      type="button"
      {...peekLink('projects.project', { id })}
      onClick={() => onOpen(id)}
      className={mergeClasses(
        COLUMNS,
        'no-hit -outline-offset-2 w-full items-stretch border-line border-t text-left hover:bg-hover/60',
      )}
    >
      <span className="min-w-0 py-2.5">
        <OutsideText className="block truncate font-medium text-sm">{name}</OutsideText>
        <span className="num flex items-center gap-1.5 text-muted text-xs">
          <span
            className="size-2 shrink-0 rounded-full"
            style={{ background: TONE_COLORS[rating.tone] }}
            aria-hidden="true"
          />
          {progress}% <span className="truncate">{rating.label}</span>
        </span>
      </span>
      <span className="relative grid grid-cols-8">
        {scale.months.map(({ month }) => (
          <span key={month} className="border-line/70 border-l" />
        ))}
        <Stretch from={from} to={to} className="bg-(--c1)/20" />
        {needsLook && now > done && (
          <Stretch
            from={done}
            to={Math.min(now, to)}
            color={TONE_COLORS[rating.tone]}
            className="opacity-35"
          />
        )}
        {target && target < boot.today && progress < 100 && (
          <Stretch
            from={placeOf(target)}
            to={now}
            color={TONE_COLORS.bad}
            className="opacity-35"
            title="Past its target"
          />
        )}
        <Stretch from={from} to={done} className="bg-(--c1)" />
        <span className="absolute inset-y-0 w-px bg-violet" style={{ left: `${now}%` }} />
        {milestones.map(milestone => (
          <Diamond key={milestone.id} milestone={milestone} at={placeOf(milestone.target)} />
        ))}
      </span>
    </button>
  )
}

interface StretchProps {
  /** per cent of the scale */
  from: number
  to: number
  /**
   * Goes in as an inline background. When left out, the colour from className applies.
   */
  color?: string
  className: string
  title?: string
}

/**
 * The width is held at 0 or above, since CSS ignores a negative one and the span would then fall
 * back to its automatic width.
 */
const Stretch = ({ from, to, color, className, title }: StretchProps) => (
  <span
    title={title}
    className={mergeClasses('-translate-y-1/2 absolute top-1/2 h-3 rounded-[4px]', className)}
    style={{ left: `${from}%`, width: `${Math.max(0, to - from)}%`, background: color }}
  />
)

/**
 * Filled from 100% on, hollow before that. The shift by half its size puts the centre, not the
 * left edge, on the date.
 */
const Diamond = ({ milestone, at }: { milestone: Milestone; at: number }) => {
  const { name, target, progress, done, total } = milestone
  return (
    <span
      title={`${name}: ${formatDay(target)} · ${done} of ${total} done`}
      className={mergeClasses(
        '-translate-x-1/2 -translate-y-1/2 absolute top-1/2 size-2.5 rotate-45 rounded-[2px] border-2 border-foreground',
        progress >= 100 ? 'bg-foreground' : 'bg-card',
      )}
      style={{ left: `${at}%` }}
    />
  )
}
