import type { PreviewRequest, ServedWhoChanges } from '../../../model/time/patterns-board'
import { rpc } from '../../core/rpc'
import { usePreview } from '../../ui/form/use-preview'

/** Who would move. */
export function useWhoChanges(request?: PreviewRequest) {
  const wanted = request?.keys.length && request.from ? request : undefined
  const { preview, error, isCurrent } = usePreview(wanted, asked => rpc('time.patterns.preview', asked), 280)
  if (!wanted) return { busy: false }
  return { preview, error: isCurrent ? error : undefined, busy: !isCurrent }
}

/** What the save button says: the first part of the service's sentence. */
export const actionOf = (preview?: ServedWhoChanges) =>
  preview?.changes.length ? preview.sentence.split(';')[0] : undefined
