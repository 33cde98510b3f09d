import { personalTabStorage } from '../../core/personal-storage'
import type { CallLogForm } from './call-log-form'

interface UnsavedCall {
  form: CallLogForm
  /** of the save that nobody knows the end of */
  key: string
}

const keyOf = (lead: string) => `call.${lead}`
/** Whoever opens the page later than this tells of another call. */
const SAME_CALL = 15 * 60_000

/** What was told of a call, by lead, until it is saved: phones drop the page while one looks something up elsewhere. */
export const unsavedCalls = {
  get(lead: string): UnsavedCall | undefined {
    const kept = personalTabStorage.get<UnsavedCall & { at: number }>(keyOf(lead))
    return kept && Date.now() - kept.at < SAME_CALL ? kept : undefined
  },
  set(lead: string, call?: UnsavedCall) {
    personalTabStorage.set(keyOf(lead), call && { ...call, at: Date.now() })
  },
}
