/*
 * Declares the methods for projects, milestones, updates and goals: who may call them, what
 * arguments they take, and which function does the work. The schemas check the shape of what is
 * sent and trim its text. Rules that need stored records, such as who may change a goal, belong to
 * the functions that run. Every method here asks for the same role.
 */
import { z } from 'zod'
import type { ProjectMethods } from '../../../model/projects/methods'
import { GOAL_STATUSES, HEALTH_VALUES, PROJECT_STATUS_LABELS } from '../../../model/projects/project'
import { as, DAY_OR_NONE, id, listOf, optional, RICH_DOC, text } from '../../kernel/arguments'
import { checkPictures } from '../../kernel/files/check-pictures'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { LABEL_COLOR } from '../arguments'
import { deleteGoal, saveGoal } from './goals'
import { projectDetail } from './project-detail'
import { deleteMilestone, deleteProject, saveMilestone, saveProject } from './save-project'
import { draftUpdate, postUpdate } from './updates'

/**
 * Names each method that the table must hold, so a missing or misspelt one fails to compile.
 */
type PortfolioMethods = Pick<
  ProjectMethods,
  | 'projects.project'
  | `projects.project.${'save' | 'delete'}`
  | `projects.milestone.${'save' | 'delete'}`
  | `projects.update.${'draft' | 'post'}`
  | `projects.goal.${'save' | 'delete'}`
>

const ID = z.string().max(80)
/**
 * Trimmed before it is measured, so spaces don't make up for a missing letter.
 */
const NAME = z.string().trim().min(2, 'Give it a name of two letters or more.').max(200)
/**
 * Null says that a goal has no such number, which differs from leaving the field out.
 */
const NUMBER = z.number().nullable()

/**
 * All fields may be absent, since one schema serves both a new project and a change to one field.
 * That a new one needs a name can't be told from the shape, so it is checked on saving. A
 * milestone, by contrast, sends its name and target every time.
 */
const PROJECT = z.object({
  id: ID.optional(),
  name: NAME.optional(),
  summary: z.string().trim().max(500).optional(),
  teamId: ID.optional(),
  leadId: ID.optional(),
  start: DAY_OR_NONE.optional(),
  target: DAY_OR_NONE.optional(),
  goalId: ID.optional(),
  color: LABEL_COLOR.optional(),
  status: z.enum(Object.keys(PROJECT_STATUS_LABELS) as (keyof typeof PROJECT_STATUS_LABELS)[]).optional(),
  archived: z.boolean().optional(),
  doc: RICH_DOC.optional(),
})

/**
 * As with projects, the name may be absent here, and saveGoal refuses a new goal without one.
 */
const GOAL = z.object({
  id: ID.optional(),
  name: NAME.optional(),
  about: z.string().trim().max(2000).optional(),
  ownerId: ID.optional(),
  target: DAY_OR_NONE.optional(),
  status: z.enum(GOAL_STATUSES).optional(),
  metric: z.string().trim().max(60).optional(),
  from: NUMBER.optional(),
  to: NUMBER.optional(),
  now: NUMBER.optional(),
})

/**
 * The least that each method asks for. It lets a member reach saveGoal, for one, which then tells
 * an owner from a manager.
 */
const shared = { area: 'projects', role: 'member' } as const

export const portfolioMethods: MethodsOf<PortfolioMethods> = {
  'projects.project': read({
    may: shared,
    title: 'Open a project',
    takes: [id('project')],
    run: projectDetail,
  }),
  'projects.project.save': change({
    may: shared,
    title: 'Start or change a project',
    takes: [as('project', PROJECT)],
    // Looks only at the document, which is undefined when a save leaves it out.
    prepare: (_, [{ doc }]) => checkPictures(doc),
    // The bare id is wrapped in an object, which is what callers read it from.
    run: (call, project) => ({ id: saveProject(call, project) }),
  }),
  'projects.project.delete': danger({
    may: shared,
    title: 'Delete a project',
    takes: [id('project')],
    run: deleteProject,
  }),
  'projects.milestone.save': change({
    may: shared,
    title: 'Add or change a milestone',
    takes: [as('milestone', z.object({ id: ID.optional(), projectId: ID, name: NAME, target: DAY_OR_NONE }))],
    run: saveMilestone,
  }),
  'projects.milestone.delete': change({
    may: shared,
    title: 'Remove a milestone',
    takes: [id('milestone')],
    run: deleteMilestone,
  }),
  'projects.update.draft': read({
    may: shared,
    title: "Draft a project's update",
    takes: [id('project')],
    run: draftUpdate,
  }),
  'projects.update.post': change({
    may: shared,
    title: 'Tell how a project is going',
    takes: [
      id('project'),
      as('health', z.enum(HEALTH_VALUES)),
      text('text', 10_000),
      optional(listOf(id('files'), 10)),
    ],
    // An update without files passes on an empty list rather than undefined.
    run: (call, project, health, body, files = []) => postUpdate(call, project, health, body, files),
  }),
  'projects.goal.save': change({
    may: shared,
    title: 'Set a goal or its number',
    takes: [as('goal', GOAL)],
    // The same answer for a new goal and a changed one: the id it is stored under.
    run: (call, goal) => ({ id: saveGoal(call, goal) }),
  }),
  'projects.goal.delete': change({
    may: shared,
    title: 'Remove a goal',
    takes: [id('goal')],
    run: deleteGoal,
  }),
}
