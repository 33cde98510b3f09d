/*
 * Shows how far a course is from ready as a short count that opens the full list. The results are
 * worked out anew from course and signer on each render, so an edit in the builder shows up here
 * without any state to keep in step.
 */
import { Check, Circle } from 'lucide-react'
import type { CertificateSettings } from '../../../model/training/certificate'
import type { Course } from '../../../model/training/course'
import { mergeClasses } from '../../ui/merge-classes'
import { ChecksPopover } from '../../ui/workplace/checks-popover'
import { readyChecks } from './ready-checks'

interface ReadyCheckProps {
  course: Course
  signer: CertificateSettings | undefined
}

/** What makes a course work well; none of it keeps anybody from publishing. */
export function ReadyCheck({ course, signer }: ReadyCheckProps) {
  // Labels serve as list keys below, so two checks mustn't share one.
  const checks = readyChecks(course, signer)
  const met = checks.filter(({ ok }) => ok).length
  // The list holds at least four checks, so 0 of 0 can't pass for ready.
  const isReady = met === checks.length
  // With 4 of 5 met both texts say "4 of 5 ready"; with 5 met the visible one becomes "Ready".
  const count = `${met} of ${checks.length} ready`
  return (
    <ChecksPopover
      data-tour="cb-ready"
      aria-label={count}
      checks={checks}
      count={<span className="num max-lg:hidden">{isReady ? 'Ready' : count}</span>}
      title={isReady ? 'Ready for learners' : 'Before you publish'}
      hint={
        isReady
          ? 'Everything a learner needs is in place.'
          : 'You can publish once every question is filled in. These make it work well.'
      }
    >
      {() => (
        <ul className="grid gap-2 text-sm">
          {checks.map(({ label, ok }) => (
            <li key={label} className={mergeClasses('flex items-start gap-2', ok && 'text-muted')}>
              {ok ? (
                <Check aria-label="Done" className="mt-0.5 size-4 shrink-0 text-good" />
              ) : (
                <Circle aria-label="Missing" className="mt-0.5 size-4 shrink-0 text-faint" />
              )}
              {label}
            </li>
          ))}
        </ul>
      )}
    </ChecksPopover>
  )
}
