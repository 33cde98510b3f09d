/*
 * Puts the search, the filters and the file downloads above the candidates. It keeps no state of
 * its own: each value and its setter come from the shared list, so a change here reaches the
 * board, the table and the files alike. Filters that came in as drill values appear as chips,
 * which can be removed but not edited. The less common filters sit behind a button and show
 * themselves whenever one of them is in use.
 */
import { SlidersHorizontal, X } from 'lucide-react'
import { APPLICANT_SOURCES, APPLICATION_STATES } from '../../../model/hiring/application'
import { SCORE_BANDS } from '../../../model/hiring/scores'
import { downloadFileData, openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { FilterChip } from '../../ui/form/filter-chip'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { SearchField } from '../../ui/search-field'
import { TOOLBAR_BUTTON, ToolbarRow } from '../../ui/toolbar'
import { titleOf } from '../jobs/job-filters'
import { drillChips } from './drill'
import type { CandidateList } from './use-candidates'

/**
 * Turns a map of ids to labels into picker options, in the order of the map's keys.
 */
const labelled = (labels: Record<string, string>) =>
  Object.entries(labels).map(([id, label]) => ({ id, label }))

/**
 * The entries open and sent are groups that span several statuses; the ones spread in after them
 * are single statuses.
 */
const STATES = [
  { id: '', label: 'Any' },
  { id: 'open', label: 'To decide' },
  { id: 'sent', label: 'Sent' },
  ...labelled(APPLICATION_STATES),
]
/**
 * Built by hand rather than with labelled, because here each value is an object that holds the
 * label.
 */
const SOURCES = [
  { id: '', label: 'All' },
  ...Object.entries(APPLICANT_SOURCES).map(([id, { label }]) => ({ id, label })),
]
/**
 * Passes on just the two fields that the picker needs from a band.
 */
const BANDS = SCORE_BANDS.map(({ id, label }) => ({ id, label }))

export function CandidateFilters({ list }: { list: CandidateList }) {
  const { filter, sort, query, setQuery, job, setJob, jobs, status, setStatus, drill, removeDrill } = list
  // Pairs of a key and a text; the key is what removeDrill needs to take that one filter away.
  const chips = drillChips(drill)
  // Sends the same filter and order as the table does but no page, and fetches nothing until a
  // button is pressed. The CSV is downloaded, the PDF opened.
  const file = (format: 'csv' | 'pdf') =>
    rpc('hiring.apps.file', { ...filter, sort: sort.by, up: sort.up }, format)
  return (
    <div data-tour="hc-filters" className="grid gap-3">
      <SearchField
        label="Search candidates"
        placeholder="Name, phone or ID"
        value={query}
        onChange={setQuery}
      />
      <ToolbarRow
        end={
          <DownloadButtons
            onClick={async () => downloadFileData(await file('csv'))}
            pdf={async () => openFileData(await file('pdf'))}
          />
        }
      >
        <FilterPicker
          label="Job"
          value={job}
          options={[
            { id: '', label: 'All jobs' },
            ...jobs.map(one => ({ id: one.id, label: titleOf(one), n: one.applicants })),
          ]}
          onChange={setJob}
        />
        <FilterPicker label="Status" value={status} options={STATES} onChange={setStatus} />
        <MoreFilters list={list} />
      </ToolbarRow>
      {chips.length > 0 && (
        <div data-tour="hc-chips" className="flex flex-wrap gap-2">
          {chips.map(([key, text]) => (
            <FilterChip key={key} on onClick={() => removeDrill(key)}>
              <span className="sr-only">Remove filter: </span>
              {text}
              <X className="size-3.5" aria-hidden="true" />
            </FilterChip>
          ))}
        </div>
      )}
    </div>
  )
}

function MoreFilters({ list }: { list: CandidateList }) {
  const { source, setSource, score, setScore, started, setStarted, sent, setSent } = list
  // Each entry is truthy when its filter differs from its resting value, so the length is the
  // number in use. A chosen source with a score band, and both dates left on all, gives 2.
  const active = [source, score !== 'any', started.preset !== 'all', sent.preset !== 'all'].filter(
    Boolean,
  ).length
  // Filters in use keep the row open whatever the button says, so none of them narrows the list
  // unseen. With showsMore false and 2 active it is open; once both are cleared it closes.
  const isOpen = list.showsMore || active > 0
  return (
    <>
      <button
        type="button"
        aria-expanded={isOpen}
        className={TOOLBAR_BUTTON}
        onClick={() => list.setShowsMore(!list.showsMore)}
      >
        <SlidersHorizontal aria-hidden="true" />
        More filters
        {active > 0 && <span className="num font-medium">{active}</span>}
      </button>
      {isOpen && (
        <>
          <FilterPicker label="Source" value={source} options={SOURCES} onChange={setSource} />
          <FilterPicker label="Score" value={score} options={BANDS} onChange={setScore} />
          <DateRangePicker label="Started applying" value={started} onChange={setStarted} />
          <DateRangePicker label="Sent application" value={sent} onChange={setSent} />
        </>
      )}
    </>
  )
}
