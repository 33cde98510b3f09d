import { customerRoles } from './customers'
import { factoryRoles } from './factory'
import { marketingRoles } from './marketing'
import { officeRoles } from './office'
import { salesRoles } from './sales'

/** What a new job can begin with: each can be published as it is, once somebody is named who decides. */
export const ROLE_LIBRARY = [
  ...salesRoles,
  ...marketingRoles,
  ...customerRoles,
  ...factoryRoles,
  ...officeRoles,
]
