/*
 * Fetches a file by its id and hands the data to the opener or the downloader, with one toast that
 * follows the wait.
 */
import { toast } from 'sonner'
import type { ComplianceFile } from '../../../model/compliance/boot'
import type { FileData } from '../../../model/kernel/files'
import { errorOr } from '../../core/error-texts'
import { downloadFileData, openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'

export const openProof = ({ id, doc, name }: ComplianceFile) =>
  fetchProof(id, `Opening ${doc || name}…`, openFileData)

export const downloadProof = ({ id }: ComplianceFile) =>
  fetchProof(id, 'Preparing the download…', downloadFileData)

async function fetchProof(id: string, waiting: string, use: (file: FileData) => void) {
  const note = toast.loading(waiting)
  try {
    // The data is used inside the try, so an error thrown while opening is told just like a failed
    // call.
    use(await rpc('legacy:apiKxFile', id))
    toast.dismiss(note)
  } catch (error) {
    // The same id turns the loading toast into the error, so no endless wait stays on screen.
    toast.error(`Could not open it: ${errorOr(error, 'Something went wrong.')}`, { id: note })
  }
}
