import type { AttemptStatus } from '../../../model/outreach/methods'
import { noteEvent } from '../../hiring'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { tellHistory } from '../../leads'
import { NO_MORE_MARKETING } from '../channels/whatsapp'
import { optOut } from '../do-not-contact'
import { Attempts, type StoredAttempt } from './runs'
import { tellAnswered } from './tell-answered'

export type Outcome = { status: AttemptStatus } & Partial<
  Pick<StoredAttempt, 'outcome' | 'seconds' | 'summary' | 'transcript' | 'error' | 'ref'>
>

export const UNCLEAR: Outcome = {
  status: 'unknown',
  error: 'No clear answer came back: it may have gone out. Look there before you send it again.',
}

export const STOPPED: Outcome = { status: 'failed', error: 'Stopped before it went out.' }

export const BEFORE_COPY: Outcome = {
  status: 'unknown',
  error:
    'An older copy of the company was brought back since, so it may have gone out already. Ask them first.',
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
  if (gotThrough(changed)) tellAnswered(call, changed)
  if (attempt.run) call.tell('outreach.settled', { attempt: attempt.id })
}

/** Somebody spoke with them. */
export const gotThrough = ({ status }: Pick<StoredAttempt, 'status'>) =>
  status === 'completed' || status === 'answered'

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
  no_answer: 'no answer',
  voicemail: 'voicemail',
  failed: 'failed',
  unknown: 'not clear whether it went out',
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
