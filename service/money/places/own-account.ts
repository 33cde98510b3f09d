import type { HolderConsent } from '../../../model/money/place'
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
export function agreeAsHolder(call: ChangeCall, id: string, { statements, descriptions }: HolderConsent) {
  if (call.records(Places).need(id).holder !== call.me.id) refuseUnseen()
  call.records(Places).change(id, { consent: statements, letsRead: descriptions })
}

export const consentOf = ({ consent, letsRead }: Place): HolderConsent => ({
  statements: Boolean(consent),
  descriptions: Boolean(letsRead),
})

/** What banks write of somebody's own account is kept from every model until they let one read it. */
export const mayModelRead = ({ holder, letsRead }: Place) => !holder || Boolean(letsRead)
