import type { ReadCall } from '../../kernel/call'
import { THIS, WHICH } from './asked-back'
import { changes } from './changes'
import { type Piece, type Turn, type Use, usedIn, WHOM_TO_ASK } from './engine'
import { CANT_TELL } from './left-out'
import { isToldSomebody } from './messages/not-for'
import { isChange } from './messages/wishes-in-turn'
import { COUNTED, isHeardOfThen, isOfThing } from './names/work-asked'
import { workByKey, workToldByKey } from './names/work-by-key'
import { asks } from './reading/read-words'
import { slotsOf } from './reading/slots-of'
import { writtenSo } from './reading/written-so'
import { asNewWork } from './tasks/doer-first'
import { howLongBefore } from './tasks/how-long-before'
import { notedOnWork } from './tasks/noted-on-work'
import { type Asked, type Thinking, think } from './thinking'
import { CAN_DO_IT, DOES_NOTHING, IN_COURSE, NOT_UNDERSTOOD, TAKES_IT_SO, WHAT_THEY_WANT } from './unsure'

/**
 * "Hand the packing list to Sajid": what wasn't understood as it was said may be about work that is called by words of its title. It is
 * asked once more with the key of that work, and what comes of it counts only where it is about that.
 */
export async function inKeysOfWork(
  call: ReadCall,
  turn: Turn,
  said: Asked,
  answer: (turn: Turn, asked: Asked) => AsyncIterable<Piece>,
): Promise<Piece[]> {
  const noted = await notedOnWork(call, turn, said)
  if (noted) {
    const asked = { ...said, text: noted }
    return allOf(answer({ ...turn, messages: [...turn.messages.slice(0, -1), asked] }, asked))
  }
  const pieces = await allOf(answer(turn, said))
  // "tell the store thread is finished" is for somebody to hear, whatever work has “store” in its title
  if (isToldSomebody(said.text) || TOLD_LAST.test(said.text)) return pieces
  const isOpen = isLeftOpen(turn, pieces) || (lacksAny(turn, pieces) && NAMED_FIRST.test(said.text))
  if (!isOpen && !isToldDone(call, turn, said, pieces)) return pieces
  const thinking = think(call, turn, said)
  if (isHeardOfThen(thinking)) return pieces
  const named = await workByKey(thinking)
  const understood: { key: string; title: string; text: string; again: Piece[] }[] = []
  for (const { key, title = '', text, isMost } of named.length ? named : workToldByKey(thinking, turn)) {
    const asked = { ...said, text }
    const again = await allOf(answer({ ...turn, messages: [...turn.messages.slice(0, -1), asked] }, asked))
    const isAboutIt = again.some(
      piece =>
        'use' in piece &&
        [key, title].some(name => name && piece.use.values.item === name) &&
        (isChange(thinking, piece.use) || (isMost && asksHowItStands(thinking))),
    )
    if (isAboutIt && !isLeftOpen(turn, again)) understood.push({ key, title, text, again })
  }
  const [only, ...others] = understood
  if (!only) {
    const text = asNewWork(call, said.text)
    const asked = text && { ...said, text }
    return asked
      ? allOf(answer({ ...turn, messages: [...turn.messages.slice(0, -1), asked] }, asked))
      : pieces
  }
  if (!others.length) return only.again
  const isWish = understood.every(({ again }) =>
    again.some(piece => 'use' in piece && isChange(thinking, piece.use)),
  )
  const options = understood.map(({ text, key, title }) => ({ label: text, description: `${key} ${title}` }))
  return isWish ? [{ ask: [{ question: WHICH, options }] }] : pieces
}

const TOLD_LAST = writtenSo(
  '[^\\s,;.][\\s,;.]+(?:and |please |pls )*(?:(?:tell|inform|notify) (?!me(?!\\p{L}))|let (?!me(?!\\p{L}))(?=.* know))[^,;.?]{2,40}[\\s.!]*$',
)

