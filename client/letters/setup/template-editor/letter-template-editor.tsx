/*
 * Edits one template in a full-screen dialog, with its details at the side and its body in the
 * middle. Both work on the one draft held here, and the Preview tab draws the letter from that
 * same draft. Typing alters only this state; useTemplateSteps gets the draft and supplies the
 * steps behind the footer's buttons.
 */
import { useState } from 'react'
import type { LetterLibrary, LetterTemplate } from '../../../../model/letters/letter'
import { draftOf } from '../../../../model/letters/template-draft'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { Button } from '../../../ui/button'
import { FullScreenDialog } from '../../../ui/full-screen-dialog'
import { Kbd } from '../../../ui/kbd'
import { LazyLetterEditor } from '../../../ui/rich/letter/lazy-letter-editor'
import { Tabs } from '../../../ui/tabs'
import { TemplateForm } from './template-form'
import { TemplatePreview } from './template-preview'
import { useTemplateSteps } from './use-template-steps'

interface LetterTemplateEditorProps {
  open: boolean
  library: LetterLibrary
  /** a new one without */
  template: LetterTemplate | undefined
  onClose(): void
  onSaved(): void
}

/** Changes the wording of a letter and what it asks for, beside the letter that comes of it. */
export function LetterTemplateEditor({
  open,
  library,
  template,
  onClose,
  onSaved,
}: LetterTemplateEditorProps) {
  // Made from the template once, on mounting. Another template passed in later would not replace
  // the draft, so the editor has to be mounted anew for each one.
  const [draft, setDraft] = useState(() => draftOf(template))
  // The editor is taken off the screen while the preview shows. The wording survives that because
  // it lives in the draft above.
  const [tab, setTab] = useState('edit')
  // Only the preview uses the audience, so editing doesn't wait for it; until it has come the
  // preview gets undefined.
  const { data: audience } = useLoaded(() => rpc('docs.audience'), [], { live: false })
  // While busy is set, the footer's buttons are disabled except Cancel. It holds the name of the
  // step, so the label turns to Saving only for 'save' and not while copying or hiding.
  const { busy, save, copy, hide, reset } = useTemplateSteps(template, draft, onSaved)
  // Builds on the latest draft rather than the one last drawn, so two changes in a row, such as
  // the body and then the asks, are both kept. It merges at the top level only, so a nested part
  // like opts has to arrive complete.
  const change = (changes: Partial<typeof draft>) => setDraft(was => ({ ...was, ...changes }))
  // Decides what the reset button says. An own template gets Delete, in red; a built-in one that
  // was edited gets Original wording; a built-in one as it came has no such button. A new template
  // has none of the three buttons on the left.
  const isOwn = template && !template.builtin

  return (
    <FullScreenDialog
      open={open}
      onClose={onClose}
      title={template ? 'Edit template' : 'New template'}
      subtitle={[draft.name || 'Untitled', template?.updatedBy && `last changed by ${template.updatedBy}`]
        .filter(Boolean)
        .join(' · ')}
      side={<TemplateForm draft={draft} groups={library.groups} onChange={change} />}
      footer={
        <>
          {template && (
            <>
              <Button variant="ghost" disabled={Boolean(busy)} onClick={copy}>
                Copy
              </Button>
              <Button variant="ghost" disabled={Boolean(busy)} onClick={hide}>
                {template.hidden ? 'Show' : 'Hide'}
              </Button>
              {(isOwn || template.edited) && (
                <Button
                  variant="ghost"
                  className={isOwn ? 'text-bad' : undefined}
                  disabled={Boolean(busy)}
                  onClick={reset}
                >
                  {isOwn ? 'Delete' : 'Original wording'}
                </Button>
              )}
            </>
          )}
          <span className="grow" />
          <Button variant="outline" className="max-sm:hidden" onClick={onClose}>
            Cancel
          </Button>
          <Button disabled={Boolean(busy) || !draft.name.trim()} onClick={save}>
            {busy === 'save' ? 'Saving…' : 'Save template'}
          </Button>
        </>
      }
    >
      <div className="flex min-h-full flex-col px-4 py-4 md:px-6">
        <div className="mb-4 flex min-h-9 flex-wrap items-center gap-3">
          <Tabs label="Letter" tabs={TABS} value={tab} onChange={setTab} />
          {tab === 'edit' && (
            <p className="ml-auto flex items-center gap-1.5 text-compact text-muted max-sm:hidden">
              Type <Kbd>{'{'}</Kbd> for a detail
            </p>
          )}
        </div>
        {tab === 'edit' ? (
          <LazyLetterEditor
            value={draft.body}
            onChange={body => change({ body })}
            fields={library.fields}
            asks={draft.asks}
            className="min-h-[50dvh] grow bg-card"
          />
        ) : (
          <TemplatePreview library={library} audience={audience} draft={draft} />
        )}
      </div>
    </FullScreenDialog>
  )
}

/**
 * The id 'edit' is the one the state starts with and the one compared above; any other id shows
 * the preview, so a third tab needs a branch of its own.
 */
const TABS = [
  { id: 'edit', label: 'Edit' },
  { id: 'preview', label: 'Preview' },
]
