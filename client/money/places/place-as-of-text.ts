import { shortDay } from '../../../model/dates'
import type { MoneyPlace } from '../../../model/money/place'
import { translate } from '../../core/strings'

/** "Statement 3 Jan" */
export const placeAsOfText = ({ as_of, as_of_kind }: MoneyPlace) =>
  as_of ? translate(`places.${as_of_kind}`, { d: shortDay(as_of) }) : translate('places.none')
