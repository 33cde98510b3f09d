/** The query of the page's address. */
export const getParams = (): Record<string, string> =>
  Object.fromEntries(new URLSearchParams(location.search))

/** The page that the address names. */
export const pageKeyFromAddress = () => getParams().go || 'home'

/** Makes the query exactly these parameters, in place. */
export function replaceParams(params: Record<string, string>, state: unknown = history.state) {
  const query = new URLSearchParams(params).toString()
  history.replaceState(state, '', location.pathname + (query && `?${query}`) + location.hash)
}
