import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { HAS_TO_DO } from './end-of-message'
import { namedTogether } from './tellings'

/**
 * "Tell Kamal the shipment is late but don't mention Nordhem" may tell us what to leave out, or him what to keep to himself: the wish
 * in both ways. After “to call Azad” it is his.
 */
export function eitherSilence({ request: { text, people } }: Pick<Thinking, 'request'>): string[] {
  const { said = '', silence = '' } = NOT_TO_MENTION.exec(text)?.groups ?? {}
  const reader = namedTogether(text, people).at(-1)
  if (!said || !reader || reader.end >= said.length || said.includes(':') || HAS_TO_DO.test(said)) return []
  const begin = `${text.slice(0, reader.end)}: ${said.slice(reader.end).replace(/^\s*(?:that|bolo je|বলো যে)?\s+/i, '')}`
  return [begin, begin + silence]
}

const NOT_TO_MENTION = writtenSo(
  '^(?<said>(?:(?:please|pls) )?(?:tell|message|text|inform|ask|write to|let) .+?)',
  "(?<silence>,? (?:but |and )?(?:please )?(?:(?:don't|do not|never) (?:mention|say|name|bring up|tell (?:him|her|them) (?:why|about|that|who|how))|without (?:mentioning|saying|naming)) ?.*)$",
)
