import { Search, X } from 'lucide-react'
import type { PersonRecords, RecordFile } from '../../../model/documents/records'
import { firstName } from '../../../model/names'
import { normText } from '../../../model/words'
import { Input } from '../../ui/input'
import { EmptyState } from '../../ui/states'
import { RecordFileList } from './record-file-list'
import { useRecords } from './use-records'

interface RecordSearchProps {
  records: PersonRecords | undefined
  value: string
  onChange(value: string): void
}

export function RecordSearch({ records, value, onChange }: RecordSearchProps) {
  return (
    <div className="relative max-w-md">
      <Search
        aria-hidden="true"
        className="pointer-events-none absolute top-1/2 left-3 size-4 -translate-y-1/2 text-faint"
      />
      <Input
        aria-label="Search this record"
        placeholder={placeholderFor(records)}
        enterKeyHint="search"
        className="px-9 max-sm:h-11"
        value={value}
        onChange={event => onChange(event.target.value)}
      />
      {value && (
        <button
          type="button"
          aria-label="Clear the search"
          onClick={() => onChange('')}
          className="hit absolute top-1/2 right-1 grid size-7 -translate-y-1/2 place-items-center rounded-sm text-muted transition-colors hover:bg-hover hover:text-foreground"
        >
          <X className="size-4" />
        </button>
      )}
    </div>
  )
}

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

const textOf = ({ title, kindLabel, file, path, moduleLabel }: RecordFile) =>
  [title, kindLabel, file?.name ?? '', ...path, moduleLabel].join(' ').toLowerCase()
