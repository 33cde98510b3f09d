import { writtenSo } from '../../assistant'

const NAME = '[\\p{L}\\p{M}.]+(?: [\\p{L}\\p{M}.]+)?'
const ON_TO = writtenSo(
  '^(?:(?:no|ok(?:ay)?|please|pls|actually|then|and|now|na|না)[\\s,]+)*(?:',
  `(?:give|assign|hand|pass|transfer|move) (?:them|those|these|it|him|her)(?: all)?(?: over| on)? to (?<who>${NAME})`,
  `|(?:eta|ota|oita|oke|take|unake|(?:e|o|oi)gul[aoi]|এটা|ওটা|ওকে|তাকে|উনাকে|এগুল[াো]|ওগুল[াো]) (?<ke>${NAME}?) ?(?:ke|কে) (?:(?:diye|দিয়ে) )?(?:d(?:ao|en|in)|দ(?:াও|েন|িন))`,
  ')(?: (?:instead|please|pls|then|now))*[^\\p{L}\\p{N}]*$',
)

/** "Give them to Mahmud", "ogula Mahmud ke dao", right after leads were handed over: who gets those now. */
export function givenOnTo(text: string) {
  const { who, ke = who } = ON_TO.exec(text.trim())?.groups ?? {}
  return ke
}
