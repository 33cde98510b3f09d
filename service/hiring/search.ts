/*
 * Describes to the search how applicants and jobs are found and shown. Each source names the kind
 * of record it looks through, and its `hit` turns one record into a title, a line below it and the
 * page to open. Applicants can also be reached directly by number.
 */
import { APPLICATION_STATES, shownName } from '../../model/hiring/application'
import { upperFirst } from '../../model/words'
import type { SearchSource } from '../kernel/module'
import { Applications, type StoredApplication } from './applications/applications'
import { Jobs, type StoredJob } from './jobs/jobs'
import { listedJob } from './jobs/listed-jobs'

/** Applicants by name, e-mail or phone; those who are reviewed blind only as the candidate that they are called. */
export const applicantSearch: SearchSource<StoredApplication> = {
  key: 'candidates',
  label: 'Applicants',
  listedBy: 'hiring.apps',
  kind: Applications,
  among: () => [{}],
  // Finds an application by its number, with or without “candidate” before it.
  withCode(call, typed) {
    // “42”, “ 42 ” and “Candidate 42” all give `42`. More than nine digits don't match, so an
    // eleven-digit phone number isn't taken for an id. The empty list keeps the destructuring from
    // failing when nothing matches.
    const [, id] = /^\s*(?:candidate\s+)?(\d{1,9})\s*$/i.exec(typed) ?? []
    // Goes through `call.seen` like a reader's own view, not straight to the store.
    return id ? call.seen(Applications).get(id) : undefined
  },
  // Passes `isBlind` on to `shownName`, which decides what the title may tell. A job that
  // `listedJob` doesn't give drops out of the line, and the status stands alone.
  hit: (call, { id, name, isBlind, job, status }) => ({
    id,
    title: shownName({ id, name, blind: isBlind }),
    sub: [listedJob(call, job)?.title, APPLICATION_STATES[status]].filter(Boolean).join(' · '),
    page: 'hiring.candidate',
    params: { id },
  }),
}

export const jobSearch: SearchSource<StoredJob> = {
  key: 'jobs',
  label: 'Jobs',
  listedBy: 'hiring.jobs',
  kind: Jobs,
  among: () => [{}],
  last: { archived: true },
  // A job without a title still needs something to click on. An empty location is filtered out
  // along with its dot.
  hit: (_call, { id, title, status, location }) => ({
    id,
    title: title || 'Untitled',
    sub: [upperFirst(status), location].filter(Boolean).join(' · '),
    page: 'hiring.job',
    params: { id },
  }),
}
