/*
 * Shows a step's legal basis as a small badge, with the longer wording in its tooltip, or nothing
 * when the step has none.
 */
import { Check, Scale } from 'lucide-react'
import type { JourneyStep } from '../../../../model/journeys/journey'
import { legalBasisLabel } from '../../../../model/journeys/vocabulary'
import { Badge } from '../../../ui/badge'

interface LegalChipProps {
  step: Pick<JourneyStep, 'legal' | 'lawShort' | 'law'>
}

/** What a step rests on: a rule, or good practice alone. */
export function LegalChip({ step: { legal, lawShort, law } }: LegalChipProps) {
  if (!legal) return null
  const isGood = legal === 'good-practice'
  // The tooltip prefers the step's own `law` and falls back to the label of its basis. A
  // `required-if` step with an empty `lawShort` reads "Law · if it applies".
  return (
    <span title={law || legalBasisLabel(legal, lawShort)} className="inline-flex max-w-full">
      <Badge tone={isGood ? 'neutral' : 'info'} className="min-w-0">
        {isGood ? <Check aria-hidden="true" /> : <Scale aria-hidden="true" />}
        <span className="truncate">
          {isGood
            ? 'Good practice'
            : `${lawShort || 'Law'}${legal === 'required-if' ? ' · if it applies' : ''}`}
        </span>
      </Badge>
    </span>
  )
}
