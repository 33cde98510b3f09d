/*
 * Shows the letter at the current place as pages, or its wording in the editor. The two work on
 * different things: the preview takes the composed paper of one person, while the editor changes
 * the `body` in the choices, from which all the letters are composed. So an edit made while one
 * person's letter is open applies to everybody's. The wording can go back to the template's, or be
 * saved as the template's new wording, and the parent then brings the draft and the library into
 * line.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { toast } from 'sonner'
import { isSameWording } from '../../../model/letters/compose-letter'
import { softFields } from '../../../model/letters/field-values'
import type { LetterLibrary, LetterTemplate } from '../../../model/letters/letter'
import { draftOf } from '../../../model/letters/template-draft'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { PaperPages } from '../../ui/paper/paper-pages'
import { LazyLetterEditor } from '../../ui/rich/letter/lazy-letter-editor'
import { Tabs } from '../../ui/tabs'
import { ICON_BUTTON } from '../../ui/toolbar'
import type { Composer } from './use-composer'
import type { Choices } from './use-draft'

interface LetterViewProps {
  library: LetterLibrary
  choices: Choices
  composer: Composer
  /**
   * The parent holds this state, because picking another template may also switch between editor
   * and preview.
   */
  isEditing: boolean
  onEdit(isEditing: boolean): void
  onChange(changes: Partial<Choices>): void
  /** this wording is the template's from now on */
  onSaved(template: LetterTemplate): void
}

/** The letter as it will print, or its wording for those who may change that. */
export function LetterView({
  library,
  choices,
  composer,
  isEditing,
  onEdit,
  onChange,
  onSaved,
}: LetterViewProps) {
  const { template, body } = choices
  // Undefined as long as there are no letters. The preview then asks for a recipient, while the
  // editor still works, just without anybody's values.
  const { shown } = composer
  const { busy, step } = useStep()
  // Waits for the server before it tells anyone: if the call fails, neither `onSaved` nor the
  // toast is reached, and the wording stays a change to this letter. The button is disabled while
  // a step is busy.
  const saveToTemplate = () =>
    step('save', async () => {
      // The template's other settings are passed on as they are, with this letter's body and
      // subject laid over them.
      const saved = await rpc('docs.template.save', draftOf({ ...template, body, subject: choices.subject }))
      onSaved(saved)
      toast.success(`Saved to the “${saved.name}” template. Future letters use this wording.`)
    })
  // Only the body is compared. A changed subject by itself doesn't bring up the two buttons, and
  // Undo puts back the body alone, whereas saving takes the subject along.
  const isChanged = !isSameWording(body, template.body)
  return (
    <div className="mx-auto flex max-w-[860px] flex-col gap-4 px-4 py-4 md:px-8">
      <div className="flex min-h-9 flex-wrap items-center gap-3">
        {library.canEdit && (
          <Tabs
            label="Letter"
            size="sm"
            value={isEditing ? 'edit' : 'preview'}
            onChange={id => onEdit(id === 'edit')}
            tabs={[
              { id: 'preview', label: 'Preview' },
              { id: 'edit', label: 'Edit' },
            ]}
          />
        )}
        <Turner composer={composer} />
        {isChanged && (
          <span className="ml-auto flex items-center gap-2 text-compact text-muted">
            Changed for this letter
            <Button variant="ghost" size="sm" onClick={() => onChange({ body: template.body })}>
              Undo changes
            </Button>
            <Button variant="ghost" size="sm" disabled={Boolean(busy)} onClick={saveToTemplate}>
              Save to template
            </Button>
          </span>
        )}
      </div>
      {isEditing ? (
        <LazyLetterEditor
          value={body}
          onChange={next => onChange({ body: next })}
          fields={library.fields}
          asks={template.asks}
          values={shown?.values()}
          soft={softFields(template.asks)}
          className="min-h-[60dvh] bg-card"
        />
      ) : shown ? (
        <PaperPages paper={shown.paper} />
      ) : (
        <p className="py-24 text-center text-muted text-sm">
          Choose who it's for, and the letter appears here.
        </p>
      )}
    </div>
  )
}

/** Leads through the letters when there are several. */
function Turner({ composer: { letters, shown, place, turn } }: { composer: Composer }) {
  // A single letter needs no turning. `place` counts from 0, so the first of three letters shows
  // as "1 of 3".
  if (letters.length < 2 || !shown) return null
  return (
    <div className="flex items-center gap-1 text-sm">
      <button type="button" aria-label="Previous person" className={ICON_BUTTON} onClick={() => turn(-1)}>
        <ChevronLeft />
      </button>
      <span className="num">
        {shown.name} ({place + 1} of {letters.length})
      </span>
      <button type="button" aria-label="Next person" className={ICON_BUTTON} onClick={() => turn(1)}>
        <ChevronRight />
      </button>
    </div>
  )
}
