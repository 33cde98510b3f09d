import type { IncomingMessage } from 'node:http'
import type { WrittenPage } from '../../model/kernel/written-page'
import { ReadCall } from './call'
import { isOnHold, PAUSED } from './company-state'
import type { Crew } from './crew'
import { type PlainPage, type Route, sendPlainPage, sendWrittenPage, whenGone } from './http'
import type { Office } from './office'

/** Answers what modules show to people without the app, who have nothing but an address. Their looks are their own work. */
export const publicPages =
  (crew: Crew, now: () => number, senderOf: (request: IncomingMessage) => { ip: string }): Route =>
  async (request, response, path) => {
    const asked = { path, now: now() }
    const where = { reads: senderOf(request).ip }
    const page = await crew.ask('showPublicPage', asked, where, { gone: whenGone(response) })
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
  const company = office.companies.ofToken(key)
  if (!company || company.state === 'closed') return NOTHING
  const page = office.modules.publicPages.get(name)?.(new ReadCall(company, office, new Date(now)), key)
  if (!page) return NOTHING
  // a genuine paper mustn't pass for a forged one meanwhile
  return isOnHold(company) ? { status: 503, title: 'Not available right now', text: PAUSED } : page
}

const NOTHING: PlainPage = {
  status: 404,
  title: 'Not found',
  text: 'There is nothing at this address. Check that you typed or scanned all of it.',
}
