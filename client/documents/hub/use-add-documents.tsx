/*
 * Uploads files in sequence and tells by toast what became of them. `pick` notes which request is
 * being answered and clicks the hidden input, so the caller has to render `picker`; its `onPick`
 * hands the files and that request to `addFiles`. Files sent without a request are collected in
 * `justAdded`, and `refresh` runs once after the whole batch.
 */
import { useRef, useState } from 'react'
import { toast } from 'sonner'
import { LARGEST_DOCUMENT } from '../../../model/documents/hub'
import { errorOrRetry } from '../../core/error-texts'
import { saveWithFile } from '../../core/files'
import { rpc } from '../../core/rpc'
import { FileInput } from '../../ui/form/file-input'
import { DOCUMENT_FILE_TYPES } from '../file-types'
import type { HubFilter } from './use-hub'

/** What became of a single file outlasts the count of those added, which comes last and covers it. */
const TO_BE_READ = { duration: 15_000 }

const MOST_SHOWN = 12

export interface AddedDocument {
  id: string
  name: string
}

/** Sends files one after the other, each read and sorted by the service; `pick` asks for them. */
export function useAddDocuments({ shelf, type, person }: HubFilter, refresh: () => void) {
  const [adding, setAdding] = useState('')
  const [justAdded, setJustAdded] = useState<AddedDocument[]>([])
  const input = useRef<HTMLInputElement>(null)
  /** the request that the files picked next answer */
  const answered = useRef('')

  // `from` carries the filter that is set in the hub, leaving out what is unset; both the first
  // try and "Add anyway" go through here.
  const send = (file: File, options: { askId?: string; force?: boolean }) =>
    saveWithFile(file, content =>
      rpc('documents.upload', { ...content, ...options, from: given({ shelf, type, person }) }),
    )

  async function addFiles(files: File[], askId?: string) {
    // An empty pick ends here, without a toast or a refresh.
    if (!files.length) return
    setAdding(files.length > 1 ? `Adding ${files.length} files…` : `Adding ${files[0]?.name}…`)
    const added: AddedDocument[] = []
    let doubled = 0
    for (const [place, file] of files.entries()) {
      // A file that is too large is skipped before it is sent, and the rest go on.
      if (file.size > LARGEST_DOCUMENT) {
        toast.error(`${file.name} is over 15 MB.`, TO_BE_READ)
        continue
      }
      setAdding(`Adding ${place + 1} of ${files.length}: ${file.name}`)
      try {
        const answer = await send(file, given({ askId }))
        // The service answers with either the document it already has or the id of the new one.
        if ('duplicate' in answer) {
          doubled++
          offerAnyway(file, answer.duplicate.title, askId)
        } else added.push({ id: answer.id, name: file.name })
      } catch (error) {
        // Caught for each file, so one failure doesn't stop those after it.
        toast.error(`${file.name}: ${errorOrRetry(error)}`, TO_BE_READ)
      }
    }
    setAdding('')
    // Of three files, one too large, one a duplicate and one sent, this says "1 added." beside the
    // two toasts of the others. When every file fails, neither line speaks.
    if (added.length) toast.success(askId ? 'Sent. Thank you.' : `${added.length} added.`)
    else if (doubled) toast('Nothing new was added.')
    if (!askId) noteAdded(added)
    refresh()
  }

  // Newest first, and an id that comes again moves to the front instead of showing twice. With 12
  // shown, 3 new ones push out the last 3.
  const noteAdded = (added: AddedDocument[]) =>
    setJustAdded(was =>
      [...added, ...was.filter(({ id }) => !added.some(one => one.id === id))].slice(0, MOST_SHOWN),
    )

  function offerAnyway(file: File, title: string, askId?: string) {
    // Runs whenever the toast is clicked, perhaps after another pick, so it uses the `askId` it
    // was given and not `answered`.
    const addAnyway = async () => {
      try {
        const answer = await send(file, given({ askId, force: true }))
        if (!askId && 'id' in answer) noteAdded([{ id: answer.id, name: file.name }])
        refresh()
      } catch (error) {
        toast.error(`${file.name}: ${errorOrRetry(error)}`, TO_BE_READ)
      }
    }
    toast(`${file.name} is already here as "${title}".`, {
      ...TO_BE_READ,
      action: { label: 'Add anyway', onClick: addAnyway },
    })
  }

  return {
    /** what is being sent; empty when nothing is */
    adding,
    addFiles,
    /** the latest of this visit, but for those that somebody was asked for */
    justAdded,
    forgetAdded: () => setJustAdded([]),
    pick: (askId = '') => {
      // Overwritten on every pick, so a cancelled one leaves no request behind for the next.
      answered.current = askId
      input.current?.click()
    },
    picker: (
      <FileInput
        ref={input}
        multiple
        hidden
        accept={DOCUMENT_FILE_TYPES}
        onPick={files => {
          // The id is passed by value before it is cleared, so the upload under way keeps it.
          void addFiles(files, answered.current)
          answered.current = ''
        }}
      />
    ),
  }
}

/** Without what isn't set. */
const given = <Values extends object>(values: Values) =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value)) as Partial<Values>
