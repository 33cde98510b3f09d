import type { ReadCall } from '../kernel/call'

/** The address, on the app's own origin, of a page as notifications name it: `leads.lead?id=7`. */
export function pagePath({ company }: Pick<ReadCall, 'company'>, link: string) {
  const [page = '', query] = link.split('?')
  // whoever works for several companies may have another one open
  const of = ['company', String(company.number)]
  return `/?${new URLSearchParams([...(page ? [['go', page]] : []), ...new URLSearchParams(query), of])}`
}

/** The same for whoever reads it outside the app. */
export const pageAddress = (call: Pick<ReadCall, 'company' | 'office'>, link: string) =>
  call.office.settings.origin + pagePath(call, link)
