import { SERVICE_ORIGIN } from '../service-origin'
import { phoneShell } from './phone-shell'

/** Follows a link in the phone app: pages of the app open in it, anything else over it. */
export function openUrl(link: string) {
  if (!URL.canParse(link, SERVICE_ORIGIN)) return
  const { href, host, pathname, searchParams, search, hash } = new URL(link, SERVICE_ORIGIN)
  const isOwnPage = host === new URL(SERVICE_ORIGIN).host && pathname === '/' && searchParams.has('go')
  // the phone shows the app from an origin of its own
  if (isOwnPage) location.assign(`/${search}${hash}`)
  else
    phoneShell()
      ?.openPage(href, 'popover')
      .catch(() => {})
}
