/*
 * Puts a small card on Home with company cash, the date of each account's balance, how long the
 * cash lasts and the next filing. The outer component asks for the setup state first, and only
 * when Money is on does it mount the inner one, which loads the figures. While they load the card
 * shows as loading; after a failure it says so.
 */
import { Fragment } from 'react'
import { shortDate, shortDay, todayBd } from '../../../model/dates'
import { runwayText } from '../../../model/money/overview'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { MetricCard } from '../../ui/metric-card'
import { MoneyAmount } from '../kit/money-amount'
import { useSetup } from '../kit/use-setup'

/** Company cash on Home, how long it lasts and what is due next. */
export function MoneyHomeCard() {
  const { data: setup } = useSetup()
  // The split in two keeps acc.homecard.get from being called while Money is off, since a hook
  // can't be put behind a condition.
  return setup?.on ? <Card /> : null
}

function Card() {
  const { go } = useApp()
  const { data, error } = useLoaded(() => rpc('acc.homecard.get'), [], { seenAs: 'money:card' })
  // Before the data arrives enough is false, so no runway line can show.
  const { enough = false, positive, months_x10 } = data?.runway ?? {}
  // Cash flow that covers spending comes first, whatever months_x10 holds. The loose test against
  // null also catches undefined but lets 0 through, so a runway of nothing is still told.
  const runway = positive
    ? 'Money coming in covers spending'
    : months_x10 != null && `Cash lasts ${runwayText(months_x10)} at current spending`
  return (
    <MetricCard
      title={translate('money.nav')}
      link={translate('money.home')}
      to={() => go('money.home')}
      loading={!data && !error}
      headline={data ? <MoneyAmount p={data.cash_p} /> : undefined}
      caption={data ? 'company cash' : "Money didn't load"}
    >
      {data && (
        <div data-vexo-money="" className="grid gap-1 text-compact text-muted">
          <p>
            {data.places.length
              ? data.places.map(({ name, as_of, stale }, at) => (
                  <Fragment key={name}>
                    {at > 0 && ' · '}
                    <span className={stale || !as_of ? 'text-warn' : undefined}>
                      {name} {as_of ? shortDay(as_of) : '(no statement)'}
                    </span>
                  </Fragment>
                ))
              : 'No bank account or cash box yet'}
          </p>
          {enough && runway && <p>{runway}</p>}
          {data.next_filing && (
            <p className="flex items-baseline justify-between gap-3">
              <span>
                Next filing: <span className="text-foreground">{data.next_filing.title}</span>,{' '}
                {shortDate(data.next_filing.due_on)}
                {data.next_filing.due_on < todayBd() && <span className="text-bad"> · late</span>}
              </span>
              {data.next_filing.amount_p !== null && <MoneyAmount p={data.next_filing.amount_p} />}
            </p>
          )}
          {data.provisional && <p>Opening balances not confirmed yet</p>}
        </div>
      )}
    </MetricCard>
  )
}
