import type { z } from 'zod'
import type { RpcAnswer } from '../../model/rpc'
import { report } from './log'
import type { Office } from './office'
import type { OuterCall } from './outer-call'
import { Refusal, refuse, refuseAway } from './refusal'

/**
 * What one cell asks another. Each is a service with companies of its own: plain data comes back, and whoever is asked
 * believes no more than that an address was proven there.
 */
export interface CellQuestion<Asked = any, Answer = any> {
  name: string
  takes: z.ZodType<Asked>
  answer(call: OuterCall, asked: Asked): Answer
}

export const cellQuestion = <Asked, Answer>(question: CellQuestion<Asked, Answer>) => question

type Asking = { office: Pick<Office, 'settings'> }

/** How long somebody who signs in waits for a cell that is away: milliseconds. */
const PATIENCE = 3_000

/** What the other cells say, and whether one of them didn't answer: then nobody knows what it would have said. */
export async function askCells<Asked, Answer>(
  call: Asking,
  question: CellQuestion<Asked, Answer>,
  asked: Asked,
) {
  const told = await Promise.all(
    Array.from(call.office.settings.cells.keys(), async cell => {
      try {
        return { cell, answer: await askCell(call, cell, question, asked) }
      } catch (error) {
        if (error instanceof Refusal) return undefined
        throw error
      }
    }),
  )
  const answers = told.filter(one => one !== undefined)
  return { answers, isAway: answers.length < told.length }
}

export async function askCell<Asked, Answer>(
  { office: { settings } }: Asking,
  cell: string,
  { name }: CellQuestion<Asked, Answer>,
  asked: Asked,
): Promise<Awaited<Answer>> {
  const answer = await fetch(`${settings.cells.get(cell)}${CELL_DOOR}`, {
    method: 'POST',
    headers: { authorization: `Bearer ${settings.cellKey}` },
    body: JSON.stringify({ name, asked }),
    redirect: 'error',
    signal: AbortSignal.timeout(PATIENCE),
  })
    .then(async response => {
      if (!response.ok) throw new Error(`It answered with ${response.status}`)
      return (await response.json()) as RpcAnswer
    })
    .catch(error => {
      if (Date.now() > (toldOf.get(cell) ?? 0) + 60_000) {
        toldOf.set(cell, Date.now())
        report(`asking cell ${cell} for ${name}`, error)
      }
      return refuseAway()
    })
  return answer.ok ? (answer.data as Awaited<Answer>) : refuse(answer.error, answer.code)
}

/** When the log was last told that a cell is away: strangers can have it asked as often as they like. */
const toldOf = new Map<string, number>()

export const CELL_DOOR = '/cell'
