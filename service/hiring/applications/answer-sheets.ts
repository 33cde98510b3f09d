import type { AwayRecord } from '../../../model/hiring/application'
import { kind } from '../../kernel/store/kind'

/** All that an applicant answered, by the application's id: read for one at a time. */
export interface AnswerSheet {
  /** the text that they agreed to, and when */
  consent: { text: string; at: string }
  /** of the form, by question */
  values: Record<string, string | string[]>
  /** ids of stored files, by question */
  files: Record<string, string>
  /** by step */
  progress: Record<string, { startedAt: string; endsAt?: string; leftAt?: string }>
  /** by block */
  answers: Record<string, StoredAnswer>
  away: (AwayRecord & { step: string; block: string })[]
  /** recordings that are still coming in: when their first part came, by the id of the upload */
  coming: Record<string, { question: string; at: string }>
  /** which rules the form's answers met, once it was sent */
  met: { question: string; reason: string; flag: boolean }[]
}

export interface StoredAnswer {
  /** of a choice, the ids of the options; of the others what was typed */
  answer: string | string[] | { text: string; seconds: number; cantType?: true } | null
  /** id of the stored file */
  file?: string
  /** tries used on a recording */
  attempts: number
  seconds: number
  pasted?: number
  savedAt: string
  /** points, and the most that there were, where the service marks it */
  mark?: [got: number, most: number]
}

export const AnswerSheets = kind<AnswerSheet>('answer_sheet', { area: null })
