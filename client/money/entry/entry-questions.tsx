/*
 * Builds the grid of fields that the purpose of an entry calls for, with `asks`, `dir` and `id` of
 * the intent deciding which of them appear. It keeps no state of its own: values are read from
 * `state` and `options`, and edits go up through callbacks. A plain change to the card is handed
 * to `set` as a partial card. Where the state outside the card changes, or other answers must
 * change along with one, `onChange` gets a whole next state instead. Defaults that a select
 * displays are not written to the card by displaying them.
 */
import { shortDate } from '../../../model/dates'
import { CHART, KEPT_THINGS } from '../../../model/money/chart'
import type { EntryCard, EntryPreview } from '../../../model/money/entry'
import { DEPOSITS, type Deposit, type EntryIntent, placeFitsIntent } from '../../../model/money/intents'
import { rateText } from '../../../model/money-text'
import { translate } from '../../core/strings'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { DateInput } from '../../ui/inputs/date-input'
import { AmountInput } from '../kit/amount-input'
import type { EntryFieldsProps } from './amount-section'
import { accountsToPick, withPlace } from './entry-state'
import { PartyField } from './party-field'
import { StoodAtField } from './stood-at-field'

/**
 * `intent` is the looked-up object with its `asks`, not the id that `state.intent` holds.
 */
interface QuestionProps extends EntryFieldsProps {
  intent: EntryIntent
  /** changes some of what is said */
  set(part: Partial<EntryCard>): void
}

/**
 * `asksPlace` has no say in a move: there the destination is asked for in any case, and the source
 * isn't asked for here.
 */
interface EntryQuestionsProps extends QuestionProps {
  suggested: EntryPreview['suggest'] | undefined
  /** the places aren't on the screen already */
  asksPlace: boolean
}

/** Only what the purpose of an entry asks for. */
export function EntryQuestions({ suggested, asksPlace, ...props }: EntryQuestionsProps) {
  // `suggested` and `asksPlace` are already taken off, so `props` is just what the smaller
  // questions expect when it is spread into them.
  const { state, options, onChange, intent, set } = props
  const { card } = state
  const { asks, dir, id, partyRole } = intent
  // `who` can outlive a change of purpose, as `withIntent` keeps it on the card. Testing `asks` as
  // well stops an old 'staff' from bringing up the Person field for a purpose that doesn't ask who
  // paid.
  const isStaff = asks.includes('who_paid') && card.who === 'staff'
  // Two edits here clear other answers. Choosing who paid drops `party_id`, so a director picked
  // earlier doesn't stay on an entry that staff paid. Changing the director drops `cur_amount_p`,
  // because that amount was in the currency of the former director's account.
  return (
    <div className="grid gap-4 sm:grid-cols-2">
      <Field label={translate('entry.date')}>
        <DateInput value={state.date} max={options.today} onChange={date => onChange({ ...state, date })} />
      </Field>
      {dir === 'move' ? <Destination {...props} /> : asksPlace && <Where {...props} />}
      {(asks.includes('account') || asks.includes('asset')) && <AccountQuestion {...props} />}
      {id === 'other_in' && KEPT_THINGS.includes(card.account_id ?? '') && (
        <StoodAtField value={card.stood_p} onChange={stood_p => set({ stood_p })} />
      )}
      {asks.includes('party') && <PartyField {...props} partyRole={partyRole} />}
      {id === 'paid_bill' && (
        <Field
          label={translate('entry.billNo')}
          hint={`${translate('entry.billNoHint')} ${translate('entry.billParts')}`}
        >
          <FormInput value={state.ref} maxLength={80} onChange={ref => onChange({ ...state, ref })} />
        </Field>
      )}
      {asks.includes('who_paid') && (
        <Field label="Who paid">
          <FormSelect
            value={card.who ?? 'director'}
            onChange={who => set({ who: who === 'staff' ? 'staff' : 'director', party_id: undefined })}
            options={[
              ['director', translate('entry.who.director')],
              ['staff', translate('entry.who.staff')],
            ]}
          />
        </Field>
      )}
      {(asks.includes('director') || (asks.includes('who_paid') && !isStaff)) && (
        <PartyField
          {...props}
          onChange={next => onChange({ ...next, card: { ...next.card, cur_amount_p: undefined } })}
          partyRole="director"
          label="Director"
        />
      )}
      {id === 'director_paid_back' && <PassedOn {...props} />}
      {(asks.includes('person') || isStaff) && (
        <Field label="Person">
          <FormSelect
            value={card.person_id ?? ''}
            onChange={person_id => set({ person_id })}
            options={options.people.map(({ id, name }) => [id, name])}
          />
        </Field>
      )}
      {asks.includes('deposit') && <DepositQuestions {...props} />}
      {asks.includes('dept') && options.depts.length > 0 && (
        <Field label={translate('entry.dept')} optional>
          <FormSelect
            placeholder={translate('entry.noDept')}
            value={card.dept_id ?? ''}
            onChange={dept_id => set({ dept_id })}
            options={options.depts.map(({ id, name }) => [id, name])}
          />
        </Field>
      )}
      <RateQuestion {...props} suggested={suggested} />
    </div>
  )
}

/** Dollars that arrived in their own account can be worth more or less by the time they are passed on. */
function PassedOn({ state: { card }, options, set }: QuestionProps) {
  // The first account in foreign money held by the director on the card. The check on
  // `card.party_id` keeps a place without a holder from matching while no director is picked.
  const from = options.places.find(
    ({ holder_party_id, currency }) =>
      currency !== 'BDT' && card.party_id && holder_party_id === card.party_id,
  )
  if (!from) return null
  // Typed in the currency of that account and kept in `cur_amount_p`, beside the entry's own
  // `amount_p`.
  return (
    <Field label={`From ${from.name}, in ${from.currency}`} optional hint="If the money had arrived there">
      <AmountInput value={card.cur_amount_p} onChange={cur_amount_p => set({ cur_amount_p })} />
    </Field>
  )
}

