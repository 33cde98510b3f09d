import { changes } from '../changes'
import type { Piece, Use } from '../engine'
import { writesToOthers } from '../messages/says-nothing'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/** "Close the sewing job once we have 3 hires": nothing here waits for that, and a card would do it at once. */
export function answerToCondition({ call, turn, asked }: Thinking, uses: Use[]): Piece[] {
  const text = comparable(asked.text).replace(WONDERS, ' ')
  const [said] = ON_CONDITION.map(one => one.exec(text)?.[0]).filter(Boolean)
  const isForNow = said && uses.some(use => isDoneAtOnce({ call, turn }, use))
  return isForNow
    ? [{ text: `I can’t wait for “${said.trim()}”, so I prepared nothing. Tell me again once it is so.` }]
    : []
}

/** What others read, or a work item says, holds the condition itself, as does why somebody wants leave. */
function isDoneAtOnce({ call, turn }: Pick<Thinking, 'call' | 'turn'>, { skill: name }: Use) {
  const skill = turn.skills.find(one => one.name === name)
  return skill && changes(call, skill) && !skill.guides && !writesToOthers(skill) && !WRITES_DOWN.has(name)
}
const WRITES_DOWN = new Set([
  ...['item_add', 'item_note', 'lead_note', 'lead_call_log', 'leave_request', 'meeting_ask'],
])

/** "Ask Rafi if he can stay and approve his leave" */
const WONDERS = writtenSo(
  '(?<!\\p{L})(?:ask|check|see|find out|know|tell me)(?: \\S+){0,4}? (?:if|when)(?!\\p{L})',
)

const SOMEBODY =
  '(?:i|we|you|he|she|they|it|there|everybody|everyone|nobody|all|(?:(?:the|our|my|his|her) )?\\p{L}+)'
const IS_SO =
  '(?:is|are|has|have|gets?|can|agrees?|says?|confirms?|signs?|passes|comes?|pays?|finish(?:es)?|accepts?|approves?)'
const ON_CONDITION = [
  writtenSo(
    `(?<=\\S )(?:but )?(?:only )?(?:once|as soon as|unless|when|if) (?!(?:you|it is (?:ok|okay|fine|possible)) )${SOMEBODY} ${IS_SO}(?!\\p{L})[^.!?]{0,80}`,
  ),
  writtenSo('(?<=\\S )(?:but )?only after [^.!?]{3,80}'),
  // “dorkar hole” and “hole bhalo hoy” are only polite
  writtenSo(
    '(?<![\\p{L}\\p{M}])(?:(?!(?:ta|na|dorkar|proyojon|তা|না|দরকার|প্রয়োজন) )[\\p{L}\\p{M}]+ )(?:hole|hoile|thakle|raji hole|হলে|হইলে|থাকলে)(?= (?!bh?al|ভাল)[\\p{L}\\p{M}])',
  ),
]
