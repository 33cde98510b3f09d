/*
 * Ties everything about grades together into the one Module that the kernel gets: calls, record
 * kinds, jobs, skills, sample data, dues, reactions to events and notices. The work itself is done
 * in the imported functions; what is decided here is which event or notice leads where.
 */
import { RUNS_GRADES } from '../../model/grades/rights'
import type { Module } from '../kernel/module'
import { gradeLetter } from './changes/change-letters'
import { changeApproved, withdrawAllAbout } from './changes/decide'
import { giveTheRest, incrementLetters } from './changes/give-raises'
import { GradeChanges, Proposals } from './changes/grade-changes'
import { waits } from './changes/waits'
import { Frameworks, FrameworkVersions } from './frameworks/frameworks'
import { gratuityDues } from './gratuity-dues'
import { CurrentGrades, countAfterAll, effectiveDay, GradeEntries } from './history/entries'
import { followFirstDay } from './history/first-day'
import { JobGrades } from './jobs/job-grades'
import { methods } from './methods'
import { ownPaySkills } from './own-pay-skills'
import { sampleGrades } from './sample'
import { skills } from './skills'

/**
 * Spread into both notices under review, so that they go to those with the same right that
 * deciding on a change asks for.
 */
const admins = { may: RUNS_GRADES }

/**
 * A new record kind or job has to be listed here as well as defined. When somebody leaves, only
 * the person is handed on to withdrawAllAbout; the other two handlers take the event as it comes.
 * The notice of a decision is for managers, because they are the ones who may propose.
 */
export const grades: Module = {
  name: 'grades',
  methods,
  kinds: [Frameworks, FrameworkVersions, GradeEntries, CurrentGrades, GradeChanges, Proposals, JobGrades],
  jobs: [effectiveDay, gradeLetter, giveTheRest, incrementLetters, changeApproved],
  waits,
  skills: [...skills, ...ownPaySkills],
  sample: [sampleGrades],
  dues: gratuityDues,
  on: {
    'person.left': (call, { person }) => withdrawAllAbout(call, person),
    'person.dated': followFirstDay,
    'person.staysLonger': countAfterAll,
  },
  notifies: {
    review: {
      'grades.proposed': { label: 'Somebody proposes a promotion or an increment', ...admins },
      'grades.unwritten': { label: "A letter about a new grade couldn't be written", ...admins },
    },
    decision: {
      'grades.decided': {
        label: 'A promotion or an increment you proposed is decided',
        may: { area: 'people', role: 'manager' },
      },
    },
  },
}
