import { CircleCheck } from 'lucide-react'
import type { LetterSignature } from '../../model/letters/sending'

export const SIGNATURE_STATES: Record<LetterSignature['status'], string> = {
  waiting: 'Not signed yet',
  signed: 'Signed',
  done: 'Signed',
  declined: 'Declined to sign',
}

export function SignatureState({ status }: LetterSignature) {
  const text = SIGNATURE_STATES[status]
  if (status === 'waiting') return text
  if (status === 'declined') return <span className="text-bad">{text}</span>
  return (
    <span className="flex items-center gap-1.5 text-good">
      <CircleCheck aria-hidden="true" className="size-4" />
      {text}
    </span>
  )
}
