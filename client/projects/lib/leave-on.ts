import type { WorkPerson } from '../../../model/projects/work'

/** Their first leave that touches these days. */
export const leaveOn = (person: Pick<WorkPerson, 'leave'>, from: string, to = from) =>
  person.leave.find(leave => leave.from <= to && leave.to >= from)
