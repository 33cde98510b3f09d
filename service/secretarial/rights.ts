import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { isOpenTo } from '../kernel/rights'
import { hasCompliance } from '../people'

/** Whoever keeps the company book. */
export const keepsBook = (call: ReadCall) =>
  hasCompliance(call, 'secretarial') && isOpenTo(call.me, 'cosec', 'change')

export function checkKeepsBook(call: ReadCall) {
  if (!keepsBook(call)) refuse('Ask an owner for “Company secretarial” in Roles and access.', 'forbidden')
}

/** Others look up its papers. */
export function checkReadsPapers(call: ReadCall) {
  if (!hasCompliance(call, 'secretarial') && !hasCompliance(call, 'records'))
    refuse(
      'Ask an owner for “Company secretarial” or “See company records” in Roles and access.',
      'forbidden',
    )
}
