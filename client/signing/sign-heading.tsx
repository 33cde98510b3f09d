import { dayOfMoment, shortDate } from '../../model/dates'
import type { SignRequest } from '../../model/signing/signing'
import { Badge } from '../ui/badge'
import { SIGN_STATUS } from './sign-status'

/** What the paper is, and how far its signing is. */
export function SignHeading({ title, ref, by, at, status }: SignRequest) {
  const { label, tone } = SIGN_STATUS[status]
  return (
    <header>
      <Badge tone={tone}>{label}</Badge>
      <h1 className="mt-3 text-balance font-semibold text-xl">{title}</h1>
      <p className="mt-1 text-compact text-muted">
        {ref && `${ref} · `}Asked by {by} on{' '}
        <span className="whitespace-nowrap">{shortDate(dayOfMoment(at))}</span>
      </p>
    </header>
  )
}
