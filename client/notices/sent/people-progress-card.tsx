/*
 * Shows the people a notice went to as a grid of faces, with tabs by state and a line of detail
 * for the one pressed. The tab goes into the request, so each choice is a list of its own that
 * loads page by page, while the numbers on the tabs come from the report. Pressing a face stores
 * its id, the person is looked up among the loaded ones, and `storyOf` puts their times into
 * words. A reminder sent from here is passed up through `onChanged`.
 */
import { Ban, Check, Eye, type LucideIcon, Minus, X } from 'lucide-react'
import { useState } from 'react'
import { firstName } from '../../../model/names'
import type { NoticeRecipient, NoticeReport, RecipientState } from '../../../model/notices/report'
import { ownDateTime, ownDay } from '../../core/device-dates'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { Avatar } from '../../ui/avatar'
import { ChartCard } from '../../ui/charts/chart-card'
import { mergeClasses } from '../../ui/merge-classes'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { Tabs } from '../../ui/tabs'
import { RECIPIENT_LOOKS } from './progress-cards'
import { RemindButton } from './remind-button'

/**
 * Sets the order of the tabs, not of the people, which is the server's.
 */
const SHOWN: RecipientState[] = ['unopened', 'opened', 'done', 'declined', 'gone']

/** Each person it reached, whoever is furthest behind first. */
export function PeopleProgressCard({ report, onChanged }: { report: NoticeReport; onChanged(): void }) {
  const { id, needsAck, needsSign, states } = report
  // Everyone counts without the hidden: a total of 40 with 3 hidden shows 37.
  const shown = report.total - report.hidden
  const [show, setShow] = useState<RecipientState | 'all'>('all')
  // An id, or '' for nobody. Keeping the id lets the details follow a reload, where a stored
  // person would go stale.
  const [opened, setOpened] = useState('')
  const { items, next, more, error, reload } = usePages(
    asked => rpc('notices.people', id, { ...asked, ...(show !== 'all' && { state: show }) }),
    // whoever went on stands elsewhere
    [id, show, states],
  )
  // Looks only among the loaded people. If a reload no longer brings this one, the details
  // disappear by themselves.
  const person = items?.find(({ id }) => id === opened)
  // When an acknowledgement is needed, the description adds up unopened and opened: 4 and 6 give
  // '10 still to acknowledge', while declined and gone are left out. The tabs for declined and
  // gone appear only when somebody is in them, and Done only when there is something to be done.
  // The table waits until no further page is left.
  return (
    <ChartCard
      tour="nr-people"
      title="People"
      desc={
        needsAck
          ? `${states.unopened + states.opened} still to ${needsSign ? 'sign' : 'acknowledge'}`
          : `${states.unopened} not opened yet`
      }
      actions={
        needsAck && (
          <span className="max-sm:hidden">
            <RemindButton report={report} onReminded={onChanged} />
          </span>
        )
      }
      // a table says that it holds everybody
      table={items && !next ? tableOf(items, needsAck) : undefined}
    >
      <Tabs
        size="sm"
        label="Show"
        value={show}
        onChange={id => {
          setShow(id as typeof show)
          // Cleared with the tab, or somebody pressed earlier would show their details again
          // whenever the new tab holds them too.
          setOpened('')
        }}
        className="mb-3"
        tabs={[
          { id: 'all', label: 'Everyone', count: shown },
          ...SHOWN.filter(state => (state !== 'declined' && state !== 'gone') || states[state])
            .filter(state => state !== 'done' || needsAck)
            .map(state => ({ id: state, label: RECIPIENT_LOOKS[state].label, count: states[state] })),
        ]}
      />
      {!items && <NotLoaded compact error={error} retry={reload} />}
      {items?.length === 0 && <p className="py-4 text-muted text-sm">Nobody here.</p>}
      <div className="quiet-scroll -mx-2 max-h-80 overflow-y-auto">
        <ul className="grid grid-cols-[repeat(auto-fill,minmax(72px,1fr))]">
          {items?.map(person => (
            <li key={person.id}>
              <Face
                person={person}
                isOpen={person.id === opened}
                onPress={() => setOpened(person.id === opened ? '' : person.id)}
              />
            </li>
          ))}
        </ul>
        <MoreRows next={next} more={more} />
      </div>
      <div aria-live="polite">{person && <Detail person={person} report={report} />}</div>
    </ChartCard>
  )
}

/**
 * A Record over all states, so adding a state without an icon fails the type check.
 */
