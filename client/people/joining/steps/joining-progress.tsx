/*
 * Shows which joining steps are done, which one is current and about how long the rest takes. One
 * component picks between a column and a bar by screen width, and both draw the same marks and the
 * same time text. It holds no progress of its own: all of it follows from the joiner's saved data
 * and the step passed in.
 */
import { Check, Lock } from 'lucide-react'
import { joinSteps } from '../../../../model/people/join-steps'
import type { Joiner } from '../../../../model/people/joining'
import { mergeClasses } from '../../../ui/merge-classes'
import { useMedia } from '../../../ui/use-media'

/**
 * `step` runs from -1, the greeting, to 3, the last step.
 */
interface ProgressProps {
  joiner: Joiner
  /** before the first while they are greeted */
  step: number
}

/** How far a joiner is: beside the steps where there is room, else above them. */
export function JoiningProgress(props: ProgressProps) {
  // The same width at which `JoiningSteps` turns into two columns, so the column only appears
  // where it has a place.
  const isWide = useMedia('(min-width: 1024px)')
  if (isWide) return <ProgressColumn {...props} />
  // At the greeting the bar would read "0 of" the steps, so it is left out; the column still
  // shows, with no step marked as current.
  return props.step < 0 ? null : <ProgressBar {...props} />
}

function ProgressColumn({ joiner, step }: ProgressProps) {
  const { company } = joiner
  return (
    <nav aria-label="Joining steps" className="sticky top-8 self-start text-sm">
      <p className="mb-5 font-semibold text-base">Joining {company.name}</p>
      <ol className="grid gap-4">
        {marked(joiner, step).map(({ title, isDone, isCurrent }) => (
          <li
            key={title}
            aria-current={isCurrent ? 'step' : undefined}
            className={mergeClasses('flex items-center gap-3 text-muted', isCurrent && 'text-foreground')}
          >
            <span className="grid size-5 shrink-0 place-items-center">
              {isDone ? (
                <Check aria-hidden="true" className="size-4 text-good" />
              ) : (
                <span
                  className={mergeClasses(
                    'rounded-full',
                    isCurrent ? 'size-3 bg-violet' : 'size-2 bg-line-strong',
                  )}
                />
              )}
            </span>
            <span className={isCurrent ? 'font-medium' : undefined}>
              {title}
              {isDone && <span className="sr-only"> (done)</span>}
            </span>
          </li>
        ))}
      </ol>
      <p className="mt-4 ml-[9px] border-line-strong border-l border-dashed py-1 pl-5.5 text-muted">
        Then {company.name} approves you
      </p>
      <p className="num mt-5 text-muted">{minutesText(step)}</p>
      <p className="mt-5 flex gap-2.5 border-line border-t pt-5 text-compact text-muted">
        <Lock aria-hidden="true" className="mt-0.5 size-4 shrink-0" />
        Your ID, bank details and tax number go in a locked file only the owners and the People admin can
        open.
      </p>
    </nav>
  )
}

/**
 * The count is taken from the list without a contract while the marks use the joiner's own, so
 * both lists need the same length. The grid is fixed at four columns and would wrap a fifth step.
 */
const ProgressBar = ({ joiner, step }: ProgressProps) => (
  <nav aria-label="Joining steps">
    <p className="num flex justify-between gap-3 text-compact text-muted">
      <span className="truncate">
        {step + 1} of {joinSteps(false).length} · Joining {joiner.company.name}
      </span>
      <span className="shrink-0">{minutesText(step)}</span>
    </p>
    <ol className="mt-2 grid grid-cols-4 gap-1.5">
      {marked(joiner, step).map(({ title, isDone, isCurrent }) => (
        <li key={title} aria-current={isCurrent ? 'step' : undefined} className="text-muted text-xs">
          <span
            className={mergeClasses(
              'mb-1.5 block h-1 rounded-full bg-line-strong',
              isDone && 'bg-foreground',
              isCurrent && 'bg-violet',
            )}
          />
          <span className="max-sm:sr-only">{title}</span>
          {isDone && <span className="sr-only"> (done)</span>}
        </li>
      ))}
    </ol>
  </nav>
)

/**
 * A step is done when it lies before the current one or its data was saved, but the current one
 * never is. Back at step 0 with `s0` and `s1` saved, 0 is current, 1 is done and the rest are
 * open. The keys `s0` to `s3` follow the order of `joinSteps`, so reordering the steps would mix
 * up the marks.
 */
const marked = ({ data, contract }: Joiner, step: number) =>
  joinSteps(contract).map(({ title }, place) => ({
    title,
    isCurrent: place === step,
    isDone: place < step || (place !== step && data[`s${place}` as keyof Joiner['data']]),
  }))

/**
 * Three minutes for each step still ahead plus one: 10 at step 0, 7 at step 1, 4 at step 2. The
 * last step gets words in place of "About 1 min left".
 */
function minutesText(step: number) {
  if (step < 0) return 'About ten minutes in all'
  return step === 3 ? 'Last step' : `About ${(3 - step) * 3 + 1} min left`
}
