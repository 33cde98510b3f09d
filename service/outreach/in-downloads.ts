import { Applications } from '../hiring'
import type { ShownInDownload } from '../kernel/module'
import type { Rec } from '../kernel/store/kind'
import { Attempts, type StoredAttempt, withoutPerson } from './runs/runs'

/** Who takes all data along doesn't learn from calls and messages who a blind applicant is. */
export const shownInDownload: ShownInDownload = records => ({
  [Attempts.name]: (attempt: Rec<StoredAttempt>) =>
    records(Applications).get(attempt.target)?.isBlind ? withoutPerson(attempt) : attempt,
})