const ICONS: Record<RecipientState, LucideIcon> = {
  done: Check,
  opened: Eye,
  unopened: Minus,
  declined: X,
  gone: Ban,
}

interface FaceProps {
  person: NoticeRecipient
  /**
   * Whether the details below are this person's; a second press on the same face closes them.
   */
  isOpen: boolean
  onPress(): void
}

/**
 * The state shows three ways: ring colour, small icon and the spoken label. The colour alone
 * wouldn't reach everyone, and the label carries the full name where the face shows only the
 * first.
 */
function Face({ person: { id, name, state }, isOpen, onPress }: FaceProps) {
  const { label, color } = RECIPIENT_LOOKS[state]
  const Icon = ICONS[state]
  return (
    <button
      type="button"
      aria-label={`${name}: ${label}`}
      aria-pressed={isOpen}
      title={name}
      onClick={onPress}
      className={mergeClasses(
        'no-hit grid w-full justify-items-center gap-1.5 rounded-md px-1 pt-2.5 pb-2 hover:bg-hover',
        isOpen && 'bg-hover',
      )}
    >
      <span className="relative rounded-full border-2 p-0.5" style={{ borderColor: color }}>
        <Avatar id={id} name={name} size={36} className={state === 'unopened' ? 'opacity-60' : ''} />
        <span className="-right-1 -bottom-1 absolute grid size-4 place-items-center rounded-full bg-card text-muted ring-1 ring-line">
          <Icon className="size-2.5" strokeWidth={3} aria-hidden="true" />
        </span>
      </span>
      <span className="w-full truncate text-center text-xs">{firstName(name)}</span>
    </button>
  )
}

/**
 * Drawn inside an `aria-live` region that is always on the page, so that a screen reader announces
 * the details when they change.
 */
function Detail({ person, report }: { person: NoticeRecipient; report: NoticeReport }) {
  const { id, name, team, state } = person
  const { label, color } = RECIPIENT_LOOKS[state]
  // An empty team drops out together with its dot.
  return (
    <div className="mt-3 flex items-center gap-3 rounded-lg bg-surface px-3 py-2.5 text-sm">
      <Avatar id={id} name={name} size={32} />
      <span className="min-w-0 grow">
        <span className="block font-medium">{[name, team].filter(Boolean).join(' · ')}</span>
        <span className="block text-compact text-muted">{storyOf(person, report)}</span>
      </span>
      <span className="flex shrink-0 items-center gap-1.5 text-compact text-muted">
        <span aria-hidden="true" className="size-2 rounded-full" style={{ background: color }} />
        {label}
      </span>
    </div>
  )
}

/** "Opened Mon 3 Mar, 15:05 · acknowledged Mon 3 Mar, 15:06" */
function storyOf(
  { state, openedAt, ackedAt, signedAt }: NoticeRecipient,
  { needsAck, needsSign }: NoticeReport,
) {
  // Without a time of opening nothing else is told, whatever the other fields hold.
  if (!openedAt) return "Hasn't opened it"
  // Somebody who declined is no longer expected to answer, so 'not yet' would be wrong for them.
  const isLeft = needsAck && !ackedAt && state !== 'declined'
  // Parts that don't apply are false or '' and are filtered out before joining. Opened at 10:05
  // with no acknowledgement gives 'Opened …, 10:05 · not acknowledged yet'; where a signature is
  // needed, the end reads 'not signed yet'. The signature is told by its day, without a time.
  return [
    `Opened ${ownDateTime(openedAt)}`,
    ackedAt && `acknowledged ${ownDateTime(ackedAt)}`,
    isLeft && `not ${needsSign ? 'signed' : 'acknowledged'} yet`,
    signedAt && `signed ${ownDay(signedAt)}`,
  ]
    .filter(Boolean)
    .join(' · ')
}

/**
 * The last column depends on `needsAck` in both `cols` and `rows`; the two conditions must stay
 * the same, or the cells would no longer match their headings. A time that is '' stays an empty
 * cell instead of being formatted as a date.
 */
const tableOf = (people: NoticeRecipient[], needsAck: boolean) => ({
  cols: ['Name', 'Team', 'Where they are', 'Opened', ...(needsAck ? ['Acknowledged'] : [])],
  rows: people.map(({ name, team, state, openedAt, ackedAt }) => [
    ...[name, team, RECIPIENT_LOOKS[state].label, openedAt && ownDateTime(openedAt)],
    ...(needsAck ? [ackedAt && ownDateTime(ackedAt)] : []),
  ]),
})
