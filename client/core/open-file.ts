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
const MINUTE = 60_000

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

export const openFileData = (file: FileData, more?: FileStep) => openBlob(file.name, dataToBlob(file), more)

/** It may have been waited for, after which Safari lets no page open a tab: without a viewer it is saved. */
export function openBlob(name: string, content: Blob, more?: FileStep) {
  if (!viewer) return downloadBlob(name, content)
  viewer({ name, mime: content.type, url: linkTo(content, 10 * MINUTE) }, more)
}

export const downloadFile = ({ name, url }: Pick<OpenedFile, 'name' | 'url'>) =>
  follow(url, { download: name })

export const downloadFileData = (file: FileData) => downloadBlob(file.name, dataToBlob(file))

export const downloadBlob = (name: string, content: Blob) =>
  downloadFile({ name, url: linkTo(content, MINUTE) })

export function dataToBlob({ b64, mime }: Pick<FileData, 'b64' | 'mime'>) {
  return new Blob([Uint8Array.from(atob(b64), letter => letter.charCodeAt(0))], { type: mime })
}

function linkTo(content: Blob, keptFor: number) {
  const url = URL.createObjectURL(content)
  setTimeout(() => URL.revokeObjectURL(url), keptFor)
  return url
}

export function follow(href: string, how: { target: string } | { download: string }) {
  Object.assign(document.createElement('a'), { href, rel: 'noopener', ...how }).click()
}
