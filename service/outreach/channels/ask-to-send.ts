import type { OutreachStep } from '../../../model/outreach/plan'
import type { ReadCall } from '../../kernel/call'
import { connectionTo } from '../../kernel/connections'
import { LONG_PAUSE } from '../../kernel/job'
import { Declined } from '../../kernel/outside/ask-service'
import type { Reachable } from '../people/reachable'
import { wordsFor } from '../runs/fill-in'
import type { StoredAttempt } from '../runs/runs'
import { type Outcome, UNCLEAR } from '../runs/settle'
import { outreachSettings } from '../settings'
import { abroad } from './abroad'
import { Channels } from './channel-records'
import { connected, serviceOf } from './channels'
import { voiceAgent } from './voice/voice-agents'
import { sendTemplate } from './whatsapp'

/**
 * Asks a connected service to call or write. A clear no is a failure, everything else that goes wrong is unclear. What is no
 * fault of the person's, such as an account without credit, lets them wait.
 */
export async function askToSend(
  call: ReadCall,
  {
    through,
    channel,
    to: phone,
    stuckSince,
  }: Pick<StoredAttempt, 'through' | 'channel' | 'to' | 'stuckSince'>,
  step: Pick<OutreachStep, 'purpose' | 'params'>,
  person: Pick<Reachable, 'name' | 'about'>,
): Promise<Outcome | Stuck> {
  const account = call.records(Channels).get(through)
  if (!account) return { status: 'failed', error: 'Its connection was removed.' }
  const to = abroad(phone)
  if (!to) return { status: 'failed', error: 'This phone number isn’t whole.' }
  const { ask, config, hook } = connected(call, account)
  const { fill, company } = wordsFor(call, person)
  try {
    if (channel === 'whatsapp') {
      const ref = await sendTemplate(ask, config, to, (step.params ?? []).map(fill))
      return { status: 'sent', ref }
    }
    const said = `Say at the start that you are an AI assistant calling for ${company}. `
    const purpose = (outreachSettings.get(call).identify ? said : '') + fill(step.purpose)
    const variables = {
      first_name: fill('{first}'),
      name: fill('{name}'),
      company,
      about: fill('{business}'),
      purpose,
    }
    const ref = await voiceAgent(account.provider)?.place(ask, { config, to, variables, hook })
    return ref ? { status: 'queued', ref } : UNCLEAR
  } catch (error) {
    if (!(error instanceof Declined)) return UNCLEAR
    const { failingSince } = connectionTo(call, serviceOf(account.id)) ?? {}
    // where others got through since, it was no fault of the account, unless they left no room beside them
    const isOwn = stuckSince && !failingSince && !lacksRoom(error)
    const isTooLate = stuckSince && call.now.getTime() - Date.parse(stuckSince) > LONG_PAUSE
    return concernsAccount(error) && !isOwn && !isTooLate
      ? { waitsUntil: new Date(call.now.getTime() + NEXT_TRY).toISOString(), stuck: error.message }
      : { status: 'failed', error: error.message }
  }
}

/** Nothing goes out through a connection for now: why, and when it is tried again. */
interface Stuck {
  waitsUntil: string
  stuck: string
}

const NEXT_TRY = 15 * 60_000

/** Nobody was there, the key is dead, or there is no credit or room; some say that in words alone. */
const concernsAccount = (error: Declined) =>
  lacksRoom(error) ||
  [0, 401, 402, 403].includes(error.status) ||
  /credit|balance|wallet|payment/i.test(error.message)

/** Many accounts may only have a few calls at a time. */
const lacksRoom = ({ status, message }: Declined) => status === 429 || /concurren/i.test(message)
