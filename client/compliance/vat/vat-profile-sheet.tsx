/*
 * Edits the VAT profile in a panel and sends it whole in one call. The form copies the profile
 * into its own state when it mounts, so a later profile prop doesn't overwrite what is being
 * typed. Exemption details come up from ExemptionFields one part at a time and are merged here.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import {
  VAT_KIND_LABELS,
  VAT_STATUS_LABELS,
  type VatExemption,
  type VatProfile,
} from '../../../model/money/vat'
import { rpc } from '../../core/rpc'
import { Checkbox } from '../../ui/checkbox'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { NativeSelect } from '../../ui/form/native-select'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { PanelForm } from '../overlays/panel-form'

interface VatProfileSheetProps {
  profile: VatProfile
  onClose(): void
  onSaved(): void
}

export function VatProfileSheet({ profile, onClose, onSaved }: VatProfileSheetProps) {
  const [status, setStatus] = useState(profile.status)
  const [kind, setKind] = useState(profile.kind)
  // Kept apart from the details, so unticking the box hides the fields without clearing them, and
  // ticking it again brings the typed values back. While it's off, saving sends null for the
  // exemption, whatever the details hold.
  const [isExempt, setExempt] = useState(Boolean(profile.exemption))
  // Empty strings stand for details that aren't given yet. With the box ticked, Save stays
  // disabled until there is an SRO that isn't just spaces and a From date; the registration number
  // and Until may stay empty.
  const [exemption, setExemption] = useState<VatExemption>(
    profile.exemption ?? { sro: '', registration: '', from: '', to: '' },
  )
  const saving = useSaving()
  return (
    <PanelForm
      title="VAT profile"
      desc="Decides which registers the company keeps and how its sales are shown. Ask your VAT adviser if unsure."
      {...saving}
      disabled={isExempt && !(exemption.sro.trim() && exemption.from)}
      label="Save"
      busyLabel="Saving…"
      onSave={() =>
        saving.save(
          () => rpc('acc.vat.profile', { status, kind, exemption: isExempt ? exemption : null }),
          () => {
            // This callback is the second one given to save, apart from the request. The panel
            // closes first, then the owner is told to read the book again.
            toast.success('VAT profile saved.')
            onClose()
            onSaved()
          },
        )
      }
      onClose={onClose}
    >
      <div className="grid grid-cols-1 gap-4 pt-4">
        <Field label="VAT status">
          <NativeSelect value={status} onChange={next => setStatus(next as VatProfile['status'])}>
            <Choices labels={VAT_STATUS_LABELS} />
          </NativeSelect>
        </Field>
        <Field label="What the company does">
          <NativeSelect value={kind} onChange={next => setKind(next as VatProfile['kind'])}>
            <Choices labels={VAT_KIND_LABELS} />
          </NativeSelect>
        </Field>
        <div className="flex items-start gap-3 text-sm">
          <Checkbox
            id="vat-exempt"
            className="mt-0.5"
            checked={isExempt}
            onCheckedChange={on => setExempt(on === true)}
          />
          <label htmlFor="vat-exempt">
            The company's own supplies are VAT-exempt (e.g. a registered startup)
          </label>
        </div>
        {isExempt && (
          <ExemptionFields
            exemption={exemption}
            onChange={part => setExemption(now => ({ ...now, ...part }))}
          />
        )}
      </div>
    </PanelForm>
  )
}

/**
 * The map's keys become the option values and its labels the text. The casts in the two selects
 * rest on this: what comes back from a select is one of the keys of its label map.
 */
const Choices = ({ labels }: { labels: Record<string, string> }) =>
  Object.entries(labels).map(([id, label]) => (
    <option key={id} value={id}>
      {label}
    </option>
  ))

interface ExemptionFieldsProps {
  exemption: VatExemption
  /**
   * Gets just the field that changed, such as { sro }. The sheet spreads it over the latest state,
   * so the other three details stay.
   */
  onChange(part: Partial<VatExemption>): void
}

const ExemptionFields = ({ exemption, onChange }: ExemptionFieldsProps) => (
  <div className="grid grid-cols-1 gap-4 sm:grid-cols-2">
    <Field label="SRO">
      <FormInput
        value={exemption.sro}
        maxLength={160}
        placeholder="e.g. 147/2026"
        onChange={sro => onChange({ sro })}
      />
    </Field>
    <Field label="Registration no.">
      <FormInput
        value={exemption.registration}
        maxLength={160}
        placeholder="NBR startup registration"
        onChange={registration => onChange({ registration })}
      />
    </Field>
    <Field label="From">
      <DateInput value={exemption.from} onChange={from => onChange({ from })} />
    </Field>
    <Field label="Until">
      <DateInput value={exemption.to} onChange={to => onChange({ to })} />
    </Field>
  </div>
)
