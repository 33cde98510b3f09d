import { askOutside, Declined, type Sent } from './ask-service'
import { listAt, numberAt, textAt } from './loose'

/** Lives about two years. Pages, Instagram, WhatsApp, ads and lead forms are all asked with it. */
export const META_VERSION = 'v26.0'

/** What an answer of Meta says is wrong, for whoever reads it; empty where nothing is. */
export const metaFaultIn = (answer: unknown) =>
  numberAt(answer, 'error.code') || textAt(answer, 'error.message')
    ? textAt(answer, 'error.error_user_msg') || textAt(answer, 'error.message') || 'it refused'
    : ''

/** Asks one of Meta's services, called as people know it. */
export const askMeta = async (name: string, url: string, sent?: Sent) =>
  (await askOutside({ name, faultIn: metaFaultIn }, url, sent)).answer

/** Nobody has more pages of anything: one that never ends is a fault. */
const MOST_PAGES = 200

/** All of a list. Its pages can be short or empty before the last one; `ask` gets the place after which one begins. */
export async function listOfMeta(ask: (after: Record<string, string>) => Promise<unknown>) {
  const items: unknown[] = []
  let after = ''
  for (let page = 0; page < MOST_PAGES; page++) {
    const answer = await ask(after ? { after } : {})
    items.push(...listAt(answer, 'data'))
    after = textAt(answer, 'paging.next') && textAt(answer, 'paging.cursors.after')
    if (!after) return items
  }
  throw new Declined('Meta’s list had no end.')
}
