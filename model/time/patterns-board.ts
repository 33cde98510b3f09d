import type { RuleScope, WorkPattern } from './work-pattern'

/** Everything that the setup of work patterns shows. */
export interface ServedBoard {
  today: string
  country: string
  weeklyOff: number[]
  patterns: ServedPattern[]
  /** in the order in which they are tried */
  rules: ServedRule[]
  templates: PatternTemplate[]
  people: ServedPatternPerson[]
  /** by the rule that decides: what thousands of people share is told once */
  follows: Record<string, FollowedPattern>
  options: {
    teams: string[]
    depts: { id: string; name: string }[]
    titles: string[]
    types: string[]
  }
  canCreate: boolean
  canRules: boolean
  canDefault: boolean
}

interface ServedPattern {
  id: string
  name: string
  isDefault: boolean
  version: { from: string }
  /** how many follow it today, with some of them */
  people: number
  avatars: { personId: string; name: string }[]
  sources: { label: string; n: number }[]
  /** the oldest first */
  versions: { from: string; by: string; summary: string }[]
  body: WorkPattern
  /** weekdays that it worked until the company closed on them, also from a later day on */
  closed: number[]
}

interface ServedRule {
  id: string
  patternId: string
  scope: RuleScope
  key: string
  label: string
  from: string
  to: string | null
  sort: number
  byName: string
  people: number
}

export interface PatternTemplate {
  key: string
  name: string
  summary: string
  body: WorkPattern
  temporary: boolean
}

export interface ServedPatternPerson {
  personId: string
  name: string
  title: string
  team: string
  depts: string[]
  type: string
  /** the rule that decides their pattern; empty without one */
  rule: string
  /** why the viewer may not change their pattern */
  why: string
}

export interface FollowedPattern {
  patternId: string
  patternName: string
  source: { scope: RuleScope; label: string }
  since: string
}

export interface AssignRequest {
  patternId: string
  scope: RuleScope
  keys: string[]
  from: string
  to?: string | null | undefined
  /** ids of people who agreed to work at night */
  consent: string[]
}

export type PreviewRequest = Omit<AssignRequest, 'consent'> & {
  /** one that isn't saved yet */
  pattern?: NamedPattern | undefined
}

export type NamedPattern = WorkPattern & { id?: string | undefined; name: string }

export interface ServedWhoChanges {
  changes: { personId: string; name: string; old: { name: string; source: { label: string } } }[]
  unchanged: KeptPerson[]
  skipped: KeptPerson[]
  warnings: string[]
  consentNeeded: { personId: string; name: string }[]
  sentence: string
}

interface KeptPerson {
  personId: string
  name: string
  why: string
}

export interface SavedPattern {
  pattern: { id: string; name: string }
  warnings: string[]
  /** the day from which it counts */
  from: string
}

export interface PatternMethods {
  'time.patterns.list'(): ServedBoard
  /** a change makes a new version that counts from the given day */
  'time.patterns.save'(pattern: NamedPattern, from: string): SavedPattern
  'time.patterns.preview'(request: PreviewRequest): ServedWhoChanges
  'time.patterns.assign'(request: AssignRequest): { changed: string[]; skipped: KeptPerson[] }
  /** the company closes on a weekday: these patterns stop working on it from a day on */
  'time.patterns.stop'(weekday: number, patterns: string[], from: string): void
  /** it opens again: these patterns work on it as they did before */
  'time.patterns.resume'(weekday: number, patterns: string[], from: string): void
  'time.patterns.archive'(id: string, moveTo: string): void
  'time.patterns.rules.end'(id: string, lastDay: string): void
  'time.patterns.rules.order'(ids: string[]): void
}
