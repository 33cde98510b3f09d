import { useState } from 'react'
import { VAT_RATES } from '../../../model/money/intents'
import { percentText } from '../../../model/money/tax-rules'
import { ChoicePills } from '../../ui/form/choice-pills'

interface VatInsideProps {
  /** in hundredths of a percent */
  rate: number
  onChange(rate: number): void
  label?: string
}

const RATES = Object.entries(VAT_RATES)
  .map(([rate, label]) => [Number(rate), label] as const)
  .reverse()

export const VatInside = ({ rate, onChange, label }: VatInsideProps) => (
  <Rates items={useRates(rate)} value={rate} onChange={onChange} label={label} />
)

interface VatToComeProps {
  rate: number | undefined
  onChange(rate: number | undefined): void
}

const USUAL = -1

/** The same of money that is still to come: a sale has the usual VAT of its day in it, a refund that of the bill. */
export const VatToCome = ({ rate, onChange }: VatToComeProps) => (
  <Rates
    items={[[USUAL, 'As usual'], ...useRates(rate ?? 0)]}
    value={rate ?? USUAL}
    onChange={next => onChange(next === USUAL ? undefined : next)}
  />
)

interface RatesProps {
  items: ReturnType<typeof useRates>
  value: number
  onChange(value: number): void
  label?: string | undefined
}

const Rates = ({ label = 'VAT inside the amount', ...choice }: RatesProps) => (
  <div>
    <p className="mb-1.5 font-medium text-compact">{label}</p>
    <ChoicePills label={label} {...choice} />
  </div>
)

/** The same in a list, where the rate has to say what it is. */
export const SmallVatInside = ({ rate, onChange }: VatInsideProps) => (
  <ChoicePills
    label="VAT inside the amount"
    dropdown
    size="sm"
    items={useRates(rate).map(
      ([value, label]) => [value, value ? `${label} VAT inside` : 'No VAT inside'] as const,
    )}
    value={rate}
    onChange={onChange}
  />
)

/** The company's own rule can name another one, which stays on offer while somebody looks at the others. */
function useRates(rate: number) {
  const [other, setOther] = useState(rate)
  if (rate !== other && !(rate in VAT_RATES)) setOther(rate)
  return other in VAT_RATES ? RATES : [...RATES, [other, percentText(other)] as const]
}
