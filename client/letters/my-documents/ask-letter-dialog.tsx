/*
 * Lets somebody request a letter in two steps inside one modal: choose a letter, then answer what
 * it asks and send the request. Which step shows depends on a single piece of state, the chosen
 * letter, and clearing it leads back to the choice. The answers belong to the form, not to the
 * dialog, and go to the server together with the note.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { isoDate } from '../../../model/dates'
import { askDefault } from '../../../model/letters/letter-texts'
import { CUSTOM_LETTER, LONGEST_REQUEST_NOTE, type RequestableLetter } from '../../../model/letters/requests'
import { isReason } from '../../../model/words'
import { nowBd } from '../../core/bd-clock'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { LinkButton } from '../../ui/form/link-button'
import { useSaving } from '../../ui/form/use-saving'
import { mergeClasses } from '../../ui/merge-classes'
import { AskField } from '../ask-field'

interface AskLetterDialogProps {
  open: boolean
  letters: RequestableLetter[]
  onClose(): void
  onAsked(): void
}

/**
 * Closing is passed on twice, to the modal and to the form inside, because the form closes the
 * dialog itself after a request went through.
 */
export const AskLetterDialog = ({ open, onClose, ...rest }: AskLetterDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    wide
    title="Ask for a letter"
    desc="The People admin gets your request and issues the letter to My documents."
  >
    <AskLetter {...rest} onClose={onClose} />
  </FormModal>
)

/**
 * The custom letter is recognised by its key alone and gets a dashed tile across both columns; it
 * has to be among the given letters to show up.
 */
function AskLetter({ letters, ...rest }: Omit<AskLetterDialogProps, 'open'>) {
  const [letter, setLetter] = useState<RequestableLetter>()
  // The form sets up its answers once, when it mounts, so the key ties each mount to one letter.
  // Going back to the choice unmounts it, which drops whatever was typed, even if the same letter
  // is picked again.
  if (letter)
    return <AskForm {...rest} key={letter.key} letter={letter} onChange={() => setLetter(undefined)} />
  return (
    <div className="grid gap-2 pb-6 sm:grid-cols-2">
      {letters.map(one => (
        <button
          key={one.key}
          type="button"
          onClick={() => setLetter(one)}
          className={mergeClasses(
            'no-hit rounded-lg border border-line-strong px-4 py-3 text-left transition-colors hover:bg-hover',
            one.key === CUSTOM_LETTER.key && 'border-dashed sm:col-span-2',
          )}
        >
          <span className="block font-medium text-sm">{one.name}</span>
          <span className="mt-0.5 block text-compact text-muted">{one.descr}</span>
        </button>
      ))}
    </div>
  )
}

interface AskFormProps extends Pick<AskLetterDialogProps, 'onClose' | 'onAsked'> {
  letter: RequestableLetter
  /** goes back to the choice */
  onChange(): void
}

/**
 * Most letters can be sent as they stand. The custom one stays disabled until its "what" answer
 * passes isReason, since otherwise nobody would know which letter is meant; a missing answer is
 * checked as empty text.
 */
function AskForm({ letter, onChange, onClose, onAsked }: AskFormProps) {
  const { key, name, descr, asks } = letter
  // Every ask gets an entry from the start, with defaults worked out from today's date on the
  // app's own clock. Defaults that nobody touches are therefore sent along like typed answers.
  const [answers, setAnswers] = useState<Record<string, string>>(() =>
    Object.fromEntries(asks.map(ask => [ask.key, askDefault(ask, isoDate(nowBd()))])),
  )
  // Optional: left alone, it is sent as empty text.
  const [note, setNote] = useState('')
  // The request and what follows it are handed to save separately, so the message and the closing
  // aren't part of the call that may fail. Busy and error feed the form.
  const { busy, error, save } = useSaving()
  return (
    <DialogForm
      busy={busy}
      error={error}
      disabled={key === CUSTOM_LETTER.key && !isReason(answers.what ?? '')}
      label="Send request"
      busyLabel="Sending…"
      onSave={() =>
        save(
          () => rpc('docs.request.ask', key, answers, note),
          () => {
            toast.success(
              "Asked. The People admin will issue it or tell you why not, and we'll let you know.",
            )
            onClose()
            // Tells the page that a request was added, after the dialog was asked to close.
            onAsked()
          },
        )
      }
      onClose={onClose}
    >
      <div className="flex items-start gap-3 rounded-lg bg-violet-soft px-4 py-3 text-sm">
        <p className="min-w-0 grow">
          <b className="block font-medium">{name}</b>
          <span className="text-compact text-muted">{descr}</span>
        </p>
        <LinkButton onClick={onChange}>Change</LinkButton>
      </div>
      {asks.map(ask => (
        <AskField
          key={ask.key}
          ask={ask}
          value={answers[ask.key] ?? ''}
          onChange={text => setAnswers(was => ({ ...was, [ask.key]: text }))}
        />
      ))}
      <Field label="Anything the People admin should know" optional>
        <FormTextArea
          rows={2}
          value={note}
          onChange={setNote}
          maxLength={LONGEST_REQUEST_NOTE}
          placeholder="I need it by Thursday for the embassy."
        />
      </Field>
    </DialogForm>
  )
}
