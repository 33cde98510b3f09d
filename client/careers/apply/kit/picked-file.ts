/*
 * Checks a picked file and hands it to the outbox as a recording with a single slice.
 */
import type { Outbox } from '../saves/outbox'

const MB = 1024 * 1024

/** Why a file can't be sent, or nothing. */
export function fileProblem({ size }: Blob, uploadMb: number) {
  if (!size) return 'That file is empty.'
  // The limit itself is allowed: at 5 MB, 5,242,880 bytes pass and one more doesn't.
  return size > uploadMb * MB ? `That file is over ${uploadMb} MB.` : ''
}

export function sendPicked(outbox: Outbox, question: string, file: File, type = file.type) {
  const sending = outbox.begin({ question, name: file.name, type })
  sending.add(file)
  sending.end(0)
}
