import { useEffect } from 'react'
import { toast } from 'sonner'
import { dataToBlob } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'

/** Picks the file of a document that somebody came with, as if they had chosen it here. */
export function useHandedOver(document: string | undefined, pick: (file: File) => void) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each document, whatever is picked after it
  useEffect(() => {
    if (!document) return
    rpc('documents.open', document).then(
      file => pick(new File([dataToBlob(file)], file.name, { type: file.mime })),
      failure => toast.error(errorMessage(failure)),
    )
  }, [document])
}
