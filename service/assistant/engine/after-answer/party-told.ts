import type { Turn } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { linesPicked } from './points-told'

/** "Who is our biggest customer?", "do they pay on time?": the customer or supplier whom the last answer is about. */
export function partyTold(turn: Turn) {
  const { messages } = turn
  const all = partiesTold(turn)
  const [first, ...others] = all
  if (!others.length) return first
  const [picked, ...more] = linesPicked(messages)
  if (picked) return more.length ? undefined : all.find(name => picked.includes(name))
  const place = messages.findLastIndex(({ who }) => who === 'skill')
  const asked = messages.slice(0, place).findLast(({ who }) => who === 'person')?.text ?? ''
  const further = PLACES.findIndex(form => form.test(comparable(asked)))
  return ASKS_FOR_ONE.test(comparable(asked)) ? all[further + 1] : undefined
}

/** The customers and suppliers of the last answer */
export function partiesTold({ messages }: Turn) {
  const said = messages.findLast(({ who }) => who === 'skill')
  return (said?.who === 'skill' && said.parties) || []
}

/** "Who is our second biggest customer?" */
const PLACES = ['second|2nd|ditiyo|দ্বিতীয়', 'third|3rd|tritiyo|তৃতীয়'].map(said =>
  writtenSo(`(?<![\\p{L}\\p{M}])(?:${said})(?![\\p{L}\\p{M}])`),
)

/** "Who are our biggest customers?" asks for several. */
const ASKS_FOR_ONE = writtenSo(
  '^(?!.*(?:customers|buyers|clients|suppliers|vendors|those|(?<![\\p{L}\\p{M}])(?:kara|ke ke|kon kon|কারা|কে কে|কোন কোন)))',
  '.*(?<![\\p{L}\\p{M}])(?:most|biggest|largest|highest|main|top|best|boro|besh?i|বড়ো?|বেশি)(?![\\p{L}\\p{M}])',
)
