import { useId } from 'react'
import { translate } from '../../core/strings'
import { Checkbox } from '../../ui/checkbox'

export function AlwaysTick({ on, onChange }: { on: boolean; onChange(on: boolean): void }) {
  const id = useId()
  return (
    <label htmlFor={id} className="flex items-start gap-2.5 text-sm">
      <Checkbox id={id} className="mt-0.5" checked={on} onCheckedChange={next => onChange(next === true)} />
      <span>
        {translate('money.bank.always')}
        <span className="block text-compact text-muted">{translate('money.bank.always.hint')}</span>
      </span>
    </label>
  )
}
