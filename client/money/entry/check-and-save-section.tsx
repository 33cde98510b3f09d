/*
 * Draws the part of the entry form that follows the amount: what the entry will do, the questions
 * its purpose asks, tax, a note and the papers. The purpose in the state is looked up first, and
 * nearly every choice of what to show hangs on it. Answers are merged into the card and sent up
 * through onChange, while the preview comes in as a prop and also supplies the suggestions given
 * to the questions and the tax block. Proofs travel on their own pair of props, apart from the
 * entry state.
 */
import { Sparkles } from 'lucide-react'
import { shortDay } from '../../../model/dates'
import type { MoneyDraft } from '../../../model/money/draft'
import type { EntryCard } from '../../../model/money/entry'
import { hasVatInside, intentOf, placeFitsIntent } from '../../../model/money/intents'
import { defaultProofKind } from '../../../model/money/proof'
import { translate } from '../../core/strings'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { NoteBox } from '../../ui/note-box'
import { VatInside } from '../kit/vat-inside'
import { AddPlaceLink } from '../places/add-place-link'
import type { EntryFieldsProps } from './amount-section'
import { EntryQuestions } from './entry-questions'
import { currencyOf } from './entry-state'
import { FounderMoneyFields } from './founder-money-fields'
import { KeptTax } from './kept-tax'
import { PreviewBlock } from './preview-block'
import { ProofField } from './proof-field'
import type { ProofItem } from './proof-item'
import type { ShownPreview } from './use-entry-preview'

interface CheckAndSaveSectionProps extends EntryFieldsProps {
  preview: ShownPreview
  draft: MoneyDraft | undefined
  /**
   * Handed on to the questions unread; nothing is decided by it here.
   */
  asksPlace: boolean
  onPlaceAdded(): void
  proofs: ProofItem[]
  onProofs(proofs: ProofItem[]): void
  /**
   * Given when an existing entry is being changed. The reason box then takes the place of the
   * proof field.
   */
  change?: ChangeReasonProps | undefined
}

/** What the entry will do, what its purpose asks, and its papers. */
export function CheckAndSaveSection({
  preview,
  draft,
  proofs,
  onProofs,
  change,
  asksPlace,
  onPlaceAdded,
  ...fields
}: CheckAndSaveSectionProps) {
  // What is left of the props after the named ones: state, options and onChange, passed on whole
  // to the child sections.
  const { state, options, onChange } = fields
  const { card } = state
  const intent = intentOf(state.intent)
  // Without a known purpose there are no questions to choose from, so nothing is drawn.
  if (!intent) return null
  // Merges into the card of this render. Fields that change together must go in one call, since a
  // second call in the same handler would start from the old card and undo the first.
  const set = (part: Partial<EntryCard>) => onChange({ ...state, card: { ...card, ...part } })
  // Undefined while there is no preview, so what uses it must do without.
  const suggested = preview.preview?.suggest
  const place = options.places.find(({ id }) => id === card.place_id)
  // The owner's own money gets its own fields in place of the preview. For other purposes the
  // preview needs at least one place that fits; with none, a link to add the personal one stands
  // there instead.
  const isFounder = intent.id === 'owner_put_in'
  const { receipt_over_p } = options
  // The limit itself counts: with receipt_over_p at 500000, an amount_p of 500000 needs a receipt
  // and 499999 doesn't. A missing amount counts as 0, and a move between places never needs one.
  const needsReceipt = intent.dir !== 'move' && (card.amount_p ?? 0) >= receipt_over_p
  return (
    <section className="grid grid-cols-1 gap-4">
      {draft && (
        <p className="flex items-center gap-1.5 text-compact text-violet">
          <Sparkles className="size-3.5" aria-hidden="true" />
          Vexo’s draft · {shortDay(draft.date)},{' '}
          {draft.date_from ? translate('entry.fromWords') : 'dated today'}
        </p>
      )}
      {!isFounder &&
        (options.places.some(({ kind }) => placeFitsIntent(intent.id, kind)) ? (
          <PreviewBlock preview={preview} />
        ) : (
          <NoteBox>
            The director's own account isn't in Money yet.{' '}
            <AddPlaceLink kind="personal" onAdded={onPlaceAdded}>
              Add it
            </AddPlaceLink>
          </NoteBox>
        ))}
      <EntryQuestions {...fields} intent={intent} set={set} suggested={suggested} asksPlace={asksPlace} />
      {hasVatInside(intent, card.account_id) && (
        <VatInside
          rate={card.vat_bp ?? 0}
          onChange={vat_bp => onChange({ ...state, saysVat: true, card: { ...card, vat_bp } })}
        />
      )}
      {isFounder && (
        <FounderMoneyFields
          {...fields}
          holder={place?.kind === 'personal' ? place.holder_name || translate('entry.holder') : ''}
        />
      )}
      <KeptTax
        asks={intent.asks}
        dir={intent.dir}
        card={card}
        suggested={suggested}
        isForeign={currencyOf(state, options.places) !== 'BDT'}
        onChange={set}
      />
      <Field label={translate('entry.note')} optional>
        <FormInput
          value={card.text ?? ''}
          maxLength={300}
          placeholder={isFounder ? "Who it's from, if not on the list" : 'What it was'}
          onChange={text => set({ text })}
        />
      </Field>
      {change ? (
        <ChangeReason {...change} />
      ) : (
        <ProofField
          items={proofs}
          onChange={onProofs}
          kind={defaultProofKind(intent.id, intent.dir)}
          missingOver={needsReceipt ? receipt_over_p : undefined}
        />
      )}
    </section>
  )
}

interface ChangeReasonProps {
  no: string
  reason: string
  onReason(reason: string): void
}

/**
 * Holds no text of its own: the reason lives with the caller, so it can be sent along with the
 * corrected entry.
 */
const ChangeReason = ({ no, reason, onReason }: ChangeReasonProps) => (
  <Field
    label={`Why change ${no}?`}
    hint="Kept with the record. The books keep both: this entry is reversed and the corrected one posted."
  >
    <FormTextArea
      rows={2}
      maxLength={300}
      value={reason}
      onChange={onReason}
      placeholder="e.g. Typed 3,000 for 3,500"
    />
  </Field>
)
