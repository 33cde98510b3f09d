/*
 * Loads a lead's history and keeps it in step with notes added and removed on screen. A new note
 * is put into the loaded data before the service answers and is swapped for the saved one or taken
 * out again. A removed note is merely hidden while it can still be restored, and the timeline is
 * rebuilt from data and hidden ids on each render.
 */
import { toast } from 'sonner'
import { formatBdDateTime } from '../../../../model/dates'
import type { Lead } from '../../../../model/leads/lead'
import { firstName } from '../../../../model/names'
import { nowBd } from '../../../core/bd-clock'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { errorMessage } from '../../../ui/form/error-message'
import { undoToast, useHiddenSet } from '../../../ui/undo-toast'
import { useLeads } from '../../data/leads-data'
import { buildLeadTimeline } from './timeline'

/** What happened to a lead, with the notes that are written and removed here shown so at once. */
export function useHistory(lead: Lead) {
  const { me } = useLeads()
  const { data, setData, error, reload } = useLoaded(() => rpc('legacy:apiHistory', lead.id), [lead.id], {
    seenAs: `leads.history.${lead.id}`,
  })
  const { gone, hide, show } = useHiddenSet()
  // Entries without an id can't be hidden, so they pass.
  const entries = buildLeadTimeline(lead, data ?? []).filter(({ note }) => !note || !gone.has(note))

  /** False when the service refused it: whoever wrote it gets their text back. */
  async function addNote(text: string) {
    // Has no id yet, so its line offers no menu until the saved entry takes its place.
    const note = { what: 'Note', detail: text, at: formatBdDateTime(nowBd()), who: me.name }
    setData(history => [...(history ?? []), note])
    toast(`Note saved to ${firstName(lead.name)}’s history.`)
    try {
      const saved = await rpc('legacy:apiAddNote', lead.id, text)
      // Found by identity, not by text, so two notes with the same words don't replace each other.
      setData(history => history?.map(entry => (entry === note ? saved : entry)))
      return true
    } catch (failure) {
      setData(history => history?.filter(entry => entry !== note))
      toast.error(`Note not saved: ${errorMessage(failure)}`)
      return false
    }
  }

  // Hiding and restoring touch only the local set; the service is called in run, and the history
  // is reloaded once that is done.
  const removeNote = (note: string) =>
    undoToast({
      done: 'Note removed',
      hide: () => hide(note),
      restore: () => show(note),
      run: () => rpc('leads.note.delete', lead.id, note),
      onDone: () => void reload(),
    })

  // Data already there wins over an error, so a failed reload leaves the history on screen instead
  // of the error message.
  return { entries, isLoading: !data && !error, error: data ? undefined : error, reload, addNote, removeNote }
}
