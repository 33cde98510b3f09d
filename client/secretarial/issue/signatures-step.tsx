/*
 * Puts the switch between signing in the app and signing in ink above the list of signers.
 */
import type { PaperSpec } from '../../../model/secretarial/event-paper'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { StepSection } from '../../ui/step-section'
import type { SigningPlan } from './use-signing-plan'
import { WhoSigns } from './who-signs'

interface SignaturesStepProps {
  step: number
  papers: PaperSpec[]
  /**
   * Switch and list share this one plan: setAsks changes it, and both the hint and how each signer
   * is said to sign follow from its asks.
   */
  signing: SigningPlan
}

export const SignaturesStep = ({ step, papers, signing }: SignaturesStepProps) => (
  <StepSection step={step} title="Signatures" hint="You sign as you issue. Everyone else is asked to e-sign.">
    <ToggleRow
      label="Signatures in VexoKX"
      hint={
        signing.asks
          ? "Each signer gets it in My work, reads it and signs. It's ready once all have signed; you'll be told."
          : 'Signature lines stay blank, to sign in ink.'
      }
      on={signing.asks}
      onChange={signing.setAsks}
    />
    <WhoSigns papers={papers} signing={signing} />
  </StepSection>
)
