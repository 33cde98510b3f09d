import { shortDay } from '../../../model/dates'
import type { SalesPerson } from '../../../model/leads/methods'

/** Beside whoever could get a lead: they wouldn't call for long. */
export const AwayUntil = ({ awayUntil }: Pick<SalesPerson, 'awayUntil'>) =>
  awayUntil && (
    <span className="shrink-0 whitespace-nowrap text-compact text-warn">
      On leave until {shortDay(awayUntil)}
    </span>
  )
