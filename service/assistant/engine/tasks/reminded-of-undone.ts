import type { Use } from '../engine'
import { comparable } from '../reading/read-words'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/**
 * "Rubel hasn't looked at my leave yet, remind him", "amar chuti ta rubel bhai ekhono dekhe nai, ektu mone koraye dao": what somebody hasn't
 * done is what they are reminded of.
 */
export function remindedOfUndone({ turn, asked, read }: Thinking): Use[] {
  const { undone = '' } = REMINDS_THEN.exec(comparable(asked.text).trim())?.groups ?? {}
  const skill = turn.skills.find(({ name }) => name === 'message_remind')
  const [one, ...others] = undone ? read(undone).people : []
  if (!skill || !one || others.length) return []
  const [before, after] = [undone.slice(0, one.at), undone.slice(one.end).replace(BROTHER, '')]
  const { not = '', more = '' } = (!before.trim() && HAS_NOT.exec(after)?.groups) || {}
  if (more) return [toUse(skill, { who: one.text, what: `you ${not.replace(/^has/i, 'have')} ${more}` })]
  if (ENDING.test(after) || !NOT_DONE.test(after)) return []
  const what = `${before.trim()} ${after.trim()}`.trim()
  return [toUse(skill, { who: one.text, what: what.replace(POLITE, asPolite) })]
}

/** "Dekhe nai" is said of somebody, and “dekhen nai” to them. */
const asPolite = (done: string) => (/[a-z]/i.test(done) ? `${done}n` : `${done}ন`)

const REMINDS_THEN = writtenSo(
  '^(?<undone>[^,;?।]{6,120}?)\\s*[,;.।–]\\s*(?:(?:so|tai|please|pls|can you|তাই) )*(?:remind (?:him|her|them)(?: (?:please|pls|about it|again))?',
  '|(?:(?:take|oke|unake|ektu|abar|তাকে|ওকে|উনাকে|একটু|আবার) )*(?:mone kor(?:iy?e|a[iy]?e?|ay)|মনে কর(?:িয়ে|ায়ে)) (?:d|দ)[\\p{L}\\p{M}]+)[\\s.!।]*$',
)
const BROTHER = writtenSo('^ (?:bh?ai|vai|apa|apu|sir|madam|ভাই|আপা|আপু|স্যার|ম্যাডাম)(?![\\p{L}\\p{M}])')
/** "Rubel er chuti", "Rubel ke": of him or to him, and not what he did */
const ENDING = writtenSo("^(?:[’']s| ?(?:er|r|ke|der)(?![\\p{L}\\p{M}])|ের|র |কে|দের)")
const HAS_NOT = /^ (?:still |also )?(?<not>has(?:n['’]?t| not)|did(?:n['’]?t| not)) (?<more>\p{L}+ .+)$/iu
const NOT_DONE = writtenSo('(?:e|ে) (?:nai|ni|নাই|নি)$')
const POLITE = writtenSo('[\\p{L}\\p{M}]+(?= (?:nai|ni|নাই|নি)$)')
