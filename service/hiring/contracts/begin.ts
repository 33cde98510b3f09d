import { USUAL_LAYOUT } from '../../../model/hiring/contracts'
import type { ChangeCall } from '../../kernel/call'
import { Contracts } from './contracts'
import { keepVersion } from './save-contract'
import { agreements } from './texts/agreements'
import { employment } from './texts/employment'

/** Every company starts with a contract of each kind, which is its own to change. */
export function beginContracts(call: ChangeCall) {
  const state = { version: 1, archived: false, seeded: true, by: '', at: call.now.toISOString() }
  for (const text of [...employment, ...agreements])
    keepVersion(call, call.records(Contracts).add({ ...text, layout: USUAL_LAYOUT, ...state }))
}
