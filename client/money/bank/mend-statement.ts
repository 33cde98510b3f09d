import type { ImportOutcome } from '../../../model/money/bank-statement'

/** Tries one way to make a statement add up, and says whether that could be done. */
export type MendStatement = (work: () => Promise<ImportOutcome>) => Promise<boolean>
