/*
 * Switches one paper between its printed pages, which come in as children, and an editor for its
 * wording. Only the choice between the two is kept here; the text belongs to the caller and is
 * changed through write and drop of the Wording.
 */
import { type ReactNode, useState } from 'react'
import { paperToDoc } from '../../../model/secretarial/paper-doc'
import { LinkButton } from '../../ui/form/link-button'
import { NoteBox } from '../../ui/note-box'
import { LazyLetterEditor } from '../../ui/rich/letter/lazy-letter-editor'
import { Tabs } from '../../ui/tabs'
import type { Wording } from './wording'

interface PaperViewProps {
  title: string
  wording: Wording
  /** its words are always the same */
  isFixed?: boolean
  /** its pages */
  children: ReactNode
}

/** A paper as it will print, or its wording to change. */
export function PaperView({ title, wording, isFixed = false, children }: PaperViewProps) {
  // Starts on the preview and lasts as long as the component, so a caller that swaps papers needs
  // a key to get back to it.
  const [isEditing, setEditing] = useState(false)
  // While body is undefined the editor opens on the drafted text, turned into a document. The
  // first write stores a body together with the draft it was made from; from then on later drafts
  // no longer reach the text, and only raise the notice. Dropping it makes the paper follow the
  // draft again.
  const { drafted, body, isOutdated, write, drop } = wording
  return (
    <div className="mx-auto flex max-w-[860px] flex-col gap-4 px-4 py-4 md:px-8">
      <div className="flex min-h-9 flex-wrap items-center gap-x-4 gap-y-2">
        <h3 className="min-w-0 grow truncate font-medium text-sm">{title}</h3>
        {body && (
          <span className="text-compact">
            <LinkButton onClick={drop}>Use the drafted text</LinkButton>
          </span>
        )}
        <Tabs
          label="View"
          size="sm"
          value={isEditing ? 'edit' : 'preview'}
          onChange={id => setEditing(id === 'edit')}
          tabs={[
            { id: 'preview', label: 'Preview' },
            { id: 'edit', label: 'Edit', disabled: isFixed },
          ]}
        />
      </div>
      {isOutdated && (
        <NoteBox>
          The draft has changed since you edited this document. Check that it still says what is meant, or use
          the drafted text.
        </NoteBox>
      )}
      {isEditing ? (
        <LazyLetterEditor
          value={body ?? paperToDoc(drafted)}
          onChange={write}
          fields={[]}
          asks={[]}
          placeholder="Write the letter."
          className="min-h-[60dvh] bg-card"
        />
      ) : (
        children
      )}
    </div>
  )
}
