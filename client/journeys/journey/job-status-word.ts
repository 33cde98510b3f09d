/**
 * Turns a job's status into display text; unknown statuses show unchanged.
 */
const WORDS: Record<string, string> = { open: 'Open', paused: 'Paused', draft: 'Draft', closed: 'Closed' }

export const jobStatusWord = (status: string) => WORDS[status] ?? status
