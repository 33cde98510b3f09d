/*
 * Closes the tasks to hold a meeting once one is recorded, and opens them again when that is
 * undone. The two halves are tied by heldAt: closing stores the reference of the event there, and
 * undoing reopens only tasks that carry the same one.
 */
import { monthStart } from '../../../model/dates'
import type { SecretarialEvents } from '../../../model/secretarial/events'
import type { ChangeCall } from '../../kernel/call'
import { isGeneralMeeting } from './general-meetings'
import { followGeneralMeetings } from './make-tasks'
import { saveTask } from './save-task'
import { Tasks } from './task-records'

type Held = SecretarialEvents['meeting.held']

/** The obligations to meet, and whether a meeting on a day is the one that was due until another. */
const OBLIGATIONS: Record<Held['kind'], Record<string, (day: string, until: string) => boolean>> = {
  board: { 'OB-012': (day, until) => monthStart(until, -2) <= day && day <= until },
  agm: { 'OB-013': () => true, 'OB-014': (day, until) => day.slice(0, 4) === until.slice(0, 4) },
}

/** Whoever keeps the minutes needn't say once more that the company met. */
export function closeMeetingTasks(call: ChangeCall, { event, kind, date }: Held) {
  for (const [rid, isMeant] of Object.entries(OBLIGATIONS[kind]))
    for (const task of call.records(Tasks).find({ rid, isOpen: true })) {
      const { legal, owner, note } = task
      // The legal day is compared, not due, so a task whose day was moved by hand still matches.
      // For OB-014 a meeting on 2026-12-20 leaves a task with a legal day in 2027 open.
      if (!legal || !isMeant(date, legal)) continue
      // The day is that of the meeting, not today, because meetingDays counts the months to the
      // next one from it.
      const done = { st: 'Done', doneOn: date, doneBy: call.me.id, owner: owner || call.me.id } as const
      const minutes = { note: note || event.label, heldAt: event.ref }
      saveTask(call, task, { ...done, ...minutes }, 'It’s in the minute book')
    }
}

/** The meeting doesn't count any more. */
export function reopenMeetingTasks(call: ChangeCall, { event }: SecretarialEvents['meeting.undone']) {
  for (const rid of Object.values(OBLIGATIONS).flatMap(Object.keys))
    for (const { id, heldAt, note } of call.records(Tasks).find({ rid, isOpen: false })) {
      if (heldAt !== event.ref) continue
      const open = { st: 'To do', doneOn: '', doneBy: '', heldAt: undefined } as const
      // A note that differs from the event's label was written by somebody and stays.
      call
        .records(Tasks)
        .change(id, { ...open, note: note === event.label ? '' : note }, 'The decision was undone')
      // This has to follow the change above: meetingDays reads closed tasks, and the reopened one
      // must no longer count as held.
      if (isGeneralMeeting(rid)) followGeneralMeetings(call)
    }
}
