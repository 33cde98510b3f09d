/*
 * Edits one decision: the questions of its spec, its outcome, who dissented and its wording. What
 * is shown comes mostly from the item handed in, while each change goes through changeItem to the
 * draft's item with the same uid. Questions can depend on earlier answers, so the set on screen
 * may change with an entry.
 */
import { answerList } from '../../../../model/secretarial/answers'
import type { DecidedItem } from '../../../../model/secretarial/event-paper'
import { isDecided } from '../../../../model/secretarial/issue/draft'
import { Disclosure } from '../../../ui/form/disclosure'
import { Field } from '../../../ui/form/field'
import { FormTextArea } from '../../../ui/form/form-entries'
import { LinkButton } from '../../../ui/form/link-button'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { NoteBox } from '../../../ui/note-box'
import { BookPeopleChips } from '../../book/book-people-chips'
import { DecisionField } from '../../book/decision-field'
import type { AddPerson } from '../../book/use-add-person'
import { isRecording } from '../decision-draft'
import type { DecisionEditing } from '../use-decision-editor'

interface DecisionItemFormProps {
  editing: DecisionEditing
  item: DecidedItem
  addPerson: AddPerson
}

/** What a decision asks, how it went, and its words. */
export function DecisionItemForm({ editing, item, addPerson }: DecisionItemFormProps) {
  const { draft, pack, view, changeItem, removeItem } = editing
  // An item that says nothing counts as passed and as ordinary. The defaults replace only
  // undefined, so a false that was set stays.
  const { uid, spec, answers, passed = true, special = false } = item
  // Without this neither the outcome nor the dissent is asked. Dissent also needs a passed
  // decision, a board meeting and more than one director.
  const decided = isDecided(pack.draft)
  // The draft's own entry, kept apart from the item shown: it tells whether the wording was
  // changed by hand.
  const own = draft.items.find(one => one.uid === uid)
  // Builds on the draft's own answers, not on those shown, so a value that only the shown item has
  // isn't written into the draft. Earlier entries are carried along: with { a: 1 } there,
  // answering b with 2 sends { a: 1, b: 2 }. With no answers yet, the spread adds nothing.
  const answer = (key: string, value: DecidedItem['answers'][string]) =>
    changeItem(uid, { answers: { ...own?.answers, [key]: value } })
  // Judged on the answers shown. It is only displayed: no field here is disabled by it.
  const warning = spec.warn?.(answers, view)
  return (
    <div className="grid grid-cols-1 gap-4 border-line border-t px-3.5 py-4">
      {spec.asks
        .filter(({ show }) => !show || show(answers))
        .map(question => (
          <DecisionField
            key={question.key}
            q={question}
            value={answers[question.key]}
            onChange={value => answer(question.key, value)}
            view={view}
            onAddPerson={addPerson}
          />
        ))}
      {warning && <NoteBox>{warning}</NoteBox>}
      {spec.special === 'ask' && (
        <ToggleRow
          label="Special resolution"
          hint="Three-fourths of the votes; 21 days' notice saying so; Form VIII in 15 days (Act ss.87–88)."
          on={special}
          onChange={on => changeItem(uid, { special: on })}
        />
      )}
      {decided && (
        <ToggleRow
          label="Passed"
          hint="Off: the meeting deferred it. It stays in the minutes, nothing changes."
          on={passed}
          onChange={on => changeItem(uid, { passed: on })}
        />
      )}
      {decided && passed && draft.kind === 'board' && view.directors.length > 1 && (
        <Field label="Dissenting" optional hint="Named in the minutes (BSS-3).">
          <BookPeopleChips
            people={view.directors}
            value={answerList(answers, 'dissent')}
            onChange={ids => answer('dissent', ids)}
          />
        </Field>
      )}
      <Wording drafted={item.wording} own={own?.wording} onChange={wording => changeItem(uid, { wording })} />
      {!isRecording(draft) && (
        <p className="text-compact">
          <LinkButton quiet onClick={() => removeItem(uid)}>
            Remove
          </LinkButton>
        </p>
      )}
    </div>
  )
}

interface WordingProps {
  drafted: string
  /**
   * Undefined while the drafted wording stands. An empty string counts as own wording, so a
   * cleared text doesn't bring the draft back.
   */
  own: string | undefined
  onChange(wording: string | undefined): void
}

/**
 * Typing hands on a text, and the link hands on undefined, which makes the drafted wording show
 * again. Where own wording exists at the start, the section begins unfolded.
 */
const Wording = ({ drafted, own, onChange }: WordingProps) => (
  <Disclosure defaultOpen={own !== undefined} title={own === undefined ? 'Wording' : 'Wording (yours)'}>
    <div className="grid gap-2">
      <FormTextArea
        aria-label="Wording of the resolution"
        rows={7}
        value={own ?? drafted}
        onChange={onChange}
      />
      {own !== undefined && (
        <p className="text-compact">
          <LinkButton onClick={() => onChange(undefined)}>Back to the drafted wording</LinkButton>
        </p>
      )}
    </div>
  </Disclosure>
)
