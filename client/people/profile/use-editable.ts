/*
 * Narrows a list of fields, in its own order, to those that mayChange allows for the viewer's
 * scope and ownership.
 */
import { mayChange } from '../../../model/people/profile-fields'
import { usePeople } from '../use-people'
import type { AnyField } from './profile-texts'
import { useProfile } from './use-profile'

/** The fields that whoever looks may change here. */
export function useEditable(fields: AnyField[]) {
  const { isOwner } = usePeople().boot
  const { profile } = useProfile()
  return fields.filter(field => mayChange(field, profile.scope, isOwner))
}
