import type { PatternRule, PatternVersion } from '../../../model/time/day-plan'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'

interface Pattern {
  name: string
  archived: boolean
}

export const Patterns = kind<Pattern>('pattern', { area: 'time', history: true })

/** By id, also of those that are archived. */
export const patternNames = (call: ReadCall) =>
  new Map(
    call
      .records(Patterns)
      .find()
      .map(({ id, name }) => [id, name]),
  )

/** `by` is the id of who saved it; empty for what the company began with. */
export const PatternVersions = kind<PatternVersion & { by: string }>('pattern_version', {
  area: 'time',
  columns: ['patternId', 'from'],
  indexes: [['patternId', 'from']],
})

/** `by` is the id of who gave the pattern. */
export type MadeRule = Omit<PatternRule, 'id'> & { by: string }

export const PatternRules = kind<MadeRule>('pattern_rule', {
  area: 'time',
  history: true,
  columns: ['patternId', 'scope', 'key'],
  indexes: [['patternId'], ['scope', 'key']],
})

/** Who agreed to work at night: the id is the person's. */
export const NightConsents = kind<{ by: string; at: string }>('night_consent', { area: 'time', about: 'id' })
