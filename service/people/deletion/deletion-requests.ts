import type { Role } from '../../../model/access'
import { addDays, dayBegins } from '../../../model/dates'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { everyone } from '../everyone'

/** In which somebody can still say that they never asked. */
export const COOLING_OFF = 30

interface Request {
  id: string
  person: string
  name: string
  email: string
  role: Role
  reason: string
  requested_at: string
  due: string
}

/** Those who run VexoKX see requests without opening a company, and owners don't take them along with their data. */
export const listDeletion = job<Request>('account.delete.listed', { always: true, run: list })

/** The reason is lost with the accounts, as it lies nowhere else. */
export function listDeletionsAgain(call: ReadCall) {
  for (const { id: person, deletion, name, email, role } of everyone(call).byId.values())
    if (deletion) {
      const requested_at = dayBegins(addDays(deletion.due, -COOLING_OFF))
      list(call, { ...deletion, person, name, email, role, reason: '', requested_at })
    }
}

/** The company has them back: who decided so is its own business. */
export const noteKept = job<{ id: string; at: string }>('account.delete.kept', {
  always: true,
  run({ office }, { id, at }) {
    office.accounts.db.run(
      `UPDATE deletion_request SET cancelled_at = ?, cancelled_by = 'their company', cancel_reason = ?
       WHERE id = ? AND cancelled_at = '' AND done_at = ''`,
      ...[at, 'they came back', id],
    )
  },
})

function list({ office, company }: ReadCall | ChangeCall, request: Request) {
  office.accounts.db.run(
    `INSERT OR IGNORE INTO deletion_request (id, company, person, name, email, role, reason, requested_at, due)
     VALUES (@id, @company, @person, @name, @email, @role, @reason, @requested_at, @due)`,
    { ...request, company: company.number },
  )
}
