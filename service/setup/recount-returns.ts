import { noteMissed, setupAnswers } from '../compliance'
import type { ChangeCall } from '../kernel/call'
import { keptData } from './answers'

/** Owners and partnerships were told that they missed the tax return of a year for which they had filed it. */
export function recountReturns(call: ChangeCall) {
  const { type = '' } = setupAnswers(call) ?? {}
  if (/^(Partnership|Sole)/.test(type)) noteMissed(call, keptData(call, 'compliance', 'stand'))
}
