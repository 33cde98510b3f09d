import { AUDITOR_LINK_DAYS } from './money/audit-folders'

interface OutsideLink {
  /** `join` where its address is `/?join=<key>` */
  query?: string
  /** `v` where it is `/v/<key>` */
  path?: string
  /**
   * of its own (`client/outside-page.tsx`), the app itself, or one that the service writes (a module's `publicPages`); none
   * where other services send there (a module's `incoming`), a file where other programs read there (its `feeds`)
   */
  page: 'own' | 'app' | 'service' | 'none' | 'file'
  /** how long a key works at most, as whoever makes one may say less; for good where nothing stands here */
  hours?: number
}

/**
 * What people open without an account, by what its key is for. Both sides write and read the addresses by it, and keep
 * the keys out of reports and logs. Addresses that were sent keep working, so nothing here is renamed.
 */
export const OUTSIDE_LINKS = {
  join: { query: 'join', page: 'own', hours: 72 },
  'compliance-request': { query: 'r', page: 'own', hours: 365 * 24 },
  'audit-folder': { query: 'audit', page: 'own', hours: Math.max(...AUDITOR_LINK_DAYS) * 24 },
  'sign-in': { query: 'k', page: 'app', hours: 72 },
  welcome: { query: 'welcome', page: 'app', hours: 30 * 24 },
  'letter-check': { path: 'v', page: 'service' },
  'enquiry-form': { path: 'enquiry', page: 'service', hours: 20 * 365 * 24 },
  'certificate-check': { path: 'c', page: 'own' },
  'call-results': { path: 'in/calls', page: 'none', hours: 20 * 365 * 24 },
  'tool-key': { path: 'in/hooks', page: 'none', hours: 20 * 365 * 24 },
  'calendar-feed': { path: 'in/calendars', page: 'file', hours: 20 * 365 * 24 },
} as const satisfies Record<string, OutsideLink>

type Links = typeof OUTSIDE_LINKS
export type LinkName = keyof Links
/** Where other services send. */
export type IncomingPath = Links[LinkWith<{ page: 'none' }>]['path']
export type LinkWith<Facts> = { [Link in LinkName]: Links[Link] extends Facts ? Link : never }[LinkName]
/** Where other programs read. */
export type FeedPath = Links[LinkWith<{ page: 'file' }>]['path']
/** Where the service writes the page itself. */
export type PagePath = Links[LinkWith<{ page: 'service' }>]['path']
type OpenedLink = { [Link in LinkName]: { link: Link; page: Links[Link]['page']; key: string } }[LinkName]

const all = Object.entries<OutsideLink>(OUTSIDE_LINKS)

export function linkAddress(origin: string, link: LinkName, key: string) {
  const { query, path }: OutsideLink = OUTSIDE_LINKS[link]
  return query ? `${origin}/?${query}=${key}` : `${origin}/${path}/${key}`
}

/** The link that an address is, if it is one. */
export function linkAt({ pathname, search }: Pick<URL, 'pathname' | 'search'>) {
  const params = new URLSearchParams(search)
  const [, folder, last] = pathname.split('/')
  for (const [link, { query, path, page }] of all) {
    const key = query ? params.get(query) : folder === path && last
    if (key) return { link, page, key } as OpenedLink
  }
  return undefined
}

/** The names under which addresses of the app hold keys, or those alone that open pages of their own. */
export const keyNames = (only?: 'own') =>
  all.flatMap(([, { query, page }]) => (query && page === (only ?? page) ? query : []))

const KEYS = new RegExp(
  `(${all.map(([, { query, path }]) => (query ? `[?&]${query}=` : `/${path}/`)).join('|')})[\\w.%-]+`,
  'g',
)

/** For texts that others read, such as a fault that quotes the address it happened at. */
export const withoutKeys = (text: string) => text.replace(KEYS, '$1(key)')
