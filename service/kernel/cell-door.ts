import { createHash, timingSafeEqual } from 'node:crypto'
import type { RpcAnswer } from '../../model/rpc'
import { report } from './log'
import { notedNews } from './news'
import type { Office } from './office'
import { OuterCall } from './outer-call'
import { answerTo } from './receive'
import { Refusal, refuse } from './refusal'

/** Whether a cell stands at the door, by the secret they share. It tells nothing of itself by how long it takes. */
export function isCell(cellKey: string, authorization = '') {
  const [given, right] = [authorization, `Bearer ${cellKey}`].map(text =>
    createHash('sha256').update(text).digest(),
  ) as [Buffer, Buffer]
  return timingSafeEqual(given, right)
}

interface Asked {
  name: unknown
  asked: unknown
  now: number
}

/** Answers another cell, as `receive` answers people. */
export async function answerCell(office: Office, { name, asked, now }: Asked) {
  const call = new OuterCall(office, new Date(now), { ip: '', device: '' }, '')
  try {
    const question =
      office.modules.cellQuestions.get(String(name)) ??
      refuse("This cell doesn't know that question.", 'unknown')
    const { data, success } = question.takes.safeParse(asked)
    if (!success) refuse(`This isn't how ${name} is asked.`, 'invalid')
    const answer = { ok: true, data: (await question.answer(call, data)) ?? null } satisfies RpcAnswer
    return { answer, news: [...call.news, ...notedNews(office)] }
  } catch (error) {
    if (!(error instanceof Refusal)) report(`${name} for another cell`, error)
    return { answer: answerTo(error), news: notedNews(office) }
  }
}
