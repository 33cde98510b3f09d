/*
 * Shows the rates at which foreign amounts convert and lets people with finance rights enter their
 * own rate for a day. A single load feeds every part: the current rate per currency, the state of
 * the last check, the user's own rates and the recent history. The form keeps its own state and
 * posts an override, while the other parts only display what was loaded. Where a day has both, the
 * user's own rate is shown in place of the bank's.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate, todayBd } from '../../../model/dates'
import {
  type FxRates,
  isRate,
  OWN_RATE_CURRENCIES,
  type OwnRateCurrency,
  SHOWN_CURRENCIES,
} from '../../../model/money/rates'
import { currencySymbol, rateText } from '../../../model/money-text'
import { ownDateTime } from '../../core/device-dates'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { useSaving } from '../../ui/form/use-saving'
import { InfoTip } from '../../ui/info-tip'
import { DateInput } from '../../ui/inputs/date-input'
import { NotLoaded } from '../../ui/not-loaded'
import { ScrollRegion } from '../../ui/scroll-region'
import { EmptyState } from '../../ui/states'
import { TitledCard } from '../../ui/titled-card'
import { useMoneyRights } from '../kit/money-section'

/** What foreign amounts convert at, and a rate of one's own for a day. */
export function ExchangeRatesSection() {
  // One answer serves all the parts below, so they agree on what today is and on which days are
  // known. An error is shown only while there is no data at all.
  const { data, error, reload } = useLoaded(() => rpc('acc.fx.rates'), [], { seenAs: 'money:rates' })
  const { finance } = useMoneyRights()
  return (
    <div data-tour="set-rates" className="grid grid-cols-1 gap-4">
      <h2 className="flex items-center gap-1 font-semibold text-base">
        Exchange rates
        <InfoTip>
          A foreign amount converts at Bangladesh Bank's selling rate on its own date (the latest sheet on or
          before it, so a holiday uses the working day before). A rate you enter for a day is used instead for
          that day. Entries already posted keep their rate.
        </InfoTip>
      </h2>
      {!data && <NotLoaded error={error} retry={reload} rows={3} compact />}
      {data && (
        <>
          <div data-vexo-money="" className="grid gap-3 sm:grid-cols-3">
            {data.now.map(rate => (
              <RateCard key={rate.cur} rate={rate} today={data.today} />
            ))}
          </div>
          <RateCheckNote rates={data} />
          {finance && <OwnRateForm days={data.days} />}
          <OwnRates own={data.own} />
          <RateHistory rates={data} />
        </>
      )}
    </div>
  )
}

/**
 * Shows one currency in one of three ways: an own rate with its author and reason, the bank's
 * selling rate with the buying rate if known, or a warning that no rate exists. The line saying
 * that today's rate isn't out appears only for a bank rate of another date, since an own rate
 * names its day already.
 */
function RateCard({ rate, today }: { rate: FxRates['now'][number]; today: string }) {
  const { cur, from, bid, on_date, by_name, reason } = rate
  return (
    <div className="rounded-lg border border-line bg-card p-4">
      <p className="flex justify-between text-compact text-muted">
        {cur}
        <span>৳ per {currencySymbol(cur)}1</span>
      </p>
      {rate.rate ? (
        <>
          <p className="num font-semibold text-2xl">{rateText(rate.rate)}</p>
          <p className="text-compact text-muted">
            {from === 'own'
              ? `Your own rate for ${shortDate(on_date)}, by ${by_name}: ${reason}`
              : `Selling rate${bid && ` (buying ${rateText(bid)})`} · Bangladesh Bank, ${shortDate(on_date)}`}
            {on_date !== today && from === 'bb' && ". Today's rate isn't out yet."}
          </p>
        </>
      ) : (
        <>
          <p className="font-semibold text-2xl text-warn">No rate</p>
          <p className="text-compact text-muted">
            Conversions in {cur} ask for a rate, until you enter your own below.
          </p>
        </>
      )}
    </div>
  )
}

/**
 * The order of the tests matters, as each return relies on those before it. Without a sheet there
 * is nothing to check, without a check there is no result to read, and only after a failed check
 * is ruled out can the last text speak of when it was checked and how recent the rates are.
 */
function RateCheckNote({ rates: { check, has_sheet, today } }: { rates: FxRates }) {
  if (!has_sheet)
    return (
      <p className="text-compact text-muted">
        No rate sheet is set up for this service, so rates are those that you enter yourself.
      </p>
    )
  if (!check)
    return (
      <p className="text-compact text-muted">
        Bangladesh Bank's rates are checked every morning from 9:30; the first check hasn't run yet.
      </p>
    )
  // The note tells what went wrong, and the date of the latest rates is added only if some were
  // read before.
  if (!check.ok)
    return (
      <p className="text-compact text-warn">
        Bangladesh Bank's page couldn't be read since {ownDateTime(check.failing_since)}: {check.note}.
        {check.latest_on && ` The latest rates read are from ${shortDate(check.latest_on)}.`}
      </p>
    )
  return (
    <p className="text-compact text-muted">
      Checked {ownDateTime(check.at)}.{' '}
      {check.latest_on === today
        ? "Today's rates are in."
        : `Today's rate isn't out yet; the latest is from ${shortDate(check.latest_on)}.`}
    </p>
  )
}

