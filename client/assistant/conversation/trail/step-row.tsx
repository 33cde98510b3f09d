/*
 * Draws one step as a row of the trail: mark, label, a short note or result, and the details to
 * unfold. Looks and words come from tables keyed by state or kind. `TONES` and `NOTES` are
 * partial, and `StepRow` supplies a fallback for the states they lack.
 */
import {
  ArrowUpRight,
  BookOpen,
  FileText,
  type LucideIcon,
  PencilLine,
  Search,
  ShieldAlert,
} from 'lucide-react'
import type { VexoStep } from '../../../../model/assistant/conversation'
import { mergeClasses } from '../../../ui/merge-classes'
import { Shimmer } from '../../../ui/shimmer'
import type { ShownStep } from './shown-steps'
import { StepDetail } from './step-detail'
import { StepMark } from './step-mark'
import { TrailRow } from './trail-row'

interface StepRowProps {
  step: ShownStep
  isLast: boolean
  isSmall?: boolean
}

/** One thing the assistant did, how it went, and its details for whoever wants to know. */
export function StepRow({ step, isLast, isSmall }: StepRowProps) {
  const { state, label } = step
  // An empty list of arguments gives 0, but the chain then goes on to `detail` and `result`, so
  // React is never handed a 0 to print.
  const hasDetail = step.title || step.args?.length || step.detail || step.result
  return (
    <TrailRow
      mark={<StepMark state={state} icon={iconOf(step)} isSmall={isSmall} />}
      label={
        <>
          <span className={mergeClasses('min-w-0 shrink truncate', TONES[state] ?? 'text-muted')}>
            {state === 'run' ? <Shimmer>{label}</Shimmer> : label}
          </span>
          {NOTES[state] ? (
            <span className="shrink-0 text-faint text-xs">{NOTES[state]}</span>
          ) : (
            <span className="min-w-0 shrink-[3] truncate text-faint text-xs">
              {state === 'done' && step.result}
            </span>
          )}
        </>
      }
      isLast={isLast}
      isSmall={isSmall}
    >
      {hasDetail && <StepDetail step={step} />}
    </TrailRow>
  )
}

const TONES: Partial<Record<ShownStep['state'], string>> = {
  retry: 'text-faint',
  declined: 'text-faint',
  fail: 'text-bad',
  stop: 'text-bad',
}

/**
 * A note takes the place of the result. `fail` has no note and shows no result either: its row has
 * only the red label, and the reason stands in the details.
 */
const NOTES: Partial<Record<ShownStep['state'], string>> = {
  retry: 'tried another way',
  wait: 'needs your yes',
  stop: 'stopped',
  declined: 'not done',
}

/**
 * Typed over every kind, so a new kind does not compile until it has an icon.
 */
const ICONS: Record<VexoStep['kind'], LucideIcon> = {
  find: Search,
  read: BookOpen,
  change: PencilLine,
  danger: ShieldAlert,
  open: ArrowUpRight,
}

/**
 * A read that names no action gets the file icon instead of the book. `StepMark` uses the icon
 * only for states without a mark of their own.
 */
const iconOf = ({ kind, action }: ShownStep): LucideIcon | undefined =>
  kind === 'read' && !action ? FileText : ICONS[kind]
