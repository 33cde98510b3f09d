/*
 * Draws the details of an entry as one form whose fields depend on its purpose. The purpose's list
 * of asks switches most fields on or off, and a few more depend on the direction, the chosen
 * places or who paid. Each field writes back at once through onChange, either into the card or,
 * for the date and the bill number, into the state around it. The preview is shown at the top and
 * also feeds the exchange rate hint and the tax block. At the end comes either the proof field or,
 * for a change to an existing entry, the reason for it.
 */
import { CHART, KEPT_THINGS } from '../../../model/money/chart'
import type { EntryCard } from '../../../model/money/entry'
import { DEPOSITS, type Deposit, intentOf, placeFitsIntent, VAT_RATES } from '../../../model/money/intents'
import { defaultProofKind } from '../../../model/money/proof'
import { ChoicePills } from '../../ui/form/choice-pills'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect, FormTextArea } from '../../ui/form/form-entries'
import { DateInput } from '../../ui/inputs/date-input'
import { AmountInput } from '../kit/amount-input'
import type { EntryFieldsProps } from './amount-section'
import { accountsToPick } from './entry-state'
import { FounderFields } from './founder-fields'
import { KeptTax } from './kept-tax'
import { PartyField } from './party-field'
import { PreviewBlock } from './preview-block'
import { ProofField } from './proof-field'
import type { ProofItem } from './proof-item'
import type { ShownPreview } from './use-entry-preview'

interface CheckSectionProps extends EntryFieldsProps {
  /**
   * Shown as a block and also read for its suggestions, so the rate hint changes along with it.
   */
  preview: ShownPreview
  /**
   * Kept apart from the entry state, as the whole list; onProofs replaces it.
   */
  proofs: ProofItem[]
  onProofs(proofs: ProofItem[]): void
  /** opens the camera for a receipt */
  snaps: boolean
  /**
   * Its presence alone decides between the two endings of the form: with it the reason is asked,
   * without it proofs can be added.
   */
  change?: { no: string; reason: string; onReason(reason: string): void } | undefined
}

