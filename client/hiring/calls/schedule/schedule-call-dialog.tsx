/*
 * Wraps the planning form in a side sheet and decides what the sheet can show: a note on mixed
 * jobs, loading or an error, the fields, or a hint that the job has no call step. `useCallDraft`
 * holds the plan, which goes to both the fields and the footer, so the send button always judges
 * the same draft the fields edit. A successful save closes the sheet and then hands the saved call
 * to the caller.
 */
import '../../tours'
import type { ReactNode } from 'react'
import { callWhenText } from '../../../../model/hiring/call-times'
import type { InterviewCall } from '../../../../model/hiring/calls'
import { plural } from '../../../../model/words'
import { useApp } from '../../../core/app-context'
import { Button } from '../../../ui/button'
import { PanelSheet } from '../../../ui/form/panel-sheet'
import { Loading } from '../../../ui/loading'
import { Spinner } from '../../../ui/spinner'
import { EmptyState, ErrorState } from '../../../ui/states'
import { tourFor } from '../../../ui/tours'
import { CallFields } from './call-fields'
import { type CallDraft, type Scheduling, useCallDraft } from './use-call-draft'

interface ScheduleCallDialogProps extends Scheduling {
  open: boolean
  onClose(): void
  /**
   * Gets the call as the service returned it, and isn't run when the sheet is just closed.
   */
  onDone(call: InterviewCall): void
}

/** Books a live call with one or several applicants of a job, or moves one. */
export function ScheduleCallDialog({ open, onClose, onDone, ...scheduling }: ScheduleCallDialogProps) {
  // The draft is held by this component and not by the sheet's content, so `open` alone doesn't
  // reset it.
  const plan = useCallDraft(scheduling)
  const { people, job, step } = plan
  // Counts distinct jobs: j1, j1 and j2 make 2, which is mixed. An empty list makes 0, which
  // isn't.
  const isMixed = new Set(people.map(({ jobId }) => jobId)).size > 1
  const isMove = Boolean(scheduling.call)
  const send = async () => {
    // `plan.send` shows its own error and gives back undefined when it fails or has no step or
    // time. The sheet then stays open with everything that was entered.
    const saved = await plan.send()
    if (!saved) return
    onClose()
    onDone(saved)
  }
  // The mixed case comes first because the plan loads only the first person's job, whose steps
  // would be wrong for the others. The footer needs a step too, so there is no send button in the
  // other states.
  return (
    <PanelSheet
      wide
      open={open}
      onClose={onClose}
      title={isMove ? 'Move the call' : people.length > 1 ? 'Schedule a group call' : 'Schedule a call'}
      desc={!isMixed && job.data && [job.data.title, step?.t].filter(Boolean).join(' · ')}
      tour={tourFor('hiring.schedule')}
      footer={!isMixed && step && <SendBar plan={plan} isMove={isMove} onClose={onClose} onSend={send} />}
    >
      {isMixed ? (
        <Note>
          These candidates applied for different jobs. Tick candidates from one job to call them together.
        </Note>
      ) : !job.data ? (
        job.error ? (
          <ErrorState compact error={job.error} retry={job.reload} />
        ) : (
          <Loading label="Loading the job" />
        )
      ) : step ? (
        <CallFields plan={plan} canLeaveOut={!isMove} />
      ) : (
        <NoCallStep job={job.data.id} onLeave={onClose} />
      )}
    </PanelSheet>
  )
}

const Note = ({ children }: { children: ReactNode }) => (
  <p className="mt-5 rounded-md bg-warn-soft px-4 py-3 text-sm">{children}</p>
)

/**
 * Only a new booking gets here: for a move, `callSteps` adds the call's own step if the job lacks
 * it.
 */
function NoCallStep({ job, onLeave }: { job: string; onLeave(): void }) {
  const { go } = useApp()
  const open = () => {
    // Closes the sheet before going to the job's Steps tab, so it isn't left open over that page.
    onLeave()
    go('hiring.job', { id: job, tab: 'steps' })
  }
  return (
    <div className="pt-5">
      <EmptyState
        compact
        title="This job has no live call step"
        body="Add one in the job's Steps tab: it holds the panel, link and invite."
        action={<Button onClick={open}>Open the job's steps</Button>}
      />
    </div>
  )
}

interface SendBarProps {
  plan: CallDraft
  isMove: boolean
  onClose(): void
  onSend(): void
}

function SendBar({
  plan: { startsAt, draft, people, busy, problem },
  isMove,
  onClose,
  onSend,
}: SendBarProps) {
  // `startsAt` is an empty string without a time, which both changes the text and disables the
  // button. `busy` blocks a second press while saving, and `problem` blocks a link that the field
  // reports as wrong. With three people the button reads `Send` and the plural for 3; a move reads
  // the same for any number.
  return (
    <div className="flex flex-wrap items-center justify-end gap-3">
      <p className="min-w-0 grow text-muted text-sm">
        {startsAt ? `${callWhenText(startsAt, draft.minutes)} · Dhaka time` : 'Pick a day and a time'}
      </p>
      <Button variant="ghost" className="max-sm:hidden" onClick={onClose}>
        Cancel
      </Button>
      <Button disabled={!startsAt || busy || problem} onClick={onSend} className="max-sm:h-11 max-sm:w-full">
        {busy && <Spinner />}
        {isMove
          ? 'Send new time'
          : people.length > 1
            ? `Send ${plural(people.length, 'invite')}`
            : 'Send invite'}
      </Button>
    </div>
  )
}
