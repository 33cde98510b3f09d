/*
 * Answers who or why about the only open card by repeating what that card says, and gives
 * `undefined` for everything else.
 */
import { isOfCard, type Piece } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/**
 * "Approve Rakib's promotion", "why does Imran want it?", or a notice, "who will see it?": what stands on its card, and not why Imran takes
 * leave.
 */
export function whyOnCard({ turn, request }: Thinking): Piece | undefined {
  const [card, ...others] = turn.cards ?? []
  const last = turn.messages.findLast(({ who }) => who === 'skill')
  // With two cards open, “it” could be either, so neither is told.
  if (!card || others.length || !last || !isOfCard(last) || !ASKED_OF_CARD.test(request.text))
    return undefined
  // An empty list of lines joins to an empty string, which `||` passes over for the title as it
  // does a missing list; `??` would keep it.
  return {
    text: `This is all that I know of it:\n${card.lines?.map(line => `- ${line}`).join('\n') || card.title}`,
  }
}

/**
 * Each form is tied to both ends of the text: “why does imran want it?” fits, but “why does imran
 * want leave” doesn't, as only it, that or this may follow the verb.
 */
const ASKED_OF_CARD = writtenSo(
  '^(?:(?:and|but|so) )?why (?:does|do|did|is|are|would) (?:[\\p{L}\\p{M}]+ ){1,2}(?:want|need|ask(?:ing)?(?: for)?|propos(?:e|ing))(?: (?:it|that|this))?[^\\p{L}\\p{N}]*$',
  '|^(?:[\\p{L}\\p{M}]+ )?(?:(?:eta|ota|এটা|ওটা) )?(?:keno|কেন) (?:(?:eta|ota|এটা|ওটা) )?(?:ch(?:ay|ai[ts]?e|acch?h?e|eye\\S*)|চা(?:য়|ইছে|চ্ছে)|চেয়েছে)n?[^\\p{L}\\p{N}]*$',
  '|^(?:(?:and|but|so) )?(?:who(?: all| exactly)?(?: (?:will|can|would|is going to|are going to))? (?:sees?|gets?|reads?|receives?) (?:it|this|that)|who is (?:it|this|that) for)[^\\p{L}\\p{N}]*$',
  '|^(?:(?:eta|ota|এটা|ওটা) )?(?:ke ke|ke|kara|কে কে|কে|কারা) (?:(?:eta|ota|এটা|ওটা) )?(?:dekhbe|dekhte parbe|pabe|porbe|দেখবে|দেখতে পারবে|পাবে|পড়বে)(?:n|ন)?[^\\p{L}\\p{N}]*$',
)
