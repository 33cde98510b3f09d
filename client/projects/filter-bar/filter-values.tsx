/*
 * Builds the choices that a filter field offers out of the boot data, each with the string that a
 * condition stores and what is needed to show it. Where the view and the fixed conditions come
 * down to a single team, states, labels and projects are narrowed to that team; the other fields
 * don't depend on it. Some choices store a word such as me or none in place of an id. FieldIcon
 * draws the icon of the field itself.
 */
import { ListFilter } from 'lucide-react'
import type { ReactNode } from 'react'
import { colorDot } from '../../../model/label-colors'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { FilterCond, FilterField, ViewState } from '../../../model/projects/view'
import { PRIORITIES } from '../../../model/projects/work'
import { findById } from '../../core/find-by-id'
import { ColorSquare } from '../glyphs/color-square'
import { FIELD_ICONS } from '../glyphs/field-icons'
import { PersonAvatar } from '../glyphs/person-avatar'
import { PriorityIcon } from '../glyphs/priority-icon'
import { StatusIcon } from '../glyphs/status-icon'
import { labelWords, valueLabel } from '../lib/chip-words'
import { DAY_PRESETS, DUE_PRESETS } from '../lib/filter-fields'
import { byCategoryOrder } from '../lib/group-items'
import { singleTeam } from '../lib/single-team'
import { workTeams } from '../lib/work-teams'

export interface FilterValue {
  /**
   * Stored in the condition and used as the row's key and id, so it must be unique within a field.
   */
  value: string
  name: string
  hint?: string
  icon?: ReactNode
}

/**
 * The status and priority glyphs draw a particular value, so they get a sample one here; a field
 * without an icon of its own falls back to the filter icon.
 */
export function FieldIcon({ field }: { field: FilterField }) {
  if (field === 'status') return <StatusIcon cat="doing" />
  if (field === 'priority') return <PriorityIcon priority={2} />
  const Icon = FIELD_ICONS[field] ?? ListFilter
  return <Icon aria-hidden="true" />
}

/** What a field can be filtered by; of a single team only what belongs to it. */
export function filterValues(
  boot: ProjectsBoot,
  field: FilterField,
  view: ViewState,
  fixed: FilterCond[],
): FilterValue[] {
  const team = singleTeam(boot, view, fixed)
  switch (field) {
    case 'status': {
      const states = team?.states ?? workTeams(boot).flatMap(({ states }) => states)
      const byName = new Map(
        states
          .toSorted(byCategoryOrder)
          .reverse()
          .map(state => [state.name.toLowerCase(), state]),
      )
      // Turns the reversed order back. The value is the name and not an id, so one choice can
      // stand for the states of several teams.
      return [...byName.values()].reverse().map(({ name, cat }) => ({
        value: name,
        name,
        icon: <StatusIcon cat={cat} />,
      }))
    }
    case 'assignee':
    case 'creator':
      // The person themselves is stored as me, so a saved filter follows whoever opens it, and is
      // left out of the people below so as not to appear twice. Only an assignee can be missing,
      // hence none for that field alone.
      return [
        { value: 'me', name: 'Me', icon: <PersonAvatar person={boot.me} size={18} /> },
        ...(field === 'assignee'
          ? [{ value: 'none', name: 'No one', icon: <PersonAvatar size={18} /> }]
          : []),
        ...boot.people
          .filter(({ id }) => id !== boot.me.id)
          .map(person => ({
            value: person.id,
            name: person.name,
            hint: person.dept,
            icon: <PersonAvatar person={person} size={18} />,
          })),
      ]
    case 'priority':
      return PRIORITIES.map(({ value, name }) => ({
        value: String(value),
        name,
        icon: <PriorityIcon priority={value} />,
      }))
    case 'labels':
      // Labels without a team stay on offer when a single team applies. Number(!group) is 0 with a
      // group and 1 without, so grouped labels come first, by group and then name, and ungrouped
      // ones last.
      return boot.labels
        .filter(({ kind, teamId }) => kind === 'issue' && (!team || !teamId || teamId === team.id))
        .toSorted(
          (one, other) =>
            Number(!one.group) - Number(!other.group) ||
            one.group.localeCompare(other.group) ||
            one.name.localeCompare(other.name),
        )
        .map(label => ({
          value: label.id,
          name: labelWords(label),
          icon: <span className="size-2 rounded-full" style={{ background: colorDot(label.color) }} />,
        }))
    case 'project':
      return [
        { value: 'none', name: 'No project', icon: <ColorSquare /> },
        ...boot.projects
          .filter(({ archived, teamId }) => !archived && (!team || teamId === team.id))
          .map(({ id, name, color }) => ({ value: id, name, icon: <ColorSquare color={color} /> })),
      ]
    case 'milestone':
      // Names can repeat between projects, so the hint tells which project a milestone belongs to;
      // it is empty if that project isn't in the boot data.
      return [
        { value: 'none', name: 'No milestone' },
        ...boot.milestones.map(({ id, name, projectId }) => ({
          value: id,
          name,
          hint: findById(boot.projects, projectId)?.name ?? '',
        })),
      ]
    case 'team':
      return workTeams(boot).map(({ id, name, key, color }) => ({
        value: id,
        name,
        hint: key,
        icon: <ColorSquare color={color} />,
      }))
    case 'due':
      return Object.entries(DUE_PRESETS).map(([value, name]) => ({ value, name }))
    case 'created':
    case 'updated':
    case 'completed':
      // Stored as digits in a string, the same form that a typed number of days gets in the
      // picker.
      return DAY_PRESETS.map(days => ({ value: `${days}`, name: `In ${valueLabel(boot, field, `${days}`)}` }))
    default:
      return []
  }
}
