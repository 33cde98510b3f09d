/*
 * Picks the mark that shows a state, with one switch for the states of plan entries, those of
 * steps and an extra `end`. All marks fill the same outer box, so rows line up whatever their
 * state. Only `run` and `wait` have a name for screen readers; the others are hidden from them.
 */
import { Check, CircleAlert, type LucideIcon, Pause, RotateCw, X } from 'lucide-react'
import { mergeClasses } from '../../../ui/merge-classes'
import { Spinner } from '../../../ui/spinner'
import type { PlanState } from './plan-states'
import type { ShownStep } from './shown-steps'

interface StepMarkProps {
  state: PlanState | ShownStep['state'] | 'end'
  /** what kind of step is done */
  icon?: LucideIcon | undefined
  isSmall?: boolean
}

export function StepMark({ state, icon: Icon, isSmall = false }: StepMarkProps) {
  const size = isSmall ? 'size-4' : 'size-[18px]'
  // The disc sizes the icon inside it through a child selector, so the icons put into it carry no
  // size of their own.
  const disc = (look: string) =>
    mergeClasses('grid place-items-center rounded-full [&>svg]:size-2.5', size, look)
  switch (state) {
    case 'run':
      return (
        <span role="img" aria-label="running" className={mergeClasses('grid place-items-center', size)}>
          <Spinner className="size-3.5 text-violet-ink" />
        </span>
      )
    case 'wait':
      return (
        <span role="img" aria-label="waiting for your yes" className={disc('bg-warn-soft text-warn')}>
          <Pause fill="currentColor" strokeWidth={0} />
        </span>
      )
    case 'fail':
      return (
        <span aria-hidden="true" className={disc('bg-bad-fill text-white')}>
          <X strokeWidth={3.5} />
        </span>
      )
    // A step cut off by the end of the reply gets an outlined sign, apart from the filled disc of
    // a failure.
    case 'stop':
      return <CircleAlert aria-hidden="true" className={`${size} p-px text-bad`} />
    case 'end':
      return (
        <span aria-hidden="true" className={disc('bg-violet-soft text-violet-ink')}>
          <Check strokeWidth={3.5} />
        </span>
      )
    case 'retry':
      return <RotateCw aria-hidden="true" className={`${size} p-0.5 text-faint`} />
    case 'todo':
    case 'declined':
      return (
        <span aria-hidden="true" className={disc('p-px')}>
          <span className="size-3.5 rounded-full border-[1.5px] border-line-strong" />
        </span>
      )
    // `done` lands here. With an icon the mark tells the kind of step; without one it is a plain
    // check.
    default:
      if (Icon) return <Icon aria-hidden="true" className={`${size} p-px text-muted`} />
      return (
        <span aria-hidden="true" className={disc('bg-violet text-on-violet')}>
          <Check strokeWidth={3.5} />
        </span>
      )
  }
}
