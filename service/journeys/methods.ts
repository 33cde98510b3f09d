/*
 * Binds the journey methods to a title, the right that each needs, the arguments it takes and the
 * function that runs it. The work itself is done in the design, library and plans folders; the
 * small functions here mostly decide what is answered. Where a journey is changed, the change runs
 * first and journeysAnswer reads afterwards, so that the sender gets the state with the change in
 * it. Changes to a plan do the same with joinerPlan, which asks for a person and not for a plan.
 */
import { z } from 'zod'
import { IN_HIRING } from '../../model/hiring/rights'
import type { JourneyMethods, PlanChange } from '../../model/journeys/methods'
import { BUILDS_JOURNEYS, IN_JOURNEYS, LEADS_JOINERS } from '../../model/journeys/rights'
import { as, flag, id, listOf, optional, person, text } from '../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { deleteJourney, giveToJobs } from './design/give-to-jobs'
import { JOURNEY } from './design/journey-shape'
import { journeyOptions, journeysAnswer } from './design/journeys-answer'
import { archiveJourney, chooseDefault, saveJourney } from './design/save-journey'
import { addRole, removeRole } from './library/add-role'
import { roleLibrary } from './library/role-library'
import { joinerBoard } from './plans/board'
import { changePlan, endPlan } from './plans/change-plan'
import { finishStep, openCourseOf, reviewStep } from './plans/finish-step'
import { joinerPlan } from './plans/plan-view'
import { startByHand } from './plans/start-plan'

/**
 * Shared by the methods below. The order of takes is the order in which run gets the values after
 * call, so the two must be changed together.
 */
const journey = id('journey')
const plan = id('plan')
const step = id('step')
const role = id('role')

/**
 * Only the length is checked here, so an empty string passes as well as a field left out.
 */
const someone = z.string().max(80).optional()
/**
 * Each field may be left out, so a change names just what it touches, and an empty object passes
 * too. A ramp that is sent must say hold: null, or a share from 0 to 1, so half is 0.5 and 50 is
 * refused. Its override can be null but no other value. Text is trimmed before it is measured, and
 * from and to are held to five characters without being read as times.
 */
const CHANGE = z.object({
  ...{ skip: someone, reopen: someone, manager: someone, reviewer: someone, buddy: someone },
  reason: z.string().trim().max(400).optional(),
  workingHours: z
    .object({
      on: z.boolean(),
      ...{ from: z.string().max(5), to: z.string().max(5) },
      ...{ days: z.string().trim().max(80), note: z.string().trim().max(200) },
    })
    .partial()
    .optional(),
  ramp: z
    .object({
      hold: z.number().min(0).max(1).nullable(),
      reason: z.string().trim().max(400).optional(),
      override: z.null().optional(),
    })
    .optional(),
}) satisfies z.ZodType<PlanChange>
/**
 * Unlike in a change of a plan, all three must be sent, though each may be empty.
 */
const SAID = z.object({
  ...{ note: z.string().trim().max(2000), with: z.string().trim().max(120) },
  outcome: z.string().trim().max(300),
})

