import type { DirectorRow } from '../../../model/money/founder'
import { translate } from '../../core/strings'
import { Badge } from '../../ui/badge'
import { MoneyAmount } from '../kit/money-amount'

/** Whether the books say what a director agreed to. */
export const FigureBadge = ({ variance_p }: Pick<NonNullable<DirectorRow['assertion']>, 'variance_p'>) =>
  variance_p ? (
    <Badge tone="bad">
      {translate('directors.variance')} <MoneyAmount p={variance_p} signed />
    </Badge>
  ) : (
    <Badge tone="good">Matches the books</Badge>
  )
