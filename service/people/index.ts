export { changeAccess, setCompliance } from './access/access'
export { leadsChange } from './access/leads'
export { roleProfileOf } from './access/role-profiles'
export { whoMay } from './access/who-may'
export { keptWhileRoles, RIGHTS_FROM, withRole } from './access/with-role'
export { addPerson, type NewPerson } from './add-person'
export { proveAddress } from './address'
export { afterApproval, carryOut, isQuiet, quietTime, undoApproval } from './after-approval'
export { checkDecision, checkIsAsSeen, checkIsNotOneself, checkStillWaits, waitsForOthers } from './deciding'
export { eraseAccount, stopDeletion } from './deletion/delete-account'
export { Departments, departmentNames, departments } from './departments'
export { Disclosures, logDisclosure, logFileDisclosure } from './disclosures'
export { everyone, managersOf } from './everyone'
export { askAgain } from './joining/approve'
export { INVITATION, listInvited, mailJoinLink, sendInvitation } from './joining/invite'
export { joinerOf, stepsDone } from './joining/joiner'
export { readInvitation } from './joining/read-invitation'
export { sendDetails } from './joining/sign'
export { beginOfStay, callOffJoining, takeOn } from './joining/take-on'
export { welcomeLink } from './joining/welcome-link'
export { birthdayOf, changeLockedFile, lockedFile, openPayNumbers, payNumbers } from './locked-file'
export { memberOf } from './members'
export { checkNamesake } from './namesakes'
export { companyOwners } from './owners'
export { People } from './people'
export { updatePerson } from './profile/update-person'
export { isPeopleAdmin, reachOf, scopeOf, scopes, teamOf } from './scope'
export { ableNamed, namesOfAble } from './skills/able-named'
export { answeringManager } from './skills/answering-manager'
export { whereTheirs } from './skills/change-somebody-skill'
export { colleagueByJob } from './skills/colleague-by-job'
export {
  DEPARTMENTS_CALLED,
  departmentCalled,
  isWorkOf,
  JOBS_CALLED,
  JOBS_IN_BANGLA,
  JOINED_ENDING,
  KINDS_OF_WORK,
  whoDoes,
} from './skills/departments-called'
export { doesSalaries } from './skills/does-salaries'
export { allOnProbation, probationNotEntered } from './skills/on-probation'
export { hasGone, staffDoing, staffOf, staffUnder } from './skills/staff'
export { bookkeepers, peopleStaff } from './skills/whom-to-ask-skill'
export { checkRows } from './spreadsheet/check-rows'
export { importPeople } from './spreadsheet/import-people'
export { checkColumns, listedPeople, peopleColumns, peopleTable } from './spreadsheet/people-table'
export { LONGEST_NAME, tidyName } from './tidy-name'
