/** The address, on the app's own origin, of a page as notifications name it: `leads.lead?id=7`. */
export function pagePath(link: string) {
  const [page = '', query] = link.split('?')
  return page ? `/?${new URLSearchParams([['go', page], ...new URLSearchParams(query)])}` : '/'
}
