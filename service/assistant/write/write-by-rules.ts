/*
 * Rewrites a post by fixed rules, for the actions that need no model. Tidying and tagging work on
 * patterns, while shortening and fitting to a network share one cutter that differs only in its
 * test of what fits. Actions without a rule give undefined, which the caller has to handle.
 */
import type { VexoWriteRequest } from '../../../model/assistant/streams'
import { SOCIAL_NETWORKS, type SocialNetwork } from '../../../model/social/networks'
import { postLength } from '../../../model/social/post-rules'

/** What needs no understanding; nothing for the rest. */
export function writeByRules(request: VexoWriteRequest) {
  switch (request.action) {
    case 'fix':
      return tidied(request.text)
    case 'hashtags':
      return withHashtags(request.text)
    case 'shorter':
      return within(request.text, text => text.length <= request.text.length / 2)
    case 'tailor':
      return fitted(request.text, request.network)
    default:
      return undefined
  }
}

/** Spaces, doubled words and capitals; words themselves are left as they are, and so are links. */
const tidied = (text: string) =>
  text
    .split(/((?:https?:\/\/|www\.)\S+)/i)
    .map((part, place) => (place % 2 ? part : tidiedWords(part)))
    .join('')
    .trim()

/**
 * The order counts: “hiring ,come” first loses the space before the comma and then gains one after
 * it. Capitals come last, since they look for the space that “today!now” only has by then. A full
 * stop gets no space, so “padma.example” stays whole.
 */
const tidiedWords = (text: string) =>
  text
    .replaceAll(/[ \t]+/g, ' ')
    .replaceAll(/ +([,.!?;:।])/g, '$1')
    .replaceAll(/([,;!?।])(?=\p{L})/gu, '$1 ')
    .replaceAll(/\b(\p{L}{2,}) \1\b/giu, '$1')
    .replaceAll(/\bi\b(?=[ '’])/g, 'I')
    .replaceAll(/(^|[.!?।]\s+|\n)(\p{Ll})/gu, (_all, before, letter) => before + letter.toUpperCase())

const MOST_TAGS = 4

/** The words that the post turns on: named with a capital, said twice, or long. */
function withHashtags(text: string) {
  const known = new Set(
    [...text.matchAll(/#([\p{L}\p{M}\p{N}_]+)/gu)].map(([, tag = '']) => tag.toLowerCase()),
  )
  // Each mention adds 1, a capital 1 more, and each letter a twentieth: “panjabi” said twice
  // weighs 2.7, “Friday” once 2.3, “offer” 1.25. Equal weights keep the order of the text.
  const weights = new Map<string, number>()
  for (const [word] of text
    .replaceAll(/https?:\S+/g, '')
    .matchAll(/(?<!#)(?<![\p{L}\p{N}])[\p{L}\p{M}]{5,}/gu)) {
    const tag = word.toLowerCase()
    if (!known.has(tag) && !COMMON.has(tag))
      weights.set(tag, (weights.get(tag) ?? 0) + 1 + (/^\p{Lu}/u.test(word) ? 1 : 0) + word.length / 20)
  }
  const tags = [...weights].sort(([, one], [, other]) => other - one).slice(0, MOST_TAGS)
  if (!tags.length) return text
  return `${text.trimEnd()}\n\n${tags.map(([tag]) => `#${tag[0]?.toUpperCase()}${tag.slice(1)}`).join(' ')}`
}

const COMMON = new Set(
  'about after again their there these those which while would could should where other every under please today thanks hello আমাদের আপনার আপনাদের জন্য থেকে'.split(
    ' ',
  ),
)

const fitted = (text: string, network: SocialNetwork) =>
  within(text, part => postLength(network, part) <= SOCIAL_NETWORKS[network].max)

/** Whole sentences from its beginning, as many as fit; of a single long one, whole words. */
function within(text: string, fits: (part: string) => boolean) {
  if (fits(text)) return text
  const bySentence = longest(text.match(/[^.!?।\n]+[.!?।]*\s*/g) ?? [], fits)
  if (bySentence) return bySentence
  // The “…” is measured along with the words, so adding it cannot push the text over the limit.
  return longest(text.match(/\S+\s*/g) ?? [], part => fits(`${part}…`)).concat('…')
}

function longest(parts: string[], fits: (part: string) => boolean) {
  let text = ''
  for (const part of parts) {
    // Stops at the first part that is too much, even if a later one were shorter, so the result
    // has no gaps. Spaces at the end are not counted, as they are cut off anyway.
    if (!fits((text + part).trimEnd())) break
    text += part
  }
  return text.trimEnd()
}
