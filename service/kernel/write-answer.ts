import type { Audience } from './answer-in-parts'
import { ReadCall } from './call'
import type { Office } from './office'

interface WrittenAnswer {
  company: number
  now: number
  fn: string
  /** what its `run` answered */
  data: unknown
}

/** Letters that leave together. */
const PIECE = 65_536

/** Writes an answer that is too large to put together: no faster than it is read, and no longer than somebody reads it. */
export async function writeAnswer(
  office: Office,
  { company, now, fn, data }: WrittenAnswer,
  { hear, gone }: Audience,
) {
  const method = office.modules.methods.get(fn)
  if (!method || method.kind === 'outer' || !method.write) throw new Error(`${fn} writes no answer`)
  const call = new ReadCall(office.companies.need(company), office, new Date(now))
  let piece = ''
  for (const text of method.write(call, data)) {
    piece += text
    if (piece.length < PIECE) continue
    await hear(piece)
    piece = ''
    if (gone.aborted) return
  }
  await hear(piece)
}
