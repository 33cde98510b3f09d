/*
 * Stores a new application, made of what the caller gives, the values that each one begins with
 * and the fields that forLists derives from both.
 */
import type { ChangeCall } from '../../kernel/call'
import { Applications, type ForLists, forLists, type StoredApplication } from './applications'
import { clearOutLater } from './retention'

type NewApplication = Pick<
  StoredApplication,
  | 'uid'
  | 'candidate'
  | 'job'
  | 'edition'
  | 'name'
  | 'email'
  | 'phone'
  | 'device'
  | 'isBlind'
  | 'source'
  | 'link'
  | 'stage'
  | 'startedAt'
>

/** Begins one. Its id is short enough to be said on the phone. */
export function addApplication(call: ChangeCall, application: NewApplication) {
  clearOutLater(call)
  // The id is a running number above 1000: a count of 7 becomes “1007”.
  return call.records(Applications).add({
    ...forLists({ ...JUST_BEGUN, ...application }),
    id: String(1000 + call.next('application')),
  })
}

/**
 * The type leaves out what the caller gives and what forLists derives, so a new required field of
 * StoredApplication doesn't compile until one of the three provides it.
 */
const JUST_BEGUN: Omit<StoredApplication, keyof NewApplication | keyof ForLists> = {
  ...{ status: 'started', held: false, reached: [] },
  ...{ finishedAt: '', submittedAt: '', decidedAt: '', decidedBy: '' },
  ...{ autoScore: null, marks: {}, knockedOut: false, flags: 0 },
  ...{ reviewScore: null, reviews: 0, scoredBy: [] },
  ...{ panel: [], personId: '', purgedAt: '', unrecordedAt: '' },
}
