import { plural } from '../../../model/words'

/** "1 person and 0 jobs" */
export const movedText = ({ people, jobs }: { people: number; jobs: number }) =>
  `${plural(people, 'person', 'people')} and ${plural(jobs, 'job')}`
