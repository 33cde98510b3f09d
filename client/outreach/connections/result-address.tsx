/*
 * Shows the address to which a voice provider reports its call results, ready to copy, with a hint
 * that names the provider in whose settings it belongs.
 */
import { CopyField } from '../../ui/copy-field'
import { LabelledField } from '../../ui/inputs/labelled-field'

export const ResultAddress = ({ address, provider }: { address: string; provider: string }) => (
  <LabelledField
    isSmall
    label="Result address"
    hint={`Paste this link into ${provider}'s “post-call webhook” setting, so call results come back here.`}
  >
    <CopyField mono value={address} label="the result address" what="Address" />
  </LabelledField>
)
