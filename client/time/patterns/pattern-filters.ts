/*
 * Builds the filter choices for the three views of the board: patterns by kind, people by pattern,
 * and rules by scope. Choices come from what the board holds, so a kind without patterns or a
 * scope without rules isn't offered.
 */
import { arrangementTitle } from '../../../model/time/pattern-words'
import { ARRANGEMENTS, SCOPE_LABELS } from '../../../model/time/work-pattern'
import type { FilterOption } from '../../ui/pickers/filter-picker'
import { isOwnPattern, type PatternsBoard } from './board'

/**
 * These ids share one field with arrangement kinds, pattern ids and rule scopes, so none of those
 * may take the same value.
 */
export const ALL = 'all'
export const OWN = 'own'
export const TEMPORARY = 'temp'

/** What each view of the patterns can be narrowed to. */
export function patternFilters({ patterns, people, rules }: PatternsBoard) {
  // Counts every kind, including those at zero; the zeros are dropped when the list is put
  // together below.
  const kinds = Object.keys(ARRANGEMENTS).map(kind => ({
    id: kind,
    label: arrangementTitle(kind),
    n: patterns.filter(({ body }) => body.arrangement === kind).length,
  }))
  const scopes = Object.entries(SCOPE_LABELS).filter(([scope]) => rules.some(rule => rule.scope === scope))
  return {
    patterns: [{ id: ALL, label: 'Every kind' }, ...kinds.filter(({ n }) => n)],
    people: [
      { id: ALL, label: 'Every pattern' },
      { id: OWN, label: 'Set for them', n: people.filter(isOwnPattern).length },
      ...patterns.map(pattern => ({ id: pattern.id, label: pattern.name, n: pattern.people })),
    ],
    rules: [
      { id: ALL, label: 'Every rule' },
      { id: TEMPORARY, label: 'Temporary' },
      ...scopes.map(([id, label]) => ({ id, label })),
    ],
  } satisfies Record<string, FilterOption[]>
}
