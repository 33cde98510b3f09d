/*
 * Lets somebody check the title and folder of a picked file and then uploads it into a person's
 * record. The folder starts from the one that is open, and the server's suggestion from the file
 * name fills it if it is still empty. Saving sends the file with both values; the answer is either
 * a place, which goes to onDone, or a duplicate, which keeps the dialog open and offers to add the
 * file anyway.
 */
import { FileText } from 'lucide-react'
import { useEffect, useState } from 'react'
import { LONGEST_TITLE } from '../../../model/documents/document'
import { folderIndex, type PersonRecords, type RecordFolder } from '../../../model/documents/records'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { fileSizeText } from '../../core/sizes'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { LinkButton } from '../../ui/form/link-button'
import { useFileSaving } from '../../ui/form/use-file-saving'
import { useSaving } from '../../ui/form/use-saving'
import { FolderPicker } from './folder-picker'
import { useRecords } from './use-records'

interface AddRecordFileDialogProps {
  file: File
  open: boolean
  onClose(): void
  /**
   * Receives the labels of the way to the new place, and the folder the server answered with.
   */
  onDone(path: string[], folder: string): void
}

/** Puts a file into the record by hand, where the service suggests or where somebody chooses. */
export function AddRecordFileDialog({ file, open, onClose, onDone }: AddRecordFileDialogProps) {
  const { records, folder: shown } = useRecords()
  const { person, folders } = records
  const { name, size } = file
  // Drops a last extension of one to five letters or digits: "Passport.PDF" becomes "Passport".
  // The cut keeps a long file name within the limit that the input sets for typing. Title and
  // folder are worked out on mount, so another file needs a newly mounted dialog.
  const [title, setTitle] = useState(name.replace(/\.[a-z0-9]{1,5}$/i, '').slice(0, LONGEST_TITLE))
  const [folder, setFolder] = useState(() => startingFolder(records, shown))
  // The answer may come after somebody has chosen. The updater sees the folder as it is at that
  // moment and takes the suggestion only if that is empty.
  const suggestion = useSuggestion(name, suggested => setFolder(chosen => chosen || suggested))
  // Title of the document already holding this file; empty until the server reports one.
  const [duplicate, setDuplicate] = useState('')
  const saving = useSaving()
  const { sent, saveFile } = useFileSaving()

  // The first attempt goes with force false, so the server can answer with a duplicate. "Add
  // anyway" repeats the same upload with force true, using the title and folder as they are by
  // then.
  const add = (force: boolean) =>
    saving.save(
      () =>
        saveFile(file, content =>
          rpc('records.upload', { personId: person.id, folder, ...content, title, force }),
        ),
      answer => {
        // A duplicate is a successful answer, not an error, so it is told apart by its property.
        // Neither onDone nor onClose is called here, which leaves the form as it was filled in.
        if ('duplicate' in answer) setDuplicate(answer.duplicate.title)
        else onDone(answer.path, answer.folder)
      },
    )

  // Undefined while no folder is chosen; the button then reads "Add to record" and is disabled.
  const label = folderIndex(folders).get(folder)?.label
  return (
    <FormModal
      wide
      open={open}
      onClose={onClose}
      title={person.self ? 'Add to your record' : `Add to ${firstName(person.name)}'s record`}
      desc="Filed at once, kept to owners, People admins and the person, never read by an AI."
    >
      <DialogForm
        {...saving}
        label={`Add to ${label ?? 'record'}`}
        busyLabel="Adding…"
        disabled={!folder || !title.trim()}
        onSave={() => add(false)}
        onClose={onClose}
      >
        <p className="flex items-center gap-3 rounded-md bg-surface px-3 py-2.5 text-sm">
          <FileText className="size-4 shrink-0 text-muted" aria-hidden="true" />
          <span className="min-w-0 grow truncate">{name}</span>
          <span className="num shrink-0 text-compact text-muted">
            {sent && `${sent} of `}
            {fileSizeText(size)}
          </span>
        </p>
        <Field label="Title">
          <FormInput value={title} onChange={setTitle} maxLength={LONGEST_TITLE} />
        </Field>
        <div className="grid gap-1.5">
          <p className="flex flex-wrap items-baseline gap-x-2 text-compact">
            <span className="font-medium">Folder</span>
            {suggestion && (
              <SuggestionNote
                folders={folders}
                suggested={suggestion}
                chosen={folder}
                onChoose={() => setFolder(suggestion)}
              />
            )}
          </p>
          <FolderPicker records={records} value={folder} onChange={setFolder} className="max-h-[38dvh]" />
        </div>
        {duplicate && (
          <p role="status" className="text-sm">
            This file is already in the record as "{duplicate}".{' '}
            <LinkButton disabled={saving.busy} onClick={() => add(true)}>
              Add anyway
            </LinkButton>
          </p>
        )}
      </DialogForm>
    </FormModal>
  )
}

/** The open folder, unless its subfolders are where papers go. */
function startingFolder({ folders }: PersonRecords, shown?: RecordFolder) {
  // Empty means that nothing is chosen yet: no folder is open, the open one is hidden from the
  // picker, or it has subfolders and somebody has to pick among them.
  if (!shown || shown.hidden || folderIndex(folders).subs(shown.key).length) return ''
  return shown.key
}

/** Tells what the service makes of a file's name, and answers the folder it is sure of. */
function useSuggestion(name: string, onSuggested: (folder: string) => void) {
  // Stays empty for an unsure answer, so no note appears.
  const [certain, setCertain] = useState('')
  // biome-ignore lint/correctness/useExhaustiveDependencies: asked once for each file
  useEffect(() => {
    rpc('records.suggest', name).then(
      ({ folder, sure }) => {
        // An unsure suggestion is passed on too and can preselect a folder; only a sure one is
        // kept for the note.
        onSuggested(folder)
        setCertain(sure ? folder : '')
      },
      () => {
        // somebody chooses without it
      },
    )
  }, [name])
  return certain
}

interface SuggestionNoteProps {
  folders: RecordFolder[]
  suggested: string
  chosen: string
  onChoose(): void
}

function SuggestionNote({ folders, suggested, chosen, onChoose }: SuggestionNoteProps) {
  // Also shown when somebody picked the suggested folder by hand, as only the keys are compared.
  if (suggested === chosen) return <span className="text-muted">Suggested from the file name</span>
  const { get } = folderIndex(folders)
  // The link names the folder with its parent, such as "Pay › Payslips". For a top folder the
  // missing parent is filtered out, leaving "Pay" without a separator.
  const folder = get(suggested)
  return (
    <span className="text-muted">
      The name suggests{' '}
      <LinkButton onClick={onChoose}>
        {[get(folder?.parent)?.label, folder?.label].filter(Boolean).join(' › ')}
      </LinkButton>
    </span>
  )
}
