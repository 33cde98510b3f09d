/*
 * Lists what the user posted, with a filter, summary figures above and one row for each notice
 * that opens its details. The filter goes into the paged request, and changing it fetches another
 * list. The summary arrives separately from the parent, so the list can show before its figures
 * are there. Each row picks a progress ring or a plain icon by status, and small helpers word its
 * progress and state.
 */
import { Ban, CircleX, Clock, FilePenLine, type LucideIcon, Megaphone } from 'lucide-react'
import { useState } from 'react'
import { SENT_FILTERS, type SentFilter, type SentSummary } from '../../../model/notices/methods'
import { doneCount, type SenderStatus, type SentNotice } from '../../../model/notices/notice'
import { percentOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { daysAgoText, ownDate, ownDateTime } from '../../core/device-dates'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { Button } from '../../ui/button'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { Card, Row, Section } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { ProgressRing } from '../../ui/progress'
import { EmptyState } from '../../ui/states'
import { peopleText } from '../approvals/approval-texts'
import { NoticeStatusBadge } from '../kit/notice-badges'
import { NoticeKindTag } from '../kit/notice-kind-icon'

/**
 * Typed as a full record, so a new filter in the model won't compile until it has a label here.
 */
const FILTERS: Record<SentFilter, string> = {
  all: 'All',
  live: 'Live',
  planned: 'Waiting, drafts and scheduled',
  closed: 'Ended and not approved',
}

/** What somebody posted, and how far each got. */
export function SentList({ summary, onNew }: { summary: SentSummary | undefined; onNew(): void }) {
  const [show, setShow] = useState<SentFilter>('all')
  const { items, next, more, error, reload } = usePages(
    asked => rpc('notices.sent', { ...asked, show }),
    show,
  )
  // Only the first wait takes over the whole view. After an error it goes on, so the filter stays
  // in reach and the section itself offers the retry.
  if (!items && !error) return <NotLoaded error="" retry={reload} rows={4} />
  // The big invitation is for somebody who has posted nothing at all. An empty result under
  // another filter must keep the picker, or there would be no way back, so it gets the small
  // message further down.
  if (items?.length === 0 && show === 'all')
    return (
      <EmptyState
        title="Nothing posted yet"
        body="Post a notice and you'll see who opened, acknowledged and signed it, team by team."
        action={<Button onClick={onNew}>New notice</Button>}
      />
    )
  const isWaiting = ({ status }: SentNotice) => status === 'pending'
  // Moves notices awaiting approval to the top and keeps the order within both groups: live A,
  // pending B, ended C, pending D becomes B, D, A, C. It sorts only what has been loaded so far.
  const rows = items && [...items.filter(isWaiting), ...items.filter(notice => !isWaiting(notice))]
  return (
    <>
      {summary && <Figures summary={summary} />}
      <Section
        title="What you posted"
        aside={
          <FilterPicker
            label="Show"
            value={show}
            options={SENT_FILTERS.map(id => ({
              id,
              label: FILTERS[id],
              ...(summary && { n: summary.counts[id] }),
            }))}
            onChange={id => setShow(id as SentFilter)}
          />
        }
      >
        {!rows ? (
          <NotLoaded error={error} retry={reload} />
        ) : rows.length ? (
          <Card>
            {rows.map(notice => (
              <SentNoticeRow key={notice.id} notice={notice} />
            ))}
          </Card>
        ) : (
          <EmptyState compact title="Nothing here" />
        )}
        <MoreRows next={next} more={more} />
      </Section>
    </>
  )
}

/**
 * Both forms are rendered and the screen width decides which is visible, so a change to one figure
 * usually belongs in both.
 */
const Figures = ({ summary }: { summary: SentSummary }) => (
  <>
    <FiguresLine {...summary} />
    <FigureTiles {...summary} />
  </>
)

/** On phones the list itself comes first. */
const FiguresLine = ({ counts, toAct, opened }: SentSummary) => (
  <p className="num mb-5 text-muted text-sm sm:hidden">
    {counts.live} live · <span className={toAct ? 'text-warn' : undefined}>{toAct}</span> still to act
    {opened.of > 0 && ` · ${opened.average}% opened on average`}
  </p>
)

/**
 * With no notices to average over, the value is a dash, as a zero would read like a real result.
 * The warning tone is added only while somebody still has to act.
 */
const FigureTiles = ({ counts, reached, toAct, opened }: SentSummary) => (
  <StatTiles
    className="mb-8 max-sm:hidden"
    items={[
      {
        label: 'Live now',
        value: counts.live,
        sub: counts.live ? `${peopleText(reached)} reached` : 'Nothing showing',
      },
      {
        label: 'Still to act',
        value: toAct,
        sub: 'acknowledgements and signatures',
        ...(toAct && { tone: 'warn' as const }),
      },
      {
        label: 'Opened, on average',
        value: opened.of ? `${opened.average}%` : '–',
        sub: `across ${plural(opened.of, 'notice')}`,
      },
    ]}
  />
)

/**
 * Doubles as a list of statuses without progress: adding one here also takes the ring and the
 * progress text off its rows.
 */
const ICONS: Partial<Record<SenderStatus, LucideIcon>> = {
  draft: FilePenLine,
  pending: Clock,
  scheduled: Clock,
  declined: CircleX,
  withdrawn: Ban,
}

function SentNoticeRow({ notice }: { notice: SentNotice }) {
  const { go } = useApp()
  const { id, kind, title, level, status, total, by, mine, audienceText, declineReason } = notice
  const Icon = ICONS[status] ?? Megaphone
  // A notice that reaches nobody is quiet too, whatever its status, which keeps a total of zero
  // away from the percentage. It then falls back to the megaphone if its status has no icon.
  const isQuiet = status in ICONS || !total
  // Worded once, for the ring's label and for the text that sits under the title on phones and at
  // the side on wider screens.
  const progress = progressText(notice)
  return (
    <Row data-focus={id} onClick={() => go('notices', { sent: id })}>
      {isQuiet ? (
        <span className="grid size-11 shrink-0 place-items-center rounded-full border border-line-strong border-dashed text-muted">
          <Icon className="size-4" aria-hidden="true" />
        </span>
      ) : (
        <ProgressRing value={percentOf(doneCount(notice), total)} label={progress} />
      )}
      <span className="min-w-0 grow">
        <span className="flex items-center gap-1.5 font-medium text-sm">
          <span className="truncate">{title}</span>
          {level === 'urgent' && (
            <span role="img" aria-label="urgent" className="size-2 rounded-full bg-bad" />
          )}
        </span>
        <span className="line-clamp-2 text-compact text-muted">
          To {audienceText || 'nobody yet'}
          {status === 'pending' && `, ${peopleText(total)}`}
          {!mine && ` · by ${by}`} · {stateText(notice)}
        </span>
        {status === 'declined' && declineReason && (
          <span className="line-clamp-2 text-compact text-muted italic">“{declineReason}”</span>
        )}
        {!isQuiet && <span className="num text-compact text-muted sm:hidden">{progress}</span>}
        {(status === 'pending' || status === 'declined') && (
          <span className="mt-1 flex sm:hidden">
            <NoticeStatusBadge s={status} />
          </span>
        )}
      </span>
      {!isQuiet && <span className="num shrink-0 text-compact text-muted max-sm:hidden">{progress}</span>}
      <span className="flex shrink-0 items-center gap-1.5 max-sm:hidden">
        <NoticeStatusBadge s={status} />
        <NoticeKindTag kind={kind} />
      </span>
    </Row>
  )
}

/**
 * Names the strictest thing the notice asks for: signing goes before acknowledging, and opening is
 * left when it asks for neither.
 */
function progressText(notice: SentNotice) {
  const word = notice.needsSign ? 'signed' : notice.needsAck ? 'acknowledged' : 'opened'
  return `${doneCount(notice)} of ${notice.total} ${word}`
}

/**
 * Each status shows the date that matters to it: when a draft was saved, when a scheduled notice
 * starts, when an ended one stopped.
 */
function stateText({ status, createdAt, startsAt, endsAt, answeredBy }: SentNotice) {
  switch (status) {
    case 'draft':
      return `Draft, saved ${daysAgoText(createdAt)}`
    case 'pending':
      return `Sent for approval ${daysAgoText(createdAt)}`
    case 'declined':
      return `Not approved${answeredBy && ` by ${answeredBy}`}`
    case 'scheduled':
      return `Starts ${ownDateTime(startsAt)}`
    case 'ended':
      return `Ended ${ownDate(endsAt)}`
    case 'withdrawn':
      return 'Withdrawn'
    // Takes in live and ending notices, which both still have an end ahead to show.
    default:
      return `Until ${ownDateTime(endsAt)}`
  }
}
