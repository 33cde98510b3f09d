import { ReadCall } from './call'
import type { Crew } from './crew'
import { type PlainPage, type Route, sendPlainPage } from './http'
import { companyOf } from './ids'
import type { Office } from './office'

/** Answers what modules show to people without the app, who have nothing but an address. */
export const publicPages =
  (crew: Crew, now: () => number): Route =>
  async (_request, response, path) => {
    const where = { reads: companyOf(path.split('/')[2] ?? '') }
    const { status, title, text, ...more } = await crew.ask('showPublicPage', { path, now: now() }, where)
    sendPlainPage(response, status, title, text, more)
  }

/** The key at the end of the address begins with the company's number. */
export function showPublicPage(office: Office, { path, now }: { path: string; now: number }): PlainPage {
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
