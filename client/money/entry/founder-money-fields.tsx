/*
 * Asks what sort of money a founder brought, from whom it came and, for a relative's money, how
 * they are related. The component keeps nothing itself: each input hands a full copy of the
 * entry's state to onChange, and the parent passes it back in. Below the inputs it says how the
 * money will be kept under the chosen kind.
 */
import { FOUNDER_KINDS, type FounderKind } from '../../../model/money/founder'
import { translate } from '../../core/strings'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { NoteBox } from '../../ui/note-box'
import type { EntryFieldsProps } from './amount-section'

/** Saved now, with its terms answered later. */
export function FounderMoneyFields({
  state,
  options,
  onChange,
  holder,
}: EntryFieldsProps & { holder: string }) {
  // An emptied kind falls back to director_loan, because the paragraph below looks the kind up in
  // FOUNDER_KINDS and would fail on an empty string. An empty person becomes undefined, which the
  // list shows as someone not on it. Changing the kind hides the relation box but leaves what was
  // typed in founder.relation.
  const { card, founder } = state
  return (
    <div className="grid gap-4 sm:grid-cols-2">
      <Field label="What is it?">
        <FormSelect
          value={founder.kind}
          onChange={kind =>
            onChange({ ...state, founder: { ...founder, kind: (kind || 'director_loan') as FounderKind } })
          }
          options={Object.entries(FOUNDER_KINDS).map(([kind, { choice }]) => [kind, choice])}
        />
      </Field>
      <Field label="From whom">
        <FormSelect
          placeholder="Someone not on the list"
          value={card.person_id ?? ''}
          onChange={person_id => onChange({ ...state, card: { ...card, person_id: person_id || undefined } })}
          options={options.people.map(({ id, name }) => [id, name])}
        />
      </Field>
      {founder.kind === 'relative_money' && (
        <Field label="Their relation">
          <FormInput
            value={founder.relation}
            maxLength={60}
            placeholder="e.g. brother of a director"
            onChange={relation => onChange({ ...state, founder: { ...founder, relation } })}
          />
        </Field>
      )}
      <p className="text-compact text-muted sm:col-span-2">
        {translate('founder.saveLater')}: it is kept as {FOUNDER_KINDS[founder.kind].kept}. Finance answers
        the terms later.
      </p>
      {holder && <NoteBox className="sm:col-span-2">{translate('entry.held', { h: holder })}</NoteBox>}
    </div>
  )
}
