/*
 * Finds which leads a free text mentions and guesses from names and forms of address whether each
 * is a man or a woman. The text is cut into words, then neighbouring pairs and single words are
 * looked up side by side. Pairs come first in the result, and nothing removes duplicates, so one
 * lead can appear under its full name and under a single word.
 */
import type { Named } from '../../../model/chat/others-named'
import { isAlsoWord } from '../../../model/chat/tidy-message'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** The leads whom a message names, whole or as they are called there: of “azad called”, that is “azad”. */
export async function leadsNamed({ ask, called }: Work, text: string): Promise<Named[]> {
  // “the azad deal” is a thing
  const words =
    text
      .replace(THE_THING, '')
      .match(/[\p{L}\p{M}.'’-]{2,}/gu)
      ?.slice(0, MOST_WORDS) ?? []
  const find = async (typed: string) =>
    ((await whereOpen(ask('leads.find.list', typed))) ?? []).map(({ name }) => name)
  // The word right behind the name counts too: in “azad bhai called”, “bhai” gives 'm' even if the
  // lead's name says nothing. The form for women is tried first and wins where both fit; with
  // neither, g stays empty.
  const named = (name: string, whole: string): Named => {
    const [, addressed = ''] = text.split(name, 2)
    const isCalled = (form: RegExp) => form.test(whole) || form.test(/^ \p{L}+/u.exec(addressed)?.[0] ?? '')
    return { name, g: isCalled(OF_WOMAN) ? 'f' : isCalled(OF_MAN) ? 'm' : '' }
  }
  const pairs = words.slice(1).map((word, place) => `${words[place]} ${word}`.toLowerCase())
  const [whole, alone] = await Promise.all([
    Promise.all(
      pairs.map(async pair =>
        (await find(pair)).flatMap(name =>
          ` ${name.toLowerCase()} `.includes(` ${pair} `) ? named(name, name) : [],
        ),
      ),
    ),
    Promise.all(
      words.map(async said => {
        const word = said.replace(/['’](?:s|ll|d)$|[.'’-]+$/giu, '')
        if (word.length < 3 || isAlsoWord(word.toLowerCase())) return []
        const whole = (await find(word)).find(
          name =>
            called(
              name.split(' ').filter(part => !part.endsWith('.')),
              part => part,
              word,
            ).length,
        )
        // Gives back the word as typed, while the full name serves to guess the gender.
        return whole ? [named(word, whole)] : []
      }),
    ),
  ])
  return [...whole, ...alone].flat()
}

/** Nobody enters whether a customer is a woman; many names say so. */
const OF_WOMAN =
  /(?<!\p{L})(?:mst|mrs|ms|begum|akh?ter|aktar|khatun|sultana|parve?in|yeasmin|yasmin|nahar|banu|bibi|rani|madam|apa|apu)(?!\p{L})/iu
const OF_MAN =
  /(?<!\p{L})(?:md|mr|mohamm[ae]d|abd?ul|golam|\p{L}{3,}[iz]ul|shahidul|nazmul|uddin|hoss?ain|miah?|sh?aheb|sahib|sir|bh?ai|vai)(?!\p{L})/iu

/**
 * Bounds the lookups: 20 words make at most 19 pairs and 20 single searches.
 */
const MOST_WORDS = 20
const THE_THING = /(?<!\p{L})(?:the|an?|my|our|your) \p{L}+(?= \p{L})/giu
