/*
 * Lays unsaved edits over stored company settings, level by level, and tells whether they make a
 * difference.
 */
import type { Role } from '../../../model/access'
import type { VexoCompanySettings, VexoLevelRule } from '../../../model/assistant/settings'
import { LEVELS } from './levels'

/** What somebody changed and hasn't saved: the rest goes on showing what is stored. */
export interface CompanyEdits {
  capUsd?: number
  engine?: string
  roles?: Partial<Record<Role, Partial<VexoLevelRule>>>
}

/**
 * Merged per level, so editing a level's mode keeps its stored capUsd.
 */
export function withEdits(company: VexoCompanySettings, { roles, ...others }: CompanyEdits) {
  const levels = LEVELS.map(level => [level, { ...company.roles[level], ...roles?.[level] }] as const)
  return { ...company, ...others, roles: Object.fromEntries(levels) as VexoCompanySettings['roles'] }
}

export const editsLevel = (edits: CompanyEdits, level: Role, change: Partial<VexoLevelRule>) => ({
  ...edits,
  roles: { ...edits.roles, [level]: { ...edits.roles?.[level], ...change } },
})

/**
 * Both sides pass through withEdits, which gives roles the same key order; an edit set back to its
 * stored value counts as none.
 */
export const isEdited = (company: VexoCompanySettings, edits: CompanyEdits) =>
  JSON.stringify(withEdits(company, edits)) !== JSON.stringify(withEdits(company, {}))
