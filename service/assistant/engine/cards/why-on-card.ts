import { isOfCard, type Piece } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/** "Approve Rakib's promotion", "why does Imran want it?": what stands on its card, and not why Imran takes leave */
export function whyOnCard({ turn, request }: Thinking): Piece | undefined {
  const [card, ...others] = turn.cards ?? []
  const last = turn.messages.findLast(({ who }) => who === 'skill')
  if (!card || others.length || !last || !isOfCard(last) || !WHY_WANTED.test(request.text)) return undefined
  return { text: `This is all that I know of it:\n${card.details || card.title}` }
}

const WHY_WANTED = writtenSo(
  '^(?:(?:and|but|so) )?why (?:does|do|did|is|are|would) (?:[\\p{L}\\p{M}]+ ){1,2}(?:want|need|ask(?:ing)?(?: for)?|propos(?:e|ing))(?: (?:it|that|this))?[^\\p{L}\\p{N}]*$',
  '|^(?:[\\p{L}\\p{M}]+ )?(?:(?:eta|ota|এটা|ওটা) )?(?:keno|কেন) (?:(?:eta|ota|এটা|ওটা) )?(?:ch(?:ay|ai[ts]?e|acch?h?e|eye\\S*)|চা(?:য়|ইছে|চ্ছে)|চেয়েছে)n?[^\\p{L}\\p{N}]*$',
)
