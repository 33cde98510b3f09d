import type { LetterTemplate } from '../../../model/letters/letter'
import type { TemplateDraft } from '../../../model/letters/setup-methods'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { isBuiltIn, letterTemplate, type OwnTemplate, Templates } from './templates'

/** Letters that were issued keep the wording they had. */
export function saveTemplate(call: ChangeCall, { key, ...wording }: TemplateDraft): LetterTemplate {
  const keys = wording.asks.map(ask => ask.key)
  if (new Set(keys).size < keys.length) refuse('Two details have the same key. Remove one and add it again.')
  const id = key || randomText()
  const before = key ? letterTemplate(call, key) : undefined
  put(call, id, { wording, version: (before?.version ?? 0) + 1, ...stamp(call) })
  return letterTemplate(call, id)
}

/** A built-in letter goes back to its own wording; any other goes for good. */
export function resetTemplate(call: ChangeCall, key: string) {
  letterTemplate(call, key)
  if (!isBuiltIn(key)) call.records(Templates).remove(key)
  else put(call, key, { wording: undefined, ...stamp(call) })
}

export function hideTemplate(call: ChangeCall, key: string, hidden: boolean) {
  letterTemplate(call, key)
  put(call, key, { hidden })
}

const stamp = (call: ChangeCall) => ({ by: call.me.id, at: call.now.toISOString() })

function put(call: ChangeCall, id: string, changes: Partial<OwnTemplate>) {
  const before = call.records(Templates).get(id) ?? { hidden: false, version: 0, by: '', at: '' }
  call.records(Templates).put({ ...before, ...changes, id })
}
