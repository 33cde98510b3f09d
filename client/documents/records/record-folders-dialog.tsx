/*
 * Shows the folders in a dialog as two levels, top folders with their subfolders, and lets them be
 * renamed, hidden, shown again and added to. Every edit goes through one `save` function, which
 * sends the change, takes the answered folders into local state, announces the result and notifies
 * the caller. The rows hold their unsaved text themselves, so a failed change leaves it in the
 * box.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import {
  type FolderChange,
  LONGEST_FOLDER_NAME,
  OTHER_FOLDER,
  type RecordFolder,
} from '../../../model/documents/records'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useStep } from '../../ui/form/use-saving'
import { mergeClasses } from '../../ui/merge-classes'
import { useRecords } from './use-records'

interface RecordFoldersDialogProps {
  open: boolean
  onClose(): void
  onChanged(): void
}

/** Saves one change of the folders; the text says what happened. */
type SaveFolder = (change: FolderChange, done: string) => Promise<boolean>

/** The company's folders, each change saved at once. */
export function RecordFoldersDialog({ open, onClose, onChanged }: RecordFoldersDialogProps) {
  const { records } = useRecords()
  // A copy taken when the dialog mounts. After that it changes through the answers to `save`, not
  // when the record behind it reloads.
  const [folders, setFolders] = useState(records.folders)
  const { step } = useStep()
  const save: SaveFolder = (change, done) =>
    step('save', async () => {
      // If this call rejects, the steps after it are skipped, so neither the list nor the message
      // claims a change that wasn't saved.
      const answer = await rpc('records.folders.save', change)
      // Counts are carried over from the list before, matched by key: Training with 1 paper keeps
      // its 1 after a rename, and a folder just added starts at 0.
      setFolders(before =>
        answer.folders.map(folder => ({
          ...folder,
          count: before.find(({ key }) => key === folder.key)?.count ?? 0,
        })),
      )
      toast.success(done)
      onChanged()
    })

  return (
    <FormModal
      wide
      guard={false}
      open={open}
      onClose={onClose}
      title="Record folders"
      desc="The same folders for everyone's record. Rename them, add your own subfolders, hide ones you don't use. Nothing is deleted."
      footer={<Button onClick={onClose}>Done</Button>}
    >
      <ul className="quiet-scroll -mx-1 grid max-h-[60dvh] gap-6 overflow-y-auto overscroll-contain p-1">
        {folders
          .filter(({ parent }) => !parent)
          .map(top => (
            <li key={top.key} className="grid gap-2">
              <FolderName folder={top} onSave={save} />
              <ul className="grid gap-2 pl-6">
                {folders
                  .filter(({ parent }) => parent === top.key)
                  .map(sub => (
                    <li key={sub.key}>
                      <FolderName folder={sub} onSave={save} />
                    </li>
                  ))}
                <li>
                  <NewSubfolder top={top} onSave={save} />
                </li>
              </ul>
            </li>
          ))}
      </ul>
    </FormModal>
  )
}

function FolderName({ folder, onSave }: { folder: RecordFolder; onSave: SaveFolder }) {
  const { key, label, parent, hidden = false } = folder
  const [text, setText] = useState(label)
  // Runs on blur, and Enter blurs the box, so both ways of finishing save through here. For
  // Training, ' Training ' trims to the present label and sends nothing, and an empty box gets
  // that label back. A changed name is sent trimmed, while the box keeps what was typed.
  const rename = () => {
    const name = text.trim()
    if (name && name !== label) void onSave({ key, label: name }, `Renamed to ${name}`)
    else setText(label)
  }
  // Used in the message only: papers of a hidden subfolder show in its parent, those of a hidden
  // top folder in Other. Other itself has no Hide button.
  const above = parent ? 'the folder above' : 'Other'
  return (
    <div className="flex items-center gap-2">
      <FormInput
        aria-label={`Name of ${label}`}
        value={text}
        maxLength={LONGEST_FOLDER_NAME}
        onChange={setText}
        onBlur={rename}
        onKeyDown={event => event.key === 'Enter' && event.currentTarget.blur()}
        className={mergeClasses(!parent && 'font-semibold', hidden && 'text-muted line-through')}
      />
      {key !== OTHER_FOLDER && (
        <Button
          variant="ghost"
          className="w-16 px-0 text-muted max-sm:h-11"
          aria-label={`${hidden ? 'Show' : 'Hide'} ${label}`}
          onClick={() =>
            onSave(
              { key, hidden: !hidden },
              hidden ? `${label} shows again` : `${label} is hidden; its papers show in ${above}`,
            )
          }
        >
          {hidden ? 'Show' : 'Hide'}
        </Button>
      )}
    </div>
  )
}

function NewSubfolder({ top, onSave }: { top: RecordFolder; onSave: SaveFolder }) {
  const [text, setText] = useState('')
  const name = text.trim()
  return (
    <form
      className="flex items-center gap-2"
      onSubmit={async event => {
        event.preventDefault()
        // The box is emptied only when `onSave` resolves to true, so a name that failed to save
        // can be sent again without retyping.
        if (name && (await onSave({ parent: top.key, label: name }, `Added ${top.label} › ${name}`)))
          setText('')
      }}
    >
      <FormInput
        aria-label={`New subfolder in ${top.label}`}
        placeholder="New subfolder"
        value={text}
        maxLength={LONGEST_FOLDER_NAME}
        onChange={setText}
        className="border-dashed"
      />
      <Button type="submit" variant="outline" className="w-16 px-0 max-sm:h-11" disabled={!name}>
        Add
      </Button>
    </form>
  )
}
