/*
 * Draws posts on a seven-column month grid and lists the ones without a publish time underneath.
 * `PlannerCalendar` splits the posts by `publishAt`, groups the timed ones by day and hands a
 * `DayCell` the group of its day; the cell shows the first few as chips and counts the rest. No
 * state is kept here: opening a post or starting a new one goes back to the parent through
 * `onOpen` and `onNew`.
 */
import { Plus } from 'lucide-react'
import { daysOf, WEEKDAY_ABBR } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { SocialBoot } from '../../../model/social/methods'
import type { SocialPost } from '../../../model/social/post'
import { mergeClasses } from '../../ui/merge-classes'
import { PostList } from '../kit/post-list'
import { localDay } from '../kit/times'
import { CalendarPostChip } from './calendar-post-chip'

interface PlannerCalendarProps {
  posts: SocialPost[]
  /**
   * First and last day of the grid, which can reach into the months before and after `month`.
   */
  days: { from: string; to: string }
  /**
   * The `YYYY-MM` start of a date. A cell whose day doesn't start with it is drawn as outside the
   * month.
   */
  month: string
  today: string
  boot: SocialBoot
  onOpen(post: SocialPost): void
  /** for those who write */
  onNew?(day: string): void
}

const SHOWN = 3

/** A month of posts, each on its day and at its time; drafts without one stand below. */
export function PlannerCalendar({
  posts,
  days: { from, to },
  month,
  today,
  boot,
  onOpen,
  onNew,
}: PlannerCalendarProps) {
  const drafts = posts.filter(({ publishAt }) => !publishAt)
  // The keys have to be written just like the strings from `daysOf`: a post whose key matches no
  // cell shows up nowhere on the grid.
  const byDay = groupBy(
    posts.filter(({ publishAt }) => publishAt),
    ({ publishAt }) => localDay(publishAt),
  )
  return (
    <>
      <div className="grid grid-cols-7 overflow-clip rounded-lg border border-line bg-card">
        {WEEKDAY_ABBR.map(name => (
          <span key={name} className="p-2 text-muted text-xs">
            {name}
          </span>
        ))}
        {daysOf(from, to).map(day => (
          <DayCell
            key={day}
            {...{ day, today, boot, onOpen }}
            isOutside={!day.startsWith(month)}
            posts={byDay.get(day) ?? []}
            {...(day >= today && { onNew })}
          />
        ))}
      </div>
      {drafts.length > 0 && (
        <section className="mt-6">
          <h2 className="mb-2 font-semibold text-base">Drafts ({drafts.length})</h2>
          <PostList posts={drafts} boot={boot} onOpen={onOpen} />
        </section>
      )}
    </>
  )
}

interface DayCellProps extends Pick<PlannerCalendarProps, 'posts' | 'today' | 'boot' | 'onOpen' | 'onNew'> {
  day: string
  isOutside: boolean
}

/**
 * `onNew` comes along for today and later, since `day >= today` compares ISO dates as text, which
 * sorts them by time. Past days, and readers who may not write, get no plus button.
 */
function DayCell({ day, today, isOutside, posts, boot, onOpen, onNew }: DayCellProps) {
  // With 5 posts this is 2: three chips and "+2 more". With 3 or fewer it is zero or negative, and
  // the line is left out.
  const more = posts.length - SHOWN
  return (
    <div
      className={mergeClasses(
        'group flex min-h-18 min-w-0 flex-col gap-1 border-line border-t border-r p-1 md:min-h-28 md:p-1.5 [&:nth-child(7n)]:border-r-0',
        isOutside && 'bg-surface/55',
      )}
    >
      <div className="flex h-6 items-center justify-between">
        <span
          className={mergeClasses(
            'num grid size-6 shrink-0 place-items-center rounded-full text-compact',
            isOutside && 'text-muted',
            day === today && 'bg-foreground font-semibold text-background',
          )}
        >
          {Number(day.slice(8))}
        </span>
        {onNew && (
          <button
            type="button"
            aria-label={`New post on ${day}`}
            onClick={() => onNew(day)}
            className="relative grid size-6 place-items-center rounded-sm text-muted opacity-0 after:absolute after:-inset-1.5 hover:bg-hover hover:text-foreground max-md:size-4 focus-visible:opacity-100 group-hover:opacity-100 pointer-coarse:opacity-100"
          >
            <Plus className="size-4" aria-hidden="true" />
          </button>
        )}
      </div>
      {posts.slice(0, SHOWN).map(post => (
        <CalendarPostChip key={post.id} post={post} boot={boot} onClick={() => onOpen(post)} />
      ))}
      {more > 0 && <span className="px-1 text-2xs text-muted">+{more} more</span>}
    </div>
  )
}
