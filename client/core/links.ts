/** The host a link leads to, for reading. */
export function linkHost(link: string) {
  return /^https?:/i.test(link) && URL.canParse(link) ? new URL(link).host.replace(/^www\./, '') : ''
}
