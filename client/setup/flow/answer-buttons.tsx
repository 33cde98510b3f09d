/*
 * Draws the foot that questions share: an optional note, the main button and quieter buttons for
 * other answers. The main button runs onAnswer, where the caller decides what to send; the others
 * pass their own kind straight to answer.
 */
import { ArrowRight, type LucideIcon } from 'lucide-react'
import { Button } from '../../ui/button'
import { Spinner } from '../../ui/spinner'
import type { StepProps } from './step-props'

/**
 * The keys are sent as answers just as they stand; only the words are for show.
 */
const OTHERS = { later: 'Later', dont: "I don't have this", na: "Doesn't apply to us" } as const

interface AnswerButtonsProps extends Pick<StepProps, 'busy' | 'answer'> {
  label: string
  icon?: LucideIcon
  /** what the main button does is under way */
  working?: boolean
  /**
   * Holds back the main button alone; the other answers stay open unless busy is set.
   */
  disabled?: boolean
  onAnswer(): unknown
  others?: (keyof typeof OTHERS)[]
  note?: string | undefined
}

/** The foot of a question: its answer, and what may stand in its place. */
export const AnswerButtons = ({
  label,
  icon: Icon = ArrowRight,
  working = false,
  disabled = false,
  busy,
  answer,
  onAnswer,
  others = [],
  note,
}: AnswerButtonsProps) => (
  <div className="pt-1">
    {note && <p className="mb-3 text-compact text-muted">{note}</p>}
    <div className="flex flex-wrap items-center gap-2">
      <Button size="lg" className="max-sm:w-full" disabled={busy || disabled} onClick={onAnswer}>
        {label}
        {working ? <Spinner /> : <Icon aria-hidden="true" />}
      </Button>
      {others.map(kind => (
        <Button key={kind} variant="ghost" disabled={busy} onClick={() => answer(kind)}>
          {OTHERS[kind]}
        </Button>
      ))}
    </div>
  </div>
)
