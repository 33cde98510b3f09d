import type { ComponentProps } from 'react'
import { isDay } from '../../../model/dates'
import { paperDate, weekdayName } from '../../../model/secretarial/phrases'
import { DateInput } from '../../ui/inputs/date-input'

/** A day as papers write it: a meeting on the wrong weekday is seen at once. */
export const DateField = (props: ComponentProps<typeof DateInput>) => (
  <div className="grid gap-1">
    <DateInput {...props} />
    {isDay(props.value) && (
      <p className="text-compact text-muted">
        {weekdayName(props.value)}, {paperDate(props.value)}
      </p>
    )}
  </div>
)
