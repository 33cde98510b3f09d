/*
 * Shows the side panel in which one question is edited. It keeps no draft: each keystroke or
 * switch builds a whole new question and hands it to onChange, and the result comes back as the
 * question prop. Optional parts are removed from the object when they are cleared or switched off,
 * and a change of kind goes through ofKind, which drops what no longer fits.
 */
import { type JobQuestion, QUESTION_KINDS, type QuestionKind } from '../../../../model/hiring/job'
import { LineListEditor } from '../../../training'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { NativeSelect } from '../../../ui/form/native-select'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { KindIcon } from '../../../ui/workplace/palette'
import { PanelFrame } from '../../../ui/workplace/panel-frame'
import { QUESTION_ICONS } from '../../kit/looks'
import { hasChoices } from './new-question'
import { QuestionRulesEditor } from './question-rules-editor'

interface QuestionEditorProps {
  question: JobQuestion
  onChange(question: JobQuestion): void
  onRemove(): void
  onClose(): void
}

export function QuestionEditor({ question, onChange, onRemove, onClose }: QuestionEditorProps) {
  // The fallbacks serve the inputs alone and are not written back unless the user edits that part.
  // A question without options, for one, shows a single blank choice line.
  const { kind, label, help = '', options = [''], required, blind, hrOnly } = question
  const { label: name, hint } = QUESTION_KINDS[kind]
  /** what is switched off is absent */
  const mark = (mark: 'blind' | 'hrOnly', on: boolean) => {
    // The bracketed key takes out whichever of the two marks was named, so others is the question
    // without it. Switching blind off therefore removes blind and leaves hrOnly as it was.
    const { [mark]: _before, ...others } = question
    onChange(on ? { ...others, [mark]: true } : others)
  }
  // The choices are shown for the kinds that hasChoices accepts, the rules for every kind. A
  // question with a blank label puts the cursor in the label field when the panel mounts, so a
  // newly added one can be named at once.
  return (
    <PanelFrame
      icon={<KindIcon icon={QUESTION_ICONS[kind]} tone="neutral" />}
      title="Question"
      tour="hiring.job.field"
      hint={`${name} · ${hint}`}
      closeLabel="Close the question editor"
      remove={{ label: 'Delete', run: onRemove }}
      onClose={onClose}
    >
      <div data-tour="hf-label">
        <Field label="Question">
          <FormInput
            value={label}
            maxLength={140}
            autoFocus={!label}
            placeholder="e.g. Years of sales experience"
            onChange={next => onChange({ ...question, label: next })}
          />
        </Field>
      </div>
      <div data-tour="hf-kind" className="grid gap-5">
        <Field label="Kind">
          <NativeSelect value={kind} onChange={next => onChange(ofKind(question, next as QuestionKind))}>
            {Object.entries(QUESTION_KINDS).map(([key, look]) => (
              <option key={key} value={key}>
                {look.label}
              </option>
            ))}
          </NativeSelect>
        </Field>
        <ToggleRow
          label="Required"
          on={required}
          onChange={next => onChange({ ...question, required: next })}
        />
      </div>
      <Field label="Help under the question" optional>
        <FormInput
          value={help}
          maxLength={160}
          placeholder="e.g. Count jobs where you sold to customers"
          onChange={text => {
            // An emptied help text takes its key along, so a question without help has no help
            // field instead of a blank string.
            const { help: _before, ...others } = question
            onChange(text ? { ...others, help: text } : others)
          }}
        />
      </Field>
      {hasChoices(kind) && (
        <LineListEditor
          label="Choices"
          add="Add a choice"
          items={options}
          onChange={items => onChange({ ...question, options: items })}
        />
      )}
      <div data-tour="hf-privacy" className="grid gap-2">
        <ToggleRow
          label="Hide during blind review"
          hint="Reviewers see it after the decision (CV, links, age)."
          on={Boolean(blind)}
          onChange={on => mark('blind', on)}
        />
        <ToggleRow
          label="Only HR sees the answer"
          hint="Owners, People admins and the hiring manager."
          on={Boolean(hrOnly)}
          onChange={on => mark('hrOnly', on)}
        />
      </div>
      <QuestionRulesEditor question={question} onChange={onChange} />
    </PanelFrame>
  )
}

/** Rules ask for what the old kind answered; choices come back with a kind that has them. */
function ofKind(
  { rules: _rules, knockout: _rule, ...question }: JobQuestion,
  kind: QuestionKind,
): JobQuestion {
  const { options = [] } = question
  // Options are carried along even when the new kind has no use for them. Going from select with
  // ["Day", "Night"] to text and back to multi thus finds both again, while a question that never
  // had options gets two blank lines. An empty list is treated like a missing one.
  return { ...question, kind, ...(hasChoices(kind) && { options: options.length ? options : ['', ''] }) }
}
