import type { ChangeCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'

/** What happened to an application, as its reviewers read it. */
interface TrailEntry {
  application: string
  /** `started`, `sent`, `approved`, `rejected`, `call` and the like */
  kind: string
  text: string
  /** a colleague, `applicant`, or nobody */
  by: string
  at: string
}

export const Trail = kind<TrailEntry>('application_event', {
  area: null,
  columns: ['application', 'at'],
  indexes: [['application', 'at']],
})

export function noteEvent(
  call: ChangeCall,
  application: string,
  { by = call.actor?.id ?? '', ...event }: Pick<TrailEntry, 'kind' | 'text'> & { by?: string },
) {
  call.records(Trail).add({ application, ...event, by, at: call.now.toISOString() })
}

export const withNote = (text: string, note = '') => (note ? `${text}: ${note}` : text)
