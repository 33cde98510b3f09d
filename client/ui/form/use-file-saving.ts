import { useState } from 'react'
import { saveWithFile } from '../../core/files'

/** Saves something with a picked file; `sent` tells how much of a large one is up, such as "42%". */
export function useFileSaving() {
  const [sent, setSent] = useState('')
  const saveFile: typeof saveWithFile = (file, save, sending) =>
    saveWithFile(file, save, { ...sending, onProgress: percent => setSent(`${percent}%`) }).finally(() =>
      setSent(''),
    )
  return { sent, saveFile }
}
