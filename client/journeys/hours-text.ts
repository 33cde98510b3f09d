import type { WorkingHours } from '../../model/journeys/plan'

/** "10:00 to 18:00 · Saturday to Thursday" */
export const hoursText = ({ from, to, days }: WorkingHours) =>
  `${from || '?'} to ${to || '?'}${days && ` · ${days}`}`