/**
 * Lists only places of a kind that the purpose allows, and names the holder of a personal one.
 * Picking goes through `withPlace` and not `set`: when money leaves, going from a taka account to
 * a USD one must drop the typed amount and leave a note asking for it again.
 */
const Where = ({ state, options, intent, onChange }: QuestionProps) => (
  <Field label={translate('entry.place')}>
    <FormSelect
      value={state.card.place_id ?? ''}
      onChange={place_id => onChange(withPlace(state, place_id, options.places))}
      options={options.places
        .filter(({ kind }) => placeFitsIntent(intent.id, kind))
        .map(({ id, name, kind, holder_name }) => [
          id,
          kind === 'personal' ? `${name} (${holder_name || 'personal'})` : name,
        ])}
    />
  </Field>
)

/**
 * The source is left out of the list, so money can't be moved to where it already is. The amount
 * of a move is typed in taka, which is why a destination in another currency needs a second figure
 * for what arrived.
 */
function Destination({ state: { card }, options, set }: QuestionProps) {
  const to = options.places.find(({ id }) => id === card.to_place_id)
  return (
    <>
      <Field label={translate('entry.toPlace')}>
        <FormSelect
          value={card.to_place_id ?? ''}
          onChange={to_place_id => set({ to_place_id })}
          options={options.places
            .filter(({ id }) => id !== card.place_id)
            .map(({ id, name, kind }) => [id, kind === 'personal' ? `${name} (personal)` : name])}
        />
      </Field>
      {to && to.currency !== 'BDT' && (
        <Field label={`${translate('entry.arrived')} (${to.currency})`}>
          <AmountInput value={card.cur_amount_p} onChange={cur_amount_p => set({ cur_amount_p })} />
        </Field>
      )}
    </>
  )
}

/**
 * One select for two questions: which kept thing was bought, or which kind of income or cost it
 * was.
 */
function AccountQuestion({ state: { card }, intent, set }: QuestionProps) {
  const isKept = intent.asks.includes('asset')
  // Kept things are a fixed part of the chart. Otherwise `accountsToPick` leaves out control
  // accounts and, where the purpose names account types, accounts of other types.
  const accounts = isKept
    ? CHART.filter(({ code }) => KEPT_THINGS.includes(code))
    : accountsToPick(intent.id, CHART)
  return (
    <Field label={isKept ? 'What was bought?' : 'Which kind?'}>
      <FormSelect
        value={card.account_id ?? intent.account ?? ''}
        onChange={account_id => set({ account_id })}
        options={accounts.map(({ code, label }) => [code, label])}
      />
    </Field>
  )
}

function DepositQuestions({ state: { card }, options: { salary_challan }, set }: QuestionProps) {
  const challan = card.challan ?? ''
  const known = (what?: string) => (what === 'salary_tds' ? salary_challan : '')
  // Fills in or takes back the known challan, but leaves a typed one alone. With a
  // `salary_challan` of 'A-1', picking salary_tds turns an empty field into 'A-1', and picking
  // another tax empties it again. Had somebody typed 'B-2', it would differ from the known one and
  // stay.
  const pick = (what: string) =>
    set({ what: what as Deposit, challan: challan === known(card.what) ? known(what) : challan })
  return (
    <>
      <Field label="Which tax">
        <FormSelect
          value={card.what ?? ''}
          onChange={pick}
          options={Object.entries(DEPOSITS).map(([key, { label }]) => [key, label])}
        />
      </Field>
      <Field label={translate('money.challan')} optional>
        <FormInput
          value={challan}
          maxLength={60}
          placeholder="Number and date"
          onChange={next => set({ challan: next })}
        />
      </Field>
    </>
  )
}

/** What a foreign amount was worth, where the sheet doesn't say or the bank said otherwise. */
function RateQuestion({
  state: { card },
  options,
  intent,
  set,
  suggested,
}: QuestionProps & Pick<EntryQuestionsProps, 'suggested'>) {
  const place = options.places.find(({ id }) => id === card.place_id)
  // Taka needs no rate, and without a place the currency isn't known yet.
  if (!place || place.currency === 'BDT' || intent.id === 'owner_put_in') return null
  const { carried_rate, currency } = place
  const { rate, rate_why } = suggested ?? {}
  const day = rate && shortDate(rate.on_date)
  // In order: the company's own rate, a rate of some day, or the reason why there is none.
  const known = rate?.own
    ? `Your own rate for ${day}`
    : rate
      ? translate('entry.rate_on', { d: day })
      : rate_why
  // The suggested rate is only a placeholder and never reaches the card from here. Its explanation
  // goes once a rate is typed, while the carried rate stays in sight. Typing keeps digits and
  // dots, so '৳122.50' becomes '122.50', and an emptied field becomes undefined.
  return (
    <Field
      label={`${translate('entry.rate')} (৳ per ${currency})`}
      hint={[
        !card.spot_rate && known,
        carried_rate && translate('place.carried', { r: rateText(carried_rate), cur: currency }),
      ]
        .filter(Boolean)
        .join(' · ')}
    >
      <FormInput
        inputMode="decimal"
        value={card.spot_rate ?? ''}
        placeholder={rate ? rateText(rate.rate) : '122.50'}
        onChange={typed => set({ spot_rate: typed.replaceAll(/[^\d.]/g, '') || undefined })}
      />
    </Field>
  )
}
