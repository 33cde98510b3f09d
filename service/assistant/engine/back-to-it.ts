import type { ReadCall } from '../../kernel/call'
import { isOnlyHour } from '../../kernel/time-of-day'
import { isOpen } from './after-answer/how-it-stands'
import { linesPicked } from './after-answer/points-told'
import { asMeant } from './as-meant'
import { ASKS_ANEW, CANT_CORRECT } from './cards/corrections'
import { rightIn } from './cards/what-is-right'
import { isChangeFor } from './changes'
import { clockOf } from './days/company-clock'
import { dayAlone } from './days/day-alone'
import { dayAndHour } from './days/day-and-hour'
import { daysIn } from './days/read-days'
import type { Piece, Said, Turn, Use } from './engine'
import { addsReader } from './messages/reader-added'
import { comparable } from './reading/read-words'
import { writtenSo } from './reading/written-so'
import { isLeftOpen } from './work-called-by-words'

interface Answered {
  /** as it was read */
  turn: Turn
  pieces: Piece[]
}

/**
 * "Leave from 15 to 17" (which kind?), "is the office open tomorrow?", "no, 16 to 18", or "how is the winter order?", "tell Sajid to hurry"
 * (sent), "and the audit?": what only changes a card that waits, or isn't understood as it comes, may go back to the matter before. It is
 * read as if nothing had been said in between, and counts only where it goes on with what waits, or asks the same again.
 */
export async function backToIt(
  call: ReadCall,
  typed: Turn,
  answer: (turn: Turn) => Promise<Piece[]>,
): Promise<Answered> {
  const waiting = waitingBefore(call, typed)
  const ofCard = waiting && withPlanChanged(call, typed, waiting)
  const changed = ofCard && (await backTo(ofCard))
  if (changed) return changed
  const turn = asMeant(call, typed)
  const pieces = await answer(turn)
  if (!isLeftOpen(turn, pieces)) return { turn, pieces }
  for (const matter of [waiting, toldBefore(call, typed)]) {
    const again = matter && (await backTo(matter))
    if (again) return again
  }
  return { turn, pieces }

  async function backTo({ messages, goesOn }: Matter) {
    const turn = asMeant(call, { ...typed, messages })
    const pieces = await answer(turn)
    const isVain = pieces.some(
      piece => 'text' in piece && (piece.text === CANT_CORRECT || piece.text === ASKS_ANEW),
    )
    return pieces.some(goesOn) && !isVain && !isLeftOpen(turn, pieces) ? { turn, pieces } : undefined
  }
}

interface Matter {
  /** without all that was said since, but for the last */
  messages: Said[]
  uses: Use[]
  goesOn(piece: Piece): boolean
}

/** What waits for a yes or an answer, where they only looked something up since */
function waitingBefore(call: ReadCall, turn: Turn): Matter | undefined {
  const isChange = isChangeFor(call, turn)
  const isMeant = (uses: Use[]) => uses.some(use => isChange(use) && isOpen(use, turn.messages))
  const found = withoutSince(turn.messages, isMeant, uses => !uses.some(isChange))
  // it takes the place of that, or takes it away
  const isOf = (piece: Piece, { id }: Use) =>
    ('use' in piece && piece.use.insteadOf === id) || ('withdraws' in piece && piece.withdraws === id)
  return found && { ...found, goesOn: piece => found.uses.some(use => isOf(piece, use)) }
}

/** What they last looked up, where something was done since */
function toldBefore(call: ReadCall, turn: Turn): Matter | undefined {
  // "which leads are mine?", "the first one", "what's their number?": that one's
  if (linesPicked(turn.messages).length) return undefined
  const isChange = isChangeFor(call, turn)
  const isMeant = (uses: Use[]) => uses.length > 0 && !uses.some(isChange)
  const found = withoutSince(turn.messages, isMeant, uses => uses.every(isChange))
  return (
    found && {
      ...found,
      goesOn: piece => 'use' in piece && found.uses.some(({ skill }) => skill === piece.use.skill),
    }
  )
}

/** The talk without what came after the last uses that are `meant`, as long as all of that `mayGo`; nothing where they were the last. */
function withoutSince(
  messages: Said[],
  isMeant: (uses: Use[]) => boolean,
  mayGo: (uses: Use[]) => boolean,
): Pick<Matter, 'messages' | 'uses'> | undefined {
  const now = messages.findLastIndex(({ who }) => who === 'person')
  const gone = new Set<string>()
  for (let end = now; ; ) {
    const start = messages.slice(0, end).findLastIndex(({ who }) => who === 'person')
    const uses = messages.slice(start, end).flatMap(said => (said.who === 'vexo' && said.uses) || [])
    if (start < 0 || (!isMeant(uses) && !mayGo(uses))) return undefined
    if (isMeant(uses)) {
      // a later yes may have been to what was begun before
      const still = messages.slice(end, now).filter(said => said.who === 'skill' && !gone.has(said.use))
      const left = [...messages.slice(0, end), ...still, ...messages.slice(now)]
      return end === now ? undefined : { uses, messages: left }
    }
    for (const { id } of uses) gone.add(id)
    end = start
  }
}

/**
 * "A meeting with Mahmud tomorrow", "is he in tomorrow?", "then Sunday", "invite Fahim too": they looked that up for what waits, so it is
 * that which changes. Of a time that only the question named, another is asked of that again.
 */
function withPlanChanged(call: ReadCall, { messages }: Turn, matter: Matter): Matter | undefined {
  const said = messages.at(-1)
  const text = comparable(said?.text ?? '').trim()
  if (said?.who !== 'person') return undefined
  if (addsReader(call, text)) {
    const isSame = (piece: Piece) =>
      'use' in piece && matter.uses.some(({ skill }) => skill === piece.use.skill)
    return { ...matter, goesOn: isSame }
  }
  const { then, behind = then } = THEN.exec(text)?.groups ?? {}
  const right = (behind ?? (rightIn(text) || text.replace(MAKE_IT, ''))).replace(/[\s.!।]+$/u, '')
  const clock = clockOf(call, 'coming')
  if (!right || right === text || !(isOnlyHour(right) || dayAlone(right, clock) || dayAndHour(right, clock)))
    return undefined
  const asked = messages.filter(({ who }) => who === 'person').at(-2)?.text ?? ''
  const [day] = daysIn(comparable(asked), clock)
  const planned = matter.uses.flatMap(({ values }) =>
    Object.values(values).flatMap(value => daysIn(comparable(String(value)), clock)),
  )
  const isSameDay = day && planned.some(({ to }) => to === day.to)
  return !day || isSameDay
    ? { ...matter, messages: matter.messages.with(-1, { ...said, text: `no, ${right}` }) }
    : undefined
}
/** "১৯ তারিখ করো", "robibar koro" */
const MAKE_IT = writtenSo(' (?:kor(?:o|en|un)|kore d(?:ao|en|in)|কর(?:ো|েন|ুন)|করে দ(?:াও|েন|িন))[\\s.!।]*$')
const OK = '^(?:(?:ok(?:ay)?|so|accha|আচ্ছা)[\\s,]+)*'
const THEN = writtenSo(
  `${OK}(?:then|tah?ole|তাহলে),? (?:on |make it )?(?<then>\\S.*)$|${OK}(?<behind>\\S[^,;?]{2,30}?),? (?:then|tah?ole|তাহলে)[\\s.!।]*$`,
)
