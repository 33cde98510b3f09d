import type { KnownBy } from '../erased'

export interface AssistantEvents {
  /** some were erased, one or thousands: whoever keeps what was said to assistants looks through it once for all of them */
  'erased.together': KnownBy & { people: string[] }
}
