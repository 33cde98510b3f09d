/*
 * Stands in for progress on a notice that hasn't gone out, saying either that an owner has yet to
 * answer or that the answer was no. Only the status 'declined' picks the second text; any other is
 * drawn as waiting, so the caller must show this panel just for notices held up by approval. Below
 * either text, a bar of empty parts shows how many people it was meant for.
 */
import { CircleX, Clock } from 'lucide-react'
import type { ReactNode } from 'react'
import { asksBack } from '../../../model/notices/notice'
import type { NoticeReport } from '../../../model/notices/report'
import { useApp } from '../../core/app-context'
import { daysAgoText } from '../../core/device-dates'
import { OutsideText } from '../../ui/outside-text'
import { peopleText } from '../approvals/approval-texts'

/** A notice that nobody has: an owner has yet to approve it, or didn't. */
export const ApprovalStatePanel = ({ report }: { report: NoticeReport }) => (
  <section className="rounded-lg border border-line bg-card p-5 text-sm">
    {report.status === 'declined' ? <Declined report={report} /> : <Waiting report={report} />}
    <ZeroReachBar report={report} />
  </section>
)

/**
 * Owners are told that the approval is theirs to give. Others also read that they will hear of the
 * answer, a sentence that would make no sense to the one answering.
 */
function Waiting({ report }: { report: NoticeReport }) {
  const isOwner = useApp().user.role === 'owner'
  // `total` is how many it would reach, not how many have it. The promise of progress is made only
  // if the notice asks something back.
  return (
    <>
      <Title icon={<Clock className="size-4 text-muted" />}>
        {isOwner ? 'Waiting for your approval' : "Waiting for an owner's approval"}
      </Title>
      <p className="text-muted">
        Nobody sees it yet. Once an owner approves it, it reaches {peopleText(report.total)}
        {asksBack(report) && ' and their progress shows here'}.
        {!isOwner && " You'll be told as soon as they answer."}
      </p>
    </>
  )
}

/**
 * Name, time and reason may each be empty, and each then drops out with the words around it;
 * without all three, 'Not approved' and 'Nobody saw it.' remain.
 */
function Declined({ report: { answeredBy, answeredAt, declineReason } }: { report: NoticeReport }) {
  return (
    <>
      <Title icon={<CircleX className="size-4 text-warn" />}>
        Not approved{answeredBy && ` by ${answeredBy}`}
      </Title>
      {declineReason && <OutsideText className="mb-1 block wrap-anywhere">“{declineReason}”</OutsideText>}
      <p className="text-muted">
        Nobody saw it.{answeredAt && ` Answered ${daysAgoText(answeredAt)}.`} Change what's asked and post it
        again as a new notice.
      </p>
    </>
  )
}

/**
 * The icon is hidden from screen readers, as the words beside it say the same.
 */
const Title = ({ icon, children }: { icon: ReactNode; children: ReactNode }) => (
  <h2 className="mb-1 flex items-center gap-2 font-semibold text-base">
    <span aria-hidden="true">{icon}</span>
    <span>{children}</span>
  </h2>
)

/**
 * Up to this many people, the bar has one part for each.
 */
const MOST_PARTS = 30

function ZeroReachBar({ report: { status, total } }: { report: NoticeReport }) {
  // 12 people give 12 parts and 31 give a single plain bar. The lower bound of 1 keeps a bar on
  // screen for a total of 0.
  const parts = total <= MOST_PARTS ? Math.max(1, total) : 1
  return (
    <div className="mt-4">
      <p className="num">
        0 of {peopleText(total)} reached, {status === 'pending' ? 'waiting for approval' : 'not sent'}
      </p>
      <div aria-hidden="true" className="mt-2 flex h-2 gap-0.5">
        {Array.from({ length: parts }, (_, part) => (
          <span key={part} className="grow rounded-sm bg-surface" />
        ))}
      </div>
    </div>
  )
}
