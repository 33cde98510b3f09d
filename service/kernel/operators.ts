import type { ChangeCall, ReadCall } from './call'
import type { Company } from './company'

/**
 * Operators run VexoKX itself. An address in a record makes nobody one, as any company can write it there: they proved it
 * to be theirs when they signed in, and it still stands in the setting.
 */
export function noteOperator({ company, office }: ChangeCall, session: string, proved: string) {
  if (!office.settings.operators.includes(proved.toLowerCase())) return
  company.db.run('INSERT INTO operator_session (session, email) VALUES (?, ?)', session, proved.toLowerCase())
}

/** The operator's address with which a session was opened; empty for everybody else. */
export const provedOperator = ({ db }: Company, session: string) =>
  db.get<{ email: string }>('SELECT email FROM operator_session WHERE session = ?', session)?.email ?? ''

/** The addresses with which operators are signed in to a company. */
export const provedOperators = ({ db }: Company) =>
  db.all<{ email: string }>('SELECT DISTINCT email FROM operator_session').map(({ email }) => email)

export function isOperator({ company, office, caller }: ReadCall) {
  if (caller.way !== 'member' || caller.viewer) return false
  return office.settings.operators.includes(provedOperator(company, caller.session))
}
