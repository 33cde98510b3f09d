import type { FileData, FileRef } from '../../model/kernel/files'

export type OpenedFile = Pick<FileRef, 'name' | 'mime' | 'url'> & Partial<FileRef>

/** A step that leads on from an opened file, such as to the record it belongs to. */
export interface FileStep {
  label: string
  onClick(): void
}

type Viewer = (file: OpenedFile, more?: FileStep) => void

/** What every browser shows by itself; anything else is saved. */
const SHOWN = /^(image\/(png|jpeg|webp|gif)|application\/pdf)$/
const KEPT_FOR = 600_000

let viewer: Viewer | undefined

/** Shows files without leaving the page; where no viewer stands, the browser opens them. */
export function registerFileViewer(next: Viewer) {
  viewer = next
  return () => {
    if (viewer === next) viewer = undefined
  }
}

export function openFile(file: OpenedFile, more?: FileStep) {
  if (viewer) viewer(file, more)
  else if (SHOWN.test(file.mime)) follow(file.url, { target: '_blank' })
  else downloadFile(file)
}

export function openFileData(file: FileData, more?: FileStep) {
  const url = URL.createObjectURL(dataToBlob(file))
  setTimeout(() => URL.revokeObjectURL(url), KEPT_FOR)
  openFile({ name: file.name, mime: file.mime, url }, more)
}

export const downloadFile = ({ name, url }: Pick<OpenedFile, 'name' | 'url'>) =>
  follow(url, { download: name })

export function dataToBlob({ b64, mime }: FileData) {
  return new Blob([Uint8Array.from(atob(b64), letter => letter.charCodeAt(0))], { type: mime })
}

function follow(href: string, how: { target: string } | { download: string }) {
  Object.assign(document.createElement('a'), { href, rel: 'noopener', ...how }).click()
}
