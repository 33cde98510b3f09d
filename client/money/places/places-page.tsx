/*
 * Loads one summary of the money places and lays it out as a cash block, the company's accounts,
 * the directors' own accounts and, on request, the closed ones. PlacesPage owns the loading and
 * the sheet for adding; Places splits the summary into lists and hands them to CashBlock and
 * PlaceList, so every section speaks of the same load. The totals arrive ready in the summary and
 * aren't added up here.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { shortDay } from '../../../model/dates'
import type { MoneyPlace, PlacesSummary } from '../../../model/money/place'
import { formatMoney } from '../../../model/money-text'
import { shareText } from '../../../model/numbers'
import { poisha } from '../../../model/poisha'
import { lowerFirst } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { InfoTip } from '../../ui/info-tip'
import { NotLoaded } from '../../ui/not-loaded'
import { NoteBox } from '../../ui/note-box'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { openMoneyEntry } from '../entry/open-money-entry'
import { MoneyAmount } from '../kit/money-amount'
import { MoneySection, useMoneyRights } from '../kit/money-section'
import { SetupNotice } from '../kit/setup-notice'
import { AddPlaceSheet } from './add-place-sheet'
import { placeAsOfText } from './place-as-of-text'
import { PlaceRow } from './place-row'

/** Every place where company money lies, each at its own latest balance. */
export function PlacesPage() {
  // Two separate rights: records puts the button for moving money in the header, and finance the
  // one for adding a place.
  const { records, finance } = useMoneyRights()
  // Data is checked before error, so a summary that is there is shown even if an error is set too.
  // Until the first one arrives, NotLoaded takes its place and gets reload as its retry.
  const { data, error, reload } = useLoaded(() => rpc('acc.places.summary'), [], { seenAs: 'money:places' })
  const [adding, setAdding] = useState(false)
  // Spreading a false finance adds nothing, so the header then gets no primary prop at all.
  return (
    <MoneySection page="money.places">
      <Page>
        <PageHeader
          title={translate('places.title')}
          desc={translate('places.desc')}
          actions={
            records && (
              <Button variant="outline" onClick={() => openMoneyEntry({ mode: 'move' })}>
                {translate('entry.move')}
              </Button>
            )
          }
          {...(finance && {
            primary: {
              icon: Plus,
              label: translate('places.add'),
              tour: 'money-add-place',
              onClick: () => setAdding(true),
            },
          })}
        />
        <SetupNotice />
        {data ? <Places summary={data} /> : <NotLoaded error={error} retry={reload} rows={5} />}
        <AddPlaceSheet open={adding} onClose={() => setAdding(false)} />
      </Page>
    </MoneySection>
  )
}

/**
 * Closed places are set apart first and only the open ones are split by kind. A closed personal
 * account is therefore listed with the closed ones, not with the directors'. Each place lands in
 * exactly one of the three lists, in the order the summary gave.
 */
function Places({ summary }: { summary: PlacesSummary }) {
  // Starts hidden. The button that flips it is drawn only when at least one place is closed.
  const [showsClosed, setShowsClosed] = useState(false)
  // Having a closed_on is what counts; the day isn't compared with today.
  const closed = summary.places.filter(({ closed_on }) => closed_on)
  const open = summary.places.filter(({ closed_on }) => !closed_on)
  // Whatever isn't personal is treated as the company's, so a newly added kind would show up here
  // and in the cash block without further change.
  const company = open.filter(({ kind }) => kind !== 'personal')
  const personal = open.filter(({ kind }) => kind === 'personal')
  // The warnings stand under the directors' accounts even when that list is empty. Their text is
  // their React key, so each must differ from the others.
  return (
    <div className="grid grid-cols-[minmax(0,1fr)] gap-8">
      <CashBlock summary={summary} company={company} personal={personal} />
      <section data-tour="money-places">
        <h2 className="mb-3 font-semibold text-base">Company accounts</h2>
        {company.length ? (
          <PlaceList places={company} />
        ) : (
          <EmptyState compact body={translate('places.empty')} />
        )}
      </section>
      <section data-tour="money-personal">
        <h2 className="mb-3 flex items-center gap-1 font-semibold text-base">
          Directors' own accounts
          <InfoTip>{translate('places.heldNote')}</InfoTip>
        </h2>
        {personal.length ? (
          <PlaceList places={personal} />
        ) : (
          <p className="text-muted text-sm">
            None. If a director pays company costs from their own account, add it here so those costs are in
            the books.
          </p>
        )}
        {summary.warnings.map(text => (
          <NoteBox key={text} className="mt-3">
            {text}
          </NoteBox>
        ))}
      </section>
      {closed.length > 0 && (
        <section className="grid grid-cols-1 gap-3">
          <Button variant="ghost" className="justify-self-start" onClick={() => setShowsClosed(!showsClosed)}>
            {showsClosed ? 'Hide closed accounts' : `Show closed accounts (${closed.length})`}
          </Button>
          {showsClosed && <PlaceList places={closed} />}
        </section>
      )}
    </div>
  )
}

