/*
 * Shows the planner page: a calendar or a filtered list of posts, with one dialog for writing and
 * viewing. `SocialFrame` loads the boot data first, then `Planner` works out the days to show from
 * the view and the month and loads the posts of those days. Whatever opens the dialog (a link, a
 * chip, a day's plus button or "New post") does so by setting `start`, and closing clears it.
 * After a save both the posts and the boot data are loaded again.
 */
import { Plus } from 'lucide-react'
import { useEffect, useState } from 'react'
import type { SocialBoot } from '../../../model/social/methods'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { ChoicePills } from '../../ui/form/choice-pills'
import { ChoiceTabs } from '../../ui/form/choice-tabs'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { useIsPhone } from '../../ui/use-media'
import { PlanCampaignButton } from '../campaigns/plan-campaign-button'
import { PostDialog, type PostStart } from '../composer/post-dialog'
import { ConnectBanner } from '../kit/connect-banner'
import { localDay, momentOfLocal } from '../kit/times'
import { SocialFrame } from '../social-frame'
import { FilteredPosts } from './filtered-posts'
import { MonthSteps } from './month-steps'
import { PlannerCalendar } from './planner-calendar'
import { POST_FILTERS, type PostFilter } from './post-filters'
import { daysOnCalendar, daysOnList } from './shown-days'
import { waitingTiles } from './waiting-tiles'

/** What goes out when: the home of everything the company posts. */
export const SocialPlanner = ({ params }: PageProps) => (
  <SocialFrame title="Social">
    {(boot, reload) => <Planner boot={boot} reloadBoot={reload} opened={params.post} />}
  </SocialFrame>
)

interface PlannerProps {
  boot: SocialBoot
  reloadBoot(): Promise<void>
  /** the post that a link names */
  opened: string | undefined
}

function Planner({ boot, reloadBoot, opened }: PlannerProps) {
  const { go } = useApp()
  const { write } = boot.can
  const today = localDay(new Date())
  const isPhone = useIsPhone()
  // The screen size picks just the first view. `useState` ignores its argument on later renders,
  // so turning or resizing the device doesn't throw the reader out of the view they chose.
  const [view, setView] = useState<'calendar' | 'list'>(isPhone ? 'list' : 'calendar')
  const [month, setMonth] = useState(today.slice(0, 7))
  const [filter, setFilter] = useState<PostFilter>('all')
  const [start, setStart] = useOpenedPost(opened)
  // The calendar follows `month`, while the list has a fixed span around today. Stepping through
  // months therefore matters to the calendar alone.
  const days = view === 'calendar' ? daysOnCalendar(month) : daysOnList(today)
  // `days` is a new object on each render, so its two strings serve as dependencies. With the
  // object itself there, the dependency would differ every time.
  const posts = useLoaded(() => rpc('social.posts.list', days), [days.from, days.to])

  const open = (post: PostStart['post']) => setStart({ post })
  // An empty object still opens the dialog, with nothing filled in; `undefined` is what stands for
  // closed.
  const writeNew = () => setStart({})
  // Called from the tiles. It switches the view as well, because the filter has no effect on the
  // calendar.
  const showList = (wanted: PostFilter) => {
    setView('list')
    setFilter(wanted)
  }
  return (
    <Page>
      <PageHeader
        title="Social"
        desc="Write once and post to every network, now or on a schedule. Vexo helps you write."
        actions={write && <PlanCampaignButton reloadBoot={reloadBoot} />}
        {...(write && { primary: { icon: Plus, label: 'New post', onClick: writeNew } })}
      />
      <ConnectBanner boot={boot} />
      <StatTiles items={waitingTiles(boot.counts, showList)} className="mb-6" />
      <div className="mb-4 flex flex-wrap items-center gap-x-4 gap-y-2">
        <ChoiceTabs
          label="View"
          value={view}
          onChange={setView}
          options={[
            { id: 'calendar', label: 'Calendar' },
            { id: 'list', label: 'List' },
          ]}
        />
        {view === 'calendar' ? (
          <MonthSteps month={month} today={today} onMonth={setMonth} />
        ) : (
          <ChoicePills
            label="Show"
            size="sm"
            items={POST_FILTERS.map(({ id, label }) => [id, label])}
            value={filter}
            onChange={setFilter}
            className="w-auto"
          />
        )}
      </div>
      {!posts.data ? (
        <NotLoaded rows={6} error={posts.error} retry={posts.reload} />
      ) : view === 'calendar' ? (
        <PlannerCalendar
          {...{ days, month, today, boot }}
          posts={posts.data}
          onOpen={open}
          {...(write && { onNew: day => setStart({ at: timeOn(day) }) })}
        />
      ) : (
        <FilteredPosts
          {...{ filter, boot }}
          posts={posts.data}
          onOpen={open}
          {...(write && { onNew: writeNew })}
        />
      )}
      <PostDialog
        start={start}
        boot={boot}
        onClose={() => {
          setStart(undefined)
          // the link would open it again
          if (opened) go('social.plan', {}, { replace: true })
        }}
        onSaved={() => {
          // The tile counts come from the boot data and not from the loaded posts, so reloading
          // one without the other would leave the two telling different things.
          void posts.reload()
          void reloadBoot()
        }}
      />
    </Page>
  )
}

/** Ten in the morning; today, once that is over, the next full hour. */
function timeOn(day: string) {
  // For a later day ten o'clock is still ahead and is taken as it is. For today at 14:20 ten is
  // over: `now % HOUR` is 20 minutes, so 14:20 + 60 - 20 gives 15:00. Exactly on the hour the
  // remainder is 0 and the result is one hour on, so it always lies in the future.
  const [ten, now] = [momentOfLocal(`${day}T10:00`), Date.now()]
  return Date.parse(ten) > now ? ten : new Date(now + HOUR - (now % HOUR)).toISOString()
}

/**
 * In milliseconds, as `Date.now()` counts.
 */
const HOUR = 3_600_000

/** What lies open in the dialog, at first what a link names; where that is gone, there is only the planner. */
function useOpenedPost(id: string | undefined) {
  // The whole state pair is handed back, so the planner opens and closes the dialog with the same
  // setter that the link uses here.
  const opening = useState<PostStart>()
  const [, setStart] = opening
  // Without an id the loader answers `undefined` and sends no request.
  const { data: post } = useLoaded(async () => (id ? rpc('social.post.get', id) : undefined), [id], {
    live: false,
  })
  // Runs when the loaded post changes and not on each render; otherwise a dialog just closed would
  // open again at once. A post that didn't load leaves `start` untouched.
  useEffect(() => {
    if (post) setStart({ post })
  }, [post])
  return opening
}
