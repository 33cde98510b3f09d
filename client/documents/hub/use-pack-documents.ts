/*
 * Asks the server for one ZIP of the given ids and hands it to the browser as a download, with a
 * progress text and a busy flag meanwhile.
 */
import { toast } from 'sonner'
import { plural } from '../../../model/words'
import { downloadFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useStep } from '../../ui/form/use-saving'

/** Saves several documents as one ZIP. */
export function usePackDocuments() {
  const { busy, step } = useStep()
  const pack = (ids: string[]) =>
    step(`Preparing ${plural(ids.length, 'document')}…`, async () => {
      // The count is split off for the toast; the rest is what the download takes.
      const { count, ...zip } = await rpc('documents.pack', ids, '')
      downloadFileData(zip)
      toast.success(`${plural(count, 'document')} in one ZIP.`)
    })
  return { packing: busy, pack }
}
