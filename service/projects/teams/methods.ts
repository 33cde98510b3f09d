/*
 * Declares the calls that screens make about teams, statuses, labels and who sees the work. Each
 * entry states the role it asks for and the shape of its arguments, then hands over to a function
 * that does the work. The shapes limit only form and size; whether this caller may touch this team
 * or label is decided in those functions.
 */
import { z } from 'zod'
import type { ProjectMethods } from '../../../model/projects/methods'
import { STATE_CATEGORIES } from '../../../model/projects/work'
import { as, flag, id, optional } from '../../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { LABEL_COLOR } from '../arguments'
import { deleteLabel, saveLabel } from './save-label'
import { archiveTeam, giveDepartmentsTeams, saveTeam } from './save-team'
import { deleteState, saveState } from './states'
import { workVisibility } from './visibility'

type TeamMethods = Pick<
  ProjectMethods,
  | `projects.team.${'save' | 'archive'}`
  | `projects.state.${'save' | 'delete'}`
  | `projects.label.${'save' | 'delete'}`
  | 'projects.visibility'
  | 'projects.visibility.deptTeams'
>

const ID = z.string().max(80)
/**
 * Trimmed before it is measured, so “ A ” counts as one letter and is refused.
 */
const NAME = z.string().trim().min(2, 'Give it a name of two letters or more.').max(80)
/**
 * `depts` holds names as screens show them, which `storedAudience` turns into ids; hence the
 * longer limit than that of `ID`.
 */
const AUDIENCE = z.object({
  mode: z.enum(['everyone', 'members', 'custom']),
  depts: z.array(z.string().max(200)).max(500),
  roles: z.array(z.enum(['admin', 'manager', 'member'])).max(3),
  profiles: z.array(ID).max(200),
  people: z.array(ID).max(20_000),
})
/**
 * Everything is optional because a change sends only what is to be different. Without an `id` a
 * team is made, and `saveTeam` then refuses one that has no name. An empty `key` passes here, and
 * a new team gets a code made from its name.
 */
const TEAM = z.object({
  id: ID.optional(),
  name: NAME.optional(),
  key: z
    .string()
    .regex(/^[A-Z\d]{0,6}$/, 'A code has up to six letters and digits.')
    .optional(),
  color: LABEL_COLOR.optional(),
  about: z.string().trim().max(500).optional(),
  dept: z.string().max(200).optional(),
  extra: z.array(ID).max(20_000).optional(),
  leadId: ID.optional(),
  see: AUDIENCE.optional(),
})
/**
 * Unlike a team's, the name is needed on every save, also when only the color changes.
 */
const LABEL = z.object({
  id: ID.optional(),
  name: z.string().trim().min(1, 'Give the label a name.').max(60),
  color: LABEL_COLOR.optional(),
  kind: z.enum(['issue', 'project']).optional(),
  teamId: ID.optional(),
  group: z.string().trim().max(40).optional(),
  about: z.string().trim().max(300).optional(),
})

/**
 * The least that a caller needs. Being staff isn't enough to change a team or label: that takes
 * its lead, an admin or an owner, as the functions check.
 */
const staff = { area: 'projects', role: 'member' } as const
const owners = { area: 'projects', role: 'owner' } as const

export const teamMethods: MethodsOf<TeamMethods> = {
  'projects.team.save': change({
    may: staff,
    title: 'Make or change a team',
    takes: [as('team', TEAM)],
    run: (call, team) => ({ id: saveTeam(call, team) }),
  }),
  'projects.team.archive': change({
    may: staff,
    title: 'Archive a team',
    takes: [id('team'), optional(flag('archive'))],
    // Left out, the flag means archive; only an explicit false brings a team back.
    run: (call, team, yes = true) => archiveTeam(call, team, yes),
  }),
  'projects.state.save': change({
    may: staff,
    title: "Add or rename a team's status",
    takes: [
      as('status', z.object({ id: ID.optional(), teamId: ID, name: NAME, cat: z.enum(STATE_CATEGORIES) })),
    ],
    run: saveState,
  }),
  'projects.state.delete': change({
    may: staff,
    title: "Remove a team's status",
    takes: [id('status')],
    run: deleteState,
  }),
  'projects.label.save': change({
    may: staff,
    title: 'Make or change a label',
    takes: [as('label', LABEL)],
    run: (call, label) => ({ id: saveLabel(call, label) }),
  }),
  'projects.label.delete': danger({
    may: staff,
    title: 'Delete a label',
    takes: [id('label')],
    run: deleteLabel,
  }),
  'projects.visibility': read({
    may: owners,
    title: "See who can open each team's work",
    takes: [],
    run: workVisibility,
  }),
  'projects.visibility.deptTeams': change({
    may: owners,
    title: 'Give each department its own team',
    takes: [],
    run: giveDepartmentsTeams,
  }),
}
