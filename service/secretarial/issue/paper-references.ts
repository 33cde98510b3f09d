import type { PaperSpec } from '../../../model/secretarial/event-paper'
import type { ReadCall } from '../../kernel/call'
import { Papers } from '../papers/papers'
import { nextReferences, type ReferenceCode } from '../papers/references'

type Named = Pick<PaperSpec, 'kind' | 'title'>

/** A corrected paper keeps the reference of the withdrawn one that it replaces; all others get the next. */
export function paperReferences(call: ReadCall, event = '', code: ReferenceCode, papers: Named[]) {
  const withdrawn = call
    .records(Papers)
    .find({ eventId: event })
    .filter(paper => event && paper.void && paper.ref)
  let free = [...new Map(withdrawn.map(paper => [paper.ref, paper])).values()]
  const take = (fits: (paper: Named) => boolean) => {
    const found = free.find(fits)
    free = free.filter(paper => paper !== found)
    return found?.ref
  }
  const same = papers.map(({ kind, title }) => take(one => one.kind === kind && one.title === title))
  // one whose title was corrected as well
  const kept = papers.map(({ kind }, place) => same[place] ?? take(one => one.kind === kind))
  const next = nextReferences(
    call,
    kept.flatMap(ref => (ref ? [] : code)),
  )
  return kept.map(ref => ({ ref: ref ?? next.shift()?.ref ?? '', keepsRef: Boolean(ref) }))
}
