/*
 * Draws one job in the jobs list: its title and facts, how its applicants are spread over the
 * states, its public link and a menu of actions. The row changes nothing itself. Opening the job
 * or its candidates is navigation, while state changes and removal go up through onAct and
 * onRemove to the page's owner of the list. What a row offers depends on the job's status, on
 * whether it is archived and on what the user may do.
 */
import { MoreHorizontal } from 'lucide-react'
import { useId, useState } from 'react'
import { todayBd } from '../../../model/dates'
import { APPLICATION_STATES, type ApplicationState } from '../../../model/hiring/application'
import { workTypeLabel } from '../../../model/hiring/job'
import type { JobListRow } from '../../../model/hiring/job-methods'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { peekLink } from '../../core/peek-link'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { ShareBar } from '../../ui/charts/share-bar'
import { CopyField } from '../../ui/copy-field'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { MetaLine } from '../../ui/layout'
import { Switch } from '../../ui/switch'
import { ICON_BUTTON } from '../../ui/toolbar'
import { APPLICATION_LOOKS } from '../kit/looks'
import { relativeDay } from '../kit/relative-day'
import { JobStatusBadge } from '../kit/status-badges'
import { titleOf } from './job-filters'
import type { JobAct } from './use-jobs'

interface JobRowProps {
  job: JobListRow
  isFirst: boolean
  onAct(id: string, name: JobAct): void
  onRemove(job: JobListRow): void
}

export function JobRow({ job, isFirst, onAct, onRemove }: JobRowProps) {
  const { go } = useApp()
  const { id, status, archived, location, workType, managerName, closesOn, toReview, url } = job
  // An empty closesOn means no closing date and is never over. The dates are compared as strings,
  // which holds only while both are written year first with padded numbers. The closing day itself
  // still counts as open, since a date isn't less than itself.
  const isOver = closesOn !== '' && closesOn < todayBd()
  const openJob = () => go('hiring.job', { id })
  const openCandidates = () => go('hiring.candidates', { job: id })
  // The review button stands here twice, and screen width decides which one shows: beside the
  // title from sm up, below it on smaller screens. The link field needs an open job, a url and a
  // closing day that hasn't passed.
  return (
    <li data-tour={isFirst ? 'jobs-row' : undefined} className="border-line border-t p-4 first:border-t-0">
      <div className="flex items-start gap-3">
        <div className="min-w-0 grow">
          <div className="flex flex-wrap items-center gap-2">
            <button
              type="button"
              {...peekLink('hiring.job', { id })}
              onClick={openJob}
              className="hit text-left font-semibold text-reading hover:underline"
            >
              {titleOf(job)}
            </button>
            <JobStatusBadge status={status} />
            {archived && <Badge>Archived</Badge>}
          </div>
          <MetaLine
            className="mt-1"
            items={[
              location,
              workTypeLabel(workType),
              managerName && `Manager: ${managerName}`,
              closesOn && `${isOver ? 'last day was' : 'closes'} ${relativeDay(closesOn)}`,
            ]}
          />
        </div>
        {toReview > 0 && (
          <Button variant="outline" size="sm" className="max-sm:hidden" onClick={openCandidates}>
            {toReview} to review
          </Button>
        )}
        <JobMenu job={job} onOpen={openJob} onCandidates={openCandidates} onAct={onAct} onRemove={onRemove} />
      </div>
      {toReview > 0 && (
        <Button variant="outline" size="sm" className="mt-3 sm:hidden" onClick={openCandidates}>
          {toReview} to review
        </Button>
      )}
      {status !== 'draft' && <Applicants job={job} onOpen={openCandidates} />}
      {status === 'open' && url && !isOver && <JobLinkField url={url} title={titleOf(job)} />}
    </li>
  )
}

/**
 * Sets the order of the bar's segments. A state missing here isn't drawn, and satisfies makes a
 * misspelt one fail to compile.
 */
const SHOWN_STATES = [
  'submitted',
  'in_review',
  'approved',
  'rejected',
  'started',
] as const satisfies ApplicationState[]

/**
 * A state without a count is drawn as 0. Each segment opens the same list, the job's candidates,
 * without narrowing it to the state clicked. Drafts don't get this block, as JobRow leaves it out
 * for them.
 */