function OwnRateForm({ days }: Pick<FxRates, 'days'>) {
  // An emptied currency choice falls back to USD, so this state is never blank.
  const [cur, setCur] = useState<OwnRateCurrency>('USD')
  // Starts at today, and the date input allows nothing later, so a rate can't be entered here for
  // a day to come.
  const [day, setDay] = useState(todayBd())
  // Kept as text and sent as text. The input drops everything but digits and dots, so '1,225.50'
  // becomes '1225.50'; a text such as '1.2.3' gets past that filter and is left to isRate.
  const [rate, setRate] = useState('')
  const [reason, setReason] = useState('')
  const { busy, error, save } = useSaving()
  // The bank's own rate for the chosen day and currency, if that day is among the loaded ones. For
  // other days it is undefined, and then the placeholder shows a sample figure and the text below
  // leaves out the comparison.
  const known = days.find(({ on_date }) => on_date === day)?.rates[cur]
  // Needs a day, a valid rate, a reason of at least 4 characters after trimming, and no save
  // already running. Spaces alone therefore never count as a reason.
  const canSave = Boolean(day) && isRate(rate) && reason.trim().length >= 4 && !busy
  return (
    <TitledCard title="Use your own rate for a day">
      <form
        className="grid gap-4 sm:grid-cols-3"
        onSubmit={event => {
          // Without this the browser would submit the form itself and reload the page.
          event.preventDefault()
          // The button is disabled on the same condition; testing it here as well keeps the rule
          // with the save, however the submit came about.
          if (!canSave) return
          void save(
            () => rpc('acc.fx.override', { cur, on_date: day, rate, reason: reason.trim() }),
            () => {
              // The closure still holds the currency and day that were sent, so the message names
              // the saved rate even if the inputs have moved on meanwhile.
              toast.success(`${cur} rate for ${shortDate(day)} saved`)
              // Clears the rate and the reason only after success, so a failed save keeps what was
              // typed. Currency and day stay, ready for the next entry.
              setRate('')
              setReason('')
            },
          )
        }}
      >
        <Field label="Currency">
          <FormSelect
            value={cur}
            onChange={next => setCur((next || 'USD') as OwnRateCurrency)}
            options={OWN_RATE_CURRENCIES}
          />
        </Field>
        <Field label="On">
          <DateInput value={day} max={todayBd()} onChange={setDay} />
        </Field>
        <Field label={`৳ per ${currencySymbol(cur)}1`}>
          <FormInput
            inputMode="decimal"
            value={rate}
            placeholder={known ?? '122.50'}
            onChange={typed => setRate(typed.replaceAll(/[^\d.]/g, ''))}
          />
        </Field>
        <div className="sm:col-span-2">
          <Field label="Why this rate">
            <FormInput
              value={reason}
              maxLength={300}
              placeholder="e.g. the rate on the bank's advice"
              onChange={setReason}
            />
          </Field>
        </div>
        <Button type="submit" disabled={!canSave} className="self-end">
          {busy ? 'Saving…' : 'Use this rate'}
        </Button>
        <div className="sm:col-span-3">
          <p className="text-compact text-muted">
            {known && `Bangladesh Bank's ${cur} selling rate for ${shortDate(day)} is ${rateText(known)}. `}
            Yours is used {known && 'instead '}for {shortDate(day)}, from now on; entries already posted keep
            their rate.
          </p>
          <FormError error={error} />
        </div>
      </form>
    </TitledCard>
  )
}

/**
 * Lists the user's own rates in the order in which they were loaded. Currency and date together
 * make the key, which expects at most one own rate per currency and day.
 */
function OwnRates({ own }: Pick<FxRates, 'own'>) {
  if (!own.length) return null
  return (
    <ul data-vexo-money="" className="divide-y divide-line rounded-lg border border-line bg-card text-sm">
      {own.map(({ cur, on_date, rate, by_name, reason }) => (
        <li key={`${cur} ${on_date}`} className="flex items-baseline gap-3 px-4 py-2.5">
          <span className="font-medium">{cur}</span>
          <span className="min-w-0 grow">
            {shortDate(on_date)}
            <span className="block text-compact text-muted">
              {by_name}: {reason}
            </span>
          </span>
          <span className="num font-semibold">{rateText(rate)}</span>
        </li>
      ))}
    </ul>
  )
}

/**
 * Shows one row per day and one column per shown currency. A cell takes the own rate first, marked
 * with a star and with its reason as the tooltip, then the bank's rate, and a dash when there is
 * neither.
 */
function RateHistory({ rates: { days, has_sheet } }: { rates: FxRates }) {
  // With no days, the empty state appears only where a rate sheet is set up. Without one the
  // result is false, which React renders as nothing, as the note above has already explained that
  // rates are entered by hand.
  if (!days.length)
    return (
      has_sheet && (
        <EmptyState
          compact
          title="No rates in the last 30 days"
          body="Bangladesh Bank's sheets appear here as they are read each working day."
        />
      )
    )
  return (
    <TitledCard title="Last 30 days">
      <p className="-mt-2 mb-2 text-compact text-muted">
        Selling rate, ৳ per unit
        {days.some(({ own }) => Object.keys(own).length > 0) && ' · * your own rate for that day'}
      </p>
      <ScrollRegion aria-label="Last 30 days">
        <table data-vexo-money="" className="num w-full text-sm">
          <thead className="text-left text-compact text-muted">
            <tr>
              <th className="py-2 font-medium">Date</th>
              {SHOWN_CURRENCIES.map(cur => (
                <th key={cur} className="py-2 text-right font-medium">
                  {cur}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {days.map(({ on_date, rates, own }) => (
              <tr key={on_date} className="border-line border-t">
                <td className="py-2">{shortDate(on_date)}</td>
                {SHOWN_CURRENCIES.map(cur => (
                  <td key={cur} className="py-2 text-right" title={own[cur]?.reason}>
                    {own[cur] ? `${rateText(own[cur].rate)}*` : rates[cur] ? rateText(rates[cur]) : '—'}
                  </td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </ScrollRegion>
    </TitledCard>
  )
}
