import type { Role } from '../../model/access'
import type { Boot } from '../../model/shell/boot'

/** Managers to whom nobody reports have no people to count. */
export const leadsNobody = (role: Role, boot?: Boot) => role === 'manager' && boot?.time?.manages === false
