import { type TimePolicy, USUAL_POLICY } from '../../model/time/policy'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { kind } from '../kernel/store/kind'

export const Policy = kind<TimePolicy>('time_policy', { area: 'time', history: true })

const ID = 'policy'

export function timePolicy(call: ReadCall): TimePolicy {
  const {
    id: _id,
    rev: _rev,
    seq: _seq,
    ...policy
  } = call.records(Policy).get(ID) ?? {
    ...USUAL_POLICY,
    id: '',
    rev: 0,
    seq: 0,
  }
  return policy
}

export const saveTimePolicy = (call: ChangeCall, policy: TimePolicy) => {
  call.records(Policy).put({ ...policy, id: ID })
}
