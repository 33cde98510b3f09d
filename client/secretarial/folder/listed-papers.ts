import { groupBy } from '../../../model/group-by'
import { type BookPaper, byPaperKind } from '../../../model/secretarial/book'
import { FOLDER_SECTIONS, folderSection, folderYear } from '../../../model/secretarial/folder'
import { normText } from '../../../model/words'

/** Newest first. */
export const yearsOf = (papers: BookPaper[]) =>
  [...new Set(papers.map(({ folder }) => folderYear(folder)))].sort().reverse()

/** Those of a year, or of all years that the typed words are in. */
export function listedPapers(papers: BookPaper[], year: string, search: string) {
  const wanted = normText(search)
  if (!wanted) return papers.filter(({ folder }) => folderYear(folder) === year)
  return papers.filter(({ title, ref, folder }) => normText(`${title} ${ref} ${folder}`).includes(wanted))
}

/** The sections in the folder's order, each with its newest paper first. */
export const bySection = (papers: BookPaper[]) =>
  [...groupBy(papers, ({ folder }) => folderSection(folder))]
    .sort(([one], [other]) => placeOf(one) - placeOf(other))
    .map(([section, own]) => ({ section, papers: own.sort(newestFirst) }))

const placeOf = (section: string) => (FOLDER_SECTIONS as readonly string[]).indexOf(section)

const newestFirst = (one: BookPaper, other: BookPaper) =>
  other.date.localeCompare(one.date) || other.at.localeCompare(one.at) || byPaperKind(one, other)
