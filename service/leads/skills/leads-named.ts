import { isAlsoWord } from '../../../model/chat/tidy-message'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** The leads whom a message names, whole or as they are called there: of “azad called”, that is “azad”. */
export async function leadsNamed({ ask, called }: Work, text: string) {
  // “the azad deal” is a thing
  const words =
    text
      .replace(THE_THING, '')
      .match(/[\p{L}\p{M}.'’-]{2,}/gu)
      ?.slice(0, MOST_WORDS) ?? []
  const find = async (typed: string) =>
    ((await whereOpen(ask('leads.find.list', typed))) ?? []).map(({ name }) => name)
  const pairs = words.slice(1).map((word, place) => `${words[place]} ${word}`.toLowerCase())
  const [whole, alone] = await Promise.all([
    Promise.all(
      pairs.map(async pair =>
        (await find(pair)).filter(name => ` ${name.toLowerCase()} `.includes(` ${pair} `)),
      ),
    ),
    Promise.all(
      words.map(async said => {
        const word = said.replace(/['’](?:s|ll|d)$|[.'’-]+$/giu, '')
        if (word.length < 3 || isAlsoWord(word.toLowerCase())) return []
        const parts = (await find(word)).flatMap(name => name.split(' ').filter(part => !part.endsWith('.')))
        return called(parts, part => part, word).length ? [word] : []
      }),
    ),
  ])
  return [...new Set([...whole, ...alone].flat())]
}

const MOST_WORDS = 20
const THE_THING = /(?<!\p{L})(?:the|an?|my|our|your) \p{L}+(?= \p{L})/giu
