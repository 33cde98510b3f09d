import { safeFileName } from '../../../model/file-names'
import { readB64 } from '../../core/files'
import type { PhoneShell } from '../../core/phone/phone-shell'

/** A download in the phone app: whatever the person picks takes the file. */
export async function shareDownload(phone: PhoneShell, link: string, name: string) {
  try {
    const response = await fetch(link)
    if (!response.ok) throw new Error(`The download answered ${response.status}`)
    await phone.shareFile(safeFileName(name || 'VexoKX file', '_'), await readB64(await response.blob()))
  } catch {
    if (/^https?:/.test(link)) await phone.openPage(link).catch(() => {})
  }
}
