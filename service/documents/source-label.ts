import { AREA_LABELS } from '../../model/access'
import type { DocumentSource } from '../../model/documents/document'

/** What filed a paper, as people read it among documents: all that `docs` files are letters. */
export const sourceLabel = (source: DocumentSource) => {
  if (source === 'hub') return AREA_LABELS.docs
  return source === 'docs' ? 'Letters' : AREA_LABELS[source]
}