/**
 * "Order more needles", "can I take the labels?" and "I lost my ID card, who do I tell?" aren't answered with how that work stands, nor is
 * how long it took.
 */
const asksHowItStands = ({ request: { text, words, isQuestion } }: Thinking) =>
  howLongBefore(text) !== undefined ||
  ((isQuestion || words.some(asks)) && !COUNTED.test(text) && !ASKS_TO_DO.test(text) && !isOfThing(text))
const ASKS_TO_DO = /^(?:can|could|may|should|shall|would) /iu

async function allOf(pieces: AsyncIterable<Piece>) {
  const all: Piece[] = []
  for await (const piece of pieces) all.push(piece)
  return all
}

/** "The lease is signed", "sign the lease is done": who only tells that isn't answered with what there is. */
const isToldDone = (call: ReadCall, { skills }: Turn, { text }: Asked, pieces: Piece[]) =>
  TELLS_DONE.test(text) &&
  pieces.every(
    piece =>
      !('use' in piece) || skills.some(skill => skill.name === piece.use.skill && !changes(call, skill)),
  )
const TELLS_DONE = writtenSo(
  '^(?!(?:is|are|was|were|has|have|who|what|which|when|how|why)(?!\\p{L}))[^?]* (?:is|are) (?:done|finished|ready)(?=[\\s.!,]|$)[^?]*$',
  '|^(?!.*(?<![\\p{L}\\p{M}])(?:ki|naki|ke|kobe|কি|কী|নাকি|কে|কবে)(?![\\p{L}\\p{M}]))[^?]* (?:kora|করা) (?:hoise|ho(?:ye|i)chh?e|hoye ge(?:s|chh?)e|হইছে|হয়েছে|হয়ে গেছে)[\\s.!।]*$',
)

/** It asked back, sent them to somebody else, searched for their words, or showed what is only near. */
export function isLeftOpen(turn: Turn, pieces: Piece[]) {
  const uses = usedIn(pieces)
  return (
    pieces.some(
      piece =>
        ('text' in piece && OWNS_IT.some(begin => piece.text.startsWith(begin))) ||
        ('ask' in piece && piece.ask.some(({ question }) => question === WHICH || question === THIS)),
    ) ||
    (uses.length > 0 && uses.every(({ skill }) => skill === WHOM_TO_ASK || skill === 'find')) ||
    uses.some(use => lacksWhat(turn, use))
  )
}

const OWNS_IT = [
  NOT_UNDERSTOOD,
  DOES_NOTHING,
  CAN_DO_IT,
  CANT_TELL,
  TAKES_IT_SO,
  WHAT_THEY_WANT,
  "I can't help",
  'I changed nothing',
  'I added nothing, as',
  "I'm not sure which",
  IN_COURSE,
]

/** "The generator offers, push it to next thursday, still waiting for the third quote": the reason sounds like a wish that lacks something. */
const NAMED_FIRST =
  /^[^,:;?]{3,60}[,:;]\s*(?:(?:and|so|please|pls|can you|just) )*(?:mark|set|move|push|put|postpone|close|give|hand|assign)(?: (?:it|that|this))?(?: (?:off|back))? (?:to|as|by|until|till|on|in|done)(?!\p{L})/iu
const lacksAny = ({ skills }: Turn, pieces: Piece[]) =>
  pieces.some(
    piece =>
      'use' in piece &&
      slotsOf(skills.find(({ name }) => name === piece.use.skill)).some(
        ([name, { question }]) => question && !piece.use.values[name],
      ),
  )

/** It would only ask back, such as where the work stands. */
const lacksWhat = ({ skills }: Turn, { skill: name, values }: Use) =>
  slotsOf(skills.find(skill => skill.name === name && skill.takes.item)).some(
    ([name, { question }]) => (question ?? (name === 'item' && !values.record)) && !values[name],
  )
