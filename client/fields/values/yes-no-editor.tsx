/*
 * Edits a yes-or-no field as two buttons that act as radios: a press goes into the draft and,
 * where the parent gave onCommit, straight on to it.
 */
import { mergeClasses } from '../../ui/merge-classes'
import type { FieldEditorProps } from './field-editor-props'

const ANSWERS = [
  ['yes', 'Yes'],
  ['no', 'No'],
] as const

/** Saves as soon as it's pressed; pressing the answer again takes it back, unless there must be one. */
export function YesNoEditor({ f, draft, setDraft, onCommit, id }: FieldEditorProps) {
  const press = (answer: string) => {
    // With 'yes' in an optional field, pressing Yes gives '' and pressing No gives 'no'. In a
    // required field a second press on Yes gives 'yes' again.
    const next = draft === answer && !f.required ? '' : answer
    setDraft(next)
    // Takes next, since draft here keeps its old value until the following render.
    onCommit?.(next)
  }
  return (
    <div
      id={id}
      role="radiogroup"
      aria-label={f.label}
      aria-required={f.required}
      className="grid max-w-52 grid-cols-2 gap-2"
    >
      {ANSWERS.map(([answer, label]) => (
        <button
          key={answer}
          type="button"
          role="radio"
          aria-checked={draft === answer}
          onClick={() => press(answer)}
          className={mergeClasses(
            'hit h-11 rounded-md border border-line-strong font-medium text-sm transition-colors hover:bg-hover sm:h-9',
            draft === answer && 'border-violet bg-violet-soft text-violet-ink hover:bg-violet-soft',
          )}
        >
          {label}
        </button>
      ))}
    </div>
  )
}
