import type { AttemptStatus } from '../../../model/outreach/methods'
import { noteEvent } from '../../hiring'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import type { Rec } from '../../kernel/store/kind'
import { tellHistory } from '../../leads'
import { Channels } from '../channels/channel-records'
import { connected } from '../channels/channels'
import { voiceAgent } from '../channels/voice/voice-agents'
import { NO_MORE_MARKETING } from '../channels/whatsapp'
import { optOut } from '../do-not-contact'
import { Attempts, type StoredAttempt } from './runs'

export type Outcome = { status: AttemptStatus } & Partial<
  Pick<StoredAttempt, 'outcome' | 'seconds' | 'summary' | 'transcript' | 'error' | 'ref'>
>

export const UNCLEAR: Outcome = {
  status: 'unknown',
  error: 'No clear answer came back: it may have gone out. Look there before you send it again.',
}

/**
 * Notes what is known of a call or message. Its plan goes on once that is final; a summary that comes later is added, and
 * what was final stays.
 */
export function settle(call: ChangeCall, attempt: Rec<StoredAttempt>, outcome: Outcome) {
  const wasOpen = attempt.status === 'queued' || attempt.status === 'unknown'
  const changed = call.records(Attempts).change(attempt.id, {
    ...shortened(outcome),
    // whoever was erased while the phone rang stays so: no word of theirs comes back
    ...(!attempt.to && { summary: '', transcript: [], error: '' }),
    status: wasOpen ? outcome.status : attempt.status,
  })
  if (changed.error.includes(NO_MORE_MARKETING))
    optOut(call, attempt.to, 'Asked WhatsApp for no more messages', '')
  if (changed.status === 'queued' || attempt.status !== 'queued') return
  noteOnPerson(call, changed)
  if (attempt.run) call.tell('outreach.settled', { attempt: attempt.id })
}

const MOST_LETTERS = 2_000
const MOST_LINES = 400

/** As plain text, and no more of it than somebody reads. */
const shortened = ({ summary, transcript, ...outcome }: Outcome): Outcome => ({
  ...outcome,
  ...(summary && { summary: summary.slice(0, MOST_LETTERS) }),
  ...(transcript?.length && {
    transcript: transcript
      .filter(({ text }) => text)
      .slice(0, MOST_LINES)
      .map(({ role, text }) => ({ role, text: text.slice(0, MOST_LETTERS) })),
  }),
})

const WHAT = { call: 'AI call', whatsapp: 'WhatsApp message', email: 'E-mail' }
export const CAME_OF_IT: Record<AttemptStatus, string> = {
  ...{ queued: 'on its way', sent: 'sent', answered: 'answered', completed: 'answered', busy: 'busy' },
  ...{
    no_answer: 'no answer',
    voicemail: 'voicemail',
    failed: 'failed',
    unknown: 'not clear whether it went out',
  },
}

/** Beside what colleagues noted: it is no call of theirs. Whoever reviews an applicant blindly mustn't read a name in what was said. */
function noteOnPerson(
  call: ChangeCall,
  { audience, target, channel, status, summary, error }: StoredAttempt,
) {
  const came = CAME_OF_IT[status]
  if (audience === 'leads') {
    const detail = [came, summary || error].filter(Boolean).join(': ')
    tellHistory(call, target, { what: WHAT[channel], detail, by: '', from: 'Outreach' })
  }
  if (audience === 'candidates')
    noteEvent(call, target, { kind: 'outreach', text: `${WHAT[channel]}: ${came}`, by: '' })
}

/** After that, whoever was called no longer waits for what became of it. */
const ASKED_FOR = 86_400_000

/** A call whose result never came, such as where the service doesn't repeat it. */
export const lookUpCall = job<{ attempt: string }, Outcome | undefined>('outreach.lookUp', {
  async prepare(call, { attempt: id }) {
    const { through, ref, status, at } = call.records(Attempts).need(id)
    const channel = call.records(Channels).get(through)
    if (!channel || status !== 'queued') return undefined
    try {
      return await voiceAgent(channel.provider)?.find(connected(call, channel).ask, ref)
    } catch (error) {
      if (call.now.getTime() < Date.parse(at) + ASKED_FOR) throw error
      return UNCLEAR
    }
  },
  run(call, { attempt: id }) {
    const attempt = call.records(Attempts).need(id)
    if (attempt.status === 'queued') settle(call, attempt, call.prepared ?? { status: 'no_answer' })
  },
})
