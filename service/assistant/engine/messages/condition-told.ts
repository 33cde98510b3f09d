import type { Use } from '../engine'
import type { Thinking } from '../thinking'
import { writesToOthers } from './says-nothing'

/**
 * "Tell Sumi if she is late again she loses her bonus" asks her nothing, as “ask Sumi if she is late” does: with “that” before it and a
 * comma behind what it depends on, it is read as told.
 */
export function withConditionTold({ turn, request }: Thinking, use: Use): Use {
  const skill = turn.skills.find(({ name }) => name === use.skill)
  // what everybody reads has no reader of its own
  const slot = skill?.takes.about ? 'what' : 'text'
  const what = use.values[slot]
  if (!skill || !writesToOthers(skill) || typeof what !== 'string') return use
  const before = request.text.slice(0, Math.max(0, request.text.lastIndexOf(what)))
  const told = /^ask/i.test(before.match(ORDERS)?.at(-1) ?? '') ? undefined : conditionIn(what)
  return told ? { ...use, values: { ...use.values, [slot]: `that ${told}` } } : use
}
const ORDERS = /(?<!\p{L})(?:ask|tell|let|inform|message|msg|text|remind|write|send|notify)(?!\p{L})/giu

/** "If she is late again, she loses her bonus"; nothing where “if she can come” is all there is. */
function conditionIn(what: string) {
  const [start] = IF.exec(what) ?? []
  if (!start) return undefined
  const said = what.slice(start.length)
  const least = BEGINS_WITH_THING.test(said) ? 3 : 2
  const gaps = Array.from(said.matchAll(/,?\s+/g)).slice(least - 1, MOST_WORDS)
  const end = gaps.find(({ 0: gap, index }) => {
    const [depends, then] = [said.slice(0, index), said.slice(index + gap.length)]
    if (!HAPPENS.test(depends) || (MAY_BE_ASKED.test(depends) && SAYS_WHY.test(then))) return false
    return gap.startsWith(',')
      ? !GOES_ON.test(then)
      : FOLLOWS.some(one => one.next.test(then) && !one.behind.test(depends))
  })
  return (
    end &&
    `${start.replace(/^that /i, '')}${said.slice(0, end.index)}, ${said.slice(end.index + end[0].length)}`
  )
}

const MOST_WORDS = 25
const IF = /^(?:that )?(?:if|when|whenever|once|unless) (?=\S)/iu
/** "If the machine" needs one word more than “if she” for anything to happen. */
const BEGINS_WITH_THING = /^(?:the|an?|our|my|your|his|her|their|this|that|all|any|some|no)\s/iu
const HAPPENS =
  /(?<!\p{L})(?:(?:s?he|they|i|we|you|it)(?:['’]\p{L}+|\s+\p{L}+)|is|are|was|were|has|have|had|can|will|came|went|got|\p{L}{2,}(?:s|ed))(?!\p{L})/iu
/** "Tell Sumi if she can come at 3, we need her" */
const MAY_BE_ASKED = /^(?:s?he|they) (?:can|could|will|would)(?![\p{L}'’])/iu
const SAYS_WHY = /^(?:because|as|since|(?:i|we)(?: really)? (?:need|want)) /iu
const GOES_ON = /^(?:and|or|but|because|as|since)\s/iu

const last = (...words: string[]) => new RegExp(`(?<!\\p{L})(?:${words.join('|')})$`, 'iu')
const JOINS =
  'that|if|when|because|and|or|but|what|who|where|how|why|which|before|after|until|till|as|than|while|since|thinks?|knows?|says?|said|sees?|finds?|hears?|hopes?|feels?|sure|how \\p{L}+'
const OF =
  'the|an?|my|our|your|his|her|their|this|these|those|no|any|some|every|of|in|on|at|for|with|from|by|about|near'
const DOES =
  "to|not|never|can|could|will|would|should|must|may|might|do|does|did|\\p{L}+n['’]?t|let|lets|help|helps|make|makes|i|we|you|they|s?he|it"
const HAS = "has|have|had|is|are|gets?|gives?|takes?|needs?|wants?|says?|there['’]?s|more|extra"
/** How what follows may begin, and behind which words it is still a part of the condition */
const FOLLOWS = [
  { next: /^(?:i|we|s?he|they|nobody|every(?:body|one))(?:['’]\p{L}+)? \p{L}/iu, behind: last(JOINS) },
  {
    next: /^(?:(?:it|there|you|\p{L}+) (?:will|must|should)|(?:it|there) is|you (?:can|may|have|need|lose|get|are))(?!\p{L})/iu,
    behind: last(JOINS, OF, DOES),
  },
  {
    next: /^(?:the|our|my|your|his|her|their) (?:\p{L}+ ){1,2}?(?:is|are|will|can|must|has|have|goes|gets|stops|comes)(?!\p{L})/iu,
    behind: last(JOINS, OF),
  },
  { next: /^no \p{L}/iu, behind: last(JOINS, OF, DOES, HAS) },
  {
    next: /^(?:please|pls|plz|then|just|don['’]?t|do not|stay|go|come|call|phone|tell|inform|message|text|ask|bring|send|take|wait|start|stop|finish|use|check|report|let|give|put|keep|help|see|write|show|clean|turn|change|return|fix|leave (?=the|it|at|early|now))(?!\p{L})/iu,
    behind: last(JOINS, OF, DOES, HAS),
  },
]
