import type { BookView } from './book-view'

const WITHOUT_DECISION = ['called', 'void', 'undone']

/** Newest first; what was only called, cancelled or undone decided nothing. */
export const decidedEvents = ({ b }: BookView) =>
  b.events
    .filter(({ status }) => !WITHOUT_DECISION.includes(status))
    .sort((one, other) => other.date.localeCompare(one.date))
