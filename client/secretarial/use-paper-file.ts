/*
 * Gets a filed paper by its id over rpc, then opens or downloads it; both run through one
 * `useStep` and share its busy state.
 */
import { downloadFileData, openFileData } from '../core/open-file'
import { rpc } from '../core/rpc'
import { useStep } from '../ui/form/use-saving'

/** Shows or saves the file of a filed paper. */
export function usePaperFile(id: string) {
  const { busy, step } = useStep()
  return {
    busy: Boolean(busy),
    open: () => step('open', async () => openFileData(await rpc('cosec.file', id))),
    download: () => step('download', async () => downloadFileData(await rpc('cosec.file', id))),
  }
}
