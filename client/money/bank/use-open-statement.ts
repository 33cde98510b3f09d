import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useStep } from '../../ui/form/use-saving'

/** Opens the stored file of a statement over the page. */
export function useOpenStatement() {
  const { busy, step } = useStep()
  return {
    busy: Boolean(busy),
    openStatement: (document: string) =>
      void step('open', async () => openFileData(await rpc('documents.open', document))),
  }
}
