import { greetingName } from '../../../model/names'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import type { Reachable } from '../people/reachable'

/** What `{first}` and the other words of a plan stand for, for one person. */
export function wordsFor(call: ReadCall, { name, about }: Pick<Reachable, 'name' | 'about'>) {
  const company = companyDetails(call).name
  const words: Record<string, string> = {
    first: greetingName(name),
    name,
    company,
    job: about,
    business: about,
  }
  return {
    company,
    fill: (text = '') =>
      text.replaceAll(/\{(first|name|company|job|business)\}/g, (_all, word) => words[word] ?? ''),
  }
}
