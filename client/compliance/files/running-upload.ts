import { useSyncExternalStore } from 'react'
import { saveWithFile } from '../../core/files'
import { listeners } from '../../core/listeners'
import { complianceStore } from '../data/compliance-store'

interface RunningUpload {
  /** the place that it was sent from */
  from: string
  name: string
  /** how much of a large file is up, such as "42%" */
  sent: string
}

let running: RunningUpload | undefined
const changes = listeners()

/** The one file that is on its way: it goes on while people look at something else, and every screen says so. */
export const useRunningUpload = () => useSyncExternalStore(changes.add, () => running)

export async function uploadFile<Answer>(
  file: File,
  { from, name = file.name }: { from: string; name?: string },
  save: Parameters<typeof saveWithFile<Answer>>[1],
) {
  const show = (now?: RunningUpload) => {
    running = now
    changes.tell()
  }
  show({ from, name, sent: '' })
  try {
    const answer = await saveWithFile(file, save, {
      onProgress: percent => show({ from, name, sent: `${percent}%` }),
    })
    await complianceStore.reload()
    return answer
  } finally {
    show()
  }
}
