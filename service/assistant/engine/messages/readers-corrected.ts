/*
 * Reads a correction of who is to get something that still waits for a yes, and returns the same
 * use with other readers, set to replace the last one. Each group named must be known or be a job
 * in the plural. In all other cases the list is empty, and nothing is replaced.
 */
import { JOBS_CALLED } from '../../../people'
import { isJustBefore, isOpen, isWaiting } from '../after-answer/how-it-stands'
import { lastSkill } from '../after-answer/last-used'
import { rightIn } from '../cards/what-is-right'
import type { Use } from '../engine'
import { groupNamed } from '../names/groups-named'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/** "Post a notice …", "no, only the managers", "shudhu production", "sewing too": the same for those, and for nobody else. */
export function forOtherReaders(thinking: Thinking): Use[] {
  const { call, turn, last, request } = thinking
  const skill = lastSkill(thinking)
  if (!last || !skill?.takes.whom || !isOpen(last, turn.messages) || !isWaiting(last, turn.messages))
    return []
  // A “please” at the end has to go first, or “only the managers please” would give “managers
  // please” as the name.
  const text = (rightIn(request.text) || request.text).replace(/[\s,]+(?:please|pls|plz)[\s.!]*$/i, '')
  const said = FOR_THOSE.exec(text)?.groups
  const named = said?.only ?? said?.those ?? said?.to ?? said?.also
  const isGroup = (one: string) => groupNamed(call, one) || JOB.test(one)
  // "shudhu managerder"
  const each = named?.split(/ and (?:the )?/i).map(one => (isGroup(one) ? one : `${one}s`))
  const whom = each?.join(' and ')
  // “everybody” has them already
  if (!whom || !each?.every(isGroup) || (said?.also && !last.values.whom) || !isJustBefore(turn, last))
    return []
  // “Sewing too” after “production” gives “production and sewing”; the other forms put the new
  // groups in place of the old.
  const readers = said?.also ? `${last.values.whom} and ${whom}` : whom
  return [{ ...toUse(skill, { ...last.values, whom: readers }), insteadOf: last.id }]
}

/**
 * Takes up the words around a group, so that “only the people in sewing” leaves just “sewing” as
 * the name.
 */
const GROUP =
  '(?:all )?(?:the )?(?:(?:people|those|staff|workers|every(?:body|one)) (?:in|from|of|at|who work in) (?:the )?)?'
/**
 * Lazy, so that endings such as “er jonno” fall to FOR. It takes no digits.
 */
const NAME = '[\\p{L}\\p{M}][\\p{L}\\p{M}& ]{1,50}?'
/** "Production er lokder pathao", "প্রোডাকশনকে", "sewing der jonno" */
const FOR = [
  '(?:(?: ?(?:er|der)|য়ের|ের|দের)? (?:jonn?o|জন্য)',
  '|(?:(?: ?(?:er|r)|য়ের|ের|র) (?:lok|manush|kormi|worker|staff|লোক|মানুষ|কর্মী)[\\p{L}\\p{M}]*)?(?: ?(?:ke|der|কে|দের|দেরকে))?',
  '(?: (?:path|d|jan|bol|পাঠ|দ|জান|বল)[\\p{L}\\p{M}]+){0,2})?',
].join('')
const SENT = "(?:(?:make|send|post|show) (?:it )?|it(?:[’']s| is) |tell )?"
/**
 * A bare “production” matches none of the four forms: it needs “only”, “too”, a “to” before it, or
 * an order such as “pathao” at the end.
 */
const FOR_THOSE = writtenSo(
  `^(?:(?:and|but|also|please|pls)\\s+)*${SENT}(?:`,
  `(?:only|just|sh?udhu|শুধু) (?:for |to )?${GROUP}(?<only>${NAME})${FOR}`,
  `|(?:for |to )?${GROUP}(?<also>${NAME})${FOR} (?:too|also|as well|keo|o|ও)`,
  `|(?:for |to )?${GROUP}(?<those>${NAME})${FOR} (?:only|sh?udhu|শুধু)`,
  `|(?:to |(?=.* (?:path|d(?:ao|en|in)|পাঠ|দ(?:াও|েন|িন))[\\p{L}\\p{M}]*[\\s.!।]*$))${GROUP}(?<to>${NAME})${FOR}`,
  ')[\\s.!।]*$',
)
/**
 * Only the plural fits, which is why a name that is no group gets an “s” above.
 */
const JOB = writtenSo(`^(?:[a-z]+ )?(?:manager|leader|${JOBS_CALLED})s$`)
