/*
 * Defines how a warning is stored: the sender's input, and what happened to it since.
 */
import type { NewWarning } from '../../../model/time/warnings'
import { kind } from '../../kernel/store/kind'
import { seenTime } from '../rights'

/** People are named by id. */
export interface IssuedWarning extends NewWarning {
  /**
   * For the moments below, an empty text means that it hasn't happened yet.
   */
  at: string
  by: string
  response: string
  acknowledgedAt: string
  withdrawnAt: string
  withdrawnBy: string
  withdrawnReason: string
  /** id of the letter */
  file: string
}

export const Warnings = kind<IssuedWarning>('warning', {
  area: 'people',
  seenBy: seenTime,
  personal: ['reason', 'facts', 'response', 'withdrawnReason'],
  history: true,
  columns: ['personId', 'at', 'acknowledgedAt', 'withdrawnAt'],
  indexes: [['personId', 'at']],
  about: 'personId',
})
