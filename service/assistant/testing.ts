import { foldEvent, newReply } from '../../model/assistant/fold-event'
import type { VexoRunEvent, VexoRunRequest } from '../../model/assistant/streams'
import { answerInParts } from '../kernel/answer-in-parts'
import { receive } from '../kernel/receive'
import type { TestCompany } from '../testing'

const HOME = { page: 'home', label: 'Home', params: {} }

/**
 * Asks the assistant as somebody, by first name in lower case: answers with the reply as the panel shows it, and all events.
 * `hear` may look at each, and leave with `gone`.
 */
export async function runVexo(
  company: TestCompany,
  who: string,
  request: string | Partial<VexoRunRequest>,
  {
    hear,
    gone = new AbortController().signal,
  }: { hear?(event: VexoRunEvent): void; gone?: AbortSignal } = {},
) {
  const { t } = company.as(who)
  const asked = typeof request === 'string' ? { text: request } : request
  const received = (fn: string, args: unknown[]) => ({
    envelope: { t, fn, args },
    sender: { ip: '127.0.0.1', device: 'test' },
    now: company.clock.now.getTime(),
  })
  const events: VexoRunEvent[] = []
  const news = await answerInParts(company.office, received('/vexo/run', [{ page: HOME, ...asked }]), {
    gone,
    hear(text) {
      const event = JSON.parse(text) as VexoRunEvent
      events.push(event)
      hear?.(event)
    },
    ask: async ({ fn, args }) =>
      Buffer.from(
        JSON.stringify((await receive(company.office, received(fn, structuredClone(args)))).answer),
      ),
  })
  const thread = events.find(event => event.t === 'thread')?.id ?? ''
  return { thread, events, news, reply: events.reduce(foldEvent, newReply('reply', 0)) }
}

/** The skills by which it answered. Where it says that it has no answer, what it shows instead was taken for none. */
export function answeredBy(company: TestCompany, { events, reply }: Awaited<ReturnType<typeof runVexo>>) {
  if (HAS_NO_ANSWER.test(reply.text)) return []
  const names = company.inside(call => new Map(call.modules.skills.map(({ title, name }) => [title, name])))
  const used = events.flatMap(event => (event.t === 'step' && event.state === 'run' ? event.label : []))
  return used.flatMap(label => names.get(label) ?? [])
}

const HAS_NO_ANSWER =
  /^(?:I can't (?:tell you|help with) that|I changed nothing(?!:)|I'm not sure what you mean)/
