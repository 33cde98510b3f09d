/*
 * Shows a project's description and lets those who manage it edit it in place. Whether a draft
 * exists decides between reading and editing. Saving merges three texts, namely the one editing
 * began from, the draft and the one saved now, so that a colleague's change made meanwhile isn't
 * simply overwritten. The draft goes away only after the save reports success.
 */
import { useState } from 'react'
import type { ProjectDetail } from '../../../model/projects/project'
import { mergeRichDocs } from '../../../model/rich/merge-rich-docs'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { richDocToHtml, textToHtml } from '../../../model/rich/rich-doc-html'
import { textToRichDoc } from '../../../model/rich/rich-doc-text'
import { Button } from '../../ui/button'
import { useLeaveGuard } from '../../ui/leave-guard'
import { LazyRichEditor } from '../../ui/rich/lazy-rich-editor'
import { RichText } from '../../ui/rich/rich-text'
import { SectionHeading } from './section-heading'

interface ProjectAboutProps {
  project: Pick<ProjectDetail, 'doc' | 'about' | 'canManage'>
  /** true once it's saved */
  onSave(doc: RichDoc): Promise<boolean>
}

export function ProjectAbout({ project: { doc, about, canManage }, onSave }: ProjectAboutProps) {
  /** what is written, until it's saved */
  const [draft, setDraft] = useState<RichDoc>()
  // Projects without a rich document fall back to their plain text, so the editor and the merge
  // have a document to work on either way. It is worked out on each render and thus follows what
  // others save.
  const saved = doc ?? textToRichDoc(about)
  /** what it was written from; somebody else may have saved another since */
  const [was, setWas] = useState(saved)
  // Separate from the draft, because opening the editor already sets one; the leave guard is on
  // only after something was typed.
  const [hasChanged, setChanged] = useState(false)
  const [busy, setBusy] = useState(false)
  useLeaveGuard(hasChanged)

  const write = (next: RichDoc) => {
    setDraft(next)
    setChanged(true)
  }
  const save = async (written: RichDoc) => {
    setBusy(true)
    // On false the draft and the guard stay as they are, so nothing written is lost and Save can
    // be pressed again.
    if (await onSave(mergeRichDocs(was, written, saved))) {
      setDraft(undefined)
      setChanged(false)
    }
    setBusy(false)
  }
  return (
    <section aria-label="About">
      <SectionHeading title="About">
        {canManage &&
          (draft ? (
            <Button size="sm" disabled={busy} onClick={() => void save(draft)}>
              Save
            </Button>
          ) : (
            <Button
              size="sm"
              variant="outline"
              onClick={() => {
                // The state's first value dates from the first render. Without taking the present
                // text here, the merge would compare against an outdated one and take others'
                // earlier changes for this writer's.
                setWas(saved)
                setDraft(saved)
              }}
            >
              Edit
            </Button>
          ))}
      </SectionHeading>
      {draft ? (
        <LazyRichEditor
          height={200}
          value={draft}
          onChange={write}
          label="About the project"
          placeholder="Why it matters, what's in and out, who to ask."
        />
      ) : isEmpty(doc, about) ? (
        <p className="text-muted text-sm">Why this project, what's in it and what isn't.</p>
      ) : (
        <RichText doc={doc} text={about} className="text-sm" />
      )}
    </section>
  )
}

/** A text that was written and taken out again leaves empty paragraphs behind. */
const isEmpty = (doc: RichDoc | undefined, about: string) =>
  !(doc ? richDocToHtml(doc) : textToHtml(about)).replaceAll(/<\/?(p|br)[^>]*>|\s/g, '')
