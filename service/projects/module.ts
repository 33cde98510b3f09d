/*
 * Describes the projects area to the rest of the program as one object: its methods, kinds of
 * records, jobs, notices, skills and answers to events elsewhere. Hardly any work is done here;
 * the entries point to functions in the folders beside it. The names used as keys have to agree
 * with those folders: a notice is sent with a kind and an event that are both listed here, and the
 * job to catch up on goes by the name it was defined with.
 */
import type { Module } from '../kernel/module'
import { Comments } from './items/comments'
import { Descriptions, Items, OPEN, Relations } from './items/items'
import { releaseItems } from './items/release-items'
import { remindLater, remindOfWork } from './items/remind'
import { needItem } from './items/seen-item'
import { methods } from './methods'
import { workBadge } from './overview/home'
import { workTasks } from './overview/my-work'
import { countLed, passOnLed } from './portfolio/leading'
import { Milestones } from './portfolio/milestones'
import { Goals, Projects, Updates } from './portfolio/projects'
import { sampleWork } from './sample'
import { search } from './search'
import { companyMonth } from './skills/company-month'
import { companyWeek } from './skills/company-week'
import { handOverItems } from './skills/hand-over-items-skill'
import { helpWithTask } from './skills/help-skill'
import { itemSkills } from './skills/item-skills'
import { itemStandingSkills } from './skills/item-standing-skills'
import { myWorkSkills } from './skills/my-work-skills'
import { commentsOnOwn } from './skills/own-comments-skill'
import { personWork } from './skills/person-work-skill'
import { projectDates } from './skills/project-dates-skill'
import { projectItems } from './skills/project-items-skill'
import { projectSkills } from './skills/project-skills'
import { remindedWhen } from './skills/reminded-when-skill'
import { addSteps } from './skills/steps-skill'
import { teamLoad } from './skills/team-load-skill'
import { unownedItems } from './skills/unowned-skill'
import { workDone } from './skills/work-done-skill'
import { joinDepartments } from './teams/join-departments'
import { keepDepartmentPeople, keepRolePeople } from './teams/keep-people'
import { Labels, Teams, teamOfDepartment } from './teams/teams'
import { Views } from './views'
import { workYear } from './year'

/**
 * The daily reminder stands here twice: `jobs` holds what runs, and `catchUp` holds, under the
 * job's name, the function that plans its next run. The job plans the following morning itself
 * each time it runs. Under `notifies` the outer key is the kind and the inner one the event, so
 * `work.moved` belongs to `projects` while `work.due` belongs to `due`. A new event sent from the
 * items needs its line there as well, with the area and, where guests must not hear of it, the
 * role. Names under `kinds` cover every record type that this object brings along.
 */
export const projects: Module = {
  name: 'projects',
  methods,
  kinds: [
    Comments,
    Descriptions,
    Goals,
    Items,
    Labels,
    Milestones,
    Projects,
    Relations,
    Teams,
    Updates,
    Views,
  ],
  jobs: [remindOfWork],
  catchUp: { 'projects.remind': remindLater },
  tasks: workTasks,
  badges: workBadge,
  year: workYear,
  notifies: {
    assigned: { 'work.assigned': { label: 'Somebody gives you a work item', may: { area: 'projects' } } },
    due: { 'work.due': { label: 'Your work is due tomorrow', may: { area: 'projects' } } },
    overdue: { 'work.overdue': { label: 'Your work is late since yesterday', may: { area: 'projects' } } },
    mention: {
      'work.mentioned': { label: 'Somebody mentions you on a work item', may: { area: 'projects' } },
    },
    projects: {
      'work.commented': { label: 'Somebody comments on work you follow', may: { area: 'projects' } },
      'work.moved': { label: 'Work you follow gets another status', may: { area: 'projects' } },
      'update.posted': {
        label: 'Somebody writes how a project of yours goes',
        // guests don't see projects
        may: { area: 'projects', role: 'member' },
      },
    },
  },
  on: {
    'department.merged': (call, { department, into }) => joinDepartments(call, department, into),
    'department.removed': (call, { department, people }) => keepDepartmentPeople(call, department, people),
    'role.removed': (call, { role, people }) => keepRolePeople(call, role, people),
    'person.erased': (call, { person }) => releaseItems(call, person),
  },
  teamOfDepartment,
  handOvers: [
    {
      key: 'projects',
      label: 'Hand over their open work items',
      // Counts what is still to do for this person: finished and archived items are left out, so
      // somebody with only such items has a count of zero.
      count: (call, person) =>
        call.records(Items).count({ assigneeId: person, closed: OPEN, archived: false }),
      // Narrowed to open work, so finished items keep the name of who did them. When a person is
      // erased, the same function is called above without this limit.
      release: (call, person) => releaseItems(call, person, { closed: OPEN }),
    },
    {
      key: 'leading',
      label: 'Pass on the projects, goals and teams they lead',
      count: countLed,
      pass: passOnLed,
    },
  ],
  meetings: {
    issue: { openedBy: 'projects.issue', need: needItem },
    project: { openedBy: 'projects.project', need: (call, id) => call.seen(Projects).need(id) },
  },
  search,
  skills: [
    companyWeek,
    companyMonth,
    helpWithTask,
    // of a project that is only named, people want to know how it goes
    ...projectSkills,
    ...myWorkSkills,
    ...itemSkills,
    addSteps,
    handOverItems,
    commentsOnOwn,
    ...itemStandingSkills,
    projectItems,
    projectDates,
    personWork,
    workDone,
    teamLoad,
    unownedItems,
    remindedWhen,
  ],
  sample: [sampleWork],
}
