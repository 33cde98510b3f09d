/*
 * Plays a checklist on a timer while a company is being made, with a bar and a title that follow
 * the same count. `finished` is both the number of ticked lines and the index of the line in
 * progress. The timer runs by itself up to the last line, which waits for the `made` prop.
 */
import { Check } from 'lucide-react'
import { useEffect, useState } from 'react'
import { CREATING_STEP_MS, creatingSteps } from '../../core/sign-in-form'
import { mergeClasses } from '../../ui/merge-classes'
import { PagePreview } from '../../ui/page-preview'
import { Shimmer } from '../../ui/shimmer'
import { StepTitle } from './step-parts'

/** Shows what a new company gets while it's made; the last line stands until that is so. */
export function MakingSteps({ company, made }: { company: string; made: boolean }) {
  const lines = creatingSteps(company)
  const [finished, setFinished] = useState(0)
  // True once the last line is ticked, which needs `made`; title and text change with it.
  const all = finished === lines.length
  useEffect(() => {
    // With 4 lines and `made` false the count stops at 3, so the bar stands at 75%. Once `made` is
    // true the limit is 4, and the last tick follows after one more `CREATING_STEP_MS`.
    if (finished >= lines.length - (made ? 0 : 1)) return
    const timer = setTimeout(() => setFinished(finished + 1), CREATING_STEP_MS)
    // A change of `made` also clears the running timer and starts a full one, so two never count
    // at once.
    return () => clearTimeout(timer)
  }, [finished, lines.length, made])

  return (
    <div role="status">
      <PagePreview id="home" className="mb-6" />
      <StepTitle title={all ? 'All set' : 'Setting things up'}>
        {all ? 'Opening your workspace.' : `Building ${company || 'your company'}'s workspace.`}
      </StepTitle>
      <div className="mb-5 h-1.5 overflow-hidden rounded-full bg-surface">
        <div
          className="h-full rounded-full bg-gradient-to-r from-(--c1) to-[#b065ff] transition-[width] duration-500"
          style={{ width: `${Math.max(4, Math.round((finished / lines.length) * 100))}%` }}
        />
      </div>
      <ul className="space-y-2.5">
        {lines.map((line, place) => (
          <li
            key={line}
            className={mergeClasses('flex items-center gap-2.5 text-sm', place > finished && 'text-faint')}
          >
            <span
              className={mergeClasses(
                'grid size-5 place-items-center rounded-full',
                place < finished ? 'bg-violet text-on-violet' : 'border border-line-strong',
              )}
            >
              {place < finished && <Check className="size-3" strokeWidth={3} />}
              {place === finished && <span className="size-2 animate-pulse rounded-full bg-violet" />}
            </span>
            {place === finished ? <Shimmer>{line}</Shimmer> : line}
          </li>
        ))}
      </ul>
    </div>
  )
}
