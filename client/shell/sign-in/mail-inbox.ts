/**
 * Turns an address into a label and link for its webmail, or undefined when the provider isn't
 * known.
 */
const SENDER = import.meta.env.VITE_MAIL_DOMAIN ?? ''

/** Where the person reads their mail in the browser, when their address tells. */
export function webInbox(email: string) {
  const domain = email.trim().toLowerCase().split('@')[1] ?? ''
  // Matching on the first label covers country domains: "hotmail.co.uk" gives "hotmail". Without
  // an "@" the domain is empty and nothing matches.
  const first = domain.split('.')[0] as string
  if (domain === 'gmail.com' || domain === 'googlemail.com') {
    // The trim drops the space left over when `SENDER` is empty.
    const search = encodeURIComponent(`in:anywhere newer_than:1h ${SENDER && `from:${SENDER}`}`.trim())
    return {
      label: 'Open Gmail',
      url: `https://mail.google.com/mail/u/${encodeURIComponent(email)}/#search/${search}`,
    }
  }
  if (['outlook', 'hotmail', 'live', 'msn'].includes(first))
    return { label: 'Open Outlook', url: 'https://outlook.live.com/mail/0/' }
  return first === 'yahoo' ? { label: 'Open Yahoo Mail', url: 'https://mail.yahoo.com/' } : undefined
}
