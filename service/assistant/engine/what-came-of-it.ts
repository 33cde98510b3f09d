import type { ReadCall } from '../../kernel/call'
import { WITHOUT } from '../../kernel/left-out'
import { withThoseBefore } from './after-answer/among-those'
import { isHeldAgainstBefore } from './after-answer/asked-in-full'
import { usesIn } from './after-answer/how-it-stands'
import { asOfAnybody, isOfPeopleTold } from './after-answer/of-people-told'
import { whoseLine } from './after-answer/people-listed'
import { asksSameThen, withoutDayBeside } from './after-answer/same-then'
import { saidIfToldAgain, unlinked } from './after-answer/told-again'
import { ONE_NOT_OTHER, oneNotOther } from './cards/corrections'
import { nameDropped, stays } from './cards/dropped-from-cards'
import { rightIn } from './cards/what-is-right'
import { DONE, type Piece, type Said, type Turn, WAITS } from './engine'
import { cantLeave, withWordsIgnored } from './left-out'
import { notWrittenTo } from './messages/not-for'
import { withReaderChanged } from './messages/reader-changed'
import { addedIn } from './messages/said-as-well'
import { stillToWrite, toSeveral, toThoseListed } from './messages/those-listed'
import { answerForReader, toFindOut } from './messages/told-once-found'
import { untilAnswered } from './messages/until-answered'
import { withWhomInBrackets } from './messages/whom-in-brackets'
import { withoutAddress } from './names/said-to'
import { comparable } from './reading/read-words'
import { figuresHeld } from './several-figures'
import { howLongBefore } from './tasks/how-long-before'
import { remindedOnceTold, stillToRemind } from './tasks/reminded-before'
import { whyOf } from './tasks/why-task'
import { withoutThoseNamed } from './without-those-named'

/** Tells what came of all that was used, as what they asked for: what it leaves out, stands first. */
export function* whatCameOfIt(call: ReadCall, told: Turn, before = told.messages): Generator<Piece> {
  const { turn, kept } = withoutThoseNamed(call, told, before)
  const { messages } = turn
  const toWrite = stillToWrite(call, turn)
  const typed = messages.findLast(({ who }) => who === 'person')?.text ?? ''
  const forReader = toFindOut(call, typed)
  // the card has what was found for them
  if (forReader && usesIn(messages).at(-1)?.skill === 'message_send') return yield { text: found(messages) }
  const toTell = forReader && answerForReader(turn, forReader)
  const toRemind = remindedOnceTold(call, turn) ?? toTell
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const used = usesIn(messages.slice(place))
  const isOfThose = used.some(isOfPeopleTold)
  const isTask = used.every(({ skill }) => skill === 'item_add')
  const saidToLack = messages.slice(place).flatMap(({ text }) => LEFT_OUT.exec(text)?.[1] ?? [])[0] ?? ''
  const asked = messages.map((one, at) => {
    // what was ruled out, while something was asked, isn't left out
    if (at !== place) return one.who === 'person' ? { ...one, text: withoutOther(call, one.text) } : one
    const now = untilAnswered(one.text)?.now ?? one.text.replace(saidToLack, '')
    const wish = withWhomInBrackets(call, now) ?? now
    const said = withoutAddress(toWrite?.whose ?? notWrittenTo(call, withReaderChanged(call, wish)).text)
    // the day was reckoned from what they said
    const ofDay = howLongBefore(said) && (isTask ? 'remind me' : stillToRemind(turn))
    const wanted = isTask ? whyOf(comparable(said).trim()).wish : withoutDayBeside(comparable(said).trim())
    const text = forReader?.question || ofDay || wanted || said
    // the answer says which time that was
    if (isHeldAgainstBefore(comparable(text).trim())) return { ...one, text: 'is that more?' }
    if (asksSameThen(comparable(text).trim())) return { ...one, text: 'is that so?' }
    return { ...one, text: isOfThose ? asOfAnybody(comparable(text)) : text }
  })
  const isDone = messages.at(-1)?.text.startsWith(DONE)
  // "Tell Sumi to come at 7", "and Hasina", and a yes to the second: Sumi's isn't sent yet
  if (turn.cards?.length && isDone) return yield { text: `${found(messages)}\n\n${stays(turn.cards)}` }
  // of a card that was put up again without somebody, nothing is left out, nor once it is done
  const said = comparable(messages[place]?.text ?? '').trim()
  if (
    (nameDropped(said) || oneNotOther(call, said) || isFigure(rightIn(said)) || addedIn(said)) &&
    (isDone || messages.at(-1)?.text.endsWith(WAITS))
  )
    return yield { text: found(messages) }
  // "remind me on Nafisa's first day to …": when that is, was told before
  if (!isTask && used.at(-1)?.skill === 'item_add' && howLongBefore(said))
    return yield { text: found(messages) }
  // "tell whoever hasn't finished that the auditor comes on the 11th": the day is in what they read
  const isToListed = usesIn(messages.slice(place)).length > 1 && toSeveral(said)?.whose !== undefined
  if (isToListed && messages.at(-1)?.text.endsWith(WAITS)) return yield { text: found(messages) }
  // what the list was told without isn't left out
  const read = turn === told ? asked : asked.map((one, at) => (at === place ? withoutLess(one) : one))
  const whole = withWordsIgnored(call, { ...turn, messages: read }, found(messages))
  const isWhole = isOfThose || whole.endsWith(WAITS)
  const all = saidIfToldAgain(messages, isWhole ? whole : withThoseBefore(messages, whole, whoseLine(call)))
  // a sum would have them in it as well
  const first = kept === undefined ? figuresHeld(call, turn) : all.startsWith(CANT) ? '' : cantLeave(kept)
  const text = [first, all].filter(Boolean).join('\n\n')
  yield { text }
  if (toRemind) return yield 'text' in toRemind ? { text: `\n\n${toRemind.text}` } : toRemind
  const shown: Turn = { ...turn, messages: [...messages, { who: 'vexo', text }] }
  if (!toWrite) return
  const sent = toThoseListed(call, shown, toWrite, toWrite.leftOut) ?? { text: 'So I sent nothing.' }
  yield 'text' in sent ? { text: `\n\n${sent.text}` } : sent
}

const CANT = 'I can'
const withoutLess = (said: Said): Said => ({
  ...said,
  text: comparable(said.text).replace(WITHOUT, ' ').trim(),
})

const LEFT_OUT = /^I left out “([^”]+)”/

const withoutOther = (call: ReadCall, text: string) =>
  oneNotOther(call, text) || ONE_NOT_OTHER.exec(text)?.groups?.right || text

/** "8ta na, 7ta 45", "not 4.20, 4.50": a card that comes of it has all that was said. */
const isFigure = (right: string) => /^(?:at )?[\d০-৯][^\s,;]*(?: \S+)?$/u.test(right)

/** All that came of what was used, one after the other. */
function found(messages: Said[]) {
  const before = messages.findLastIndex(({ who }) => who !== 'skill')
  const said = messages
    .slice(before + 1)
    .map(one => [('first' in one && one.first) || '', one.text.trim()].filter(Boolean).join('\n'))
  // how many came, and how many didn't, is the same list in another order
  const lines = (text: string) => unlinked(text).split('\n').toSorted().join('\n')
  return said
    .filter((text, place) => text && said.findIndex(one => lines(one) === lines(text)) === place)
    .join('\n\n')
}
