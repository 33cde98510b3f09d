/*
 * Uploads files to the company shelf and keeps a row with a state for each. A call to add shows
 * its rows as 'adding' at once, then settle gives them, one by one, the state that upload
 * returned.
 */
import { useState } from 'react'
import { LARGEST_DOCUMENT } from '../../../model/documents/hub'
import { saveWithFile } from '../../core/files'
import { rpc } from '../../core/rpc'
import { uuid } from '../../core/uuid'

export interface DroppedFile {
  id: string
  name: string
  state: 'adding' | 'added' | 'double' | 'failed'
}

/** Files that go to Documents one after the other; two drops go side by side. */
export function useDroppedFiles() {
  const [files, setFiles] = useState<DroppedFile[]>([])
  // Updates from the latest list, since another add may have changed it during the wait.
  const settle = (id: string, state: DroppedFile['state']) =>
    setFiles(all => all.map(file => (file.id === id ? { ...file, state } : file)))

  async function add(picked: File[]) {
    const rows = picked.map(file => ({ file, id: uuid() }))
    setFiles(all => [
      ...all,
      ...rows.map(({ id, file }) => ({ id, name: file.name, state: 'adding' as const })),
    ])
    // upload turns its errors into 'failed', so one bad file doesn't stop those behind it.
    for (const { id, file } of rows) settle(id, await upload(file))
  }

  return { files, add }
}

async function upload(file: File): Promise<DroppedFile['state']> {
  // A file of exactly LARGEST_DOCUMENT still goes up.
  if (file.size > LARGEST_DOCUMENT) return 'failed'
  try {
    const answer = await saveWithFile(file, content =>
      rpc('documents.upload', { ...content, from: { shelf: 'company' } }),
    )
    return 'duplicate' in answer ? 'double' : 'added'
  } catch {
    return 'failed'
  }
}
