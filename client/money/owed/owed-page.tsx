/*
 * Lays out the page on who owes whom: the two-way summary on top, then the tab that was chosen.
 * The tab lives in Owed's state, and both the pills and the summary's bars change it through
 * setTab. OwedPage keys Owed by its params, so new params mount it afresh and the starting tab is
 * read again. The lists for the two sides share one component and the same useOwed data as the
 * summary.
 */
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import type { OwedRow } from '../../../model/money/founder'
import type { PageProps } from '../../core/client-module'
import { translate } from '../../core/strings'
import { ChoicePills } from '../../ui/form/choice-pills'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { ExpectedPayments } from '../bank/expected-payments'
import { ContactsTab } from '../contacts/contacts-tab'
import { MoneyAmount } from '../kit/money-amount'
import { MoneySection } from '../kit/money-section'
import { SetupNotice } from '../kit/setup-notice'
import { SortButton } from '../sorting/sort-button'
import { DirectorsTab } from './directors-tab'
import { OwedBothWays } from './owed-both-ways'
import { useOwed } from './use-owed'

/**
 * The order here is the order of the pills. Keeping the ids literal lets the Tab type be drawn
 * from this list, so a new tab is added here first.
 */
const TABS = [
  ['dir', translate('owed.directors')],
  ['us', 'To us'],
  ['we', translate('money.owed.weOwe')],
  ['contacts', translate('owed.contacts')],
] as const
type Tab = (typeof TABS)[number][0]

/** Who owes the company, whom it owes, and what is due to and from the directors. */
export const OwedPage = ({ params }: PageProps) => (
  // whoever finds a contact while they are here gets to it as well
  <Owed key={JSON.stringify(params)} params={params} />
)

function Owed({ params }: Pick<PageProps, 'params'>) {
  // A tab that is missing from params, or isn't one of the ids above, falls back to the directors.
  // Later choices change only this state, not the params.
  const [tab, setTab] = useState<Tab>(TABS.find(([id]) => id === params.tab)?.[0] ?? 'dir')
  return (
    <MoneySection page="money.owed">
      <Page>
        <PageHeader
          title={translate('owed.title')}
          desc="Who owes the company, whom it owes, and what is due to and from directors."
          actions={<SortButton scope="directors" />}
        />
        <SetupNotice />
        <OwedBothWays onTab={setTab} />
        <div data-tour="owed-tabs" className="mb-5">
          <ChoicePills label={translate('owed.title')} items={TABS} value={tab} onChange={setTab} />
        </div>
        {tab === 'dir' && <DirectorsTab answer={params.answer} />}
        {(tab === 'us' || tab === 'we') && (
          <div className="grid grid-cols-1 gap-8">
            <OwedList key={tab} side={tab} />
            <ExpectedPayments key={`${tab}-expected`} dir={tab === 'us' ? 'in' : 'out'} />
          </div>
        )}
        {tab === 'contacts' && <ContactsTab contact={params.contact} />}
      </Page>
    </MoneySection>
  )
}

function OwedList({ side }: { side: 'us' | 'we' }) {
  // Waiting and failure both end in NotLoaded, as long as there is no data to show.
  const { data, error, reload } = useOwed()
  if (!data) return <NotLoaded error={error} retry={reload} rows={5} />
  // Unlike the summary, this list doesn't filter by sign. A customer who paid ahead stays in it
  // with a negative balance, so its rows may not add up to the summary's figure.
  const rows: OwedRow[] = side === 'us' ? data.to_us : data.we_owe
  // Says nobody owes only when there are no rows at all.
  if (!rows.length)
    return (
      <EmptyState
        compact
        title={side === 'us' ? 'Nobody owes the company' : 'The company owes nobody'}
        body="As customers pay and bills are paid, the balances show here."
      />
    )
  // Rows without a party id are keyed by name instead.
  return (
    <ul data-vexo-money="" className="divide-y divide-line rounded-lg border border-line bg-card">
      {rows.map(({ party_id, name, net_p, last }) => (
        <li key={party_id || name} className="flex items-center gap-3 px-4 py-3 text-sm">
          <span className="min-w-0 grow">
            <span className="block truncate">{name}</span>
            <span className="block text-compact text-muted">
              {translate('places.book', { d: shortDate(last) })}
            </span>
          </span>
          <MoneyAmount p={net_p} strong tone />
        </li>
      ))}
    </ul>
  )
}
