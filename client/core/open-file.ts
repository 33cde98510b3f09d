import type { FileData } from '../../model/kernel/files'

/** What every browser shows by itself; anything else is saved. */
const SHOWN = /^(image\/(png|jpeg|webp|gif)|application\/pdf)$/
const MINUTE = 60_000

export function openFileData(file: FileData) {
  if (!SHOWN.test(file.mime)) return downloadB64(file)
  const link = linkTo(file, 10 * MINUTE)
  link.target = '_blank'
  link.click()
}

export function downloadB64(file: FileData) {
  const link = linkTo(file, MINUTE)
  link.download = file.name
  link.click()
}

export function b64ToBlob({ b64, mime }: Pick<FileData, 'b64' | 'mime'>) {
  return new Blob([Uint8Array.from(atob(b64), letter => letter.charCodeAt(0))], { type: mime })
}

function linkTo(file: FileData, keptFor: number) {
  const url = URL.createObjectURL(b64ToBlob(file))
  setTimeout(() => URL.revokeObjectURL(url), keptFor)
  return Object.assign(document.createElement('a'), { href: url })
}
