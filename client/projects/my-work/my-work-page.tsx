/*
 * Draws the page on which one person sees what waits for them. Their own project items come from
 * useProjects and the rest from the projects.mywork call; myWorkOf merges the two into entries,
 * from which the summary, the cards for started work and the dated sections are drawn. Nothing
 * appears until the boot and the issues are there, yet a slow or failed call leaves the person's
 * own items in view. Approved cards are hidden by a set of keys held in the page, so an undo has
 * to drop the key and load anew.
 */
import { CircleCheck, Sparkles, TriangleAlert } from 'lucide-react'
import { memo, useCallback, useEffect, useRef, useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkItem } from '../../../model/projects/work'
import { useApp } from '../../core/app-context'
import { LiveAreas } from '../../core/page-areas'
import { peekLink } from '../../core/peek-link'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { NoticesWaiting } from '../../notices'
import { MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { ProgressRing } from '../../ui/progress'
import { ErrorState } from '../../ui/states'
import { Together, useArrival } from '../../ui/together'
import { VirtualList } from '../../ui/virtual-list'
import { useProjects } from '../data/use-projects'
import { DueChip } from '../glyphs/due-chip'
import { EmptyCard } from '../glyphs/empty-card'
import { ItemRowsSkeleton } from '../glyphs/item-rows-skeleton'
import { StatusIcon } from '../glyphs/status-icon'
import { SubProgress } from '../glyphs/sub-progress'
import { HandToVexoButton } from '../items/hand-to-vexo-button'
import type { ItemProps } from '../items/item-handlers'
import { ItemRow } from '../items/item-row'
import { categoryOf, stateOf } from '../lib/item-state'
import { itemsParams } from '../lib/view-params'
import { QuickAdd } from '../quick-add/quick-add'
import { MyWorkTaskRow } from './my-work-task-row'
import { WaitingOnYou } from './waiting-on-you'
import { BUCKETS, myWorkOf, type WorkEntry } from './work-buckets'

/**
 * Taken from the return value of myWorkOf, so the summary follows its shape without a second
 * declaration.
 */
type Work = ReturnType<typeof myWorkOf>

/** Everything that waits for one person, in the order in which it needs them. A change in any module can change it. */
export const MyWorkPage = () => (
  <LiveAreas value={undefined}>
    <Together>
      <MyWork />
    </Together>
  </LiveAreas>
)

/**
 * Until the call answers, the lists are built from the person's own project items alone, because
 * missing tasks count as an empty list.
 */
function MyWork() {
  const { boot, issues } = useProjects()
  const { data, error, reload } = useLoaded(() => rpc('projects.mywork'), [], { seenAs: 'mywork' })
  // Keys of the cards approved since the page was mounted. A change makes a new Set, because React
  // compares state by identity and would skip the redraw after a change in place.
  const [done, setDone] = useState<ReadonlySet<string>>(new Set())
  // A failed call counts as arrived too, otherwise a failure would leave the arrival unreported.
  // The hook stands before the early return because React needs the same hooks in the same order
  // on each render.
  useArrival(Boolean(boot && issues && (data || error)))
  if (!boot || !issues) return null

  const work = myWorkOf(boot, issues, data?.items ?? [])
  // The loaded list isn't edited: a card leaves because its key is in done. As long as there is no
  // data the list is empty.
  const cards = data?.waiting.filter(({ key }) => !done.has(key)) ?? []
  // myWorkOf keeps notices out of the entries, so they are looked for in the raw items. Without
  // this, a person with nothing but notices would be told that all is clear.
  const hasNotices = data?.items.some(({ source }) => source === 'notices') ?? false
  const hasMore = hasNotices || cards.length > 0
  // With no entries there are three endings: a skeleton while neither data nor an error has come,
  // the error box if the call failed, and the “All clear” card once data is there and neither
  // notices nor decisions wait. A failed first load can't end in “All clear”, as it isn't known
  // then what else waits.
  return (
    <>
      {/* what else is late is only known with the rest */}
      {data && <Summary work={work} hasMore={hasMore} />}
      {!data && error && (
        <ErrorState compact title="What else waits for you didn't load" error={error} retry={reload} />
      )}
      {hasNotices && <NoticesWaiting />}
      <WaitingOnYou
        cards={cards}
        onDone={key => setDone(now => new Set([...now, key]))}
        onUndone={key => {
          // The key goes first, so the card is back at once if the loaded data still holds it. The
          // reload covers the case where a load in between had already dropped it.
          setDone(now => new Set([...now].filter(other => other !== key)))
          void reload()
        }}
        onRefused={reload}
      />
      {boot.me.staff && (
        <QuickAdd
          boot={boot}
          defaults={{ assigneeId: boot.me.id }}
          placeholder="Add something to do, like “Send the VAT return on Friday”"
        />
      )}
      <PickUp boot={boot} items={work.inProgress} />
      {BUCKETS.map(({ id, ...heading }) => (
        <Section key={id} boot={boot} entries={work.of(id)} {...heading} />
      ))}
      {!work.entries.length && !data && !error && <ItemRowsSkeleton n={4} />}
      {!work.entries.length && data && !hasMore && (
        <EmptyCard
          icon={CircleCheck}
          title="All clear"
          body="Nothing is waiting on you anywhere in VexoKX. Add what's next above."
        />
      )}
      <Backlog count={work.backlog} />
    </>
  )
}

/**
 * The warning starts above this number: three items in progress pass, a fourth brings it up.
 */
const MANY_AT_ONCE = 3

/**
 * The numbers come from two sets: entries includes tasks of other modules, while active,
 * inProgress and doneThisWeek cover the person's own project items. With 2 active items and 3
 * tasks from elsewhere the line says 5 open, but the ring reckons with the 2.
 */
function Summary({ work, hasMore }: { work: Work; hasMore: boolean }) {
  const { entries, inProgress, doneThisWeek, active } = work
  const [late, today] = [work.of('late').length, work.of('today').length]
  // Someone who finished their last open item this week still gets the box, with the ring at 100%.
  if (!entries.length && !inProgress.length && !doneThisWeek) return null
  // 3 done and 9 active give 12, thus a ring at 25%. If all there is comes from other modules this
  // is 0, and the check on counted below then leaves out ring and badge, which also avoids
  // dividing 0 by 0.
  const counted = active.length + doneThisWeek
  // The late count takes the place of the ring when nothing was finished in the last seven days
  // and something is late; the ring would stand at 0% then.
  return (
    <section className="mb-7 rounded-lg border border-line bg-card p-4">
      <div className="flex items-center gap-4">
        {counted > 0 &&
          (doneThisWeek || !late ? (
            <ProgressRing
              value={Math.round((doneThisWeek / counted) * 100)}
              size={56}
              stroke={5}
              label="Done this week"
            />
          ) : (
            <span className="grid size-14 shrink-0 place-content-center rounded-full bg-bad-soft text-center text-bad">
              <b className="num text-lg leading-none">{late}</b>
              <span className="text-2xs">late</span>
            </span>
          ))}
        <div className="min-w-0">
          <p className="font-semibold text-reading">{headline({ late, today, entries, hasMore })}</p>
          {entries.length || inProgress.length ? (
            <MetaLine
              className="num text-muted text-sm"
              items={[
                `${doneThisWeek} done in the last 7 days`,
                `${inProgress.length} in progress`,
                `${entries.length} open across VexoKX`,
              ]}
            />
          ) : (
            <p className="num text-muted text-sm">{doneThisWeek} finished this week.</p>
          )}
        </div>
      </div>
      {inProgress.length > MANY_AT_ONCE && (
        <p className="mt-3 flex gap-2 rounded-md bg-warn-soft px-3 py-2 text-warn text-xs">
          <TriangleAlert className="size-4 shrink-0" aria-hidden="true" />
          {inProgress.length} things in progress at once. Finishing one before starting the next is faster.
        </p>
      )}
    </section>
  )
}

/**
 * The first case that fits wins, from the most pressing down. 2 late and none for today reads “2
 * late, 0 for today”; open work that is dated later or not at all reaches the third line.
 */
function headline({
  late,
  today,
  entries,
  hasMore,
}: {
  late: number
  today: number
  entries: WorkEntry[]
  hasMore: boolean
}) {
  if (late) return `${late} late, ${today} for today`
  if (today) return `${today} for today. Nothing late.`
  if (entries.length) return 'Nothing late. Nothing due today.'
  // a notice or a decision below waits all the same
  return hasMore ? 'No work of your own waits.' : 'Nothing waiting on you.'
}

/**
 * Started items past the sixth get no card, but they are still listed in the section for their
 * date.
 */
const MOST_CARDS = 6

/**
 * A card repeats a row from a section below rather than replacing it, since inProgress is a part
 * of the active items that go into entries. The cards keep the order of the issues: myWorkOf
 * filters them without sorting.
 */
function PickUp({ boot, items }: { boot: ProjectsBoot; items: WorkItem[] }) {
  const { go } = useApp()
  if (!items.length) return null
  return (
    <section className="mb-7">
      <h2 className="mb-2 font-semibold text-sm">Pick up where you left off</h2>
      <div className="grid gap-2.5 sm:grid-cols-2 xl:grid-cols-3">
        {items.slice(0, MOST_CARDS).map(item => (
          <button
            key={item.id}
            type="button"
            {...peekLink('projects.issue', { id: item.id })}
            onClick={() => go('projects.issue', { id: item.id })}
            className="grid content-start gap-1.5 rounded-lg border border-line bg-card p-3 text-left hover:border-line-strong"
          >
            <span className="num flex items-center gap-1.5 text-muted text-xs">
              <StatusIcon cat={categoryOf(boot, item)} size={13} />
              {item.key} · {stateOf(boot, item)?.name ?? 'In progress'}
            </span>
            <OutsideText className="line-clamp-2 text-sm">{item.title}</OutsideText>
            {(item.subs > 0 || item.due) && (
              <span className="flex items-center gap-3">
                <SubProgress done={item.subsDone} total={item.subs} />
                <DueChip due={item.due} today={boot.today} />
              </span>
            )}
          </button>
        ))}
      </div>
    </section>
  )
}

/**
 * The title, hint and tone are spread in from BUCKETS, where some buckets lack the last two; hence
 * the optional fields.
 */
interface SectionProps {
  boot: ProjectsBoot
  entries: WorkEntry[]
  title: string
  hint?: string
  tone?: string
}

function Section({ boot, entries, title, hint, tone }: SectionProps) {
  // Called before the early return, so the hooks keep their order when a section fills up or
  // empties.
  const openItem = useOpenItem()
  if (!entries.length) return null
  // An entry is told apart by whether it has an item or a task. The key of a task includes its
  // source, because two modules could use the same id and a repeated key would make React mix up
  // rows.
  return (
    <section className="mb-7">
      <h2 className="mb-2 flex items-baseline gap-2 text-sm">
        <span className={mergeClasses('font-semibold', tone)}>{title}</span>
        <span className="num text-muted">{entries.length}</span>
        {hint && <span className="text-muted text-xs">{hint}</span>}
      </h2>
      <div role="list" aria-label={title} className="rounded-lg border border-line bg-card">
        <VirtualList
          animate={false}
          estimate={44}
          divided
          items={entries}
          keyOf={entry => ('item' in entry ? entry.item.id : `${entry.task.source} ${entry.task.id}`)}
          render={entry =>
            'item' in entry ? (
              <OwnItemRow item={entry.item} boot={boot} onOpen={openItem} />
            ) : (
              <MyWorkTaskRow task={entry.task} today={boot.today} />
            )
          }
        />
      </div>
    </section>
  )
}

/**
 * memo compares item, boot and onOpen by identity, so the click handler has to stay the same
 * function between renders; useOpenItem sees to that. A new boot object redraws the row too.
 */
const OwnItemRow = memo(function OwnItemRow({ item, boot, onOpen }: ItemProps) {
  const { id, title, due } = item
  // The same five fields that MyWorkTaskRow hands over, with the source fixed. An item whose state
  // isn't found gets an empty status.
  const task = { source: 'projects', id, title, due, status: stateOf(boot, item)?.name ?? '' }
  return <ItemRow item={item} boot={boot} onOpen={onOpen} end={<HandToVexoButton task={task} />} />
})

/** The same function always: a row is drawn anew only when its item changed. */
function useOpenItem() {
  const { go } = useApp()
  const latest = useRef(go)
  // Without a dependency list this runs after each render, so a click uses the latest go although
  // the callback below isn't rebuilt.
  useEffect(() => {
    latest.current = go
  })
  // The empty list keeps one function for as long as the section is mounted. It can stay empty
  // because go is read from the ref at the moment of the click.
  return useCallback((_event: unknown, { id }: WorkItem) => latest.current('projects.issue', { id }), [])
}

/**
 * myWorkOf counts these items but keeps them out of the entries, so no section above lists them. A
 * count of 0 draws nothing.
 */
function Backlog({ count }: { count: number }) {
  const { go } = useApp()
  if (!count) return null
  const filtered = itemsParams({
    conds: [
      { f: 'assignee', op: 'is', v: ['me'] },
      { f: 'status', op: 'is', v: ['@backlog'] },
    ],
  })
  return (
    <p className="flex items-center gap-2 text-muted text-sm">
      <Sparkles className="size-4" aria-hidden="true" />
      <span>
        {count} more in your backlog.{' '}
        <button
          type="button"
          onClick={() => go('projects.issues', filtered)}
          className="text-foreground underline underline-offset-4"
        >
          See them
        </button>
      </span>
    </p>
  )
}
