import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import { useApp } from '../../core/app-context'
import { errorOr } from '../../core/error-texts'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'

/** Shows stored documents over the page; from there people go on to them in Documents. */
export function useDocumentViewer() {
  const { allows, go } = useApp()
  const [busy, setBusy] = useState('')
  // one that is still on its way doesn't open over whatever came after this screen
  const isHere = useRef(false)
  useEffect(() => {
    isHere.current = true
    return () => {
      isHere.current = false
    }
  }, [])

  const open = async (id: string) => {
    const goOn = { label: 'Open in Documents', onClick: () => go('documents.hub', { id }) }
    setBusy(id)
    try {
      const file = await rpc('documents.open', id)
      if (isHere.current) openFileData(file, allows('documents.hub') ? goOn : undefined)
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
