/*
 * Registers the people area with the kernel as a single object: its record kinds, methods, jobs,
 * event handlers, skills and the hooks through which the kernel and other modules reach it. The
 * work itself is done in the imported functions, and little more than wiring happens here. Events
 * told elsewhere arrive through `on`: rehire, for example, tells `person.back`, and the handler
 * here passes that person's id to keepAccount.
 */
import type { ReadCall } from '../kernel/call'
import type { Module } from '../kernel/module'
import { noteEarlierLevels } from './access/earlier-role'
import { BuiltinRules, RoleProfiles } from './access/role-records'
import { doubtWrittenAddresses, endEarlierNewAddresses, endNewAddress, offerWrittenAddress } from './address'
import { boot } from './boot'
import { deleteAccount, eraseAccountAgain, noteDeleted } from './deletion/delete-account'
import { listDeletion, listDeletionsAgain, noteKept } from './deletion/deletion-requests'
import { settle } from './deletion/forget-person'
import { keepAccount, keepEarlierReturns } from './deletion/keep-account'
import { noteEarlierRequests } from './deletion/request-deletion'
import { Departments } from './departments'
import { Disclosures } from './disclosures'
import { firstSteps } from './first-steps'
import { handOverTeam, teamOf } from './leaving/hand-over-team'
import { lastDayReminder, remindOfEarlierLeavers } from './leaving/last-day'
import { LockedFiles } from './locked-file'
import { members } from './members'
import { methods } from './methods'
import { notifies } from './notices'
import { outline } from './outline'
import { personFields } from './own-fields'
import { PayoutChanges, switchPayout } from './payouts/payouts'
import { People } from './people'
import { readFormerPositions } from './positions'
import { readAll } from './read-all'
import { sample } from './sample'
import { search } from './search'
import { changeAccess } from './skills/change-access-skill'
import { changeSomebody } from './skills/change-somebody-skill'
import { leaverSkills } from './skills/leaver-skills'
import { lockedDetail } from './skills/locked-detail-skill'
import { ownDetails } from './skills/own-details-skill'
import { ownNumberSkills } from './skills/own-number-skills'
import { ownWorkSkills } from './skills/own-work-skills'
import { profileSkills } from './skills/profile-skills'
import { remindJoiner } from './skills/remind-joiner-skill'
import { teamSkills } from './skills/team-skills'
import { whoHasAccess } from './skills/who-has-access-skill'
import { whoSeesYours } from './skills/who-sees-yours'
import { whomToAsk } from './skills/whom-to-ask-skill'
import { mailInvited } from './spreadsheet/import-people'
import { waits } from './waits'
import { peopleYear } from './year'

/**
 * Used by both meeting entries below. Callers use the result of `need` without a check for
 * undefined, which they do make after `get`, so it fits where a person has to exist.
 */
const needPerson = (call: ReadCall, id: string) => call.records(People).need(id)

/**
 * New kinds, jobs and skills of this area have to be added to these lists to be part of the
 * module. The removal test walks the kinds that modules register, so one listed here with an
 * `about` field is tested there too. `members` is spread together with `readAll` because its own
 * type leaves that method out. Skills that come as arrays are spread and single ones are named, so
 * that the list stays flat.
 */
export const people: Module = {
  name: 'people',
  methods,
  kinds: [People, LockedFiles, Disclosures, PayoutChanges, Departments, RoleProfiles, BuiltinRules],
  jobs: [
    endNewAddress,
    lastDayReminder,
    mailInvited,
    switchPayout,
    deleteAccount,
    listDeletion,
    noteKept,
    noteDeleted,
    settle,
  ],
  erases: { person: eraseAccountAgain },
  relist: listDeletionsAgain,
  catchUp: {
    'people.positions': call => readFormerPositions(call.records(People)),
    'people.addresses': doubtWrittenAddresses,
    'people.newAddresses': endEarlierNewAddresses,
    'people.kept': keepEarlierReturns,
    'people.lastDays': remindOfEarlierLeavers,
    'people.withoutAccount': noteEarlierRequests,
    'people.levels': noteEarlierLevels,
  },
  on: {
    'person.returned': (call, { person }) => {
      // All three events lead to keepAccount, but only a return goes on to offerWrittenAddress,
      // after the account has been dealt with.
      keepAccount(call, person)
      offerWrittenAddress(call, person)
    },
    'person.joined': (call, { person }) => keepAccount(call, person),
    'person.back': (call, { person }) => keepAccount(call, person),
  },
  members: { ...members, readAll },
  outline,
  boot,
  bearsFields: { person: personFields },
  firstSteps,
  year: peopleYear,
  notifies,
  meetings: {
    person: { openedBy: 'people.get', need: needPerson },
    offboard: { openedBy: 'people.offboard', need: needPerson },
  },
  handOvers: [
    {
      key: 'team',
      label: 'Give their people a new manager',
      // The number of people who would be passed on, zero when teamOf finds nobody. `count` and
      // `pass` both come from the hand-over code for teams, so a change to who belongs to a team
      // has to hold for both.
      count: (call, person) => teamOf(call, person).length,
      pass: handOverTeam,
    },
  ],
  search: [search],
  waits,
  skills: [
    lockedDetail,
    ...profileSkills,
    ...ownWorkSkills,
    ...ownNumberSkills,
    changeSomebody,
    ownDetails,
    remindJoiner,
    changeAccess,
    whoHasAccess,
    whoSeesYours,
    ...teamSkills,
    ...leaverSkills,
    whomToAsk,
  ],
  sample,
}
