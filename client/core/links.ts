/** The host a link leads to, for reading. */
export function linkHost(link: string) {
  return /^https?:/i.test(link) && URL.canParse(link) ? new URL(link).host.replace(/^www\./, '') : ''
}

/** Opens a new email, with what it may already say. */
export const mailtoLink = (address: string, { subject = '', body = '' } = {}) =>
  `mailto:${encodeURIComponent(address).replace('%40', '@')}?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`
