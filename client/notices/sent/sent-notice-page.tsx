/*
 * Shows a sender one notice. It loads the notice by id, then renders either a not-loaded state, a
 * refusal, or the header and body drawn from its report. The report is handed down unchanged, and
 * the texts and shares shown are worked out from it on each render. No part keeps a copy of its
 * own: the controls and the reminder button get `reload` as their callback, so a change shows once
 * the fresh report has come.
 */
import { ArrowLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { doneCount } from '../../../model/notices/notice'
import type { NoticeReport } from '../../../model/notices/report'
import { percentOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { daysAgoText, ownDate, ownDateTime } from '../../core/device-dates'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { statusColor } from '../../ui/charts/colors'
import { ChartGrid, ChartNote } from '../../ui/charts/report-layout'
import { RingChart } from '../../ui/charts/ring-chart'
import { LinkButton } from '../../ui/form/link-button'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { ErrorState } from '../../ui/states'
import { peopleText } from '../approvals/approval-texts'
import { NoticeStatusBadge, UrgentPill } from '../kit/notice-badges'
import { NoticeFacts } from '../kit/notice-facts'
import { NoticeKindIcon, NoticeKindTag } from '../kit/notice-kind-icon'
import { ApprovalStatePanel } from './approval-state-panel'
import { PeopleProgressCard } from './people-progress-card'
import { ReachCard, TeamProgressCard, TimeToActCard } from './progress-cards'
import { RemindButton } from './remind-button'
import { SentControls } from './sent-controls'

/** A notice as its sender follows it: its controls, and how far it got. */
export function SentNoticePage({ id }: { id: string }) {
  const { back } = useApp()
  const { data, error, reload } = useLoaded(() => rpc('notices.get', id))
  // An answer can come without a report. `data` and `report` are therefore tested apart, so that
  // this case reads as a refusal and not as a failed load with a retry.
  const report = data?.report
  // One of three branches shows at a time: no data, data without a report, or a report, which
  // implies data.
  return (
    <Page width="dash">
      <p className="mb-4 text-sm">
        <LinkButton quiet onClick={() => back('notices', { tab: 'sent' })}>
          <ArrowLeft className="mr-1 inline size-4" aria-hidden="true" />
          Notices
        </LinkButton>
      </p>
      {!data && <NotLoaded title="Couldn't open this notice" error={error} retry={reload} />}
      {data && !report && <ErrorState title="This notice's progress isn't yours to see" />}
      {report && (
        <>
          <Header report={report} controls={<SentControls notice={report} onChanged={reload} />} />
          <Body report={report} onChanged={reload} />
        </>
      )}
    </Page>
  )
}

/**
 * Takes its controls as a ready node, so it needs to know nothing of reloading.
 */
function Header({ report, controls }: { report: NoticeReport; controls: ReactNode }) {
  const { kind, level, title, status, needsSign, sendEmail, audienceText, by } = report
  return (
    <header className="mb-6 flex flex-wrap items-start gap-4">
      <NoticeKindIcon kind={kind} />
      <div className="min-w-0 flex-1 basis-64">
        <h1 className="break-words font-semibold text-xl">{title}</h1>
        <div className="mt-2 flex flex-wrap gap-1.5">
          <NoticeStatusBadge s={status} />
          <NoticeKindTag kind={kind} />
          {level === 'urgent' && <UrgentPill />}
          {needsSign && <Badge>Asks to sign</Badge>}
          {sendEmail && <Badge>Also by email</Badge>}
        </div>
        <p className="mt-2 text-muted text-sm">
          To {audienceText || 'nobody yet'} · by {by} · {whenText(report)}
        </p>
      </div>
      {controls}
    </header>
  )
}

/**
 * Joins up to three parts with dots: how the notice began, when it ends, and a new end that still
 * waits for an answer. Drafts, declined notices and those withdrawn unsent return early with a
 * single part, since their start and end never took effect.
 */
function whenText({ status, startsAt, sentAt, createdAt, endsAt, pendingEnd }: NoticeReport) {
  // Withdrawn splits on `sentAt`: without it the notice never went out and reads like a draft,
  // with it the text goes on to "posted … · ended …".
  if (status === 'draft' || (status === 'withdrawn' && !sentAt)) return `saved ${daysAgoText(createdAt)}`
  if (status === 'declined') return `sent for approval ${daysAgoText(createdAt)}`
  // `sentAt` is asked before the status, so whatever has gone out says "posted". Without it, a
  // pending notice tells when it was handed in, and what is left, such as a scheduled one, names
  // its start.
  const began = sentAt
    ? `posted ${daysAgoText(sentAt)}`
    : status === 'pending'
      ? `sent for approval ${daysAgoText(createdAt)}`
      : `starts ${ownDateTime(startsAt)}`
  const ends =
    status === 'ended' || status === 'withdrawn' ? `ended ${ownDate(endsAt)}` : `until ${ownDateTime(endsAt)}`
  // An empty `pendingEnd` makes this an empty string, which adds nothing to the line below. It has
  // to be a string: undefined or false would be printed as a word.
  const asked = pendingEnd && ` · a new end, ${ownDate(pendingEnd)}, waits for an owner`
  return `${began} · ${ends}${asked}`
}

/**
 * Puts progress on top when somebody was reached, otherwise the state of the approval or a plain
 * sentence. The notice's own text follows in every case.
 */
function Body({ report, onChanged }: { report: NoticeReport; onChanged(): void }) {
  // Hidden people count as reached. With no team rows and 3 hidden the sum is 0 + 3, so the
  // progress cards show even though no team can be listed.
  const reached = report.teams.length + report.hidden > 0
  // Picks the panel only when nobody was reached, but decides on the caption over the notice's
  // text regardless of that.
  const isUnapproved = report.status === 'pending' || report.status === 'declined'
  return (
    <>
      {reached ? (
        <>
          <Glance report={report} onChanged={onChanged} />
          <ChartGrid>
            <ReachCard report={report} />
            <TimeToActCard report={report} />
          </ChartGrid>
          <ChartGrid>
            <TeamProgressCard report={report} />
            <PeopleProgressCard report={report} onChanged={onChanged} />
          </ChartGrid>
        </>
      ) : isUnapproved ? (
        <ApprovalStatePanel report={report} />
      ) : (
        <ChartNote>{unsentText(report)}</ChartNote>
      )}
      <section className="mt-5 space-y-4 rounded-lg border border-line bg-card p-5">
        <header>
          <h2 className="font-semibold text-base">The notice</h2>
          {isUnapproved && (
            <p className="text-compact text-muted">
              {report.status === 'pending' ? "What they'll read" : 'What they would read'}
            </p>
          )}
        </header>
        <p className="whitespace-pre-wrap break-words text-reading">
          {report.body || 'Just the title, no message.'}
        </p>
        <NoticeFacts notice={report} />
      </section>
    </>
  )
}

/**
 * Called only when nobody was reached and the status is neither pending nor declined. The default
 * therefore speaks for notices that are already out, or over, without a single recipient.
 */
function unsentText({ status, startsAt }: NoticeReport) {
  switch (status) {
    case 'draft':
      return 'Nobody has this yet. Post it and it reaches everyone in its audience.'
    case 'scheduled':
      return `It goes out ${ownDateTime(startsAt)}. Progress shows here from then.`
    case 'withdrawn':
      return 'Withdrawn before anyone got it.'
    default:
      return 'Nobody received this notice.'
  }
}

/**
 * Sums the progress up in a ring, a headline and a line on who is left. The wording follows what
 * was asked: signing goes before acknowledging, and with neither, opening is what counts.
 */
function Glance({ report, onChanged }: { report: NoticeReport; onChanged(): void }) {
  const { total, hidden, needsAck, needsSign, states } = report
  // The ring, its label and the headline all use this one number, so they can't disagree.
  const done = doneCount(report)
  const share = percentOf(done, total)
  const { unopened, opened, gone } = states
  // Each entry is a text or something falsy, and the falsy ones are filtered out before joining.
  // "Everyone has opened it" needs `gone` and `hidden` to be 0 as well, or it would claim too
  // much. With an acknowledgement asked, 3 in `opened` and the other counts 0, the line reads
  // "Everyone has opened it · 3 opened but not acknowledged".
  const rest = [
    unopened
      ? `${plural(unopened, "person hasn't", "people haven't")} opened it yet`
      : !gone && !hidden && 'Everyone has opened it',
    needsAck && opened && `${opened} opened but not ${needsSign ? 'signed' : 'acknowledged'}`,
    gone && `${peopleText(gone)} can't open it any more`,
    hidden && `${hidden} outside your team not shown`,
  ]
  // `Math.max(1, total)` keeps an empty audience from dividing by zero: 0 of 0 gives the ring 0,
  // not NaN. `empty:hidden` takes the button's wrapper out of the row, gap included, when the
  // button renders nothing.
  return (
    <div
      data-tour="nr-glance"
      className="mb-5 flex flex-wrap items-center gap-4 rounded-lg border border-line bg-card p-4"
    >
      <RingChart
        value={done / Math.max(1, total)}
        size={60}
        label={`${share}% ${needsAck ? 'done' : 'opened'}`}
        {...(needsAck && { color: statusColor('good') })}
      />
      <div className="min-w-0 flex-1 basis-48">
        <p className="font-semibold text-reading">
          {done} of {total} {needsSign ? 'have signed' : needsAck ? 'have acknowledged' : 'have opened it'}
        </p>
        <p className="text-muted text-sm">{rest.filter(Boolean).join(' · ')}</p>
      </div>
      {/* the people, with the same button, come last on phones */}
      {needsAck && (
        <span className="empty:hidden sm:hidden">
          <RemindButton report={report} onReminded={onChanged} />
        </span>
      )}
    </div>
  )
}
