import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** Those whom a message calls by two words of their name, as “got Rokhsana Parvin” may be anything else */
export async function leadsNamed({ ask }: Work, text: string) {
  const words = text.toLowerCase().match(/[\p{L}\p{M}.'’-]{2,}/gu) ?? []
  const pairs = words.slice(1, MOST_WORDS).map((word, place) => `${words[place]} ${word}`)
  const found = await Promise.all(
    pairs.map(async pair =>
      ((await whereOpen(ask('leads.find.list', pair))) ?? []).filter(({ name }) =>
        ` ${name.toLowerCase()} `.includes(` ${pair} `),
      ),
    ),
  )
  return [...new Set(found.flat().map(({ name }) => name))]
}

const MOST_WORDS = 20
