/*
 * Offers two methods on the assistant's settings: one for admins that reads them together with the
 * usage, and one for owners that saves them. What is sent is checked against the shapes below
 * before either runs. Saving takes two shapes, the full settings or the bare switch, and the shape
 * alone decides which of the two is done.
 */
import { z } from 'zod'
import { ROLES, type Role } from '../../../model/access'
import type { AssistantMethods } from '../../../model/assistant/methods'
import { as, DAY } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { mayCall } from '../../kernel/rights'
import { closedByOperators, mostForCompany } from '../platform/platform'
import { engineInUse, offeredEngines, saveVexoSettings, switchVexo, vexoSettings } from './company-settings'
import { modelUsage } from './model-usage'
import { vexoUsage } from './usage'

const QUESTION = z.object({
  from: DAY,
  to: DAY,
  role: z.enum(['', ...ROLES]),
  person: z.string().max(80),
})

/**
 * The amount has no bounds here; one below 0 or above what a company may spend is brought into
 * range on saving, not refused.
 */
const LEVEL = z.object({ mode: z.enum(['act', 'ask', 'off']), capUsd: z.number() })

/**
 * Each role needs its level, so settings with one missing don't pass. `rev` tells which state was
 * edited: saving over a newer one fails as stale.
 */
const SETTINGS = z.object({
  on: z.boolean(),
  capUsd: z.number(),
  roles: z.object(Object.fromEntries(ROLES.map(role => [role, LEVEL])) as Record<Role, typeof LEVEL>),
  engine: z.string().max(200),
  rev: z.int(),
})

export const settingsMethods: MethodsOf<Pick<AssistantMethods, 'vexo.settings' | 'vexo.settings.save'>> = {
  'vexo.settings': read({
    title: 'See what Vexo may do and what it costs',
    may: 'admin',
    takes: [as('question', QUESTION)],
    run(call, question) {
      // Worked out once, so that `inUse` and the model marked in `byModel` are the same.
      const inUse = engineInUse(call)
      return {
        company: vexoSettings(call),
        canEdit: mayCall(call, call.me, 'vexo.settings.save'),
        ready: !closedByOperators(call),
        maxCompanyUsd: mostForCompany(call.office),
        engines: offeredEngines(call),
        inUse: inUse?.id ?? '',
        usage: vexoUsage(call, question),
        byModel: modelUsage(call, inUse),
      }
    },
  }),
  'vexo.settings.save': change({
    title: 'Decide what Vexo may do',
    may: 'owner',
    takes: [as('settings', z.union([SETTINGS, z.strictObject({ on: z.boolean() })]))],
    // The short shape is strict for a reason: full settings with a mistake in them would otherwise
    // lose their other fields and pass as a mere switch.
    run: (call, settings) =>
      'roles' in settings ? saveVexoSettings(call, settings) : switchVexo(call, settings.on),
  }),
}
