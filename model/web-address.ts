/** A plain web address, or nothing. */
export const safeHttpUrl = (text: string) => (/^https?:\/\/[^\s"'<>]+$/i.test(text) ? text : '')

/** What somebody typed as the address of a page, with its scheme; nothing for any other text. */
export function webAddress(text: string) {
  const address = /^https?:\/\//i.test(text) ? text : `https://${text}`
  const url = URL.canParse(address) ? new URL(address) : undefined
  return url?.hostname.includes('.') && !url.username && !url.password ? address : undefined
}
