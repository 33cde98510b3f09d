/*
 * Puts the application's own interview above its list of calls and passes `own` to both, so an
 * answer given in either updates the same application. With neither, nothing is drawn.
 */
import { isUndecided } from '../../../model/hiring/application'
import type { OwnApplication } from '../apply/use-application'
import { SECTION } from '../frame/controls'
import { InterviewCard } from './interview-card'
import { InterviewInvitePanel } from './interview-invite-panel'

/** How an applicant is to meet the company. */
export function Interviews({ own }: { own: OwnApplication }) {
  const { status, interview, calls } = own.application
  return (
    <>
      {interview && isUndecided(status) && <InterviewInvitePanel interview={interview} own={own} />}
      {calls.length > 0 && (
        <section className="mt-10">
          <h2 className={SECTION}>
            {calls.some(call => call.status === 'scheduled') ? 'Your interview' : 'Interviews'}
          </h2>
          <div className="mt-4 grid gap-4">
            {calls.map(call => (
              <InterviewCard key={call.id} call={call} own={own} />
            ))}
          </div>
        </section>
      )}
    </>
  )
}
