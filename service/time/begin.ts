import type { ChangeCall } from '../kernel/call'
import { FIRST_KINDS } from './leave/first-kinds'
import { LeaveTypes } from './leave/leave-records'
import { firstPattern } from './patterns/first-patterns'
import { PatternRules, Patterns, PatternVersions } from './patterns/pattern-records'
import { FIRST_SETTINGS, Settings } from './settings'

const ALWAYS = '1971-01-01'

/** What a company has before anybody sets it up, so that people can ask for leave on the first day. */
export function beginTime(call: ChangeCall) {
  call.records(Settings).add(FIRST_SETTINGS)
  for (const type of FIRST_KINDS) call.records(LeaveTypes).add(type)
  const { name, body } = firstPattern(FIRST_SETTINGS.weeklyOff)
  const { id: patternId } = call.records(Patterns).add({ name, archived: false })
  call.records(PatternVersions).add({ patternId, from: ALWAYS, body, by: '' })
  call.records(PatternRules).add({ patternId, scope: 'company', key: '*', from: ALWAYS, sort: 0, by: '' })
}
