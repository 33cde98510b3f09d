/*
 * Shows a lead's history as a card: a summary, a strip to undo a recent call, the note from the
 * sheet, a form for new notes and the timeline itself. Entries come newest first from useHistory,
 * which also owns adding, removing and reloading. The list is cut to its first few until the
 * reader asks for all, and then given day headings. Picking an entry to fix puts it in local
 * state, which opens the dialog; a saved fix reloads the history.
 */
import { History } from 'lucide-react'
import { useState } from 'react'
import { parseBdDateTime } from '../../../../model/dates'
import type { Lead } from '../../../../model/leads/lead'
import { plural } from '../../../../model/words'
import { whenTextInline } from '../../../core/bd-clock'
import { DialogFor } from '../../../ui/dialog-for'
import { LinkButton } from '../../../ui/form/link-button'
import { Skeleton } from '../../../ui/skeletons'
import { ProfileCard } from '../profile-card'
import { EntryFixDialog } from './entry-fix-dialog'
import { EntryLine } from './entry-line'
import { headDays } from './head-days'
import { NewNote } from './new-note'
import { SavedCallStrip } from './saved-call-strip'
import type { TimelineEntry } from './timeline'
import { useHistory } from './use-history'

/**
 * With six entries or fewer there is no button; with seven, six are drawn under “Show all 7”.
 */
const FIRST = 6

/** Every attempt to reach a lead and what came of it, with everybody's notes. */
export function AttemptHistory({ lead }: { lead: Lead }) {
  // While loading or after an error, entries can still hold the “Came in” line, which is built
  // from the lead itself. That is why the summary waits for both to clear: it would otherwise
  // claim that nobody had worked the lead.
  const { entries, isLoading, error, reload, addNote, removeNote } = useHistory(lead)
  const [showsAll, setShowsAll] = useState(false)
  // The entry whose dialog is open; undefined means none is.
  const [fixing, setFixing] = useState<TimelineEntry>()
  // Day headings and the end of the connecting line are worked out from this cut list, so the last
  // visible entry ends the line even when older ones are held back.
  const shown = showsAll ? entries : entries.slice(0, FIRST)
  return (
    <ProfileCard title="Attempt history" icon={History} tour="lead-history">
      {!isLoading && !error && <Summary entries={entries} />}
      <SavedCallStrip lead={lead} />
      {lead.notes && (
        <div className="mt-3 rounded-md bg-surface px-3 py-2.5 text-sm">
          <p className="text-muted text-xs">Note on the sheet</p>
          <p className="whitespace-pre-line break-words">{lead.notes}</p>
        </div>
      )}
      <NewNote onSave={addNote} />
      {isLoading && <LoadingLines />}
      {error && (
        <p role="alert" className="mt-3 text-muted text-sm">
          Couldn’t load the full history. <LinkButton onClick={() => void reload()}>Try again</LinkButton>
        </p>
      )}
      <ol data-vexo-outside="" className="mt-4">
        {headDays(shown).map(({ day, entry }, place) => (
          <EntryLine
            key={entry.key}
            day={day}
            entry={entry}
            isLast={place === shown.length - 1}
            onFix={() => setFixing(entry)}
            onRemove={removeNote}
          />
        ))}
      </ol>
      {entries.length > FIRST && (
        <LinkButton onClick={() => setShowsAll(!showsAll)}>
          {showsAll ? 'Show less' : `Show all ${entries.length}`}
        </LinkButton>
      )}
      <DialogFor value={fixing}>
        {(entry, open) => (
          <EntryFixDialog
            lead={lead}
            entry={entry}
            open={open}
            onClose={() => setFixing(undefined)}
            onSaved={reload}
          />
        )}
      </DialogFor>
    </ProfileCard>
  )
}

function Summary({ entries }: { entries: TimelineEntry[] }) {
  // A call with a note counts twice, once as a call and once as a note. Edited notes count too,
  // since the timeline gives them the plain title “Note”.
  const isNote = ({ title, call }: TimelineEntry) => title === 'Note' || Boolean(call?.note)
  // Calls are counted by their logged data, not by kind: a “Tapped call” entry has the kind “call”
  // but no logged call, so it isn't counted here.
  const counts: [number, string][] = [
    [entries.filter(({ call }) => call).length, 'call'],
    [entries.filter(({ kind }) => kind === 'msg').length, 'message'],
    [entries.filter(isNote).length, 'note'],
  ]
  // Zero counts drop out, so an empty text means that there were no calls, messages or notes.
  const text = counts.flatMap(([count, word]) => (count ? plural(count, word) : [])).join(', ')
  // Entries are newest first, so the first match is the latest. Coming in is the lead's own doing
  // and is no touch by the team.
  const last = entries.find(({ kind }) => kind !== 'in')
  const at = parseBdDateTime(last?.at)
  return (
    <>
      <p className="text-sm">{text || 'No attempts yet'}</p>
      <p className="text-compact text-muted">
        {at
          ? `Last touch ${whenTextInline(at)}${last?.by ? ` by ${last.by}` : ''}.`
          : 'No one has worked this lead yet.'}
      </p>
    </>
  )
}

const LoadingLines = () => (
  <div role="status" aria-label="Loading messages and changes" className="mt-4 grid gap-3">
    {[70, 55, 62].map(width => (
      <Skeleton key={width} className="h-4" style={{ width: `${width}%` }} />
    ))}
  </div>
)
