import type { LeadsMe } from '../../../model/leads/methods'
import { firstName } from '../../../model/names'

/** Who works a lead, where there is little room. */
export function ownerFirstName({ team }: LeadsMe, owner: string) {
  if (!owner) return 'No owner'
  const name = team.find(({ id }) => id === owner)?.name
  return name ? firstName(name) : 'Former seller'
}
