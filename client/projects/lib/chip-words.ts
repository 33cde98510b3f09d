/*
 * Puts a filter condition into words: each value, what stands between the field and its values,
 * and the wording of yes-or-no fields. Ids are looked up in the boot data, and one that isn't
 * found gets a general phrase such as "Someone" instead of the bare id. `opWords` is empty for
 * flags because `flagWords` says the whole condition. `nextOp` gives no words but the op that a
 * press leads to.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { FilterCond, FilterField, FilterOp } from '../../../model/projects/view'
import { priorityName, STATE_LABELS, type StateCategory, type WorkLabel } from '../../../model/projects/work'
import { findById } from '../../core/find-by-id'
import { DUE_PRESETS, FILTER_FIELDS } from './filter-fields'

/** What a chip of the filter bar says of one value. */
export function valueLabel(boot: ProjectsBoot, field: FilterField, value: string) {
  switch (field) {
    case 'status':
      return value.startsWith('@') ? (STATE_LABELS[value.slice(1) as StateCategory] ?? value) : value
    case 'assignee':
    case 'creator':
      return value === 'me'
        ? 'Me'
        : value === 'none'
          ? 'No one'
          : (findById(boot.people, value)?.name ?? 'Someone')
    case 'priority':
      return priorityName(Number(value))
    case 'labels': {
      const label = findById(boot.labels, value)
      return label ? labelWords(label) : 'A removed label'
    }
    case 'project':
      return value === 'none' ? 'No project' : (findById(boot.projects, value)?.name ?? 'A project')
    case 'milestone':
      return value === 'none' ? 'No milestone' : (findById(boot.milestones, value)?.name ?? 'A milestone')
    case 'team':
      return findById(boot.teams, value)?.name ?? 'A team'
    case 'due':
      // `before:2025-11-05` becomes "before 2025-11-05".
      return DUE_PRESETS[value] ?? value.replace(/^(before|after):/, '$1 ')
    case 'created':
    case 'updated':
    case 'completed':
      return value === '1' ? 'the last day' : `the last ${value} days`
    default:
      return value
  }
}

/** "Type › Request" */
export const labelWords = ({ group, name }: Pick<WorkLabel, 'group' | 'name'>) =>
  group ? `${group} › ${name}` : name

/** What stands between a condition's field and its values. */
export function opWords({ f, op, v }: FilterCond) {
  const several = v.length > 1
  switch (FILTER_FIELDS[f].kind) {
    case 'flag':
      return ''
    case 'labels':
      if (op === 'all') return 'include all of'
      // Both ops read alike since `valueTest` treats them alike for labels.
      if (op === 'none' || op === 'not') return 'exclude'
      return several ? 'include any of' : 'include'
    case 'days':
      return op === 'not' ? 'not in' : 'in'
    case 'date':
      return op === 'not' ? 'is not' : 'is'
    default:
      if (op === 'not') return several ? 'is none of' : 'is not'
      return several ? 'is any of' : 'is'
  }
}

const FLAG_WORDS: Partial<Record<FilterField, [yes: string, no: string]>> = {
  subs: ['Has sub-items', 'No sub-items'],
  sub: ['Is a sub-item', 'Not a sub-item'],
  blocked: ['Blocked', 'Not blocked'],
  blocking: ['Blocking others', 'Not blocking'],
  following: ['I follow it', "I don't follow it"],
  links: ['Has links', 'No links'],
}

/**
 * Empty for a field that has no such words.
 */
export const flagWords = ({ f, op }: FilterCond) => FLAG_WORDS[f]?.[op === 'not' ? 1 : 0] ?? ''

/** What a press on the words of a condition switches it to. */
export function nextOp({ f, op }: FilterCond): FilterOp {
  // Labels go round from `any` to `all` to `none`; any other op brings them back to `any`.
  if (f === 'labels') return op === 'any' ? 'all' : op === 'all' ? 'none' : 'any'
  return op === 'is' ? 'not' : 'is'
}
