/*
 * Hands the journeys to the kernel as one module: their records, methods, jobs, notices, and what
 * they do when something happens to a person, a course or a certificate. Nearly all of it is
 * imported, and only small questions are answered here. Those turn on the plans with status
 * Active: they decide whether notices are offered in the settings, and who is listed as a joiner
 * to follow.
 */
import type { FollowedPerson } from '../../model/notify/methods'
import { GIVES_COURSES, IN_TRAINING } from '../../model/training/rights'
import type { ReadCall } from '../kernel/call'
import type { Module } from '../kernel/module'
import { hasRight } from '../kernel/rights'
import { everyone } from '../people'
import { JourneySettings, Journeys } from './design/journeys'
import { methods } from './methods'
import { awaitsCheckpoint, giveBackLeads } from './plans/awaits-checkpoint'
import { movePlans, newDay, remindOfSteps } from './plans/each-day'
import { helpers } from './plans/helpers'
import { followCourse, followLeaver, followPerson, followRole, followWithdrawal } from './plans/on-people'
import { onboardedPeople } from './plans/onboarded'
import { onboardingPreview } from './plans/onboarding-preview'
import { stepTasks } from './plans/own-plan'
import { PlanSteps, Plans } from './plans/plans'
import { startOnApproval } from './plans/start-plan'
import { stillClosed } from './plans/still-closed'
import { sampleJourney } from './sample'
import { skills } from './skills'

/** Settings offer nothing of it where nobody is on a plan. */
const concerns = (call: ReadCall) => call.records(Plans).first({ status: 'Active' }) !== undefined
/**
 * Asked anew on each call, and one active plan of anybody is enough. This one goes with notices
 * that reach people about their own plan, or about a part they have in another's.
 */
const FOR_ALL = { may: IN_TRAINING, concerns }
/**
 * The same condition with a narrower right, for notices about a joiner whom somebody watches.
 */
const FOR_LEADS = { may: GIVES_COURSES, concerns }

/**
 * A move and a new date both lead to followPerson, so a change there touches both events. The name
 * joiners is used here before it is declared, which works only because it is a function
 * declaration; as a const it would throw when the module loads.
 */
export const journeys: Module = {
  name: 'journeys',
  methods,
  kinds: [Journeys, JourneySettings, Plans, PlanSteps],
  catchUp: { 'journeys.leads': giveBackLeads },
  jobs: [newDay, movePlans, remindOfSteps],
  on: {
    'person.joined': startOnApproval,
    'person.moved': followPerson,
    'person.dated': followPerson,
    'person.ranked': followRole,
    'person.left': followLeaver,
    'course.passed': followCourse,
    'certificate.withdrawn': followWithdrawal,
  },
  tasks: stepTasks,
  skills,
  joiners,
  helpers,
  stillClosed,
  // The letter L is the checkpoint for live leads, the same one that advance looks for when it
  // counts from gate_L.
  waitsForLeads: (call, person) => awaitsCheckpoint(call, person, 'L'),
  onboarding: onboardingPreview,
  onboarded: onboardedPeople,
  sample: [sampleJourney],
  meetings: {
    joiner: { openedBy: 'onb.plan', need: (call, person) => call.seen(Plans).first({ person }) },
    journey: { openedBy: 'onb.templates', need: (call, id) => call.seen(Journeys).need(id) },
  },
  reports: { 'training.board': 'Joiners' },
  notifies: {
    assigned: {
      'journey.started': { label: 'Your onboarding plan begins', ...FOR_ALL },
      'journey.buddy': { label: 'You are the buddy of somebody new', ...FOR_ALL },
    },
    review: { 'journey.toReview': { label: 'A step of a joiner waits for your word', ...FOR_ALL } },
    decision: { 'journey.reviewed': { label: 'A step of yours is approved, or needs a fix', ...FOR_ALL } },
    due: { 'journey.due': { label: 'Onboarding steps of yours are due today', ...FOR_ALL } },
    overdue: { 'journey.overdue': { label: 'Onboarding steps of yours are late', ...FOR_ALL } },
    progress: { 'journey.step': { label: 'A joiner whom you watch finishes a step', ...FOR_LEADS } },
    gate: {
      'journey.gate': { label: 'A joiner whom you watch passes a checkpoint', ...FOR_LEADS },
      'journey.done': { label: 'An onboarding plan is finished', ...FOR_ALL },
    },
  },
}

/** A buddy does their part, and hears nothing of the others. */
function joiners(call: ReadCall): FollowedPerson[] {
  // The right is asked before any plan is read, so whoever lacks it gets an empty list and no
  // error.
  if (!hasRight(call, GIVES_COURSES)) return []
  const { byId, nameOf } = everyone(call)
  // An empty array drops an entry and a single object keeps it, so flatMap filters and maps in one
  // go. Nobody follows themselves, and a person without a known job title gets an empty one.
  return call
    .seen(Plans)
    .find({ status: 'Active' })
    .flatMap(({ person }) =>
      person === call.me.id
        ? []
        : { pid: person, name: nameOf(person), title: byId.get(person)?.jobTitle ?? '' },
    )
}
