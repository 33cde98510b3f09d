/*
 * Asks a search service for some words and turns its JSON answer into at most eight pages with
 * address, title and text. Any failure of the request is logged first and then becomes one plain
 * refusal, so callers never meet the raw error.
 */
import type { WebPage } from '../../../model/assistant/methods'
import { safeHttpUrl } from '../../../model/web-address'
import { report } from '../../kernel/log'
import { askOutside } from '../../kernel/outside/ask-service'
import { listAt, textAt } from '../../kernel/outside/loose'
import { refuse } from '../../kernel/refusal'

const MOST_PAGES = 8
const LONGEST = 600

/** The first pages that a search service finds. */
export async function searchWeb(service: string, words: string): Promise<WebPage[]> {
  const query = new URLSearchParams({ q: words, format: 'json' })
  const { answer } = await askOutside(
    { name: 'The web search', faultIn: () => '' },
    `${service}/search?${query}`,
  ).catch(error => {
    report('The web search', error)
    return refuse('The web search doesn’t answer just now.')
  })
  // Addresses are checked before the cut to eight, so an entry that is dropped takes no place from
  // a usable one.
  return listAt(answer, 'results')
    .map(page => ({
      url: textAt(page, 'url'),
      title: textAt(page, 'title').slice(0, LONGEST),
      text: textAt(page, 'content').slice(0, LONGEST),
    }))
    .filter(({ url }) => safeHttpUrl(url))
    .slice(0, MOST_PAGES)
}
