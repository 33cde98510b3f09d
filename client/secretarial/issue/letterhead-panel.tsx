/*
 * Switches the letterhead on or off for these papers and, for roles that pass the check against
 * admin, unfolds a form for its design. Edits go into the `draft` of the caller's `letterhead`,
 * not into local state, so they outlive folding the form. Saving sends the design to the server,
 * has the caller read its pictures again and only then drops the draft. `MoreLetterhead` ends in
 * the same `keep`, so both ways of saving finish alike.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { outranks } from '../../../model/access'
import { type LetterheadDesign, letterheadDesignOf } from '../../../model/letters/letterhead'
import type { BookView } from '../../../model/secretarial/book-view'
import { letterheadFor } from '../../../model/secretarial/paper-page'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { LetterheadChoices } from '../../letters'
import { ActionButton } from '../../ui/form/action-button'
import { useStep } from '../../ui/form/use-saving'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { MoreLetterhead } from './more-letterhead'
import type { ChosenLetterhead } from './use-letterhead-choice'

interface LetterheadPanelProps {
  view: BookView
  letterhead: ChosenLetterhead
  /** reads the company's pictures again */
  onSaved(): Promise<unknown>
}

/** Whether these papers carry the company's letterhead, and how that looks. */
export function LetterheadPanel({ view, letterhead, onSaved }: LetterheadPanelProps) {
  const { on, setOn, draft } = letterhead
  const { user } = useApp()
  const [isOpen, setOpen] = useState(false)
  const look = draft
    ? "Changed on this screen: it's on these documents. Save it to use it everywhere."
    : 'Your letterhead on every page.'
  return (
    <ToggleRow
      label="Official header and footer"
      hint={on ? look : 'Plain pages: no header or footer (for plain or pre-printed paper).'}
      on={on}
      onChange={setOn}
    >
      {outranks(user.role, 'admin') && (
        <div className="grid gap-4">
          <ActionButton
            aria-expanded={isOpen}
            className="justify-self-start"
            onClick={() => setOpen(!isOpen)}
          >
            {isOpen ? 'Done' : 'Design'}
          </ActionButton>
          {isOpen && <DesignFields view={view} letterhead={letterhead} onSaved={onSaved} />}
        </div>
      )}
    </ToggleRow>
  )
}

function DesignFields({ view, letterhead: { draft, setDraft }, onSaved }: LetterheadPanelProps) {
  const { busy, step } = useStep()
  const company = { ...view.co, logo: view.co.logo ?? '' }
  // An unsaved draft comes before what is saved; without one, `true` is passed in its place. The
  // fields below are filled from the result, so they follow each edit.
  const inUse = letterheadFor(view, draft ?? true)
  const design = letterheadDesignOf(inUse, company)
  // Without a letterhead in use, header and footer both count as designed, so the choices appear
  // and not the text about own pictures.
  const use = inUse?.use ?? { header: 'design', footer: 'design' }
  // A draft is always whole: the first edit copies the complete current design and lays the
  // changed fields over it. Changing one field of a saved design therefore keeps the others, and
  // `use` goes along unchanged.
  const change = (changes: Partial<LetterheadDesign>) => setDraft({ use, design: { ...design, ...changes } })
  // The order matters. Were the draft dropped first, the panel would fall back to the old saved
  // design until the new one had been read. If `onSaved` rejects, the draft stays.
  const keep = async () => {
    await onSaved()
    setDraft(undefined)
  }
  const saveForAll = () =>
    step('save', async () => {
      // A failed call throws here, so the draft is kept and the message of success doesn't appear.
      await rpc('docs.letterhead.design', design, use)
      await keep()
      toast.success('Saved. Every new document uses this letterhead.')
    })
  return (
    <>
      {use.header === 'upload' && use.footer === 'upload' ? (
        <p className="text-compact text-muted">
          Your letterhead uses your own pictures for the header and footer. Change them under More options.
        </p>
      ) : (
        <LetterheadChoices design={design} use={use} company={company} change={change} onLogo={onSaved} />
      )}
      <div className="flex flex-wrap gap-2">
        {draft && (
          <ActionButton disabled={Boolean(busy)} onClick={saveForAll}>
            {busy ? 'Saving…' : 'Save for every document'}
          </ActionButton>
        )}
        {draft && <ActionButton onClick={() => setDraft(undefined)}>Undo changes</ActionButton>}
        <MoreLetterhead draft={draft} onSaved={keep} />
      </div>
    </>
  )
}
