/*
 * Loads open applications page by page, groups the loaded ones by job and lets the user tick
 * several within one job. The picks live in the sheet's own state, and each row learns from them
 * whether it is ticked or locked. Once a pick exists, the rows of other jobs are disabled, which
 * keeps a selection to a single job. The Next button hands the picks to the caller, who decides
 * what follows.
 */
import { useId, useState } from 'react'
import { groupBy } from '../../../model/group-by'
import type { Application } from '../../../model/hiring/application'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { Button } from '../../ui/button'
import { Checkbox } from '../../ui/checkbox'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { Loading } from '../../ui/loading'
import { mergeClasses } from '../../ui/merge-classes'
import { MoreRows } from '../../ui/more-rows'
import { EmptyState, ErrorState } from '../../ui/states'
import { CandidateAvatar } from '../kit/candidate-avatar'
import type { Invitee } from './schedule/use-call-draft'

interface WhoToCallProps {
  open: boolean
  onClose(): void
  /**
   * Gets the picked applications themselves, so an Application must keep the fields that an
   * Invitee needs.
   */
  onPick(people: Invitee[]): void
}

/**
 * Sits outside the component so that it is the same object on every render; it serves both the
 * request and the second argument of usePages.
 */
const WAITING = { status: 'open', sort: 'auto' } as const

/** Picks applicants of one job to call. */
export function WhoToCall({ open, onClose, onPick }: WhoToCallProps) {
  const { items, next, more, error, reload } = usePages(
    asked => rpc('hiring.apps', { ...WAITING, ...asked }),
    WAITING,
  )
  const [picked, setPicked] = useState<Application[]>([])
  // Compares ids rather than objects, so a pick still matches its row when a reload brings new
  // objects.
  const isPicked = ({ id }: Application) => picked.some(one => one.id === id)
  // Adds at the end or takes out by id, so onPick receives people in the order they were ticked.
  // Ticking A, then B, then A again leaves B alone.
  const toggle = (one: Application) =>
    setPicked(all => (isPicked(one) ? all.filter(({ id }) => id !== one.id) : [...all, one]))
  return (
    <PanelSheet
      open={open}
      onClose={onClose}
      title="Who to call"
      desc="Applicants waiting for a decision, best auto score first."
      footer={
        <div className="flex items-center gap-3">
          <p className="grow text-muted text-sm">
            {picked.length ? `${picked.length} picked` : 'Pick one, or several from one job'}
          </p>
          <Button disabled={!picked.length} onClick={() => onPick(picked)}>
            Next
          </Button>
        </div>
      }
    >
      {!items &&
        (error ? (
          <ErrorState compact error={error} retry={reload} />
        ) : (
          <Loading label="Loading candidates" />
        ))}
      {items?.length === 0 && (
        <div className="pt-5">
          <EmptyState compact title="Nobody waiting for a decision" />
        </div>
      )}
      {[...groupBy(items ?? [], ({ jobId }) => jobId)].map(([jobId, applicants]) => (
        <section key={jobId} className="mt-5">
          <h3 className="mb-2 font-medium text-compact text-muted">{applicants[0]?.jobTitle}</h3>
          <ul>
            {applicants.map(one => (
              <ApplicantRow
                key={one.id}
                applicant={one}
                isPicked={isPicked(one)}
                isOfOther={picked.some(other => other.jobId !== jobId)}
                onToggle={() => toggle(one)}
              />
            ))}
          </ul>
        </section>
      ))}
      <MoreRows next={next} more={more} />
    </PanelSheet>
  )
}

interface ApplicantRowProps {
  applicant: Application
  isPicked: boolean
  /** of another job than those picked */
  isOfOther: boolean
  /**
   * Carries no argument: the parent has already bound the applicant to it.
   */
  onToggle(): void
}

/**
 * A row of another job is faded and its checkbox disabled until the picks are emptied. A missing
 * auto score shows as a dash, which keeps it apart from a score of 0; 71.6 shows as 72.
 */
function ApplicantRow({ applicant, isPicked, isOfOther, onToggle }: ApplicantRowProps) {
  // Ties the label to the checkbox, so a click on the avatar or name ticks too.
  const id = useId()
  return (
    <li
      className={mergeClasses('flex min-h-12 items-center gap-3 py-1.5 text-sm', isOfOther && 'opacity-50')}
    >
      <Checkbox id={id} checked={isPicked} disabled={isOfOther} onCheckedChange={onToggle} />
      <label htmlFor={id} className="min-w-0 grow">
        <CandidateAvatar {...applicant} sub={applicant.stage} />
      </label>
      <span className="num text-muted">
        {applicant.autoScore === null ? '–' : Math.round(applicant.autoScore)}
      </span>
    </li>
  )
}
