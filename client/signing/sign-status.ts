import type { SignStatus } from '../../model/signing/signing'
import type { Tone } from '../ui/tones'

export const SIGN_STATUS: Record<SignStatus, { label: string; tone: Tone }> = {
  waiting: { label: 'Waiting for signatures', tone: 'violet' },
  signed: { label: 'Signed, saving to Documents', tone: 'good' },
  done: { label: 'Signed and filed', tone: 'good' },
  declined: { label: 'Declined', tone: 'bad' },
  cancelled: { label: 'Withdrawn', tone: 'neutral' },
}
