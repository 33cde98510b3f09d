/*
 * Shows the papers of the company folder as one card per section, either for a chosen year or for
 * a search across years. The year and the search words are kept state, and what is listed is
 * worked out from them and `papers` on each render. Rows start a change through `begin`, whose
 * dialogs are drawn once beside the list, not in each row. A finished change or an added paper
 * ends in `onChanged`, so the owner has to pass new `papers` for it to show.
 */
import { Upload } from 'lucide-react'
import { useState } from 'react'
import type { BookPaper } from '../../../model/secretarial/book'
import { folderYear } from '../../../model/secretarial/folder'
import { Button } from '../../ui/button'
import { FilterChip } from '../../ui/form/filter-chip'
import { HScroll } from '../../ui/hscroll'
import { Card, Section } from '../../ui/layout'
import { SearchField } from '../../ui/search-field'
import { EmptyState } from '../../ui/states'
import { useKeptState } from '../../ui/use-kept-state'
import { VirtualList } from '../../ui/virtual-list'
import { AddPaperDialog } from './add-paper-dialog'
import { bySection, listedPapers, yearsOf } from './listed-papers'
import { PaperRow } from './paper-row'
import { usePaperSteps } from './use-paper-steps'

/**
 * The papers come in any order, since they are sorted here. Without `mayChange` the add button is
 * left out and the rows offer no changes.
 */
interface CompanyFolderProps {
  papers: BookPaper[]
  mayChange: boolean
  onChanged(): void
}

/** Every paper that was issued or added, by year and section. */
export function CompanyFolder({ papers, mayChange, onChanged }: CompanyFolderProps) {
  // Empty until somebody picks a year. No paper has that year, so the newest one is shown below;
  // the kept value itself isn't corrected when its year disappears.
  const [wantedYear, setYear] = useKeptState('secretarial.folder.year', '')
  const [search, setSearch] = useKeptState('secretarial.folder.search', '')
  const [isAdding, setAdding] = useState(false)
  const { begin, dialogs } = usePaperSteps(onChanged)
  const years = yearsOf(papers)
  // the last paper of a year can move to another
  const year = years.includes(wantedYear) ? wantedYear : (years[0] ?? '')
  // Spaces alone are no search: the year's chip stays lit and the headings go without a year.
  const isSearch = Boolean(search.trim())
  // While there are search words the year is ignored, so a search typed under 2026 also finds
  // papers of 2025.
  const sections = bySection(listedPapers(papers, year, search))
  return (
    <>
      <div className="mb-6 flex flex-wrap items-center gap-3">
        <HScroll className="flex min-w-0 items-center gap-2 py-1">
          <span className="shrink-0 text-muted text-sm max-sm:hidden">Company secretarial /</span>
          {years.map(one => (
            <FilterChip
              key={one}
              on={one === year && !isSearch}
              onClick={() => {
                setYear(one)
                // Without this the old words would go on overruling the year just pressed, and its
                // chip wouldn't light up.
                setSearch('')
              }}
            >
              {one}
            </FilterChip>
          ))}
        </HScroll>
        <div className="ml-auto flex grow items-center gap-2 sm:grow-0">
          <SearchField label="Find a document" value={search} onChange={setSearch} className="grow sm:w-64" />
          {mayChange && (
            <Button variant="outline" onClick={() => setAdding(true)}>
              <Upload />
              Add a paper
            </Button>
          )}
        </div>
      </div>
      {!papers.length && (
        <EmptyState
          title="The folder is empty"
          body="Every minute, certificate, register and letter issued from Company secretarial is filed here by itself."
        />
      )}
      {papers.length > 0 && !sections.length && <EmptyState compact title="Nothing found" />}
      {sections.map(({ section, papers: own }) => (
        <Section
          key={section}
          title={headingOf(section, isSearch ? own[0] : undefined)}
          aside={<span className="num">{own.length}</span>}
        >
          <Card>
            <VirtualList
              divided
              animate={false}
              items={own}
              keyOf={({ id }) => id}
              render={paper => <PaperRow paper={paper} mayChange={mayChange} begin={begin} />}
            />
          </Card>
        </Section>
      ))}
      <AddPaperDialog open={isAdding} onClose={() => setAdding(false)} onDone={onChanged} />
      {dialogs}
    </>
  )
}

/** What is found may be from any year. */
function headingOf(section: string, found?: BookPaper) {
  // For display only, and only the first slash is spaced: `Letters/Banking` reads `Letters /
  // Banking`. The stored name stays the key of the section.
  const name = section.replace('/', ' / ')
  return found ? `${folderYear(found.folder)} / ${name}` : name
}
