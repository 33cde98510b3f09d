/*
 * Holds the state of a call being planned and saves it. The job, the booked calls and the closed
 * days are loaded, defaults come from the chosen step or from the call that is moved, and the
 * user's edits are kept apart and laid on top at each render. What the components read is
 * therefore derived anew, and they change it only through the functions returned at the end.
 * `send` turns the result into one save request for everybody invited.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { addDays, todayBd } from '../../../../model/dates'
import type { Application } from '../../../../model/hiring/application'
import { callWhenText } from '../../../../model/hiring/call-times'
import { type InterviewCall, linkProblem } from '../../../../model/hiring/calls'
import { withCallDefaults } from '../../../../model/hiring/invite'
import type { Job } from '../../../../model/hiring/job'
import { type CallStep, isCallStep } from '../../../../model/hiring/steps'
import { pluralWord } from '../../../../model/words'
import { errorOrRetry } from '../../../core/error-texts'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { useIdempotentSubmit } from '../../../ui/use-idempotent-submit'
import { freeGroup } from '../group-colours'

/** Whom to call; or a call that is moved with everybody in it. */
export interface Scheduling {
  people?: Invitee[]
  call?: InterviewCall | undefined
}
export type Invitee = Pick<Application, 'id' | 'name' | 'blind' | 'jobId' | 'jobTitle'>

interface Draft {
  day: string
  time: string
  minutes: number
  link: string
  place: string
  groupName: string
  panel: string[]
}

/** A call while somebody plans it: what the job's step or the call says, under what they changed. */
export function useCallDraft({ people: asked = [], call }: Scheduling) {
  // Taken from the props on the first render only; later changes go through `leaveOut`, and new
  // props don't replace the list.
  const [people, setPeople] = useState(() => (call ? peopleOf(call) : asked))
  // Everybody is saved under the first person's job, so callers must not send a mixed list; the
  // dialog stops that before showing the fields.
  const jobId = people[0]?.jobId ?? ''
  const job = useLoaded(() => rpc('hiring.job.get', jobId), [jobId], { live: false })
  const today = todayBd()
  const booked = useLoaded(() => rpc('hiring.calls', { from: today, limit: 1000 }), [], { live: false })
  const calls = booked.data?.items ?? []
  const closed = useLoaded(() => rpc('hiring.calls.closed'), [], { live: false })

  // Empty until the job is loaded, so `step` is undefined and `send` does nothing until then.
  const steps = job.data ? callSteps(job.data, call) : []
  const [stepId, chooseStep] = useState(call?.stepId)
  // Falls back to the first step when none was chosen or the chosen id isn't there.
  const found = steps.find(({ id }) => id === stepId) ?? steps[0]
  const step = found && withCallDefaults(found)
  // Holds only the fields that were changed, so defaults that load later still reach the untouched
  // ones.
  const [edits, setEdits] = useState<Partial<Draft>>({})
  const isGroup = people.length > 1 || Boolean(step?.group)
  // An edit wins, then the moved call's date, then tomorrow. It is worked out before the draft
  // because the group's colour depends on the day.
  const day = edits.day ?? call?.startsAt.slice(0, 10) ?? addDays(today, 1)
  // Later spreads win. If the step says 30 minutes and the user picked 45, the draft has 45 and
  // keeps the step's link. A suggested group name replaces the step's blank one but gives way to
  // an edited one.
  const draft: Draft = {
    ...(call ? ownOf(call) : ofStep(step)),
    // one is free only once it's known which are taken
    ...(isGroup &&
      !call &&
      booked.data && { groupName: freeGroup(calls.filter(({ startsAt }) => startsAt.startsWith(day))) }),
    ...edits,
    day,
  }
  // Stays an empty string without a time, which counts as not ready everywhere it is tested.
  const startsAt = draft.time && `${day}T${draft.time}`

  const { busy, run } = useIdempotentSubmit()
  const send = async () => {
    if (!step || !startsAt) return undefined
    // Day and time are taken out because `startsAt` carries both; the rest of the draft goes into
    // the request.
    const { day: _day, time: _time, ...details } = draft
    try {
      // `groupName` has to come after `details`, so that a call for one person doesn't send a
      // leftover colour. A moved call keeps its own mode even if its step now has another.
      const saved = await run(() =>
        rpc('hiring.call.save', {
          ...{ id: call?.id, jobId, stepId: step.id, startsAt, mode: call?.mode ?? step.mode, ...details },
          groupName: isGroup ? draft.groupName : '',
          extraEmails: step.extraEmails,
          applicationIds: people.map(({ id }) => id),
        }),
      )
      toast.success(
        call
          ? 'Moved. Everyone gets the new time.'
          : `${pluralWord(people.length, 'Invite')} sent for ${callWhenText(startsAt)}`,
      )
      return saved
    } catch (failure) {
      // The failure ends here: callers get undefined and no exception, and the edits stay for
      // another try.
      toast.error(errorOrRetry(failure))
      return undefined
    }
  }

  // `chooseDay` copies the shown group name into the edits, as the suggestion would otherwise be
  // worked out again for the new day.
  return {
    ...{ people, job, calls, steps, step, isGroup, draft, startsAt, busy, send },
    closedDays: closed.data ?? [],
    moving: call?.id,
    askedToMove: call ? askedToMove(call) : [],
    problem: linkProblem(draft.link) !== undefined,
    mode: call?.mode ?? step?.mode ?? 'video',
    leaveOut: (id: string) => setPeople(all => all.filter(one => one.id !== id)),
    change: (part: Partial<Draft>) => setEdits(before => ({ ...before, ...part })),
    /** another day has other times; its group keeps its colour */
    chooseDay: (next: string) =>
      setEdits(before => ({
        ...before,
        ...(draft.groupName && { groupName: draft.groupName }),
        ...{ day: next, time: '' },
      })),
    /** another step brings its own length, link, place and panel */
    chooseStep(id: string) {
      // This is the state setter from above and not the method around it, since a method's name
      // isn't in scope in its own body.
      chooseStep(id)
      // Replaces the edits instead of merging, so only the day survives and the time has to be
      // picked again.
      setEdits({ day })
    },
  }
}
export type CallDraft = ReturnType<typeof useCallDraft>

