/*
 * Turns the state of a job or an application into a coloured badge, with tone and wording looked
 * up in tables keyed by state, so a new state needs its table entries first.
 */
import { APPLICATION_STATES, type ApplicationState } from '../../../model/hiring/application'
import type { JobState } from '../../../model/hiring/job'
import { Badge } from '../../ui/badge'
import { APPLICATION_LOOKS, JOB_STATUSES } from './looks'

export function JobStatusBadge({ status }: { status: JobState }) {
  // The dot takes the text colour of the badge through `bg-current`, so it follows the tone
  // without a colour of its own.
  const { label, tone } = JOB_STATUSES[status]
  return (
    <Badge tone={tone}>
      {status === 'open' && <span aria-hidden="true" className="size-1.5 rounded-full bg-current" />}
      {label}
    </Badge>
  )
}

/**
 * Tone and wording come from two tables here: the looks of the client and the states of the model.
 */
export const ApplicationStatusBadge = ({ status }: { status: ApplicationState }) => (
  <Badge tone={APPLICATION_LOOKS[status].tone}>{APPLICATION_STATES[status]}</Badge>
)
