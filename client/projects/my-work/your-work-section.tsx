/*
 * Shows a short form of a person's project work on Home, fed by a single projects.home call.
 * YourWorkSection decides whether there is a section at all and hands the answer to two cards:
 * counts of due, started and finished work in one, projects in trouble in the other. While the
 * answer is on its way both cards hold a skeleton. Nothing here changes data; presses lead to My
 * work, to the project list or to a project.
 */
import { shortDay } from '../../../model/dates'
import type { ProjectsHome } from '../../../model/projects/my-work'
import type { Health } from '../../../model/projects/project'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { AnimatedNumber } from '../../ui/animated-number'
import { Button } from '../../ui/button'
import { ChartSection, MoreLink } from '../../ui/charts/report-layout'
import { RingChart } from '../../ui/charts/ring-chart'
import { ShareBar } from '../../ui/charts/share-bar'
import { OutsideText } from '../../ui/outside-text'
import { Skeleton } from '../../ui/skeletons'
import { useArrival } from '../../ui/together'

/** On Home: what is due this week, and the projects that need a look. */
export function YourWorkSection() {
  const { go } = useApp()
  const { data, error } = useLoaded(() => rpc('projects.home'), [], { seenAs: 'home.work', persist: true })
  // An error counts as arrived too. The hook sits before the early return, so the order of hooks
  // stays the same when the section goes away.
  useArrival(Boolean(data || error))
  // A failure with no data to show hides the section without a message, and so does an answer
  // marked empty. If there is data beside an error, the section stays.
  if ((!data && error) || data?.empty) return null
  return (
    <ChartSection
      title="Your work"
      desc="What is due, what is moving and projects that need a look"
      action={<MoreLink onClick={() => go('projects.mywork')}>My work</MoreLink>}
    >
      <div className="grid gap-5 lg:grid-cols-2">
        <div className="flex flex-col rounded-lg border border-line bg-card p-5">
          {data ? <MyWeek mine={data.mine} /> : <Skeleton className="h-40 w-full" />}
        </div>
        <div className="rounded-lg border border-line bg-card p-5">
          {data ? <AtRisk projects={data.risk} /> : <Skeleton className="h-40 w-full" />}
        </div>
      </div>
    </ChartSection>
  )
}

/**
 * The counts arrive ready made; only their sum is worked out here. The finished count is plain
 * text, while the others can be pressed.
 */
function MyWeek({ mine: { overdue, today, week, doing, done7 } }: Pick<ProjectsHome, 'mine'>) {
  const { go } = useApp()
  // One handler for the numbers, the segments of the bar and the button, since they lead to the
  // same page.
  const open = () => go('projects.mywork')
  // The three counts must not overlap, or work would be added twice: 2 overdue, 1 today and 4 in
  // the rest of the week give 7. Late work is part of the sum, which the line under the number
  // says when there is some.
  const due = overdue + today + week
  // The button's words depend on due plus doing, so started work without a near date still counts
  // as something to see.
  return (
    <>
      <div className="mb-5 flex flex-wrap items-start gap-x-6 gap-y-3">
        <button type="button" onClick={open} className="min-w-0 grow basis-48 text-left">
          <span className="num block font-semibold text-3xl">
            <AnimatedNumber value={due} />
          </span>
          <span className="text-muted text-sm">
            due in the next 7 days{overdue > 0 && ', late ones included'}
          </span>
        </button>
        <div className="flex gap-6 whitespace-nowrap">
          <button type="button" onClick={open} className="text-left">
            <span className="num block font-semibold text-lg">{doing}</span>
            <span className="text-muted text-xs">In progress</span>
          </button>
          <span>
            <span className="num block font-semibold text-good text-lg">{done7}</span>
            <span className="text-muted text-xs">Done, 7 days</span>
          </span>
        </div>
      </div>
      <ShareBar
        size="sm"
        hideZero={false}
        showShare={false}
        segs={[
          { key: 'late', label: 'Late', count: overdue, status: 'critical', onClick: open },
          { key: 'today', label: 'Today', count: today, status: 'warn', onClick: open },
          { key: 'week', label: 'Rest of the week', count: week, status: 'info', onClick: open },
        ]}
      />
      <div className="mt-auto pt-5">
        <Button variant="outline" className="w-full" onClick={open}>
          {due + doing ? 'See each one in My work' : "Nothing waiting. Write down what's next"}
        </Button>
      </div>
    </>
  )
}

/** One listed here though its last update said "on track" is late by now: its dates weigh more. */
const PROJECT_HEALTH: Record<Health | '', [word: string, tone: string]> = {
  on_track: ['Behind', 'text-warn'],
  at_risk: ['At risk', 'text-warn'],
  off_track: ['Off track', 'text-bad'],
  '': ['Behind', 'text-warn'],
}

function AtRisk({ projects }: { projects: ProjectsHome['risk'] }) {
  const { go } = useApp()
  // With no project to show, the card turns into a way to the project list instead of standing
  // empty.
  if (!projects.length)
    return (
      <button
        type="button"
        onClick={() => go('projects.list')}
        className="size-full min-h-32 rounded-md border border-line-strong border-dashed px-6 text-center text-sm"
      >
        <span className="block font-medium">Projects</span>
        <span className="text-muted">
          Nothing at risk. Projects with late work or a bad update show up here.
        </span>
      </button>
    )
  // Projects keep the order in which they arrive, with no sorting or limit here.
  return (
    <>
      <h3 className="mb-2 font-semibold text-sm">Projects that need a look</h3>
      <ul className="@container -mx-2">
        {projects.map(({ id, name, progress, late, target, health }) => {
          // The type of PROJECT_HEALTH demands a pair for each health and for the empty one, so
          // the lookup can be taken apart at once. A project marked on_track reads “Behind” in
          // this list.
          const [word, tone] = PROJECT_HEALTH[health]
          // Progress is a percentage, while the ring is given a fraction: 40 becomes 0.4. The ring
          // and the written percentage take turns by width, so one of them is in view. A late
          // count of 0 is left out, and an empty target reads “no target date”.
          return (
            <li key={id}>
              <button
                type="button"
                {...peekLink('projects.project', { id })}
                onClick={() => go('projects.project', { id })}
                className="flex w-full items-center gap-3 rounded-md px-2 py-2 text-left hover:bg-hover"
              >
                <span className="min-w-0 grow">
                  <OutsideText className="block truncate font-medium text-sm">{name}</OutsideText>
                  <span className="num text-muted text-xs">
                    <span className="sm:@2xs:hidden">{progress}% · </span>
                    {late > 0 && `${late} late · `}
                    {target ? `due ${shortDay(target)}` : 'no target date'}
                  </span>
                </span>
                <span className="max-sm:hidden @max-2xs:hidden">
                  <RingChart value={progress / 100} size={38} label={`${progress}% done`} />
                </span>
                <span className={`w-16 shrink-0 text-right font-medium text-xs ${tone}`}>{word}</span>
              </button>
            </li>
          )
        })}
      </ul>
    </>
  )
}
