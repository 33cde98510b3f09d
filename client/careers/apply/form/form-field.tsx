/*
 * Turns one question of the form into the control for its kind: buttons for choices, a card for
 * files, a text box for the rest. Values, errors and changes go through the form state that is
 * passed in, so nothing is kept here. The ids tie a question together: f-id is the control, with
 * -l for its label, -h for its hint and -e for its error. Code that moves the focus or describes a
 * control relies on that pattern.
 */
import type { HTMLInputTypeAttribute } from 'react'
import type { ApplicationField } from '../../../../model/careers/candidate'
import { isFileQuestion, type QuestionKind } from '../../../../model/hiring/job'
import { FIELD, LABEL, TEXT_AREA } from '../../frame/controls'
import { Choices } from '../kit/choices'
import { FilePickCard } from '../kit/file-pick-card'
import type { FormState } from './use-form'

interface FormFieldProps {
  field: ApplicationField
  form: FormState
}

/** A question of the form with its control, its hint, and what is wrong with its answer. */
export function FormField({ field, form }: FormFieldProps) {
  const { id, kind, help } = field
  // An empty string means nothing is wrong, which is why the controls compare it with ''.
  const error = form.errorOf(id)
  const isChoice = kind === 'yesno' || kind === 'select' || kind === 'multi'
  // Shared by both layouts below. The error has the alert role, so screen readers speak it when it
  // appears.
  const notes = (
    <>
      {help && (
        <p id={`f-${id}-h`} className="mt-1.5 text-compact text-muted">
          {help}
        </p>
      )}
      {error && (
        <p id={`f-${id}-e`} role="alert" className="mt-1.5 text-bad text-sm">
          {error}
        </p>
      )}
    </>
  )
  // A choice is a set of buttons, which a single label can't point at, so a fieldset and its
  // legend name it instead.
  if (isChoice)
    return (
      <fieldset aria-describedby={describedBy(field, error)}>
        <legend id={`f-${id}-l`} className={LABEL}>
          <Question field={field} />
        </legend>
        <Choice field={field} form={form} isMissing={error !== ''} />
        {notes}
      </fieldset>
    )
  return (
    <div>
      <label id={`f-${id}-l`} htmlFor={`f-${id}`} className={LABEL}>
        <Question field={field} />
      </label>
      {isFileQuestion(kind) ? (
        <FileField field={field} form={form} error={error} />
      ) : (
        <TextField field={field} form={form} error={error} />
      )}
      {notes}
    </div>
  )
}

const Question = ({ field: { label, bn, required } }: { field: ApplicationField }) => (
  <>
    {label}
    {!required && <span className="font-normal text-muted"> (optional)</span>}
    {bn && (
      <span lang="bn" className="mt-0.5 block font-normal text-muted">
        {bn}
      </span>
    )}
  </>
)

/**
 * Names only the notes that are on the page. For id cv with a hint and an error it gives "f-cv-h
 * f-cv-e", with just the hint "f-cv-h", and with neither undefined, which leaves the attribute
 * out.
 */
const describedBy = ({ id, help }: ApplicationField, error: string) =>
  [help && `f-${id}-h`, error && `f-${id}-e`].filter(Boolean).join(' ') || undefined

const YES_OR_NO = [
  { value: 'yes', label: 'Yes' },
  { value: 'no', label: 'No' },
]

/**
 * Bridges the stored value and the lists that Choices works with. No value becomes an empty list,
 * 'yes' becomes ['yes'], and a list stays as it is. On the way back only a multi question stores
 * the list; the others store its first entry, or '' if there is none.
 */
function Choice({ field, form, isMissing }: FormFieldProps & { isMissing: boolean }) {
  const { id, kind, options = [] } = field
  const isYesNo = kind === 'yesno'
  const isMulti = kind === 'multi'
  // Four options of up to 22 characters go in two columns on wider screens. Three options, or one
  // of 23 characters, keep a single column.
  const hasShortOnes = options.length > 3 && options.every(option => option.length <= 22)
  return (
    <Choices
      id={`f-${id}`}
      labelledBy={`f-${id}-l`}
      options={isYesNo ? YES_OR_NO : options.map(option => ({ value: option, label: option }))}
      chosen={[form.values[id] ?? []].flat()}
      onChange={chosen => form.change(field, isMulti ? chosen : (chosen[0] ?? ''))}
      {...{ isMulti, isMissing, isLarge: isYesNo }}
      className={isYesNo ? 'grid-cols-2' : hasShortOnes ? 'sm:grid-cols-2' : ''}
    />
  )
}

/**
 * The name on the card comes from form.files, so a file that has just been picked isn't named
 * until it is listed there; until then isBusy shows that it is being sent.
 */
function FileField({ field, form, error }: FormFieldProps & { error: string }) {
  const { id, kind } = field
  const isCv = kind === 'cv'
  const { uploadMb } = form.limits
  return (
    <FilePickCard
      id={`f-${id}`}
      name={form.files[id]?.name}
      title={isCv ? 'Choose your CV' : 'Choose a file'}
      hint={isCv ? `PDF, Word or a photo, up to ${uploadMb} MB` : `Any file, up to ${uploadMb} MB`}
      accept={isCv ? '.pdf,.doc,.docx,image/*' : undefined}
      isBusy={form.isSending(id)}
      isMissing={error !== ''}
      labelledBy={`f-${id}-l`}
      describedBy={describedBy(field, error)}
      onPick={file => form.pick(id, file)}
    />
  )
}

/**
 * What sets one kind of text box apart from a plain one.
 */
interface Box {
  type?: HTMLInputTypeAttribute
  inputMode?: 'url' | 'tel' | 'decimal'
  placeholder?: string
  autoComplete?: string
}
/**
 * A kind without an entry here stays a plain text box. Numbers stay text too, with only the
 * decimal keyboard asked for.
 */
const BOXES: Partial<Record<QuestionKind, Box>> = {
  date: { type: 'date' },
  link: { type: 'url', inputMode: 'url', placeholder: 'https://' },
  phone: { type: 'tel', inputMode: 'tel', autoComplete: 'tel' },
  number: { inputMode: 'decimal' },
}

/** The service takes no longer texts. */
const LONGEST = 10_000

function TextField({ field, form, error }: FormFieldProps & { error: string }) {
  const { id, kind, required } = field
  // What the textarea and the input have in common. A missing value becomes '', because React
  // treats an input whose value is undefined as uncontrolled.
  const shared = {
    id: `f-${id}`,
    value: (form.values[id] as string | undefined) ?? '',
    maxLength: LONGEST,
    'aria-required': required,
    'aria-invalid': error !== '' || undefined,
    'aria-describedby': describedBy(field, error),
    onChange: ({ target }: { target: { value: string } }) => form.change(field, target.value),
  }
  if (kind === 'long') return <textarea {...shared} autoComplete="off" className={TEXT_AREA} />
  // The order of the spreads matters: the entry of BOXES replaces the plain type and autoComplete,
  // and the shared props come last.
  return <input type="text" autoComplete="off" {...BOXES[kind]} {...shared} className={FIELD} />
}
