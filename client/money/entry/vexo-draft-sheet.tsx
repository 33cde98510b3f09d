/*
 * Turns a typed or dictated sentence into a draft entry. The text goes to the server as it stands,
 * and the draft that comes back is handed on as the start of the entry form. Dictation and typing
 * write to the same text, so dictation is detached before a keystroke or a save takes over.
 */
import { Sparkles } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { DictationButton, useDictation } from '../../assistant'
import type { MoneyEntryStart } from '../../core/app-events'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'

const EXAMPLE = 'Rent, 45,000, from Karim Traders, yesterday'

interface VexoDraftSheetProps {
  open: boolean
  onClose(): void
  /** with the draft, for the form to open on */
  onDrafted(start: MoneyEntryStart): void
}

/** An entry from a sentence. */
export const VexoDraftSheet = ({ open, onClose, onDrafted }: VexoDraftSheetProps) => (
  <FormModal open={open} onClose={onClose} title={translate('entry.vexo')} desc={translate('entry.vexoHint')}>
    <DraftForm onClose={onClose} onDrafted={onDrafted} />
  </FormModal>
)

function DraftForm({ onClose, onDrafted }: Omit<VexoDraftSheetProps, 'open'>) {
  const [text, setText] = useState('')
  const dictation = useDictation(text, setText)
  const saving = useSaving()
  const field = useRef<HTMLTextAreaElement>(null)
  // Runs once on mount; the cleanup stops the timer if the sheet closes within the 50 ms.
  useEffect(() => {
    // a menu that led here gives the focus back first
    const timer = setTimeout(() => field.current?.focus(), 50)
    return () => clearTimeout(timer)
  }, [])
  const isBlank = !text.trim()
  const write = () => {
    // The Enter key calls this directly, past the disabled button, so blank text and a save under
    // way are turned away here too.
    if (isBlank || saving.busy) return
    // Words heard from now on would change the text after it was sent.
    dictation.detach()
    // The draft's direction becomes the mode the entry form starts in.
    void saving.save(
      () => rpc('acc.draft.money', text),
      draft => onDrafted({ mode: draft.dir, draft }),
    )
  }
  return (
    <DialogForm
      {...saving}
      label={translate('entry.vexoGo')}
      busyLabel="Writing…"
      disabled={isBlank}
      onSave={write}
      onClose={onClose}
    >
      <FormTextArea
        aria-label="What it was"
        rows={3}
        maxLength={500}
        ref={field}
        value={text}
        placeholder={EXAMPLE}
        onChange={typed => {
          // what is heard next would write over it
          dictation.detach()
          setText(typed)
        }}
        onKeyDown={event => {
          // Shift+Enter makes a new line, and an Enter that confirms a word in an input method
          // belongs to that word.
          if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return
          // Keeps the line break of this Enter out of the text.
          event.preventDefault()
          write()
        }}
      />
      <div className="flex items-center gap-2">
        <DictationButton dictation={dictation} disabled={saving.busy} />
        <DraftNote />
      </div>
    </DialogForm>
  )
}

/**
 * Exported because the entry form shows it too, above a draft on a desktop.
 */
export const DraftNote = () => (
  <p className="flex items-center gap-1.5 text-compact text-muted">
    <Sparkles className="size-3.5 shrink-0" aria-hidden="true" />
    {translate('entry.vexoNote')}
  </p>
)
