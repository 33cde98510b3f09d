/*
 * Holds the state of one statement import, from the picked file to what the upload returned. pick
 * sends the file for a preview and, for a table without a saved layout, fills layout from the
 * server's guess so that it can be edited. upload then sends the same file with the place and the
 * way it should be read, and again clears the file, preview and outcome for a new start.
 */
import { useRef, useState } from 'react'
import { toast } from 'sonner'
import type { StatementLayout } from '../../../model/money/bank-layout'
import type { ImportOutcome, ImportPreview, StatementUpload } from '../../../model/money/bank-statement'
import type { MoneyPlace } from '../../../model/money/place'
import { saveWithFile } from '../../core/files'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'

/** A picked statement: how it reads, how somebody wants it read, and what came of importing it. */
export function useStatementFile(place: MoneyPlace | undefined) {
  const [file, setFile] = useState<File>()
  const [preview, setPreview] = useState<ImportPreview>()
  const [layout, setLayout] = useState<StatementLayout>()
  const [outcome, setOutcome] = useState<ImportOutcome>()
  const [busy, setBusy] = useState(false)
  // A ref and not state: a pick that is still waiting reads the current value here, where its own
  // closure would keep the old one.
  const newest = useRef<File>(undefined)

  async function pick(picked: File) {
    newest.current = picked
    setFile(picked)
    setPreview(undefined)
    setLayout(undefined)
    try {
      const answer = await saveWithFile(picked, sent => rpc('acc.import.preview', sent))
      // When a second file is picked while the first is still being read, the late answer to the
      // first must not replace the second one's preview. The catch block checks the same for
      // errors.
      if (newest.current !== picked) return
      setPreview(answer)
      if (answer.kind === 'table' && !answer.saved)
        setLayout({ ...answer.guess, name: place ? `${place.name} export` : 'Bank export' })
    } catch (failure) {
      if (newest.current !== picked) return
      toast.error(errorMessage(failure))
      setFile(undefined)
    }
  }

  async function upload(catch_up: boolean) {
    if (!file || !place || !preview) return
    // A layout in state wins over the saved one, whose id is sent only while layout is unset. A
    // PDF goes without either.
    const profile: StatementUpload['profile'] =
      preview.kind === 'pdf' ? {} : layout ? { spec: layout } : { id: preview.saved?.id }
    const ai = preview.kind === 'pdf' && !preview.pdf.read
    setBusy(true)
    try {
      setOutcome(
        await saveWithFile(file, sent =>
          rpc('acc.import.upload', { place_id: place.id, profile, ai, catch_up }, sent),
        ),
      )
    } catch (failure) {
      toast.error(errorMessage(failure))
    } finally {
      setBusy(false)
    }
  }

  function again() {
    newest.current = undefined
    setFile(undefined)
    setPreview(undefined)
    setOutcome(undefined)
  }
  return { file, preview, layout, setLayout, outcome, busy, pick, upload, again }
}
