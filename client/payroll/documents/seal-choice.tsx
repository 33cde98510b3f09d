/*
 * Fields for a document's date of issue and its seal, with a line below on who signs it. The date
 * and the seal belong to the caller, which hears of each edit through onChange; only the signers
 * are loaded here. Until they arrive, no line shows below the fields. After that, a first signer
 * without a name brings up the warning, and a named one the signing text, provided the document is
 * signed at all.
 */
import { todayBd } from '../../../model/dates'
import type { PayBrand, PaySigner } from '../../../model/payroll/pay-documents'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormRow } from '../../ui/form/form-row'
import { DateInput } from '../../ui/inputs/date-input'

interface SealChoiceProps {
  date: string
  seal: boolean
  /** how it is signed; a draft isn't */
  signs: 'slip' | 'certificate' | undefined
  /**
   * Carries just the field that changed, so the caller merges it into what it has. A cleared date
   * comes as today's, not as an empty one.
   */
  onChange(part: { date?: string; seal?: boolean }): void
}

/** When a document is issued, with the seal or without, and who signs it. */
export function SealChoice({ date, seal, signs, onChange }: SealChoiceProps) {
  const { data } = useLoaded(() => rpc('legacy:apiPayBrand'))
  const signers = data?.signers
  const isNamed = Boolean(signers?.a.name)
  return (
    <div data-tour="doc-sign">
      <div className="grid gap-x-4 sm:grid-cols-2">
        <FormRow label="Date of issue" htmlFor="doc-date">
          <DateInput
            settled
            id="doc-date"
            value={date}
            onChange={day => onChange({ date: day || todayBd() })}
          />
        </FormRow>
        <FormRow label="Company seal">
          <ChoicePills
            label="Company seal"
            value={seal ? 'on' : 'off'}
            onChange={next => onChange({ seal: next === 'on' })}
            items={[
              ['on', 'Add the seal'],
              ['off', 'Leave it off'],
            ]}
          />
        </FormRow>
      </div>
      {signers && isNamed && signs && (
        <p className="mt-3 text-compact text-muted">{signedBy(signers, signs)}</p>
      )}
      {data && !isNamed && (
        <p className="mt-3 text-compact text-warn">
          No one is named to sign yet. An owner adds the signers, their signatures and the seal in Salary ›
          Signatures and seal.
        </p>
      )}
    </div>
  )
}

/** Without a second signer, the first one does both. */
function signedBy({ a, b }: NonNullable<PayBrand['signers']>, signs: 'slip' | 'certificate') {
  // A certificate names the first signer alone. Filtering drops an empty role, so a signer Rafi
  // without one reads "Signed by Rafi, on the letterhead."
  if (signs === 'certificate')
    return `Signed by ${[a.name, a.role].filter(Boolean).join(', ')}, on the letterhead.`
  const withRole = ({ name, role }: PaySigner) => (role ? `${name} (${role})` : name)
  // With b unnamed, a Rafi whose role is Accountant stands in both places, as "Rafi (Accountant)".
  return `Checked by ${withRole(a)} and authorised by ${withRole(b.name ? b : a)}, on the letterhead.`
}