const Applicants = ({ job, onOpen }: { job: JobListRow; onOpen(): void }) => (
  <div className="mt-3 grid gap-2 md:grid-cols-[minmax(0,1fr)_auto] md:items-start md:gap-6">
    {job.applicants > 0 ? (
      <ShareBar
        segs={SHOWN_STATES.map(key => ({
          key,
          label: APPLICATION_STATES[key],
          count: job.counts[key] ?? 0,
          color: APPLICATION_LOOKS[key].color,
          onClick: onOpen,
        }))}
        size="sm"
        showShare={false}
      />
    ) : (
      <p className="text-compact text-muted">No applications yet. Share a link from the job's Links tab.</p>
    )}
    <MetaLine items={[plural(job.views, 'view'), `${job.applicants} applied`, `${job.hires} hired`]} />
  </div>
)

/** The job's public address; it can open on the sign-in at once. */
function JobLinkField({ url, title }: { url: string; title: string }) {
  const [skips, setSkips] = useState(false)
  const skip = useId()
  // Adds to a query that is already there: '/a' becomes '/a?start=form', and '/a?b=1' becomes
  // '/a?b=1&start=form'. The switch changes only the address offered for copying; nothing is
  // stored, so it is off again when the row mounts anew.
  const address = skips ? `${url}${url.includes('?') ? '&' : '?'}start=form` : url
  return (
    <div className="mt-3 flex flex-wrap items-center gap-x-6 gap-y-2">
      <div className="min-w-0 grow basis-72">
        <CopyField value={address} label={`${title} link`} />
      </div>
      <span className="flex items-center gap-2 text-compact text-muted">
        <Switch id={skip} checked={skips} onCheckedChange={setSkips} />
        <label htmlFor={skip}>
          Skip the job details<span className="sr-only">: the link opens on sign-in, then the form</span>
        </label>
      </span>
    </div>
  )
}

interface JobMenuProps extends Pick<JobRowProps, 'job' | 'onAct' | 'onRemove'> {
  onOpen(): void
  onCandidates(): void
}

function JobMenu({ job, onOpen, onCandidates, onAct, onRemove }: JobMenuProps) {
  const { role } = useApp()
  const canCreate = useAuth()?.boot.hiring?.canCreate
  const { id, status, archived, canEdit, applicants } = job
  const runsCompany = role === 'owner' || role === 'admin'
  // Anyone who may edit can remove a job without applicants. With 3 applicants an open job can't
  // be removed by anybody; once it is closed, an owner or admin can. Being archived plays no part
  // in this.
  const canRemove = canEdit && (!applicants || (status === 'closed' && runsCompany))
  const item = (name: JobAct, label: string) => (
    <DropdownMenuItem onSelect={() => onAct(id, name)}>{label}</DropdownMenuItem>
  )
  // Publishing a draft only opens the job, as the editor holds the checklist, while reopening a
  // paused or closed one acts at once. An archived job offers Restore in place of the status
  // actions, and archiving is offered for a closed job only. Copying also needs the right to
  // create jobs.
  return (
    <DropdownMenu>
      <DropdownMenuTrigger aria-label={`Options for ${titleOf(job)}`} className={ICON_BUTTON}>
        <MoreHorizontal />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuItem onSelect={onOpen}>{canEdit ? 'Edit' : 'View'}</DropdownMenuItem>
        <DropdownMenuItem onSelect={onCandidates}>Candidates</DropdownMenuItem>
        {canEdit && canCreate && !archived && item('duplicate', 'Copy as a new job')}
        {canEdit && <DropdownMenuSeparator />}
        {canEdit && archived && item('restore', 'Restore')}
        {canEdit && !archived && (
          <>
            {status === 'draft' && <DropdownMenuItem onSelect={onOpen}>Publish…</DropdownMenuItem>}
            {status === 'open' && item('pause', 'Pause')}
            {(status === 'paused' || status === 'closed') && item('publish', 'Open again')}
            {(status === 'open' || status === 'paused') && item('close', 'Close')}
            {status === 'closed' && item('archive', 'Archive')}
          </>
        )}
        {canRemove && (
          <DropdownMenuItem className="text-bad" onSelect={() => onRemove(job)}>
            {status === 'draft' ? 'Delete draft' : 'Delete job'}
          </DropdownMenuItem>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