export const methods: MethodsOf<JourneyMethods> = {
  'onb.templates': read({ title: 'See the journeys', may: BUILDS_JOURNEYS, takes: [], run: journeysAnswer }),
  'onb.template.save': change({
    title: 'Make or change a journey',
    may: BUILDS_JOURNEYS,
    takes: [as('journey', JOURNEY)],
    // The id goes back beside the journeys, as whoever makes a new one can't know it before it is
    // saved.
    run(call, sent) {
      const { id: saved } = saveJourney(call, sent)
      return { ...journeysAnswer(call), saved }
    },
  }),
  'onb.template.archive': change({
    title: 'Archive a journey, or bring it back',
    may: BUILDS_JOURNEYS,
    takes: [journey, flag('archived')],
    // One method goes both ways, by the flag.
    run(call, id, archived) {
      archiveJourney(call, id, archived)
      return journeysAnswer(call)
    },
  }),
  'onb.template.delete': danger({
    title: 'Delete a journey',
    may: BUILDS_JOURNEYS,
    takes: [journey],
    run: deleteJourney,
  }),
  'onb.template.default': change({
    title: 'Choose the journey for everybody whose job gives none',
    may: BUILDS_JOURNEYS,
    takes: [as('journey', z.string().max(80))],
    // The argument is a plain string and not an id as in the methods around it, so an empty one
    // gets through to chooseDefault as well.
    run(call, id) {
      chooseDefault(call, id)
      return journeysAnswer(call)
    },
  }),
  'onb.template.jobs': change({
    title: 'Choose the jobs that give a journey',
    may: BUILDS_JOURNEYS,
    takes: [journey, listOf(id('job'), 2000)],
    run(call, id, jobs) {
      giveToJobs(call, id, jobs)
      return journeysAnswer(call)
    },
  }),
  'onb.library': read({ title: 'See the role library', may: BUILDS_JOURNEYS, takes: [], run: roleLibrary }),
  'onb.role.add': change({
    title: 'Add a role of the library to a journey',
    may: BUILDS_JOURNEYS,
    takes: [journey, role],
    // What addRole answers is spread last, so it wins over a field of the same name in the
    // journeys answer.
    run(call, id, added) {
      const done = addRole(call, id, added)
      return { ...journeysAnswer(call), ...done }
    },
  }),
  'onb.role.remove': change({
    title: 'Take a role out of a journey',
    may: BUILDS_JOURNEYS,
    takes: [journey, role],
    run(call, id, removed) {
      removeRole(call, id, removed)
      return journeysAnswer(call)
    },
  }),
  'hiring.onboarding.options': read({
    title: 'See what a job can give to whoever is hired',
    may: IN_HIRING,
    takes: [],
    run: journeyOptions,
  }),

  'onb.board': read({ title: 'See how joiners get on', may: LEADS_JOINERS, takes: [], run: joinerBoard }),
  'onb.plan': read({
    title: "Open somebody's onboarding plan",
    may: IN_JOURNEYS,
    takes: [person('person')],
    run: joinerPlan,
  }),
  'onb.start': change({
    title: 'Start an onboarding plan',
    may: LEADS_JOINERS,
    takes: [
      person('person'),
      as('chosen', z.object({ templateId: z.string().min(1).max(80), track: z.string().max(80).optional() })),
    ],
    // The id is that of a person, so the plan can be read with it once startByHand has made one.
    run(call, id, chosen) {
      startByHand(call, id, chosen)
      return joinerPlan(call, id)
    },
  }),
  'onb.plan.update': change({
    title: 'Change an onboarding plan',
    may: LEADS_JOINERS,
    takes: [plan, as('change', CHANGE)],
    // Here the id is that of the plan. The changed plan says whose it is, and as it is an argument
    // of joinerPlan, the change is made before anything is read.
    run: (call, id, changes) => joinerPlan(call, changePlan(call, id, changes).person),
  }),
  'onb.plan.end': danger({
    title: 'End an onboarding plan early',
    may: BUILDS_JOURNEYS,
    takes: [plan, text('reason', 400)],
    // Ending asks for the right to build journeys, while changing a plan asks only for the right
    // to lead joiners.
    run: (call, id, reason) => joinerPlan(call, endPlan(call, id, reason).person),
  }),
  'onb.task.open': change({
    title: 'Open the course of an onboarding step',
    may: IN_JOURNEYS,
    takes: [step],
    run: openCourseOf,
  }),
  'onb.task.done': change({
    title: 'Finish an onboarding step',
    may: IN_JOURNEYS,
    takes: [step, as('said', SAID)],
    // Just the status of what finishStep answers goes back, not the steps with it.
    run: (call, id, said) => ({ plan: { status: finishStep(call, id, said).status } }),
  }),
  'onb.task.review': change({
    title: "Approve a joiner's step, or send it back",
    may: IN_JOURNEYS,
    takes: [
      step,
      as('decision', z.enum(['approve', 'send back'])),
      text('note', 2000),
      optional(text('since', 40)),
    ],
    run: reviewStep,
  }),
}
