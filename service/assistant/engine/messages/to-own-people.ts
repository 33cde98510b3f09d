/*
 * Turns an order to write to a group of the asker's own into one use of message_send. The typed
 * text is matched in English or Bangla, and the group it names is resolved to people. Without a
 * match, a group or the skill, the result is undefined.
 */
import type { ReadCall } from '../../../kernel/call'
import { MOST_POINTS } from '../../../kernel/points'
import { everyone } from '../../../people'
import type { Turn, Use } from '../engine'
import { groupNamed } from '../names/groups-named'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/**
 * "Msg my operators: needle count at 5 today": whoever wants a message sent to their own few people has it with them at once, while a
 * notice may wait for an owner.
 */
export function toOwnPeople(call: ReadCall, { skills }: Turn, typed: string): Use | undefined {
  // Only one half of the pattern matches, so the Bangla `whom` and `text` fill in for `whose` and
  // `what`.
  const {
    whom = '',
    whose = whom,
    text = '',
    what = text,
  } = TO_OWN.exec(comparable(typed).trim())?.groups ?? {}
  const group = whose ? groupNamed(call, whose) : undefined
  const skill = skills.find(({ name, takes }) => name === 'message_send' && takes.others)
  const { nameOf } = everyone(call)
  const names = (group?.people() ?? []).filter(id => id !== call.me.id).flatMap(id => nameOf(id) || [])
  const [who, ...others] = names.toSorted()
  // A group with nobody but the asker leaves `who` undefined. The limit counts `who` along with
  // `others`.
  if (!skill || !who || names.length > MOST_POINTS) return undefined
  const values = { who, ...(others.length && { others: others.join(', ') }), what }
  return { id: skill.name, skill: skill.name, values }
}

const TO_OWN = writtenSo(
  '^(?:(?:please|pls|can you|could you)[\\s,]+)*(?:(?:message|msg|text|dm|write to)|send (?:an? )?(?:message|msg|text) to) (?:all )?(?<whose>my \\p{L}{3,}s?)(?:\\s*[:,–]\\s*| that )(?<what>\\S.+)$',
  '|^(?<whom>(?:amar|আমার) [\\p{L}\\p{M}]+?(?: ?der|দের)?)(?: ?(?:ke|কে))? (?:msg|message|মেসেজ|ম্যাসেজ) (?:d(?:ao|en|in)|patha(?:o|n)|দ(?:াও|েন|িন)|পাঠা(?:ও|ন))(?:\\s*[:,]\\s*| (?:je|যে) )(?<text>\\S.+)$',
)
