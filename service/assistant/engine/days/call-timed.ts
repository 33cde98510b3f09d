import { bdMoment } from '../../../../model/dates'
import type { ReadCall } from '../../../kernel/call'
import { withHourFixed } from '../../../kernel/hours-from-now'
import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'

/** "Call Azad back in two hours", "busy, call back in an hour": at that time today, and not when calls usually begin. */
export function withCallTimed(call: ReadCall, turn: Turn): Turn {
  const place = turn.messages.findLastIndex(({ who }) => who === 'person')
  const said = turn.messages[place]
  if (said?.who !== 'person' || !CALLS.test(said.text) || FOR_OTHERS.test(said.text)) return turn
  const { title, day } = withHourFixed(said.text, call.now)
  if (day !== bdMoment(call.now).slice(0, 10)) return turn
  const text = title.replace(/ (?=at \S+$)/, ' today ')
  return { ...turn, messages: turn.messages.with(place, { ...said, text }) }
}

const CALLS = writtenSo('(?<![\\p{L}\\p{M}])(?:call|phone|ring|callback|কল|ফোন)(?![\\p{L}\\p{M}])')
const FOR_OTHERS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:remind|tell|ask|message|msg|text|inform|write|notify|add|make|create|bol(?:o|en|un)|jana(?:o|n)|mone|বলো|বলেন|বলুন|জানাও|মনে)(?![\\p{L}\\p{M}])',
)
