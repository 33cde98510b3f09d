import type { WebPage } from '../../../model/assistant/methods'
import { safeHttpUrl } from '../../../model/web-address'
import { askOutside } from '../../kernel/outside/ask-service'
import { listAt, textAt } from '../../kernel/outside/loose'

const MOST_PAGES = 8
const LONGEST = 600

/** The first pages that a search service finds. */
export async function searchWeb(service: string, words: string): Promise<WebPage[]> {
  const query = new URLSearchParams({ q: words, format: 'json' })
  const { answer } = await askOutside(
    { name: 'The web search', faultIn: () => '' },
    `${service}/search?${query}`,
  )
  return listAt(answer, 'results')
    .map(page => ({
      url: textAt(page, 'url'),
      title: textAt(page, 'title').slice(0, LONGEST),
      text: textAt(page, 'content').slice(0, LONGEST),
    }))
    .filter(({ url }) => safeHttpUrl(url))
    .slice(0, MOST_PAGES)
}
