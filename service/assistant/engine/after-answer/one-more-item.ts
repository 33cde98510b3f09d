import { writtenSo } from '../reading/written-so'
import { dueLast } from '../tasks/due-last'
import type { Thinking } from '../thinking'
import { isJustBefore } from './how-it-stands'
import { lastSkill } from './last-used'

/** "What's on my plate next week?", "add one for Sunday - send lab dips to Imran": one more of those, so a work item. */
export function oneMoreItem(thinking: Thinking): Thinking | undefined {
  const { turn, last, asked, asIf } = thinking
  const { rest, before = '', behind } = ONE_MORE.exec(asked.text.trim())?.groups ?? {}
  if (lastSkill(thinking)?.module !== 'projects' || !isJustBefore(turn, last)) return undefined
  // “what does Nusrat have to do?” is about hers
  const { who } = last?.values ?? {}
  if (rest && who)
    return asIf(dueLast(`add a task for ${who}${rest.replace(/^ for (?:him|her)(?!\p{L})/iu, '')}`))
  if (rest) return asIf(`add a task${rest}`)
  const then = before.replace(WITH_THOSE, '').replace(FOR_THEN, ' ')
  if (behind && who) return asIf(`${who} ke ekta kaj dao: ${then}${behind}`)
  return behind ? asIf(`ekta task add koro: ${then}${behind}`) : undefined
}

const ONE_MORE = writtenSo(
  '^(?:(?:ok|okay|and|also|please|pls|can you|could you)[\\s,]+)*(?:add|make|create|put)(?: me)? (?:(?:just )?one(?: more)?|another(?: one)?|a new one)(?: to (?:my|the) (?:to-?do )?list)?(?<rest>(?: (?:for|on|due|by|to(?! (?:my|our|the|this|that|it) )) |\\s*[:,–-]\\s*).*\\S)$',
  '|^(?:(?:ar|r|আর) )?(?<before>(?:[^\\s,:]+ ){0,3}?)(?:(?:(?:ar|aro|আর|আরও?|আরো) ?)?(?:ekta|একটা)|ar[ei]kta|আরেকটা) (?:(?:kaj|task|কাজ|টাস্ক) )?(?:(?:add|jog|যোগ|অ্যাড) (?:kor|কর)[\\p{L}\\p{M}]*(?: (?:d|দ)[\\p{L}\\p{M}]+)?|d(?:ao|en|in)|দ(?:াও|েন|িন))\\s*[:,–-]\\s*(?<behind>.*\\S)$',
)
/** "Oitar shathe arekta dao: …" */
const WITH_THOSE = writtenSo(
  '^(?:(?:[eo]i?|sh?e)(?:ta|gul[ao])r|[এও]ই?(?:টা|গুলা|গুলো)র|সে(?:টা|গুলা|গুলো)র) (?:sh?ath?e|sh?onge|সাথে|সঙ্গে) ',
)
const FOR_THEN = writtenSo(' ?(?:er|r|এর|ের|র) (?:jonn?[oe]|জন্য) $')