/**
 * Someone whose name is blank in the call counts as blind.
 */
const peopleOf = ({ people, jobId, jobTitle }: InterviewCall): Invitee[] =>
  people.map(({ applicationId: id, name }) => ({ id, name, blind: !name, jobId, jobTitle }))

/** A call that is moved may belong to a step that its job has no more. */
function callSteps({ steps }: Job, call?: InterviewCall): CallStep[] {
  const found = steps.filter(isCallStep)
  if (!call || found.some(({ id }) => id === call.stepId)) return found
  return [{ id: call.stepId, t: call.stepTitle, kind: 'call', blocks: [] }, ...found]
}

const askedToMove = ({ people }: InterviewCall) => people.filter(({ rsvp }) => rsvp === 'reschedule')

/**
 * `slice(11, 16)` takes `10:00` out of `2999-12-03T10:00`. The panel is reduced to ids, which is
 * how the draft and the request hold it.
 */
const ownOf = (call: InterviewCall) => ({
  // a time that doesn't suit somebody isn't offered again
  time: askedToMove(call).length ? '' : call.startsAt.slice(11, 16),
  ...{ minutes: call.minutes, link: call.link, place: call.place, groupName: call.groupName },
  panel: call.panel.map(({ id }) => id),
})

/**
 * Also runs before the job is loaded, when it gives 30 minutes and blanks. The time is never
 * suggested for a new call.
 */
const ofStep = (step?: ReturnType<typeof withCallDefaults>) => ({
  ...{ time: '', minutes: step?.minutes ?? 30, link: step?.meetLink ?? '', place: step?.place ?? '' },
  ...{ groupName: '', panel: step?.panel ?? [] },
})
