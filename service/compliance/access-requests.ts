/*
 * Keeps requests for more Compliance permissions, from asking to an owner's answer. A request
 * starts as Pending and moves once, to Approved or Declined; only approval changes what the person
 * may do. Company owners are told of a new request, and whoever asked is told of the answer.
 */
import type { AccessRequest } from '../../model/compliance/boot'
import { type CompliancePermission, permissionLabel } from '../../model/people/access-levels'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { kind, type Rec } from '../kernel/store/kind'
import { notify } from '../notify'
import { checkDecision, companyOwners, setCompliance } from '../people'
import { may } from './rights'

/**
 * The columns are the fields that the lookups here filter or sort by: who asked, the state and the
 * time.
 */
export const AccessRequests = kind<Omit<AccessRequest, 'id'>>('compliance_access_request', {
  area: 'compliance',
  history: true,
  columns: ['by', 'st', 'at'],
  indexes: [['st'], ['by']],
  about: 'by',
  personal: ['why'],
})

/**
 * Drops the store's own rev and seq, so that only the request itself goes out.
 */
export const accessRequest = ({
  rev: _rev,
  seq: _seq,
  ...asked
}: Rec<Omit<AccessRequest, 'id'>>): AccessRequest => asked

export function askForAccess(call: ChangeCall, perm: CompliancePermission, why: string) {
  const by = call.me.id
  // Only a waiting request for the same permission blocks a new one: after a refusal somebody may
  // ask again, and may have requests for different permissions waiting side by side.
  if (may(call, perm)) refuse('You can do this already.')
  if (
    call
      .records(AccessRequests)
      .find({ by, st: 'Pending' })
      .some(asked => asked.perm === perm)
  )
    refuse('You have asked for this already.')
  call.records(AccessRequests).add({ by, perm, why, at: call.now.toISOString(), st: 'Pending' })
  notify(call, {
    to: companyOwners(call),
    kind: 'review',
    event: 'compliance.access',
    text: `${call.me.name} asks for Compliance access: ${permissionLabel(perm)}${why && ` (${why})`}`,
    link: 'access',
  })
  // This text names neither the person nor the permission, unlike the notice to owners.
  call.tell('channels.told', {
    ...{ kind: 'review', text: 'A request for Compliance access waits for an answer.', link: 'access' },
  })
}

export const accessAskedFor = (call: ReadCall): AccessRequest[] =>
  call.records(AccessRequests).find({ st: 'Pending' }, { by: 'at' }).map(accessRequest)

/** Owners give what was asked for, or don't. */
export function decideAccess(call: ChangeCall, id: string, yes: boolean) {
  const request = call.records(AccessRequests).need(id)
  const { by, perm, st } = request
  // Has to come before the change: a second answer to the same request finds it no longer Pending
  // and is turned away as stale.
  checkDecision(call, request, { waits: st === 'Pending' })
  call.records(AccessRequests).change(id, { st: yes ? 'Approved' : 'Declined' })
  // Adds to the permissions held now, not to those at the time of asking. The Set keeps one given
  // meanwhile from appearing twice: upload and ask, plus ask, stays upload and ask.
  if (yes) setCompliance(call, by, now => [...new Set([...now, perm])])
  notify(call, {
    to: by,
    kind: 'decision',
    event: 'compliance.access-decided',
    text: yes
      ? `You can now do this in Compliance: ${permissionLabel(perm)}.`
      : `Your request for “${permissionLabel(perm)}” in Compliance was declined.`,
    link: 'compliance.overview',
  })
}
