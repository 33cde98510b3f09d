import { greetingName } from '../../../model/names'
import { nameWithoutLinks } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import type { Reachable } from '../people/reachable'

/**
 * What `{first}` and the other words of a plan stand for, for one person. Anybody can write into a form on a website, with
 * somebody else's address or number: nothing of it leads there in the company's name.
 */
export function wordsFor(call: ReadCall, { name: written, about }: Pick<Reachable, 'name' | 'about'>) {
  const company = companyDetails(call).name
  const name = nameWithoutLinks(written)
  const words: Record<string, string> = {
    // many a form asks for no name, and their number stands in its place
    ...{ first: greetingName(name).replace('…', 'there'), name, company },
    ...{ job: about, business: about },
  }
  return {
    company,
    fill: (text = '') =>
      text.replaceAll(/\{(first|name|company|job|business)\}/g, (_all, word) => words[word] ?? ''),
  }
}
