/*
 * Shows what lies between the company and its directors, and below it the money of the founders.
 * One load brings rows and totals, which go to a table where the page is wide enough and to a list
 * where it is not; the same rows fill the choice in the dialog for agreed figures. `answer` is
 * passed straight to the founders' section and has no part in the directors' figures.
 */
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import type { DirectorAccounts, DirectorRow } from '../../../model/money/founder'
import { lowerFirst } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { InfoTip } from '../../ui/info-tip'
import { NotLoaded } from '../../ui/not-loaded'
import { PageLink } from '../../ui/page-link'
import { useHasRoom } from '../../ui/page-room'
import { EmptyState } from '../../ui/states'
import { MoneyAmount } from '../kit/money-amount'
import { useMoneyRights } from '../kit/money-section'
import { DirectorAccountsTable } from './director-accounts-table'
import { DirectorFigureDialog } from './director-figure-dialog'
import { FigureBadge } from './figure-badge'
import { FounderMoneySection } from './founder-money-section'

/** What each director lent, paid for the company and owes it; and the money founders put in. */
export function DirectorsTab({ answer }: { answer: string | undefined }) {
  // Data win over an error: once there are figures they stay on screen, and the error with its
  // retry shows only while there are none.
  const { data, error, reload } = useLoaded(() => rpc('acc.director.get'), [], { seenAs: 'money:directors' })
  // Decides whether the button for an agreed figure is there, not whether the balances are. The
  // button also waits for at least one director, as the form would have nobody to choose from.
  // `Boolean` matters there, because React would print a bare 0 from the row count.
  const { finance } = useMoneyRights()
  // The button sets it, and the dialog's `onClose` clears it after a save as well as on leaving
  // without one.
  const [adding, setAdding] = useState(false)
  return (
    <div className="grid grid-cols-1 gap-10">
      <section data-tour="owed-directors">
        <header className="mb-3 flex flex-wrap items-center gap-2">
          <h2 className="flex grow items-center gap-1 font-semibold text-base">
            {translate('directors.title')}
            <InfoTip>{translate('directors.desc')}</InfoTip>
          </h2>
          {finance && Boolean(data?.rows.length) && (
            <Button variant="outline" size="sm" onClick={() => setAdding(true)}>
              {translate('directors.assert')}
            </Button>
          )}
        </header>
        {data ? <Directors accounts={data} /> : <NotLoaded error={error} retry={reload} rows={3} />}
        <DirectorFigureDialog directors={data?.rows ?? []} open={adding} onClose={() => setAdding(false)} />
      </section>
      <FounderMoneySection answer={answer} />
    </div>
  )
}

/**
 * Expects loaded accounts and picks one of three views: a note when there are no rows, the table,
 * or the list.
 */
function Directors({ accounts }: { accounts: DirectorAccounts }) {
  // Both hooks have to stay above the early return for no rows. Below it, their number would
  // change when the first director appears, which React does not allow.
  const { allows } = useApp()
  const isWide = useHasRoom('lg')
  const { rows, totals } = accounts
  if (!rows.length)
    return (
      <EmptyState
        compact
        title="No directors in the books yet"
        body="They appear once a director lends money, pays for the company, or has an account added."
      />
    )
  // The list closes with the net total alone, while the table totals each amount. The note about
  // documents needs a current total above zero and the right to `documents.hub`; at zero or below
  // it is left out, as is the link for those who could not open it.
  return (
    <>
      {isWide ? (
        <DirectorAccountsTable accounts={accounts} />
      ) : (
        <ul data-vexo-money="" className="divide-y divide-line rounded-lg border border-line bg-card">
          {rows.map(row => (
            <DirectorRowPhone key={row.party_id} row={row} />
          ))}
          <li className="flex justify-between px-4 py-3 font-semibold text-sm">
            Total due to directors
            <MoneyAmount p={totals.net_p} tone />
          </li>
        </ul>
      )}
      <p className="mt-2 text-compact text-muted">
        A positive figure is what the company owes the director. A negative one is what the director owes the
        company, which company law limits: ask your accountant. Not audited.
      </p>
      {totals.current_p > 0 && allows('documents.hub') && (
        <p className="mt-2 text-compact text-muted">
          What directors paid for the company waits to become part of their loans:{' '}
          <PageLink page="documents.hub" params={{ module: 'accounting' }}>
            {translate('money.paidPersonally')}
          </PageLink>
        </p>
      )}
    </>
  )
}

/**
 * Carries the same figures as a row of the table, stacked for a narrow page: the net amount beside
 * the name, then the parts and places, then the agreed figure. A figure added to one view has to
 * be added to the other.
 */
function DirectorRowPhone({ row }: { row: DirectorRow }) {
  const { name, loan_p, current_p, owes_p, net_p, places, assertion } = row
  // The same three amounts, in the same order, as the table shows before the net one. `as const`
  // keeps each pair a tuple, so that the label stays a string and the amount a number when they
  // are taken apart below.
  const parts = [
    [translate('directors.loan'), loan_p],
    [translate('directors.current'), current_p],
    [translate('directors.owes'), owes_p],
  ] as const
  // Where the table has a dash for a missing agreed figure, this view says it in words, since no
  // column heading is there to explain a dash.
  return (
    <li className="grid gap-2 px-4 py-3 text-sm">
      <div className="flex items-baseline justify-between gap-3">
        <span className="font-medium">{name}</span>
        <span className="text-right">
          <MoneyAmount p={net_p} strong tone />
          <span className="block text-compact text-muted">{lowerFirst(translate('directors.net'))}</span>
        </span>
      </div>
      <dl className="flex flex-wrap gap-x-6 gap-y-1 text-compact text-muted">
        {parts.map(([label, amount]) => (
          <div key={label} className="flex gap-1.5">
            <dt>{label}</dt>
            <dd>
              <MoneyAmount p={amount} className="text-foreground" />
            </dd>
          </div>
        ))}
        {places.map(place => (
          <div key={place.label} className="flex gap-1.5">
            <dt>{place.label}</dt>
            <dd>
              <MoneyAmount p={place.net_p} className="text-foreground" />
            </dd>
          </div>
        ))}
      </dl>
      {assertion ? (
        <p className="flex flex-wrap items-center gap-2 text-compact text-muted">
          {translate('directors.asserted')} on {shortDate(assertion.as_of)}:{' '}
          <MoneyAmount p={assertion.amount_p} decimals={2} />
          <FigureBadge {...assertion} />
        </p>
      ) : (
        <p className="text-compact text-muted">No figure from the director yet</p>
      )}
    </li>
  )
}
