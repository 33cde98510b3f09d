import { type BookPaper, byPaperKind } from '../../../model/secretarial/book'

/** A withdrawn paper makes way for the corrected one, which has its reference. */
export function papersOfEvent(docs: BookPaper[], event: string) {
  const papers = docs.filter(({ eventId }) => eventId === event)
  const standing = new Set(papers.filter(paper => !paper.void).map(({ ref }) => ref))
  return papers
    .filter(({ ref, void: isWithdrawn }) => !isWithdrawn || !ref || !standing.has(ref))
    .sort(byPaperKind)
}
