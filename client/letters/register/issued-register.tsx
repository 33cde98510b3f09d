/*
 * Shows what the company has issued, grouped by month, with search, filters, downloads and a
 * detail dialog. The query, filters, counts and paged list all live in the register passed in, so
 * this code only draws them and calls its setters; the one thing kept here is which entry is open.
 * Clicking a row opens a dialog for a letter or for a sent file, and a change made there reloads
 * the register.
 */
import { useState } from 'react'
import { dayOfMoment, monthYear } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { RegisterEntry } from '../../../model/letters/sending'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { exportPdf } from '../../ui/export/export-pdf'
import { LinkButton } from '../../ui/form/link-button'
import { Card, Section } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { SearchField } from '../../ui/search-field'
import { EmptyState } from '../../ui/states'
import { ToolbarRow } from '../../ui/toolbar'
import type { LetterPreset } from '../composer/letter-preset'
import { LetterDetailDialog } from './letter-detail-dialog'
import { RegisterRow } from './register-row'
import { SendDetailDialog } from './send-detail-dialog'
import type { Register } from './use-register'

/**
 * Ids of the ready-made ranges offered by the date picker, in this order.
 */
const ISSUED = ['all', 'week', '30d', 'month', 'lastmonth', 'quarter', 'fy']

interface IssuedRegisterProps {
  register: Register
  /**
   * Called from the letter dialog only; a sent file has no such action.
   */
  onIssueAgain(preset: LetterPreset): void
}

export function IssuedRegister({ register, onIssueAgain }: IssuedRegisterProps) {
  const { go } = useApp()
  const { list, counts, error, query, setQuery, reload } = register
  const { items, next, more } = list
  const [opened, setOpened] = useState<RegisterEntry>()
  // Waits for the counts and for either rows or an error. If the counts are there and only the
  // list failed, the search and filters stay on screen and the error is drawn beneath them.
  if (!counts || !(items || error))
    return <NotLoaded rows={6} label="Loading what was issued" error={error} retry={reload} />
  // Judged by the counts, not by the rows, so this tells a register with nothing in it from a
  // search that found nothing, which has its own text further down.
  if (!counts.letters && !counts.files)
    return (
      <EmptyState
        title="Nothing issued yet"
        body="Letters and files you issue appear here, each with its own reference number."
      />
    )
  // The first seven characters of the day are its year and month, so "2025-03-14" falls under
  // "2025-03". Only the loaded rows are grouped, so the last month shown may gain entries when
  // more are fetched.
  const months = groupBy(items ?? [], ({ at }) => dayOfMoment(at).slice(0, 7))
  return (
    <>
      <SearchField
        label="Search the register"
        placeholder="Name, reference or title"
        value={query}
        onChange={setQuery}
        className="mb-3"
      />
      <RegisterFilters register={register} />
      <div className="mt-6">
        {[...months].map(([month, entries]) => (
          <Section key={month} title={monthYear(month)}>
            <Card>
              {entries.map(entry => (
                <RegisterRow key={entry.id} entry={entry} onOpen={() => setOpened(entry)} />
              ))}
            </Card>
          </Section>
        ))}
      </div>
      {!items && <NotLoaded error={error} retry={reload} />}
      {items?.length === 0 && (
        <EmptyState title="Nothing matches" body="Try another name or reference, or clear the filters." />
      )}
      <MoreRows next={next} more={more} />
      <p className="mt-6 text-sm">
        <LinkButton quiet onClick={() => go('documents.hub', { view: 'withdrawn' })}>
          See withdrawn in Documents
        </LinkButton>
      </p>
      <DialogFor value={opened}>
        {(entry, open) => {
          const dialog = { entry, open, onClose: () => setOpened(undefined), onChanged: () => void reload() }
          // A personId marks a letter to one person; an entry without it is a file or policy that
          // was sent out. Both dialogs take the same base props.
          return entry.personId ? (
            <LetterDetailDialog {...dialog} onIssueAgain={onIssueAgain} />
          ) : (
            <SendDetailDialog {...dialog} />
          )
        }}
      </DialogFor>
    </>
  )
}

/**
 * Draws the controls from the register's own state. The download buttons appear only when the list
 * has rows, and each fetches the table at the moment of the click, so it doesn't depend on how
 * many rows are on screen.
 */
function RegisterFilters({ register }: { register: Register }) {
  const {
    show,
    setShow,
    letter,
    setLetter,
    issued,
    setIssued,
    isFiltered,
    clear,
    counts,
    list,
    table,
    span,
  } = register
  // The defaults keep the sums below valid if the counts are missing.
  const { letters = 0, files = 0, kinds = [] } = counts ?? {}
  // The empty id stands for no restriction and is kept even at zero, while the other choices are
  // dropped when they have nothing. With 12 letters and 0 files, the picker offers "In force" 12
  // and "Letters" 12.
  const options = [
    { id: '', label: 'In force', n: letters + files },
    { id: 'letters', label: 'Letters', n: letters },
    { id: 'files', label: 'Files and policies', n: files },
  ]
  // The letter picker is hidden when only files are shown. It needs more than one kind to be worth
  // offering, but a letter already chosen keeps it visible so that the choice can be undone.
  return (
    <ToolbarRow
      end={
        list.items?.length ? (
          <DownloadButtons
            label="Download the register"
            onClick={async () => downloadCsv('issued-register', await table())}
            pdf={async () => exportPdf('docs.register', await table(), span)}
          />
        ) : undefined
      }
    >
      <FilterPicker
        label="Show"
        value={show}
        options={options.filter(({ id, n }) => !id || n)}
        onChange={id => setShow(id as typeof show)}
      />
      {show !== 'files' && (kinds.length > 1 || letter) && (
        <FilterPicker
          label="Letter"
          value={letter}
          options={[
            { id: '', label: 'Any letter', n: letters },
            ...kinds.map(({ name, count }) => ({ id: name, label: name, n: count })),
          ]}
          onChange={setLetter}
        />
      )}
      <DateRangePicker label="Issued" value={issued} onChange={setIssued} presets={ISSUED} />
      {isFiltered && (
        <Button variant="ghost" size="sm" onClick={clear}>
          Clear
        </Button>
      )}
    </ToolbarRow>
  )
}
