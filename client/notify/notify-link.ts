import type { Route } from '../core/routes'

/** The page a notification leads to: `leads.lead?id=7`, or an address of the app such as `/?go=leads.lead&id=7`. */
export function parseNotifyLink(link: string): Route {
  const isAddress = /^(\/|https?:)/.test(link)
  if (isAddress && !URL.canParse(link, location.origin)) return { page: 'home', params: {} }

  const { go = '', ...others } = isAddress
    ? Object.fromEntries(new URL(link, location.origin).searchParams)
    : { go: link }
  const [page, query] = go.split('?')
  return { page: page || 'home', params: { ...Object.fromEntries(new URLSearchParams(query)), ...others } }
}
