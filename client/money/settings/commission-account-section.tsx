/*
 * Lets the user choose the account that commission payments post against. The current choice comes
 * from the parent as an id, the accounts come from the server, and a change is saved at once
 * without a separate button.
 */
import { toast } from 'sonner'
import { paysPeople } from '../../../model/money/place'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Field } from '../../ui/form/field'
import { NativeSelect } from '../../ui/form/native-select'
import { useStep } from '../../ui/form/use-saving'
import { InfoTip } from '../../ui/info-tip'
import { TitledCard } from '../../ui/titled-card'

/** The account whose balance falls when somebody is marked paid in Incentives. */
export function CommissionAccountSection({ paidFrom }: { paidFrom: string }) {
  const { data } = useLoaded(() => rpc('acc.places.summary'), [], { seenAs: 'money:places' })
  const { busy, step } = useStep()
  // Closed accounts are left out, except the one in use now. Without that exception the select
  // would hold an id with no matching option and couldn't show the current choice.
  const places = data?.places.filter(
    place => paysPeople(place) && (!place.closed_on || place.id === paidFrom),
  )
  // Picking the same account again saves nothing. The select is disabled until the accounts have
  // loaded and while a save runs, so two choices can't overlap.
  const choose = (id: string) =>
    id !== paidFrom &&
    step('save', async () => {
      await rpc('acc.settings.save', { incentives_paid_from: id })
      toast.success('Saved. Statements paid from now on post against it.')
    })
  return (
    <TitledCard
      title="Commission paid from"
      info={
        <InfoTip>
          Incentive statements marked paid post their payment against this account. A month already paid keeps
          the account it was paid from.
        </InfoTip>
      }
    >
      <Field label="Account">
        <NativeSelect value={paidFrom} disabled={!places || Boolean(busy)} onChange={choose}>
          {!paidFrom && <option value="">Not set yet</option>}
          {places?.map(({ id, name }) => (
            <option key={id} value={id}>
              {name}
            </option>
          ))}
        </NativeSelect>
      </Field>
    </TitledCard>
  )
}
