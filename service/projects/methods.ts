/*
 * Gathers the calls that screens can make on projects into one table. Items, portfolio and teams
 * bring their own methods; the few that belong to none of them are written here. Each entry says
 * who may call it and which arguments it takes, and hands over to a function elsewhere that does
 * the work.
 */
import { z } from 'zod'
import { DASHBOARD_SCOPES } from '../../model/projects/dashboard'
import type { ProjectMethods } from '../../model/projects/methods'
import { as, id, optional, text } from '../kernel/arguments'
import { change, type MethodsOf, read } from '../kernel/method'
import { projectsBoot } from './boot'
import { itemMethods } from './items/methods'
import { workDashboard } from './overview/dashboard'
import { workHome } from './overview/home'
import { myWork } from './overview/my-work'
import { portfolioMethods } from './portfolio/methods'
import { teamMethods } from './teams/methods'
import { startWork } from './teams/save-team'
import { deleteView, saveView } from './views'

/** A view as screens of any age keep it; only they read it. */
const FILTER = z
  .record(z.string().max(40), z.unknown())
  .refine(filter => JSON.stringify(filter).length <= 20_000, 'This view has too many filters.')
/**
 * The name is trimmed before its length is checked, so one of spaces alone is refused. A view may
 * come without an id.
 */
const VIEW = z.object({
  id: z.string().max(80).optional(),
  name: z.string().trim().min(1, 'Give the view a name.').max(80),
  shared: z.boolean(),
  filter: FILTER,
})

/**
 * The lowest role for each method. What a caller then sees of the work is narrowed further by the
 * functions themselves, as the dashboard does by scope.
 */
const everybody = { area: 'projects', role: 'guest' } as const
const staff = { area: 'projects', role: 'member' } as const

/**
 * An entry further down replaces one of the same name from the spreads above it.
 */
export const methods: MethodsOf<ProjectMethods> = {
  ...itemMethods,
  ...portfolioMethods,
  ...teamMethods,
  'projects.start': change({ may: everybody, title: 'Begin with Projects', takes: [], run: startWork }),
  'projects.boot': read({
    may: everybody,
    title: 'Open Projects',
    takes: [optional(text('mark of the known people', 80))],
    run: projectsBoot,
  }),
  'projects.mywork': read({ may: 'guest', title: 'See what waits for you', takes: [], run: myWork }),
  'projects.dashboard': read({
    may: staff,
    title: 'See how work goes',
    takes: [as('scope', z.enum(DASHBOARD_SCOPES)), optional(text('team', 80))],
    // Without a team the dashboard gets an empty text, which its scope reads as no team chosen.
    run: (call, scope, team = '') => workDashboard(call, scope, team),
  }),
  'projects.home': read({ may: everybody, title: 'See your week', takes: [], run: workHome }),
  'projects.view.save': change({
    may: staff,
    title: 'Save a view',
    takes: [as('view', VIEW)],
    // Wrapped in an object, so the screen gets the id under a name.
    run: (call, view) => ({ id: saveView(call, view) }),
  }),
  'projects.view.delete': change({
    may: staff,
    title: 'Remove a view',
    takes: [id('view')],
    run: deleteView,
  }),
}
