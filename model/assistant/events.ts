/** One event of the assistant's streams. */
export type VexoRunEvent =
  | { t: 'text'; d: string }
  /** "consent" when the person hasn't allowed the AI providers, or not these */
  | { t: 'error'; text: string; code?: 'consent' }
