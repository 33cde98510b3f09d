/*
 * Lets a person choose a kind of letter and add notes before the writing starts. The choices, the
 * letters that are refused and a possible obstacle come from the server, while the choice itself
 * belongs to the parent. Clicks and typing hand a whole new value to onChange, and onWrite only
 * signals that the parent may move on with the value it already holds.
 */
import { useEffect } from 'react'
import { toast } from 'sonner'
import { LONGEST_NOTES } from '../../../../model/hiring/contract-help'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { Button } from '../../../ui/button'
import { Disclosure } from '../../../ui/form/disclosure'
import { Field } from '../../../ui/form/field'
import { FormTextArea } from '../../../ui/form/form-entries'
import { RadioCard } from '../../../ui/form/radio-card'
import { NoteBox } from '../../../ui/note-box'
import { AssistFooter } from './assist-frame'

/**
 * The same object goes from the picker to the writing job as it is, so its fields have to fit what
 * that call takes under write.
 */
export interface AskedLetter {
  kind: string
  notes: string
}

interface LetterPickerProps {
  asked: AskedLetter
  /**
   * Takes the complete value, not a part of it. The callers below spread the current one first, so
   * choosing another kind keeps the notes and typing notes keeps the kind.
   */
  onChange(asked: AskedLetter): void
  onClose(): void
  onWrite(): void
}

export function LetterPicker({ asked, onChange, onClose, onWrite }: LetterPickerProps) {
  const { data, error } = useLoaded(() => rpc('hiring.contract.letters'), [], { live: false })
  // Showing a toast is a side effect, so it waits for an effect. Depending on the error keeps
  // renders caused by typing from showing the same message again.
  useEffect(() => {
    if (error) toast.error(error)
  }, [error])
  // Until the answer is there, all three fall back to empty: no cards, no list of refused letters
  // and no note. The write button checks data itself, so it stays disabled through that time.
  const { letters = [], refused = [], obstacle = '' } = data ?? {}
  return (
    <div className="flex min-h-full flex-col">
      <div className="mx-auto grid w-full max-w-[720px] grow content-start gap-5 px-4 py-6 md:px-6">
        <div>
          <h2 className="font-semibold text-lg">Which letter?</h2>
          <p className="text-muted text-sm">
            Plain professional English on your letterhead, from the company's details and the job's terms.
          </p>
        </div>
        <div role="radiogroup" aria-label="Letter" className="grid gap-2 sm:grid-cols-2">
          {letters.map(({ id, label }) => (
            <RadioCard
              key={id}
              title={label}
              on={id === asked.kind}
              onClick={() => onChange({ ...asked, kind: id })}
            />
          ))}
        </div>
        <Field label="Anything it should say" optional>
          <FormTextArea
            value={asked.notes}
            maxLength={LONGEST_NOTES}
            placeholder="e.g. Field roles get a motorcycle allowance; mention the Chattogram office"
            onChange={notes => onChange({ ...asked, notes })}
          />
        </Field>
        {obstacle && (
          <NoteBox tone="violet">
            The letter is written from ready texts, and what you add here goes in as you type it. {obstacle}
          </NoteBox>
        )}
        {refused.length > 0 && (
          <Disclosure title="Letters Vexo leaves to a lawyer">
            <ul className="grid gap-2 text-sm">
              {refused.map(({ id, label, why }) => (
                <li key={id}>
                  <span className="font-medium">{label}.</span> <span className="text-muted">{why}</span>
                </li>
              ))}
            </ul>
          </Disclosure>
        )}
      </div>
      <AssistFooter note="Vexo writes it with fields, so names, dates and pay fill in for each person. You review it in the editor.">
        <Button variant="outline" onClick={onClose}>
          Cancel
        </Button>
        <Button disabled={!data} onClick={onWrite}>
          Write it
        </Button>
      </AssistFooter>
    </div>
  )
}
