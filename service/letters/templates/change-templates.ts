/*
 * Saves, resets and hides a company's letter templates, stored in Templates under the letter's
 * key. Both kinds of change end in put, which merges into the stored record: hiding leaves the
 * wording alone, and a new wording leaves the hidden flag alone. Only changeWording raises the
 * version, which saveTemplate compares to notice that somebody else saved in between.
 */
import { fieldKeysOf } from '../../../model/letters/field-values'
import type { LetterAsk, LetterTemplate } from '../../../model/letters/letter'
import type { TemplateDraft } from '../../../model/letters/setup-methods'
import { subjectFields } from '../../../model/letters/template-draft'
import { upperFirst } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { LETTER_FIELDS } from '../fields'
import { isBuiltIn, letterTemplate, type OwnTemplate, Templates, type Wording } from './templates'

/** Letters that were issued keep the wording they had. */
export function saveTemplate(call: ChangeCall, { key, version, ...wording }: TemplateDraft): LetterTemplate {
  const keys = wording.asks.map(ask => ask.key)
  if (new Set(keys).size < keys.length) refuse('Two details have the same key. Remove one and add it again.')
  const id = key || randomText()
  if (key) checkIsNewest(letterTemplate(call, key), version)
  // The added details can't clash with the keys checked above: typedDetails takes each name once
  // and skips those already asked for.
  changeWording(call, id, { ...wording, asks: [...wording.asks, ...typedDetails(wording)] })
  return letterTemplate(call, id)
}

function checkIsNewest({ version, updatedBy }: LetterTemplate, seen = version) {
  if (version !== seen)
    refuse(
      `${updatedBy || 'Somebody'} changed this template while you had it open. Copy what you wrote, then open it again to see the newest.`,
      'stale',
    )
}

/** A built-in letter goes back to its own wording; any other goes for good. */
export function resetTemplate(call: ChangeCall, key: string) {
  letterTemplate(call, key)
  if (!isBuiltIn(key)) call.records(Templates).remove(key)
  else changeWording(call, key, undefined)
}

export function hideTemplate(call: ChangeCall, key: string, hidden: boolean) {
  letterTemplate(call, key)
  put(call, key, { hidden })
}

/** What the wording names in braces and nobody knows is asked for as well. */
function typedDetails({ subject, body, asks }: Wording): LetterAsk[] {
  const known = new Set([...LETTER_FIELDS, ...asks].map(({ key }) => key))
  const used = new Set([...subjectFields(subject), ...fieldKeysOf(body)])
  return [...used]
    .filter(key => !known.has(key))
    .map(key => ({ key, label: wordsOf(key), type: 'text' as const }))
}

/** "Passport number" for "passportNumber" */
const wordsOf = (key: string) => upperFirst(key.replaceAll(/([a-z])([A-Z\d])/g, '$1 $2').toLowerCase())

function changeWording(call: ChangeCall, id: string, wording: Wording | undefined) {
  // A reset counts as well. From version 2 it stores version 3 without a wording, so a save begun
  // on 2 is refused as stale.
  const version = (call.records(Templates).get(id)?.version ?? 0) + 1
  put(call, id, { wording, version, by: call.me.id, at: call.now.toISOString() })
}

function put(call: ChangeCall, id: string, changes: Partial<OwnTemplate>) {
  // A built-in letter has no record until its first change. Hiding it then stores version 0 and no
  // wording, so it still reads as unedited.
  const before = call.records(Templates).get(id) ?? { hidden: false, version: 0, by: '', at: '' }
  call.records(Templates).put({ ...before, ...changes, id })
}
