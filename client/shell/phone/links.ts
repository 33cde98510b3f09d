import { openUrl } from '../../core/phone/open-url'
import type { PhoneShell } from '../../core/phone/phone-shell'
import { SERVICE_ORIGIN } from '../../core/service-origin'
import { shareDownload } from './share-download'

/**
 * Links that a browser would open in a tab or save. An app has neither, so they go to the phone, whether a person
 * taps them or the page follows them itself.
 */
export function sendLinksToPhone(phone: PhoneShell) {
  /** Whether the phone takes it from here. */
  const send = (link: HTMLAnchorElement) => {
    const to = link.getAttribute('href')
    if (!to) return false
    const isFile = link.hasAttribute('download') || link.protocol === 'blob:'
    if (isFile) void shareDownload(phone, atService(to), link.download || 'file')
    else if (isOutsideLink(link)) openUrl(to)
    else return false
    return true
  }

  const click = HTMLAnchorElement.prototype.click
  HTMLAnchorElement.prototype.click = function () {
    if (!send(this)) click.call(this)
  }
  const onTap = (event: MouseEvent) => {
    const link = (event.target as Element).closest<HTMLAnchorElement>('a[href]')
    if (link && !event.defaultPrevented && send(link)) event.preventDefault()
  }
  document.addEventListener('click', onTap, { capture: true })
  window.open = link => {
    if (link) openUrl(String(link))
    return null
  }
}

/** Mail, calls and messages stay with the system, which knows the apps for them. */
export function isOutsideLink(link: HTMLAnchorElement) {
  const written = link.getAttribute('href') ?? ''
  if (!written || /^(#|javascript:|mailto:|tel:|sms:)/i.test(written)) return false
  if (!URL.canParse(written, location.href)) return false
  return new URL(written, location.href).origin !== location.origin || link.target === '_blank'
}

/** The phone shows the app from an origin of its own, where the service's files aren't. */
const atService = (link: string) =>
  URL.canParse(link, SERVICE_ORIGIN) ? new URL(link, SERVICE_ORIGIN).href : link
