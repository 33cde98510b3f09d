/*
 * Draws the top of an application: the title with a way back and the decision controls, then three
 * rows of facts, all read from one `review`. The rows only display, so they follow whatever
 * `review` the parent passes next. The controls get `actions` and `meetings` from the parent as
 * well, and decide with them whether the buttons belong in the header at the present window width.
 */
import { EyeOff } from 'lucide-react'
import { APPLICANT_SOURCES, isUndecided, shownName } from '../../../model/hiring/application'
import type { ApplicationDetail } from '../../../model/hiring/review'
import type { PresencePerson } from '../../../model/kernel/live'
import { joinNames } from '../../../model/names'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { Badge } from '../../ui/badge'
import { LinkButton } from '../../ui/form/link-button'
import { InfoTip } from '../../ui/info-tip'
import { MetaLine } from '../../ui/layout'
import { OutsideText } from '../../ui/outside-text'
import { BackButton, PageHeader } from '../../ui/page-header'
import { PresenceAvatars } from '../../ui/presence'
import { useMedia } from '../../ui/use-media'
import { FlagCount } from '../kit/flag-count'
import { relativeDay } from '../kit/relative-day'
import { SourceBadge } from '../kit/source-badge'
import { ApplicationStatusBadge } from '../kit/status-badges'
import { DecisionMenus, hasDecisions } from './decision-menus'
import { InviteButton } from './meetings/invite-button'
import type { Meetings } from './meetings/use-meetings'
import type { ApplicationActions } from './use-application-actions'

interface ApplicationHeadProps {
  review: ApplicationDetail
  people: PresencePerson[]
  actions: ApplicationActions
  meetings: Meetings
}

/** Who it is, for what, how it stands, and what can be decided. */
export function ApplicationHead({ review, people, actions, meetings }: ApplicationHeadProps) {
  const { back } = useApp()
  // Undefined without a session or without a hiring part in it, which counts as not managing:
  // `goBack` then leads to the interviews instead of the job's candidates.
  const managesHiring = useAuth()?.boot.hiring?.canManage
  const isWide = useMedia('(min-width: 768px)')
  const { row, job } = review
  // True while a decision or an invitation is on offer. The buttons then stand in the header only
  // from 768px on. When it's false, what is left for a decided application, such as reopening it,
  // shows at every width, and the wrapper is left out if there is nothing at all.
  const isToDecide = actions.mayDecide || meetings.invite
  const goBack = () =>
    managesHiring ? back('hiring.candidates', { job: job.id }) : back('hiring.interviews')
  return (
    <div className="mb-6">
      <PageHeader
        title={
          <span className="flex items-center gap-2">
            {row.blind && <EyeOff className="size-5 shrink-0 text-muted" aria-label="Blind review" />}
            <OutsideText>{shownName(row)}</OutsideText>
          </span>
        }
        back={<BackButton onClick={goBack} className="max-sm:hidden" />}
        actions={
          <>
            <PresenceAvatars people={people} />
            {(isToDecide ? isWide : hasDecisions(actions)) && (
              <span data-tour="hv-decide" className="flex gap-2">
                <InviteButton review={review} meetings={meetings} />
                <DecisionMenus row={row} actions={actions} />
              </span>
            )}
          </>
        }
      />
      <div className="-mt-3 grid gap-3">
        <Origin review={review} />
        <Standing review={review} />
        <Details review={review} />
      </div>
    </div>
  )
}

/**
 * An application that was sent is dated by its sending, and one that was only begun by its start.
 * `linkLabel`, where there is one, follows the source in brackets.
 */
const Origin = ({ review: { row, job } }: { review: ApplicationDetail }) => (
  <MetaLine
    items={[
      job.title,
      <span key="source" className="inline-flex items-center gap-1.5 align-bottom">
        <SourceBadge source={row.source} size={16} />
        {APPLICANT_SOURCES[row.source].label}
        {row.linkLabel && ` (${row.linkLabel})`}
      </span>,
      row.submittedAt ? `Sent ${relativeDay(row.submittedAt)}` : `Started ${relativeDay(row.startedAt)}`,
    ]}
  />
)

/**
 * The general badges stand in where details are missing: "Knocked out" shows only if `knockedOut`
 * is set and `knockouts` is empty, and the flag count is used only if `reviewFlags` is empty. Two
 * knockouts therefore give two badges with reasons and no general one. Question and reason
 * together make the key, because two questions may share the same reason.
 */
const Standing = ({ review: { row, knockouts, reviewFlags } }: { review: ApplicationDetail }) => (
  <div data-tour="hv-status" className="flex flex-wrap items-center gap-2">
    <ApplicationStatusBadge status={row.status} />
    {row.held && <Badge tone="warn">On hold</Badge>}
    {row.knockedOut && !knockouts.length && <Badge tone="bad">Knocked out</Badge>}
    {knockouts.map(({ question, reason }) => (
      <Badge key={question + reason} tone="bad">
        <span className="sr-only">Knock-out: </span>
        {reason}
      </Badge>
    ))}
    {!reviewFlags.length && <FlagCount n={row.flags} />}
    {reviewFlags.map(flag => (
      <Badge key={flag} tone="warn">
        <span className="sr-only">Flag: </span>
        {flag}
      </Badge>
    ))}
  </div>
)

/**
 * Every fact here is optional and takes no room when it's absent. The phone link keeps just digits
 * and plus signs, so "+1 (23) 4-5" is shown as typed but dials +12345.
 */
function Details({ review: { row, job, personId, canDecide, purged } }: { review: ApplicationDetail }) {
  const { go } = useApp()
  const isHired = row.status === 'approved'
  const isOpen = isUndecided(row.status)
  // Leaders are named once somebody is approved, and before that only to a viewer who can decide
  // while the application is open. An application decided any other way shows none, nor does a job
  // without leaders. The wording below turns on `isHired` alone, which works because the other
  // case is still open.
  const showsLeaders = job.reportsTo.length > 0 && (isHired || (canDecide && isOpen))
  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-1 text-muted text-sm">
      {row.blind && (
        <span className="inline-flex items-center gap-1">
          Name and contact show after the decision.
          <InfoTip>
            Blind review is on for this job: it keeps first impressions out of the scores. Video answers still
            show their face, so score those last.
          </InfoTip>
        </span>
      )}
      {purged && <span>Their personal data was removed.</span>}
      {row.email && <a href={`mailto:${row.email}`}>{row.email}</a>}
      {row.phone && <a href={`tel:${row.phone.replaceAll(/[^\d+]/g, '')}`}>{row.phone}</a>}
      {isHired && personId && (
        <LinkButton onClick={() => go('people.profile', { id: personId })}>Open in People</LinkButton>
      )}
      {showsLeaders && (
        <span>
          {isHired ? 'Reports to' : 'Will report to'} {joinNames(job.reportsTo)}
        </span>
      )}
      {isOpen && !canDecide && job.decider && <span>{job.decider} decides</span>}
    </div>
  )
}
