import type { IncentiveHome } from '../../../model/incentives/methods'

export interface HomeViewProps {
  home: IncentiveHome
  /** of what is shown */
  month: string
  onMonth(month: string): void
}
