/*
 * Picks a month from a list around the current one, or by stepping with arrows that can be left
 * out. The list is built anew on each render from today's month, and the chosen month is added
 * when it falls outside.
 */
import { monthLater, monthYear, todayBd } from '../../../model/dates'
import { StepButton } from '../step-button'
import { ChoiceList } from './choice-list'
import { Picker } from './picker'

interface MonthPickerProps {
  /** `YYYY-MM` */
  value: string
  onChange(month: string): void
  label?: string
  /** how many months the list reaches into the past, and how many ahead */
  back?: number
  ahead?: number
  arrows?: boolean
}

export function MonthPicker({
  value,
  onChange,
  label = 'Month',
  back = 12,
  ahead = 1,
  arrows = true,
}: MonthPickerProps) {
  const thisMonth = todayBd().slice(0, 7)
  // Latest first: in March 2026 with `back` and `ahead` at 1, the places 0, 1 and 2 give April,
  // March and February.
  const listed = Array.from({ length: back + ahead + 1 }, (_, place) => monthLater(thisMonth, ahead - place))
  const months = listed.includes(value) ? listed : [...listed, value]
  // The arrows aren't held to the listed months; stepping past them works because `months` takes
  // in the value wherever it is.
  const step = (months: number) => () => onChange(monthLater(value, months))
  return (
    <div className="flex max-w-full items-center">
      {arrows && <StepButton back label="Previous month" onClick={step(-1)} />}
      <Picker label={label} text={monthYear(value)}>
        {close => (
          <ChoiceList
            label={label}
            className="w-56"
            choices={months.map(month => ({
              id: month,
              label: monthYear(month),
              note: month === thisMonth ? 'This month' : undefined,
            }))}
            value={value}
            onChoose={month => {
              onChange(month)
              close()
            }}
          />
        )}
      </Picker>
      {arrows && <StepButton label="Next month" onClick={step(1)} />}
    </div>
  )
}
