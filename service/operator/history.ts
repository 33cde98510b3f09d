import type { OuterCall } from '../kernel/outer-call'
import { operatorOf } from './operator-of'

interface Done {
  action: string
  company: number
  name: string
  note?: string
}

/** What operators did and why. It lies outside the companies: owners download theirs, and a deleted one has none. */
export function noteDone(call: OuterCall, { action, company, name, note = '' }: Done) {
  call.office.accounts.db.run(
    'INSERT INTO operator_history (at, who, action, company, name, note) VALUES (?, ?, ?, ?, ?, ?)',
    call.now.toISOString(),
    operatorOf(call).email,
    action,
    company,
    name,
    note,
  )
}
