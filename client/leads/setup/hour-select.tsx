/*
 * Offers whole hours with both ends included, hence the `+ 1`: from 14 to 24 gives 11 choices, the
 * last reading "Midnight".
 */
import { NumberSelect } from './number-select'
import { hourText } from './setup-words'

interface HourSelectProps {
  id?: string
  from: number
  to: number
  value: number
  onChange(hour: number): void
}

export const HourSelect = ({ from, to, ...rest }: HourSelectProps) => (
  <NumberSelect
    {...rest}
    options={Array.from({ length: to - from + 1 }, (_, at) => from + at)}
    text={hour => (hour === 24 ? 'Midnight' : hourText(hour))}
  />
)
