/*
 * Shows a contract draft as laid-out pages in a full-screen dialog and offers the same draft as a
 * PDF. Both come from the `hiring.contract.preview` call: once on opening, for the body and the
 * list of values still missing, and again with a trailing `true` when the button is pressed, for
 * the file itself. The draft in the props is what gets sent, so the preview needs nothing to be
 * saved by this code first.
 */
import { Download } from 'lucide-react'
import type { ContractDraft, ContractLibraryData } from '../../../model/hiring/contracts'
import { downloadFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { FullScreenDialog } from '../../ui/full-screen-dialog'
import { Loading } from '../../ui/loading'
import { Spinner } from '../../ui/spinner'
import { ErrorState } from '../../ui/states'
import { ContractPages } from './contract-pages'

interface ContractPreviewDialogProps {
  draft: ContractDraft
  library: ContractLibraryData
  onClose(): void
}

/** A contract as it prints, before anybody gets it. */
export function ContractPreviewDialog({ draft, library, onClose }: ContractPreviewDialogProps) {
  const { name, kind, doc, layout, signers } = draft
  // Only these five fields travel to the server; the rest of the draft, such as its `id`, stays
  // behind.
  const contract = { name, kind, doc, layout, signers }
  // `busy` disables the PDF button while the step runs, so a second click can't request the file
  // again.
  const { busy, step } = useStep()
  // it stands over the editor, so that nothing changes while it is open
  const { data, error, reload } = useLoaded(() => rpc('hiring.contract.preview', contract, ''), [], {
    live: false,
  })
  const download = () =>
    step('pdf', async () => {
      const { b64 = '' } = await rpc('hiring.contract.preview', contract, '', true)
      downloadFileData({ name: `${name} (preview).pdf`, mime: 'application/pdf', b64 })
    })
  // Data is tested before the error, so pages that have loaded stay up even if an error is set as
  // well; the retry shows only when there is nothing else to show.
  return (
    <FullScreenDialog
      open
      onClose={onClose}
      title="Preview on the letterhead"
      head={
        <Button variant="outline" className="ml-auto" disabled={Boolean(busy)} onClick={download}>
          {busy ? <Spinner /> : <Download />}
          PDF
        </Button>
      }
    >
      <div className="mx-auto grid max-w-[820px] gap-4 p-4">
        {data ? (
          <>
            {data.missing.length > 0 && (
              <p className="text-compact text-muted">Fills in for each person: {data.missing.join(', ')}.</p>
            )}
            <ContractPages contract={draft} body={data.body} library={library} />
          </>
        ) : error ? (
          <ErrorState error={error} retry={reload} />
        ) : (
          <Loading label="Preparing the pages" />
        )}
      </div>
    </FullScreenDialog>
  )
}
