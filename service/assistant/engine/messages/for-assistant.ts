import { changes } from '../changes'
import { WHOM_TO_ASK } from '../engine'
import { isSupported, likelySkillsFor } from '../learned'
import { isOwn } from '../reading/read-words'
import { codesIn } from '../reading/record-codes'
import { writtenSo } from '../reading/written-so'
import { smallTalk } from '../small-talk'
import type { Thinking } from '../thinking'

/**
 * "… and mark PRO-6 as done", "… and cancel my leave": people say so to have it done here. To “check the needles” or “take Sunday off” is
 * for whoever reads it.
 */
export function isForAssistant({ call, index, request, asked }: Thinking) {
  // “…, thanks” thanks the assistant
  if (smallTalk(request.text)) return false
  const [likely] = likelySkillsFor(index, request)
  const skill = likely?.skill
  if (!skill || skill.name === WHOM_TO_ASK || skill.guides || !changes(call, skill)) return false
  // "… that Hasina and Moriom had a fight. Ask her to come"
  const isTheirs = TO_READERS.test(request.text) || (request.before && ASKS_HER.test(asked.text))
  if (request.isQuestion || isTheirs || !isSupported(index, request, skill)) return false
  const isNamed =
    request.things.length > 0 ||
    codesIn(request.text).length > 0 ||
    request.words.some(isOwn) ||
    skill.hears?.(request.text)
  return likely.chance > (isNamed ? LIKELY : SURELY)
}

const ASKS_HER = /(?<!\p{L})(?:ask|tell) (?:him|her|them)(?!\p{L})/iu
const LIKELY = 0.6
const SURELY = 0.98

/** "… and take Sunday off", "… and I need tomorrow off", "… and PRO-11 is done", "… and I'll be there at 8", "… add me to the list", "… PRO-11 sesh korte" */
const TO_READERS = writtenSo(
  "^\\S+ me(?!\\p{L})|^(?:(?:and|then|also) )?take (?:\\S+ ){1,3}off[^\\p{L}\\p{N}]*$|^(?:(?:that )?(?:i|we)|(?:s?he|it|they)['’]ll|ill be)(?!\\p{L})|^(?:(?!that )[^\\s:]+ ){0,5}?(?:is|are|was|were|has|have|had|will|isn['’]t|aren['’]t)(?!\\p{L})|(?:te|তে)(?: (?:hobe|হবে))?[^\\p{L}\\p{N}]*$",
)
