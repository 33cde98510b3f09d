import { keyNames } from '../../model/outside-links'

/** A page of the app and what it was opened with. */
export interface Route {
  page: string
  params: Record<string, string>
}

/** Names in an address that mean something else than a page's parameters. */
const RESERVED = ['go', 'as', 'page', ...keyNames()]
const CARRIED = keyNames('own')
const PAGE_KEY = /^[a-z]+(\.[a-z]+)?$/

/** The address that shows a route, on the path the app is open at. */
export function routeUrl(
  page: string,
  params: Record<string, unknown> = {},
  { pathname, search, hash } = location,
) {
  const query = new URLSearchParams()
  const shown = Object.entries(params).filter(
    ([name, value]) => !RESERVED.includes(name) && value !== undefined,
  )
  if (page !== 'home' || shown.length) query.set('go', page)
  for (const [name, value] of shown) query.set(name, String(value))

  const current = new URLSearchParams(search)
  const viewed = current.get('as') ?? hashQuery(hash).get('as')
  if (viewed) query.set('as', viewed)
  for (const name of CARRIED) {
    const value = current.get(name)
    if (value) query.set(name, value)
  }
  return query.size ? `${pathname}?${query}` : pathname
}

/** The route that an address names, if it names one. */
export function parseRoute(search: string, hash: string): Route | undefined {
  const query = new URLSearchParams(search)
  const [page = '', inner = ''] = splitOnce(query.get('go') ?? '', '?')
  if (PAGE_KEY.test(page))
    return modern({ page, params: { ...paramsOf(new URLSearchParams(inner)), ...paramsOf(query) } })

  const older = hashQuery(hash)
  const olderPage = older.get('page') ?? ''
  return PAGE_KEY.test(olderPage) ? modern({ page: olderPage, params: paramsOf(older) }) : undefined
}

/** The route of links from before pages had keys; `params` are those the app was opened with. */
export function olderRoute({ lead, view, task }: Record<string, string>): Route | undefined {
  if (lead) return { page: 'leads.lead', params: { id: lead } }
  if (view === 'assign') return { page: 'leads.list', params: { tab: 'assign' } }
  if (view?.startsWith('kx')) return { page: 'compliance.overview', params: { view, ...(task && { task }) } }
  return undefined
}

export const sameRoute = (one: Route, other: Route) =>
  one.page === other.page && JSON.stringify(one.params) === JSON.stringify(other.params)

const hashQuery = (hash: string) => new URLSearchParams(hash.replace(/^#/, ''))

function paramsOf(query: URLSearchParams) {
  return Object.fromEntries([...query].filter(([name]) => !RESERVED.includes(name)))
}

function splitOnce(text: string, mark: string) {
  const at = text.indexOf(mark)
  return at < 0 ? [text] : [text.slice(0, at), text.slice(at + 1)]
}

function modern({ page, params }: Route): Route {
  return page === 'docs.sent' && params.tab === 'folder'
    ? { page: 'documents.hub', params: { module: 'cosec' } }
    : { page, params }
}
