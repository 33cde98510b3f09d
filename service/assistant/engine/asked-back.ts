import { GOES_ON } from './after-answer/follow-up'
import { isJustBefore } from './after-answer/how-it-stands'
import type { Said } from './engine'
import { saysLittle } from './reading/read-words'
import { inSpan, namesSomething } from './reading/spans'
import type { Thinking } from './thinking'

export const WHICH = 'Which of these do you mean?'
export const THIS = 'Do you mean this?'
export const CANT_TELL_MORE = 'I can’t tell you more about that than I just did.'
export const ASK_IN_FULL = `${CANT_TELL_MORE} If you want to know something else, ask me in a whole sentence.`

/** It asked back in place of an answer. */
const asksWhich = ({ who, text }: Said) =>
  who === 'vexo' && [WHICH, THIS].some(question => text.endsWith(question))

/**
 * "Is December's salary ready?", "koto jon er baki" (asked which is meant), "total koto?": what they didn't answer changes nothing of
 * what the talk was about, unless it named somebody or some time of its own.
 */
export function isStillBefore({ turn, last, request, read }: Thinking) {
  const { messages } = turn
  const isAskedBack = (said: Said, place: number) => {
    const next = said.who === 'person' ? messages[place + 1] : undefined
    return next !== undefined && asksWhich(next) && !namesSomething(read(said.text))
  }
  // "and Rahima?" goes on with what they asked last
  const isOpen = !GOES_ON.test(request.text)
  return isJustBefore(
    isOpen ? { ...turn, messages: messages.filter((said, place) => !isAskedBack(said, place)) } : turn,
    last,
  )
}

/** It asked back, or only searched for what was said. */
const isUnclear = (said: Said) => asksWhich(said) || said.text.startsWith("I'm not sure what you mean")

/** "Has Nafisa sent her NID?" (asked which is meant), "and Rahima?", or "and on Saturday?": that question, of her or of then. */
export function askedOfOther({ turn, request, asIf }: Thinking, before = turn.messages.slice(0, -1)) {
  const [asked, back] = before.slice(before.findLastIndex(({ who }) => who === 'person'))
  const { people, days } = request
  const [other, ...others] = [...people, ...days]
  const isAll = request.words.every(word => inSpan(request, word) || saysLittle(word))
  if (asked?.who !== 'person' || !back || !isUnclear(back) || !other || others.length || !isAll)
    return undefined
  const { text, ...named } = asIf(asked.text).request
  const [first, ...more] = people.length ? named.people : named.days
  const isOne = first && more.every(one => one.text === first.text)
  if (!isOne || !GOES_ON.test(request.text)) return undefined
  return asIf(`${text.slice(0, first.at)}${other.text}${text.slice(first.end)}`, people[0]?.text)
}

export const MESSAGE_STAYS =
  'The message that waits for your yes stays as it was. To put something in it as well, say “add:” and then that.'
