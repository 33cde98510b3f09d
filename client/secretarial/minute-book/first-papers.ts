import type { BookPaper, PaperKind } from '../../../model/secretarial/book'

const MOST_SHOWN = 3
const MAIN: PaperKind[] = ['notice', 'circular', 'minutes']

/** What people look for first among many papers of a meeting. */
export function firstPapers(papers: BookPaper[]) {
  if (papers.length <= MOST_SHOWN) return papers
  const main = papers.filter(({ kind }) => MAIN.includes(kind))
  return main.length ? main : papers.slice(0, 2)
}
