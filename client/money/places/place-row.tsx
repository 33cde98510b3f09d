/*
 * Draws one list row for a money place: a button with the icon, name and notes on the left and the
 * balance on the right. What it shows comes from the one record it is given; it keeps no state and
 * loads nothing. A click goes to money.place with the place's id, and peekLink gets the same page
 * and id, so the two must be changed together.
 */
import { ChevronRight } from 'lucide-react'
import { shortDay } from '../../../model/dates'
import { type MoneyPlace, PLACE_KINDS } from '../../../model/money/place'
import { lowerFirst } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { translate } from '../../core/strings'
import { Badge } from '../../ui/badge'
import { MoneyAmount } from '../kit/money-amount'
import { PlaceIcon } from '../kit/place-icon'
import { Difference } from './difference'
import { placeAsOfText } from './place-as-of-text'

export function PlaceRow({ place }: { place: MoneyPlace }) {
  const { go } = useApp()
  const {
    id,
    kind,
    name,
    currency,
    holder_name,
    number_last4,
    balance_p,
    fc_p,
    since_p,
    stale,
    closed_on,
    matches,
    to_sort,
    unproven,
  } = place
  // A personal place is described by its holder and the translated word for personal, lowered
  // because it follows a comma, so it needs a holder_name. Other kinds take their label from
  // PLACE_KINDS.
  const what =
    kind === 'personal'
      ? `${holder_name}, ${lowerFirst(translate('places.personal'))}`
      : PLACE_KINDS[kind].label
  // Several parts depend on values: BDT is the one currency left unnamed, a since_p of 0 hides the
  // line under the balance, and a single missing receipt has its own wording because the
  // translated text takes a count.
  return (
    <li>
      <button
        type="button"
        {...peekLink('money.place', { id })}
        onClick={() => go('money.place', { id })}
        className="flex w-full items-center gap-3 px-4 py-3 text-left transition-colors hover:bg-hover"
      >
        <PlaceIcon kind={kind} />
        <span className="min-w-0 grow">
          <span className="block truncate font-medium text-sm">
            {name}
            {currency !== 'BDT' && <span className="ml-2 text-compact text-muted">{currency}</span>}
          </span>
          <span className="flex flex-wrap items-center gap-x-2 gap-y-1 text-compact text-muted">
            <span>
              {what}
              {number_last4 && ` ending ${number_last4}`}
            </span>
            <span className={stale ? 'text-warn' : undefined}>{placeAsOfText(place)}</span>
            {closed_on && <Badge>Closed {shortDay(closed_on)}</Badge>}
            {!matches && <Difference toSort={to_sort}>{translate('places.mismatch')}</Difference>}
            {unproven > 0 && (
              <Badge tone="warn">
                {unproven === 1 ? '1 missing receipt' : translate('places.evidenceMissing', { n: unproven })}
              </Badge>
            )}
          </span>
        </span>
        <span className="shrink-0 text-right text-sm">
          <MoneyAmount p={balance_p} cur={currency} fc={fc_p} tone strong />
          {since_p !== 0 && (
            <span className="ml-auto block text-compact text-muted max-sm:max-w-24">
              <MoneyAmount p={since_p} signed /> {translate('places.since', { amt: '' }).trim()}
            </span>
          )}
        </span>
        <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
      </button>
    </li>
  )
}
