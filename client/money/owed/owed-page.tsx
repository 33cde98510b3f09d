import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import type { OwedRow } from '../../../model/money/founder'
import { poisha, totalOf } from '../../../model/poisha'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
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

const TABS = [
  ['dir', 'Directors'],
  ['us', 'To us'],
  ['we', 'We owe'],
  ['contacts', 'Contacts'],
] as const
type Tab = (typeof TABS)[number][0]

/** Who owes the company, whom it owes, and what is due to and from the directors. */
export const OwedPage = ({ params }: PageProps) => (
  // whoever finds a contact while they are here gets to it as well
  <Owed key={JSON.stringify(params)} params={params} />
)

function Owed({ params }: Pick<PageProps, 'params'>) {
  const [tab, setTab] = useState<Tab>(TABS.find(([id]) => id === params.tab)?.[0] ?? 'dir')
  return (
    <MoneySection page="money.owed">
      <Page>
        <PageHeader
          title="Owed"
          desc="Who owes the company, whom it owes, and what is due to and from directors."
          actions={<SortButton scope="directors" />}
        />
        <SetupNotice />
        <BothWays onTab={setTab} />
        <div data-tour="owed-tabs" className="mb-5">
          <ChoicePills label="Owed" items={TABS} value={tab} onChange={setTab} />
        </div>
        {tab === 'dir' && <DirectorsTab answer={params.answer} />}
        {(tab === 'us' || tab === 'we') && (
          <>
            <OwedList key={tab} side={tab} />
            <ExpectedPayments key={`${tab}-expected`} dir={tab === 'us' ? 'in' : 'out'} />
          </>
        )}
        {tab === 'contacts' && <ContactsTab contact={params.contact} />}
      </Page>
    </MoneySection>
  )
}

const useOwed = () => useLoaded(() => rpc('acc.owed.get'), [], { seenAs: 'money:owed' })

function BothWays({ onTab }: { onTab(tab: Tab): void }) {
  const { data: owed } = useOwed()
  const { data: directors } = useLoaded(() => rpc('acc.director.get'), [], { seenAs: 'money:directors' })
  if (!owed || !directors) return null
  const over = (rows: { net_p: number }[], sign: 1 | -1) =>
    totalOf(rows, ({ net_p }) => poisha(Math.max(0, net_p * sign)))
  const sides = [
    { tab: 'us' as const, label: 'Owed to us', amount: over(owed.to_us, 1), look: 'bg-foreground/70' },
    { tab: 'we' as const, label: 'We owe', amount: over(owed.we_owe, -1), look: 'bg-foreground/35' },
    { tab: 'dir' as const, label: 'Due to directors', amount: over(directors.rows, 1), look: 'bg-primary' },
  ]
  const most = Math.max(...sides.map(({ amount }) => amount))
  if (!most) return null
  const [toUs = 0, weOwe = 0, toDirectors = 0] = sides.map(({ amount }) => amount)
  const net = toUs - weOwe - toDirectors
  return (
    <section
      data-tour="owed-ring"
      data-vexo-money=""
      className="mb-6 grid gap-5 rounded-lg border border-line bg-card p-5 md:grid-cols-[minmax(200px,1fr)_2fr]"
    >
      <div>
        <p className="text-compact text-muted">
          {net < 0 ? 'The company owes, net' : 'Owed to the company, net'}
        </p>
        <MoneyAmount p={poisha(Math.abs(net))} strong className="text-3xl" />
      </div>
      <ul className="grid grid-cols-1 gap-3">
        {sides.map(({ tab, label, amount, look }) => (
          <li key={tab}>
            <button type="button" onClick={() => onTab(tab)} className="w-full text-left text-sm">
              <span className="flex justify-between gap-3">
                {label}
                {amount ? <MoneyAmount p={amount} strong /> : <span className="text-muted">Nothing yet</span>}
              </span>
              <span className="mt-1 block h-1.5 rounded-full bg-surface">
                {amount > 0 && (
                  <span
                    className={`block h-full min-w-1 rounded-full ${look}`}
                    style={{ width: `${(100 * amount) / most}%` }}
                  />
                )}
              </span>
            </button>
          </li>
        ))}
      </ul>
    </section>
  )
}

function OwedList({ side }: { side: 'us' | 'we' }) {
  const { data, error, reload } = useOwed()
  if (!data) return <NotLoaded error={error} retry={reload} rows={5} />
  const rows: OwedRow[] = side === 'us' ? data.to_us : data.we_owe
  if (!rows.length)
    return (
      <EmptyState
        compact
        title={side === 'us' ? 'Nobody owes the company' : 'The company owes nobody'}
        body="As customers pay and bills are paid, the balances show here."
      />
    )
  return (
    <ul data-vexo-money="" className="divide-y divide-line rounded-lg border border-line bg-card">
      {rows.map(({ party_id, name, net_p, last }) => (
        <li key={party_id || name} className="flex items-center gap-3 px-4 py-3 text-sm">
          <span className="min-w-0 grow">
            <span className="block truncate">{name}</span>
            <span className="block text-compact text-muted">Last entry {shortDate(last)}</span>
          </span>
          <MoneyAmount p={net_p} strong tone />
        </li>
      ))}
    </ul>
  )
}
