import type { VexoCompanySettings } from '../../../model/assistant/settings'
import type { ReadCall } from '../../kernel/call'
import type { Member } from '../../kernel/caller'

const RULE = { mode: 'act', capUsd: 0 } as const

/** What the company decided about its assistant. */
export const vexoSettings = (_call: ReadCall): VexoCompanySettings => ({
  on: true,
  capUsd: 0,
  roles: { owner: RULE, admin: RULE, manager: RULE, member: RULE, guest: RULE },
  engine: '',
  rev: 0,
})

/** What somebody may spend this month in US dollars, and how much of it they did; at 100 nothing is left. */
export const vexoAllowance = (_call: ReadCall, _person: Member) => ({ cap: 0, pct: 0 })
