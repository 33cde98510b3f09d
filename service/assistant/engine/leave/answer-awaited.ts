/*
 * Rewrites a short follow-up about leave into a question that can be understood alone. The last
 * message must be the person's and the latest use in the thread a leave request; otherwise the
 * very same turn comes back.
 */
import { usesIn } from '../after-answer/how-it-stands'
import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'

/** "I need Monday off", "who approves it?", "when will I know?": asked of that leave, as it would be said alone. */
export function withAnswerAwaited(turn: Turn): Turn {
  const said = turn.messages.at(-1)
  if (said?.who !== 'person' || usesIn(turn.messages).at(-1)?.skill !== 'leave_request') return turn
  // Who decides is tested first: “and who approves it?” becomes “who approves my leave?”. A text
  // that fits neither pattern gives undefined and stays as typed.
  const text = WHO_DECIDES.test(said.text)
    ? 'who approves my leave?'
    : WHEN_KNOWN.test(said.text)
      ? 'is my leave approved?'
      : undefined
  // `with` copies the array, so the turn passed in keeps its own messages.
  return text ? { ...turn, messages: turn.messages.with(-1, { ...said, text }) } : turn
}

const WHO_DECIDES = writtenSo(
  '^(?:(?:and|so|ok|ar|আর)[\\s,]+)*(?:who (?:(?:has to|must|will|should|needs to) )?(?:approves?|decides?|confirms?|answers?)(?: (?:it|this|that))?|whose approval do i need',
  '|(?:(?:eta|এটা) )?(?:ke|কে) (?:(?:eta|এটা) )?(?:approve|onumodon|confirm|অ্যাপ্রুভ|এপ্রুভ|অনুমোদন|কনফার্ম) (?:kor(?:be|ben|e)|d(?:ibe|iben|ey)|কর(?:বে|বেন|ে)|দ(?:িবে|েবে|িবেন|েবেন|েয়)))[^\\p{L}\\p{M}\\p{N}]*$',
)
const WHEN_KNOWN = writtenSo(
  '^(?:(?:and|so|ok|ar|আর)[\\s,]+)*(?:when (?:will|do|can) i (?:know|hear|get (?:an answer|to know|the answer|a reply))|when (?:will|does) (?:it|this|that) (?:be |get )?approved|how long (?:will|does) (?:it|that) take',
  '|(?:kobe|kokhon|কবে|কখন) (?:jan(?:bo|te parbo)|approve hobe|জান(?:বো?|তে পারবো?)|অ্যাপ্রুভ হবে|এপ্রুভ হবে))[^\\p{L}\\p{M}\\p{N}]*$',
)
