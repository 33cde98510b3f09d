/*
 * Keeps the choices and the two paged lists behind a list of interview calls. Job and panel narrow
 * both lists, while the day range applies to the past one. Cancelling goes through a confirming
 * dialog and then loads both lists again; marking attendance writes at once and reloads the past
 * list. The caller has to render the returned dialog, since the question that cancel asks appears
 * there.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { addDays, todayBd } from '../../../model/dates'
import { shownName } from '../../../model/hiring/application'
import { isCallOver } from '../../../model/hiring/call-times'
import type { CallPerson, InterviewCall } from '../../../model/hiring/calls'
import { type DateRange, rangeFromPreset } from '../../core/date-ranges'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { useConfirmWithReason } from '../../ui/use-confirm-step'
import { useKeptState } from '../../ui/use-kept-state'

export type InterviewTab = 'upcoming' | 'past'

/** So far ahead calls are listed. */
const AHEAD = 60
/**
 * Also what isFiltered compares the current preset with and what clear goes back to, so the three
 * stay in step.
 */
const FIRST_BACK = '30d'

/** The live calls that somebody sees, with what can be done to them from their list. */
export function useInterviews() {
  const [tab, setTab] = useKeptState<InterviewTab>('hiring.iv.tab', 'upcoming')
  const [back, setBack] = useKeptState<DateRange>('hiring.iv.back', () => rangeFromPreset(FIRST_BACK))
  const [job, setJob] = useState('')
  const [panel, setPanel] = useState('')
  const { ask, dialog } = useConfirmWithReason()

  // A job or panel that is not chosen goes out as undefined, so it does not narrow the request.
  const among = { job: job || undefined, panel: panel || undefined }
  const ahead = { which: 'upcoming', to: addDays(todayBd(), AHEAD), ...among } as const
  const behind = { which: 'past', from: back.from, to: back.to, ...among } as const
  // Both lists are asked for whichever tab is open. The paging fields are spread last, over the
  // fixed ones.
  const upcoming = usePages(asked => rpc('hiring.calls', { ...ahead, ...asked }), ahead)
  const past = usePages(asked => rpc('hiring.calls', { ...behind, ...asked }), behind)
  const reload = () => Promise.all([upcoming.reload(), past.reload()])

  const cancel = ({ id }: InterviewCall) =>
    ask({
      title: 'Cancel this call?',
      body: "Everyone invited gets an email saying it's off.",
      action: 'Cancel call',
      cancel: 'Keep it',
      needReason: false,
      placeholder: 'Optional: a line for the email, like when to expect a new time',
      // The line is optional, as needReason is false, and goes along with the call's id.
      run: line => rpc('hiring.call.cancel', id, line),
      onDone() {
        toast.success('Call cancelled')
        void reload()
      },
    })

  const attend = async ({ id }: InterviewCall, { applicationId, name }: CallPerson, came: boolean) => {
    try {
      await rpc('hiring.call.attend', id, applicationId, came ? 'yes' : 'no')
      toast.success(`${shownName({ id: applicationId, name })}: marked ${came ? 'came' : 'no-show'}`)
      // Upcoming calls are not fetched again here, unlike after a cancellation.
      await past.reload()
    } catch (failure) {
      toast.error(errorOrRetry(failure))
    }
  }

  return {
    ...{ tab, setTab, back, setBack, job, setJob, panel, setPanel },
    isNarrowed: Boolean(job || panel),
    isFiltered: Boolean(job || panel) || back.preset !== FIRST_BACK,
    // Leaves the tab as it is and resets the three choices that isFiltered looks at.
    clear() {
      setJob('')
      setPanel('')
      setBack(rangeFromPreset(FIRST_BACK))
    },
    // one that ends while the page is open is to come no more
    upcoming: { ...upcoming, items: upcoming.items?.filter(call => !isCallOver(call)) },
    past,
    reload,
    ...{ cancel, attend, dialog },
  }
}
