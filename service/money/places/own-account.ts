import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { everyone } from '../../people'
import { callerOf } from '../rights'
import { type Place, Places } from './place-records'

type Own = Pick<Place, 'holder' | 'consent'>

/** Only its holder knows what else lies in their own account: others bring its statements in once they agreed to it. */
export const mayStoreStatements = (call: ReadCall, { holder, consent }: Own) =>
  !holder || Boolean(consent) || holder === callerOf(call)

export function checkStatements(call: ReadCall, place: Own) {
  if (!mayStoreStatements(call, place))
    refuse(
      `Only ${everyone(call).nameOf(place.holder)} gives the statements of their own account, until they let the company store them.`,
      'forbidden',
    )
}

/** What was stored before stays. */
export function agreeToStatements(call: ChangeCall, id: string, { statements }: { statements: boolean }) {
  if (call.records(Places).need(id).holder !== call.me.id) refuseUnseen()
  call.records(Places).change(id, { consent: statements })
}
