/*
 * Turns the served patterns board into the shape the pattern screens work with. Pattern bodies
 * become editable ones, people are joined to the pattern they follow, and group options get head
 * counts. Starts that reach back to the beginning become empty strings, which screens can test
 * simply. The types are derived from what readBoard returns, so a change to its result changes
 * them too.
 */
import { weekStartOf } from '../../../model/time/pattern-arithmetic'
import { fromServerPattern } from '../../../model/time/pattern-forms'
import type {
  FollowedPattern,
  PatternTemplate,
  ServedBoard,
  ServedPatternPerson,
} from '../../../model/time/patterns-board'
import type { EditedPattern, RuleScope } from '../../../model/time/work-pattern'
import { normText, upperFirst } from '../../../model/words'

/** The patterns as the screens use them: each can be edited as it is. */
export type PatternsBoard = ReturnType<typeof readBoard>
export type BoardPattern = PatternsBoard['patterns'][number]
export type BoardRule = PatternsBoard['rules'][number]
export type BoardPerson = ReturnType<typeof withPattern>

interface GroupOption {
  key: string
  label: string
  people: number
}
export type GroupScope = 'team' | 'dept' | 'title' | 'type'

/**
 * A start on or before this day means "from the beginning" and is turned into ''. Dates are
 * compared as strings, which works because year, month and day are in that order and zero-padded.
 */
const ALWAYS = '1971-01-01'

export function readBoard(served: ServedBoard) {
  const { today, weeklyOff, options, canRules } = served
  // Joined first, because the group counts below are taken from these people.
  const people = served.people.map(person => withPattern(person, served.follows[person.rule]))
  /** what a rotating pattern is made of */
  const shifts = served.patterns
    .filter(({ body }) => body.arrangement === 'fixed')
    .map(({ id, name, body }) => ({ id, name, ...fromServerPattern(body, weeklyOff) }))
  // Shifts are converted before this point because each pattern's conversion is handed them. The
  // company rule without an end is the fallback: it reads "Everyone else" and can't be ended,
  // while a company rule with an end keeps its label and can be ended by those with canRules.
  return {
    ...served,
    weekStart: weekStartOf(weeklyOff),
    shifts,
    patterns: served.patterns.map(({ body, sources, versions, ...pattern }) => ({
      ...pattern,
      body: fromServerPattern(body, weeklyOff, shifts),
      sources: sources.map(({ label }) => upperFirst(label)),
      history: versions.toReversed().map(({ from, by, summary }) => ({
        from: from <= ALWAYS ? '' : from,
        by: by || 'VexoKX',
        what: summary,
      })),
    })),
    rules: served.rules.map(rule => ({
      ...rule,
      from: rule.from <= ALWAYS ? '' : rule.from,
      label: rule.scope === 'company' && !rule.to ? 'Everyone else' : rule.label,
      canEnd: canRules && !(rule.scope === 'company' && !rule.to),
    })),
    people,
    templates: served.templates.map(template => ({
      ...template,
      body: fromServerPattern(template.body, weeklyOff),
    })),
    groups: {
      team: options.teams.map(name => groupOption(name, name, people, person => [person.team])),
      dept: options.depts.map(({ id, name }) => groupOption(id, name, people, person => person.depts)),
      title: options.titles.map(name => groupOption(name, name, people, person => [person.title])),
      type: options.types
        .map(name => groupOption(name, name, people, person => [person.type]))
        .filter(option => option.people > 0),
    } satisfies Record<GroupScope, GroupOption[]>,
    names: Object.fromEntries(served.patterns.map(({ id, name }) => [id, name])) as Record<string, string>,
    // Looks at the end alone: an end of today still counts, yesterday's doesn't, and a missing end
    // gives false.
    isCurrent: ({ to }: { to: string | null }) => Boolean(to && to >= today),
  }
}

/**
 * Somebody without a followed pattern gets empty strings and no source, so screens can compare
 * patternId without a null check.
 */
function withPattern(person: ServedPatternPerson, follows: FollowedPattern | undefined) {
  const { patternId = '', patternName = '', source, since = '' } = follows ?? {}
  return { ...person, patternId, patternName, source, since: since <= ALWAYS ? '' : since }
}

function groupOption(
  key: string,
  label: string,
  people: BoardPerson[],
  groupsOf: (person: BoardPerson) => string[],
): GroupOption {
  // Matches on the normalised label, not the key, so departments are counted by name although
  // their key is an id. Somebody in several groups still counts once per option.
  const isIn = (person: BoardPerson) => groupsOf(person).some(group => normText(group) === normText(label))
  return { key, label, people: people.filter(isIn).length }
}

/** How somebody comes to their pattern: "Set for them", "Team Sewing". */
export const sourceLabel = ({ source }: BoardPerson) => upperFirst(source?.label ?? '')

export const isOwnPattern = ({ source }: BoardPerson) => source?.scope === 'person'

export interface WhoPick {
  scope: RuleScope
  /**
   * Person ids for scope 'person', group keys for a group, and '*' for the whole company.
   */
  keys: string[]
}

export type Template = Omit<PatternTemplate, 'body'> & { body: EditedPattern }
