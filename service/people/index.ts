export { setCompliance } from './access/access'
export { hasCompliance } from './access/compliance'
export { roleProfileOf } from './access/role-profiles'
export { addPerson, type NewPerson } from './add-person'
export { proveAddress } from './address'
export {
  afterApproval,
  carryOut,
  checkDecision,
  checkIsAsSeen,
  checkIsNotOneself,
  isQuiet,
  quietTime,
  undoApproval,
  waitsForOthers,
} from './deciding'
export { Departments, departmentNames, departments } from './departments'
export { Disclosures, logDisclosure } from './disclosures'
export { everyone } from './everyone'
export { mailJoinLink } from './joining/invite'
export { birthdayOf, lockedFile, openPayNumbers, payNumbers } from './locked-file'
export { checkMayMailOutside } from './mail-outside'
export { keptWhileRoles, withRole } from './notices'
export { People } from './people'
export { isPeopleAdmin, reachOf, scopeOf, scopes, teamOf } from './scope'
