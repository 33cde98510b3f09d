/*
 * Turns a lead's raw history into timeline entries with a kind, a title and a detail. The history
 * is expected oldest first; each line is worded by matching its text, the moment the lead came in
 * is slotted in by time, and the whole is numbered and then reversed. Logged calls also keep their
 * number, outcome and note apart, which the correcting form relies on.
 */
import { isReachedCall, type Lead, type LeadHistoryEntry } from '../../../../model/leads/lead'
import { onClock } from '../../../core/own-clock'
import { outcomeWords } from '../../words/where-it-stands'

export type EntryKind =
  'call' | 'reach' | 'miss' | 'msg' | 'demo' | 'trial' | 'won' | 'closed' | 'owner' | 'note' | 'in'

/** One line of what happened to a lead. */
export interface TimelineEntry extends Told {
  /** its place from the first one, which later ones don't change */
  key: number
  /**
   * Compared as text with the time the lead came in, so both need the same sortable format.
   */
  at: string
  by: string
  /** of a note that the reader may change */
  note?: string | undefined
  isEdited: boolean
}

interface Told {
  kind: EntryKind
  title: string
  detail: string
  call?: LoggedCall
}

interface LoggedCall {
  k: number
  outcome: string
  note: string
}

/** What happened to a lead, the newest first, down to how it came in. */
export function buildLeadTimeline(
  { cameIn, cameFrom, adForm }: Lead,
  history: LeadHistoryEntry[],
): TimelineEntry[] {
  // The edited mark is read from the raw text here, because the wording step shortens “Note
  // (edited)” to “Note”.
  const entries = history.map(entry => ({
    ...{ ...told(entry), at: entry.at, by: entry.who, note: entry.id },
    isEdited: entry.what === 'Note (edited)',
  }))
  // whoever asked again has come in anew, after what happened before
  const place = entries.findIndex(({ at }) => at >= cameIn)
  // It goes before the first line that is not older. With lines at 10:00 and 10:20, coming in at
  // 10:10 lands between them; at 10:30 nothing matches and it goes to the end.
  if (cameIn)
    entries.splice(place < 0 ? entries.length : place, 0, {
      ...{ kind: 'in', title: 'Came in', detail: [cameFrom, adForm].filter(Boolean).join(' · ') },
      ...{ at: cameIn, by: 'Lead form', note: undefined, isEdited: false },
    })
  // Numbered before reversing, so a line added at the end gets a new key and the others keep
  // theirs.
  return entries.map((entry, key) => ({ ...entry, key })).reverse()
}

/**
 * An outcome that isn't listed here is shown as it was written.
 */
const MEETING_WORDS: Record<string, string> = {
  Attended: 'joined',
  'No-show': 'didn’t join',
  'Rescheduled by them': 'they moved it',
  Cancelled: 'cancelled',
}

/**
 * The first match wins, so order matters: numbered calls must be caught before the general “
 * logged” test, which would word them as meetings. Whatever matches nothing, such as “Call 2
 * corrected”, becomes a note under its own title.
 */
function told({ what, detail }: LeadHistoryEntry): Told {
  const call = /^Call (\d+) logged/.exec(what)
  if (call) return toldOfCall(Number(call[1]), detail)
  const as = (kind: EntryKind, title = what, text = detail): Told => ({ kind, title, detail: text })
  if (what.includes('Dialled')) return as('call', 'Tapped call')
  if (/WhatsApp|Email/.test(what)) return as('msg', what.replace('Email opened', 'Email drafted'))
  // Covers both “booked” and “rebooked”; an empty detail stays empty instead of becoming a bare
  // “For”.
  if (/ (re)?booked$/.test(what)) return as('demo', what, detail && onClock(`For ${detail}`))
  if (what === 'Call moved') return as('note', what, onClock(detail))
  if (what.endsWith(' logged'))
    return as('demo', `${what.replace(/ logged$/, '')}: ${MEETING_WORDS[detail] ?? detail}`, '')
  if (what === 'Account created') return as('trial')
  if (what === 'Won') return as('won', 'Paid: became a customer')
  if (what === 'Customer cancelled') return as('closed')
  if (what.startsWith('Closed')) return as('closed', what.replace('Closed: ', 'Closed as '))
  // “To Nila (was Rafi) · Speaks their dialect” gives the title “Assigned to Nila (was Rafi)” and
  // leaves the rest as detail.
  if (what === 'Assigned') {
    const [to, note] = splitOnce(detail)
    return as('owner', `Assigned ${to.replace(/^To /, 'to ')}`, note)
  }
  if (what === 'Owner removed') return as('owner')
  return as('note', what === 'Note (edited)' ? 'Note' : what)
}

/**
 * The raw outcome is kept beside its worded title, because the correcting form looks it up by
 * exact text.
 */
function toldOfCall(k: number, detail: string): Told {
  const [outcome, note] = splitOnce(detail)
  return {
    ...{ kind: isReachedCall(outcome) ? 'reach' : 'miss', title: `Call ${k}: ${outcomeWords(outcome)}` },
    ...{ detail: note, call: { k, outcome, note } },
  }
}

/**
 * Cuts at the first separator only, so later ones stay in the second part; without one, that part
 * is empty. The 3 is the separator's length, spaces included.
 */
function splitOnce(text: string): [string, string] {
  const at = text.indexOf(' · ')
  return at < 0 ? [text, ''] : [text.slice(0, at), text.slice(at + 3)]
}
