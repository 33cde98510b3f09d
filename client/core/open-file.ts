import type { FileData } from '../../model/kernel/files'

/** What every browser shows by itself; anything else is saved. */
const SHOWN = /^(image\/(png|jpeg|webp|gif)|application\/pdf)$/
const KEPT_FOR = 600_000

export function openFileData({ name, mime, b64 }: FileData) {
  const bytes = Uint8Array.from(atob(b64), letter => letter.charCodeAt(0))
  const url = URL.createObjectURL(new Blob([bytes], { type: mime }))
  setTimeout(() => URL.revokeObjectURL(url), KEPT_FOR)
  const link = document.createElement('a')
  link.href = url
  if (SHOWN.test(mime)) link.target = '_blank'
  else link.download = name
  link.click()
}
