import { Check, Circle } from 'lucide-react'
import type { CertificateSettings } from '../../../model/training/certificate'
import type { Course } from '../../../model/training/course'
import { mergeClasses } from '../../ui/merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { readyChecks } from './ready-checks'

interface ReadyCheckProps {
  course: Course
  signer: CertificateSettings | undefined
}

/** What makes a course work well; none of it keeps anybody from publishing. */
export function ReadyCheck({ course, signer }: ReadyCheckProps) {
  const checks = readyChecks(course, signer)
  const met = checks.filter(({ isMet }) => isMet).length
  const isReady = met === checks.length
  const count = `${met} of ${checks.length} ready`
  return (
    <Popover>
      <PopoverTrigger
        data-tour="cb-ready"
        aria-label={count}
        className="hit flex h-9 shrink-0 items-center gap-2 rounded-md px-2 text-compact transition-colors hover:bg-hover"
      >
        <span
          aria-hidden="true"
          className={mergeClasses(
            'grid size-5 place-items-center rounded-full border-2 border-line-strong text-violet',
            isReady && 'border-transparent bg-good-fill text-white',
          )}
        >
          {isReady ? (
            <Check className="size-3.5" strokeWidth={3} />
          ) : (
            <span className="num text-[10px]">{met}</span>
          )}
        </span>
        <span className="num max-lg:hidden">{isReady ? 'Ready' : count}</span>
      </PopoverTrigger>
      <PopoverContent align="end" className="w-80">
        <p className="font-semibold text-sm">{isReady ? 'Ready for learners' : 'Before you publish'}</p>
        <p className="mt-0.5 mb-3 text-compact text-muted">
          {isReady
            ? 'Everything a learner needs is in place.'
            : 'You can publish any time. These make it work well.'}
        </p>
        <ul className="grid gap-2 text-sm">
          {checks.map(({ label, isMet }) => (
            <li key={label} className={mergeClasses('flex items-start gap-2', isMet && 'text-muted')}>
              {isMet ? (
                <Check aria-label="Done" className="mt-0.5 size-4 shrink-0 text-good" />
              ) : (
                <Circle aria-label="Missing" className="mt-0.5 size-4 shrink-0 text-faint" />
              )}
              {label}
            </li>
          ))}
        </ul>
      </PopoverContent>
    </Popover>
  )
}
