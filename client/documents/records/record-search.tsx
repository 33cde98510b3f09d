/*
 * Offers a search box for a record and the list of files that match. The page owns the query and
 * passes it to both parts, and matching happens in the browser over the items already loaded.
 */
import type { PersonRecords, RecordFile } from '../../../model/documents/records'
import { firstName } from '../../../model/names'
import { normText } from '../../../model/words'
import { SearchField } from '../../ui/search-field'
import { EmptyState } from '../../ui/states'
import { RecordFileList } from './record-file-list'
import { useRecords } from './use-records'

interface RecordSearchProps {
  records: PersonRecords | undefined
  value: string
  onChange(value: string): void
}

export const RecordSearch = ({ records, ...search }: RecordSearchProps) => (
  <SearchField {...search} label="Search this record" placeholder={placeholderFor(records)} />
)

function placeholderFor(records?: PersonRecords) {
  if (!records) return 'Search'
  return records.person.self ? 'Search your record' : `Search ${firstName(records.person.name)}'s record`
}

/** Looks through the whole record, whichever folder is open. */
export function SearchResults({ query }: { query: string }) {
  const { records } = useRecords()
  const found = records.items.filter(file => textOf(file).includes(normText(query)))
  if (!found.length)
    return (
      <EmptyState
        compact
        title="Nothing matches"
        body="Try other words: a title, a kind of paper, or a folder."
      />
    )
  return (
    <>
      <p role="status" className="mb-3 text-muted text-sm">
        {found.length} found in the whole record
      </p>
      <RecordFileList files={found} paths />
    </>
  )
}

/**
 * Joined with spaces, the fields form one text in which the query must appear in one piece. '
 * OTHER ' finds a paper in the folder Other through its path, and `safety certificate` can match
 * across a title and its kind.
 */
const textOf = ({ title, kindLabel, file, path, moduleLabel }: RecordFile) =>
  [title, kindLabel, file?.name ?? '', ...path, moduleLabel].join(' ').toLowerCase()
