/** What came of a call, by the codes with which it is logged. */
export const OUTCOMES = {
  int: '✓ Connected – interested',
  cb: '✓ Connected – call back later',
  not: '✓ Connected – not interested',
  unq: '✓ Connected – unqualified',
  na: '✕ No answer',
  busy: '✕ Busy or cut the call',
  off: '✕ Switched off',
  wrong: '✕ Wrong number',
} as const
export type Outcome = keyof typeof OUTCOMES

/** Leads keeps such a lead and asks again later. */
export const ASK_AGAIN_REASON = 'Bad timing – revisit later'
export const UNQUALIFIED = 'Unqualified – '
export const WRONG_NUMBER = 'Invalid / wrong number'
export const NO_CONTACT = 'No contact after 5 tries'
/** The 5 stands for the number of tries. */
export const noContact = (tries: number) => NO_CONTACT.replace('5', String(tries || 5))
/** Given by Leads itself. */
export const LOCKED_REASONS = [NO_CONTACT, WRONG_NUMBER, 'Duplicate', ASK_AGAIN_REASON]

/** What a call shows otherwise than by somebody saying no. */
const NOT_SAID = ['No contact after', WRONG_NUMBER, 'Duplicate', 'Bad timing', 'Unqualified']

/** Of the company's reasons for closing a lead, those that fit what came of the call. */
export const reasonsAfter = (outcome: Outcome | undefined, all: string[]) =>
  outcome === 'unq'
    ? all.filter(reason => reason.startsWith('Unqualified'))
    : all.filter(reason => !NOT_SAID.some(other => reason.startsWith(other)))

/** How somebody tells of a call once it's over. */
export interface LeadCallLog {
  reached: 'yes' | 'no'
  outcome: Outcome
  /** after interest: book a meeting, one was booked, call back, send details first, close the sale */
  next?: 'demo' | 'booked' | 'cbset' | 'info' | 'close' | undefined
  note: string
  startedAt: string
  /** answers that are new */
  profile: Record<string, string>
  callBackAt?: string | undefined
  lost?: string | undefined
  revisitAt?: string | undefined
  /** a message went out beside it */
  whatsapp?: boolean | undefined
  noSend: boolean
}

/** Where a call would leave a lead. */
export interface AfterCall {
  due: string
  /** why it would close; empty where it stays open */
  lost: string
}

export interface CallSaved {
  undo: string
  k: number
  /** what was recorded, in words */
  written: { k: string; v: string }[]
}
