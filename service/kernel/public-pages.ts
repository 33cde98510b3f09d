import type { IncomingMessage } from 'node:http'
import type { WrittenPage } from '../../model/kernel/written-page'
import { ReadCall } from './call'
import type { Crew } from './crew'
import { type PlainPage, type Route, sendPlainPage, sendWrittenPage } from './http'
import type { Office } from './office'

/** Answers what modules show to people without the app, who have nothing but an address. Their looks are their own work. */
export const publicPages =
  (crew: Crew, now: () => number, senderOf: (request: IncomingMessage) => { ip: string }): Route =>
  async (request, response, path) => {
    const page = await crew.ask('showPublicPage', { path, now: now() }, { reads: senderOf(request).ip })
    if ('html' in page) return sendWrittenPage(response, page)
    const { status, title, text, ...more } = page
    sendPlainPage(response, status, title, text, more)
  }

/** The key at the end of the address begins with the company's number. */
export function showPublicPage(
  office: Office,
  { path, now }: { path: string; now: number },
): PlainPage | WrittenPage {
  const [, name = '', key = ''] = path.split('/')
  const company = office.companies.ofLink(key)
  const page = office.modules.publicPages.get(name)
  return (company && page?.(new ReadCall(company, office, new Date(now)), key)) ?? NOTHING
}

const NOTHING: PlainPage = {
  status: 404,
  title: 'Not found',
  text: 'There is nothing at this address. Check that you typed or scanned all of it.',
}
