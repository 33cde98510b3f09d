import { useState } from 'react'
import { toast } from 'sonner'
import { useApp } from '../../core/app-context'
import { errorOr } from '../../core/error-texts'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'

/** Shows stored documents over the page; from there people go on to them in Documents. */
export function useDocumentViewer() {
  const { allows, go } = useApp()
  const [busy, setBusy] = useState('')

  const open = async (id: string) => {
    const goOn = { label: 'Open in Documents', onClick: () => go('documents.hub', { id }) }
    setBusy(id)
    try {
      openFileData(await rpc('documents.open', id), allows('documents.hub') ? goOn : undefined)
    } catch (error) {
      toast.error(errorOr(error, "That document didn't open."))
    }
    setBusy(now => (now === id ? '' : now))
  }

  return {
    open,
    /** the document that is on its way */
    busy,
  }
}
