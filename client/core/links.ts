/** The host a link leads to, for reading. */
export function linkHost(link: string) {
  return /^https?:/i.test(link) && URL.canParse(link) ? new URL(link).host.replace(/^www\./, '') : ''
}

/** A text somebody typed, if it is a web link and nothing more. */
export const safeHttpUrl = (text: string) => (/^https?:\/\/[^\s"'<>]+$/i.test(text) ? text : '')