/**
 * PlaceRow gives a list item, so it needs this list around it. An empty array would still draw the
 * bordered box, which is why Places checks the length before using it.
 */
const PlaceList = ({ places }: { places: MoneyPlace[] }) => (
  <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
    {places.map(place => (
      <PlaceRow key={place.id} place={place} />
    ))}
  </ul>
)

/**
 * Both lists hold open places only, already filtered by Places. Reading summary.places in
 * CashBlock instead would bring the closed ones back in.
 */
interface CashBlockProps {
  summary: PlacesSummary
  company: MoneyPlace[]
  personal: MoneyPlace[]
}

/**
 * Puts the cash total beside a bar for each open company place. Personal places get no bar; they
 * are named in a line below, which is left out when there are none.
 */
function CashBlock({ summary, company, personal }: CashBlockProps) {
  const { go } = useApp()
  // The directors' sum carries a sign. Below zero the wording changes to what is owed to them and
  // the amount loses its minus, so -250000 is shown as 250000 poisha under the owed text.
  const { cash_p, stale, held_by_directors_p } = summary
  // A place's part of the cash total, or 0 unless both are above zero, which avoids dividing by
  // zero and negative widths. With cash_p at 200000, a balance of 50000 gives 0.25 and a bar 25%
  // wide. A balance of 1000 gives 0.005, which would be 0.5%, so the bar is widened to 1.5% to
  // stay visible.
  const share = ({ balance_p }: MoneyPlace) => (cash_p > 0 && balance_p > 0 ? balance_p / cash_p : 0)
  // Largest balance first. toSorted makes a new array; sorting in place would also reorder the
  // list of company accounts, which uses the same array.
  const sorted = company.toSorted((one, other) => other.balance_p - one.balance_p)
  // The note that there are no balances shows when no company place has an as_of. That includes
  // having no company places, since some gives false for an empty array.
  return (
    <section data-vexo-money="" data-tour="money-cash" className="rounded-lg border border-line bg-card">
      <div className="grid grid-cols-1 gap-6 p-5 md:grid-cols-[minmax(220px,1fr)_minmax(0,2fr)]">
        <div>
          <p className="flex items-center gap-1 text-compact text-muted">
            {translate('places.cash')}
            <InfoTip>{translate('places.cashNote')}</InfoTip>
          </p>
          <MoneyAmount p={cash_p} roll strong className="text-3xl" />
          {!company.some(({ as_of }) => as_of) && (
            <p className="mt-2 text-compact text-muted">{translate('places.none')}</p>
          )}
          {stale.length > 0 && (
            <p className="mt-2 text-compact text-warn">
              {stale.map(({ name }) => name).join(', ')}: {lowerFirst(translate('places.stale'))}
            </p>
          )}
        </div>
        <ul className="grid grid-cols-1 content-start gap-3">
          {sorted.map(place => (
            <li key={place.id}>
              <button
                type="button"
                className="w-full text-left text-sm"
                onClick={() => go('money.place', { id: place.id })}
              >
                <span className="flex items-baseline justify-between gap-3">
                  <span className="min-w-0 truncate">{place.name}</span>
                  <span className="whitespace-nowrap">
                    <span className="mr-2 text-compact text-muted">{shareText(share(place))}</span>
                    <MoneyAmount p={place.balance_p} tone />
                  </span>
                </span>
                <span className="mt-1 block h-1.5 rounded-full bg-surface">
                  {share(place) > 0 && (
                    <span
                      className="block h-full rounded-full bg-primary"
                      style={{ width: `${Math.max(1.5, 100 * share(place))}%` }}
                    />
                  )}
                </span>
                {place.as_of && <span className="text-compact text-muted">{placeAsOfText(place)}</span>}
              </button>
            </li>
          ))}
        </ul>
      </div>
      {personal.length > 0 && (
        <p data-tour="money-held" className="border-line border-t px-5 py-3 text-sm">
          {translate(held_by_directors_p < 0 ? 'places.owedTo' : 'places.held')}:{' '}
          <strong className="num">
            {formatMoney(poisha(Math.abs(held_by_directors_p)), { decimals: 0 })}
          </strong>{' '}
          <span className="text-muted">
            ({personal.map(({ name, as_of }) => (as_of ? `${name}, ${shortDay(as_of)}` : name)).join('; ')})
          </span>
        </p>
      )}
    </section>
  )
}
