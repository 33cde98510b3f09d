import { toast } from 'sonner'
import { toClipboard } from '../../core/clipboard'
import type { DeviceKind } from '../../core/device'

/** The page that offers the app to a kind of device. */
export const appDownloadLink = (kind?: DeviceKind) => `${location.origin}/app${kind ? `?d=${kind}` : ''}`

export async function copyAppLink(kind: DeviceKind) {
  const link = appDownloadLink(kind)
  if (await toClipboard(link)) toast.success('Link copied. Open it on that phone.')
  else toast(link)
}
