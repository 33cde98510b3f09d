import type { GcalOptions, GcalState } from '../../../model/connectors/google-calendar'
import { seenWith } from '../../kernel/rights'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'

/** What is known of the connected account, and of the last one; what opens it lies in `Connections`. */
interface GoogleAccount extends Omit<GcalState, 'ready' | 'connected' | 'broken'> {
  /** a person's id */
  connectedBy: string
}

export const GoogleAccounts = kind<GoogleAccount>('google_account', {
  area: 'settings',
  seenBy: seenWith('admin'),
  download: false,
})

export const FIRST_OPTIONS: GcalOptions = {
  ...{ calendarId: 'primary', meet: true, notifyGuests: false, inviteCandidate: false },
}

export const googleAccount = single(GoogleAccounts, 'company', {
  ...{ account: '', connectedBy: '', connectedAt: '', brokenAt: '' },
  ...{ lastUsedAt: '', lastError: '', lastErrorAt: '', ...FIRST_OPTIONS },
})

/**
 * Where an interview stands in Google Calendar. The event has its id before it's made: whatever is sent twice, it's there
 * once.
 */
export interface InterviewEvent {
  account: string
  calendar: string
  event: string
  isMade: boolean
  /** when the interview is over, a moment */
  until: string
  /** something changed that Google wasn't told */
  isBehind: boolean
}

export const InterviewEvents = kind<InterviewEvent>('google_event', {
  area: null,
  download: false,
  columns: ['isBehind', 'account'],
  indexes: [['isBehind'], ['account']],
})
