/*
 * Collects a free-text wish and hands it to the parent, which does the sending and says when it is
 * busy.
 */
import { useId, useState } from 'react'
import { LABEL, PRIMARY, TEXT_AREA } from '../frame/controls'

/** An applicant says when they can come instead. */
export function OtherTimes({ isBusy, onSend }: { isBusy: boolean; onSend(note: string): void }) {
  // Several cards can have this form open at once, so a fixed id would tie labels to the wrong
  // field.
  const id = useId()
  // Lives only as long as the form: closing it drops the draft.
  const [note, setNote] = useState('')
  return (
    <div>
      <label htmlFor={id} className={LABEL}>
        Which times work for you?
      </label>
      <textarea
        id={id}
        value={note}
        maxLength={500}
        placeholder="e.g. Any weekday after 3 pm"
        className={TEXT_AREA}
        onChange={event => setNote(event.target.value)}
      />
      <button
        type="button"
        className={`${PRIMARY} mt-2`}
        disabled={isBusy || !note.trim()}
        onClick={() => onSend(note)}
      >
        Send
      </button>
    </div>
  )
}
