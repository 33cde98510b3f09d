import { useApp } from '../../core/app-context'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useStep } from '../../ui/form/use-saving'

/** Opens a paper over the page, with the way to it in Documents. */
export function useOpenPaper() {
  const { go } = useApp()
  const { busy, step } = useStep()
  return {
    isOpening: Boolean(busy),
    openPaper: (id: string) =>
      void step('open', async () =>
        openFileData(await rpc('documents.open', id), {
          label: 'Open in Documents',
          onClick: () => go('documents.hub', { id }),
        }),
      ),
  }
}
