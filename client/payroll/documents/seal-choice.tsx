import { todayBd } from '../../../model/dates'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormRow } from '../../ui/form/form-row'
import { DateInput } from '../../ui/inputs/date-input'

interface SealChoiceProps {
  date: string
  seal: boolean
  onChange(part: { date?: string; seal?: boolean }): void
}

/** When a document is issued, with the seal or without, and who signs it. */
export function SealChoice({ date, seal, onChange }: SealChoiceProps) {
  const { data } = useLoaded(() => rpc('legacy:apiPayBrand'))
  const first = data?.signers?.a.name
  return (
    <div data-tour="doc-sign">
      <div className="grid gap-x-4 sm:grid-cols-2">
        <FormRow label="Date of issue" htmlFor="doc-date">
          <DateInput id="doc-date" value={date} onChange={day => onChange({ date: day || todayBd() })} />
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
      {data && !first && (
        <p className="mt-3 text-compact text-warn">
          No one is named to sign yet. An owner adds the signers, their signatures and the seal in Salary ›
          Signatures and seal.
        </p>
      )}
    </div>
  )
}
