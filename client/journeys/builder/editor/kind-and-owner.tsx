/*
 * Picks what kind of step it is and who does it. A new kind goes through withKind and sends the
 * whole step, because it can change the checkpoint letter, count, owner and check too; a new owner
 * sends that field alone.
 */
import {
  type OwnerLetter,
  ownerLabel,
  STEP_KINDS,
  STEP_OWNERS,
  type StepKind,
  stepKindOf,
} from '../../../../model/journeys/vocabulary'
import { NativeSelect } from '../../../ui/form/native-select'
import { TipField } from '../../../ui/form/tip-field'
import { withKind } from './change-step'
import { OfferedSelect } from './offered-select'
import type { StepFieldsProps } from './step-fields-props'

/**
 * Sys can't be picked by hand; a step that has it already still gets its words from the select
 * below.
 */
const OWNERS = (Object.keys(STEP_OWNERS) as OwnerLetter[]).filter(owner => owner !== 'Sys')

export function KindAndOwner({ step, builder, set }: StepFieldsProps) {
  const kind = stepKindOf(step)
  // A step may carry its own label for its owner. It's laid over the general words for that one
  // owner only, so the other choices keep theirs.
  const { owner, ownerLabel: own } = step
  return (
    <div data-tour="jb-step-kind" className="grid grid-cols-2 gap-3">
      <TipField label="Kind">
        <NativeSelect
          aria-label={`Kind: ${STEP_KINDS[kind].label}`}
          disabled={!builder.canDesign}
          value={kind}
          onChange={next => set(withKind(step, next as StepKind))}
        >
          {Object.entries(STEP_KINDS).map(([one, { label }]) => (
            <option key={one} value={one}>
              {label}
            </option>
          ))}
        </NativeSelect>
      </TipField>
      <TipField label="Who does it">
        <OfferedSelect
          words={{ ...STEP_OWNERS, [owner]: ownerLabel(owner, own) }}
          offered={OWNERS}
          disabled={!builder.canDesign}
          value={owner}
          onChange={next => set({ owner: next })}
        />
      </TipField>
    </div>
  )
}
