/*
 * Draws the signatures step for one paper, with a switch for asking people to e-sign above the
 * part on who signs. Both work on the same signing plan, so the switch and the people below stay
 * in step.
 */
import type { PaperSpec } from '../../../model/secretarial/paper-spec'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { StepSection } from '../../ui/step-section'
import type { SigningPlan } from '../issue/use-signing-plan'
import { WhoSigns } from '../issue/who-signs'

interface SignaturesStepProps {
  step: number
  paper: PaperSpec
  signing: SigningPlan
}

export const SignaturesStep = ({ step, paper, signing }: SignaturesStepProps) => (
  <StepSection step={step} title="Signatures" hint="You sign as you issue. Everyone else is asked to e-sign.">
    <ToggleRow label="Signatures in VexoKX" on={signing.asks} onChange={signing.setAsks} />
    <WhoSigns papers={[paper]} signing={signing} />
  </StepSection>
)
