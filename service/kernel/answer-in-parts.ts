import type { Parts } from '../../model/kernel/parts'
import type { RpcAnswer } from '../../model/rpc'
import type { SentCall } from './body'
import type { Ask } from './call'
import { type News, notedNews } from './news'
import type { Office } from './office'
import type { Packed } from './packed'
import { type Received, receive } from './receive'
import { Refusal, refuse } from './refusal'

/** Whoever waits for an answer that comes in parts. */
export interface Audience {
  /** whoever waits for it goes no faster than they can read */
  hear(event: string): Promise<void> | void
  /** they have gone, or it took too long */
  gone: AbortSignal
  /** does a call in their name, in the process where it belongs, and answers with an `RpcAnswer` as it goes on the line */
  ask?(called: Called): Promise<Buffer>
  /** saves what a change prepared, and answers alike */
  save?(prepared: Packed): Promise<Buffer>
}

/** A method that an answer in parts needs on its way. */
export interface Called {
  fn: string
  args: unknown[]
}

/** What a change found before it saves. */
export interface Prepared {
  found: unknown
  /** the call with what it still needs of its arguments */
  rest: SentCall
  /** of all that was sent, by which the call is known when it comes again */
  mark: string | undefined
}

/** Letters in all; what writes more than this has no end. */
const MOST = 4_000_000

/** Sends each event of an answer as soon as it's made, as text, for as long as somebody listens. */
export async function answerInParts(
  office: Office,
  received: Received,
  { hear, gone, ask }: Audience,
): Promise<News[]> {
  const { answer, news } = await receive(office, { ...received, gone, ask: ask && asking(ask) })
  if (!answer.ok) return refuse(answer.error, answer.code)
  let size = 0
  for await (const event of answer.data as Parts<object>) {
    if (gone.aborted) break
    const text = JSON.stringify(event)
    size += text.length
    if (size > MOST) throw new Error(`${received.envelope.fn} answers without end`)
    await hear(text)
  }
  return [...news, ...notedNews(office)]
}

/** Calls methods elsewhere as if they were at hand. */
export function asking(ask: NonNullable<Audience['ask']>): Ask {
  return async (fn, ...args) => dataOf(await ask({ fn, args }))
}

/** What a call that was done elsewhere answers; its refusal is thrown here. */
export function dataOf<Data>(written: Buffer) {
  const answer = JSON.parse(String(written)) as RpcAnswer<Data>
  if (!answer.ok) throw new Refusal(answer.error, answer.code)
  return answer.data
}