/** What the entry will do, and only the questions that its purpose asks. */
export function CheckSection({ preview, proofs, onProofs, snaps, change, ...fields }: CheckSectionProps) {
  // The rest of the props, passed on whole to the party and founder fields so that they write to
  // the same state.
  const { state, options, onChange } = fields
  // The date sits beside the card, not in it, so the date field goes through onChange and not
  // through set.
  const { card, date } = state
  const intent = intentOf(state.intent)
  // Every field below reads from the purpose, so an unknown one draws nothing.
  if (!intent) return null
  // The names of the questions this purpose needs. A field whose name isn't in the list isn't
  // drawn, though a value already in the card stays there.
  const { asks } = intent
  // Starts from the card of this render, so values that belong together go in one call. Changing
  // who paid does this: it sets who and clears party_id in one step, so the party picked under the
  // earlier answer doesn't linger.
  const set = (part: Partial<EntryCard>) => onChange({ ...state, card: { ...card, ...part } })
  // The place the money sits in or leaves from. Undefined until one is picked, and the rate field
  // then stays hidden; it also stays hidden for a place held in BDT.
  const place = options.places.find(({ id }) => id === card.place_id)
  // Where a move arrives. When its currency isn't BDT, the amount that arrived is asked
  // separately, because the amount already typed can't tell it. The list of targets leaves out the
  // place the money leaves from, so a move can't be pointed at its own source there.
  const to = options.places.find(({ id }) => id === card.to_place_id)
  // This purpose swaps the preview and the rate field for the founder fields, and changes the hint
  // in the note box.
  const isFounder = intent.id === 'owner_put_in'
  // Both parts are needed: who counts only for a purpose that asks who paid. With who unset the
  // form shows a director and asks which one; with staff it drops the director field and asks for
  // the person instead.
  const isStaff = asks.includes('who_paid') && card.who === 'staff'
  // The whole suggestion, not just a rate: it also carries the reason no rate was found and the
  // VAT figure for the tax block. The hint prefers a found rate with its day, then that reason,
  // then the rate the books carry for the place.
  const rate = preview.preview?.suggest
  // Three fields reshape their values on the way. The typed rate keeps digits and dots, so "৳
  // 1,220.5" becomes "1220.5" and text with neither becomes undefined, not an empty string. VAT
  // rates come out of Object.entries with string keys, which are turned into numbers to match
  // card.vat_bp; whole-number keys come in ascending order, so the reversal puts the highest
  // first. What was bought is picked from the chart accounts listed in KEPT_THINGS and stored as
  // account_id, the same card field that "What for?" writes.
  return (
    <section className="grid grid-cols-1 gap-4">
      {!isFounder && <PreviewBlock preview={preview} />}
      <div className="grid gap-4 sm:grid-cols-2">
        <Field label="Date">
          <DateInput value={date} max={options.today} onChange={day => onChange({ ...state, date: day })} />
        </Field>
        {intent.dir === 'move' ? (
          <Field label="To">
            <FormSelect
              value={card.to_place_id ?? ''}
              onChange={to_place_id => set({ to_place_id })}
              options={options.places
                .filter(({ id }) => id !== card.place_id)
                .map(({ id, name, kind }) => [id, kind === 'personal' ? `${name} (personal)` : name])}
            />
          </Field>
        ) : (
          <Field label="Where">
            <FormSelect
              value={card.place_id ?? ''}
              onChange={place_id => set({ place_id })}
              options={options.places
                .filter(({ kind }) => placeFitsIntent(intent.id, kind))
                .map(({ id, name, kind, holder_name }) => [
                  id,
                  kind === 'personal' ? `${name} (${holder_name || 'personal'})` : name,
                ])}
            />
          </Field>
        )}
        {to && to.currency !== 'BDT' && (
          <Field label={`Amount that arrived (${to.currency})`}>
            <AmountInput
              value={card.cur_amount_p as never}
              onChange={cur_amount_p => set({ cur_amount_p })}
            />
          </Field>
        )}
        {asks.includes('party') && <PartyField {...fields} partyRole={intent.partyRole} />}
        {intent.id === 'paid_bill' && (
          <Field
            label="Bill number"
            hint="As printed on the bill. The same bill from the same supplier can't be recorded twice."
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
                ['director', 'A director'],
                ['staff', 'Someone on the staff'],
              ]}
            />
          </Field>
        )}
        {(asks.includes('director') || asks.includes('who_paid')) && !isStaff && (
          <PartyField {...fields} partyRole="director" label="Director" />
        )}
        {(asks.includes('person') || isStaff) && (
          <Field label="Person">
            <FormSelect
              value={card.person_id ?? ''}
              onChange={person_id => set({ person_id })}
              options={options.people.map(({ id, name }) => [id, name])}
            />
          </Field>
        )}
        {asks.includes('account') && (
          <Field label="What for?">
            <FormSelect
              value={card.account_id ?? intent.account ?? ''}
              onChange={account_id => set({ account_id })}
              options={accountsToPick(intent.id, CHART).map(({ code, label }) => [code, label])}
            />
          </Field>
        )}
        {asks.includes('asset') && (
          <Field label="What was bought?">
            <FormSelect
              value={card.account_id ?? ''}
              onChange={account_id => set({ account_id })}
              options={CHART.filter(({ code }) => KEPT_THINGS.includes(code)).map(({ code, label }) => [
                code,
                label,
              ])}
            />
          </Field>
        )}
        {asks.includes('deposit') && (
          <>
            <Field label="Which tax">
              <FormSelect
                value={card.what ?? ''}
                onChange={what => set({ what: what as Deposit })}
                options={Object.entries(DEPOSITS).map(([key, { label }]) => [key, label])}
              />
            </Field>
            <Field label="Treasury challan" optional>
              <FormInput
                value={card.challan ?? ''}
                maxLength={60}
                placeholder="Number and date"
                onChange={challan => set({ challan })}
              />
            </Field>
          </>
        )}
        {asks.includes('dept') && options.depts.length > 0 && (
          <Field label="Department" optional>
            <FormSelect
              placeholder="No department"
              value={card.dept_id ?? ''}
              onChange={dept_id => set({ dept_id })}
              options={options.depts.map(({ id, name }) => [id, name])}
            />
          </Field>
        )}
        {place && place.currency !== 'BDT' && !isFounder && (
          <Field
            label={`Bangladesh Bank rate (৳ per ${place.currency})`}
            hint={
              rate?.rate
                ? `The rate of ${rate.rate.on_date}: ${rate.rate.rate}`
                : (rate?.rate_why ?? (place.carried_rate && `The books carry it at ${place.carried_rate}`))
            }
          >
            <FormInput
              inputMode="decimal"
              value={card.spot_rate ?? ''}
              placeholder={rate?.rate?.rate ?? '122.50'}
              onChange={typed => set({ spot_rate: typed.replaceAll(/[^\d.]/g, '') || undefined })}
            />
          </Field>
        )}
      </div>
      {asks.includes('vat_rate') && (
        <div>
          <p className="mb-1.5 font-medium text-compact">VAT inside the amount</p>
          <ChoicePills
            label="VAT inside the amount"
            items={Object.entries(VAT_RATES)
              .map(([bp, label]) => [Number(bp), label] as const)
              .reverse()}
            value={card.vat_bp ?? 0}
            onChange={vat_bp => set({ vat_bp })}
          />
        </div>
      )}
      {isFounder && (
        <FounderFields {...fields} holder={place?.kind === 'personal' ? place.holder_name : ''} />
      )}
      <KeptTax asks={asks} card={card} suggested={rate?.rc_vat_p} onChange={set} />
      <Field label="Note" optional>
        <FormInput
          value={card.text ?? ''}
          maxLength={300}
          placeholder={isFounder ? "Who it's from, if not on the list" : 'What it was'}
          onChange={text => set({ text })}
        />
      </Field>
      {change ? (
        <Field
          label={`Why change ${change.no}?`}
          hint="Kept with the record. The books keep both: this entry is reversed and the corrected one posted."
        >
          <FormTextArea
            rows={2}
            maxLength={300}
            value={change.reason}
            onChange={change.onReason}
            placeholder="e.g. Typed 3,000 for 3,500"
          />
        </Field>
      ) : (
        <ProofField
          items={proofs}
          onChange={onProofs}
          kind={defaultProofKind(intent.id, intent.dir)}
          snaps={snaps}
          missingOver={
            intent.dir !== 'move' && (card.amount_p ?? 0) >= options.receipt_over_p
              ? options.receipt_over_p
              : undefined
          }
        />
      )}
    </section>
  )
}
