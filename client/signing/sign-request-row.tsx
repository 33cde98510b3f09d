import { PenLine } from 'lucide-react'
import { dayOfMoment, shortDate } from '../../model/dates'
import type { ListedSignRequest } from '../../model/signing/signing'
import { plural } from '../../model/words'
import { useApp } from '../core/app-context'
import { Badge } from '../ui/badge'
import { Row } from '../ui/layout'
import { SIGN_STATUS } from './sign-status'

export function SignRequestRow({ request, isToSign }: { request: ListedSignRequest; isToSign: boolean }) {
  const { go } = useApp()
  const { id, title, status, at } = request
  const { label, tone } = isToSign
    ? { label: 'Needs your signature', tone: 'violet' as const }
    : SIGN_STATUS[status]
  return (
    <Row onClick={() => go('sign', { id })}>
      <PenLine
        className="size-5 shrink-0 text-muted max-sm:self-start"
        strokeWidth={1.6}
        aria-hidden="true"
      />
      <span className="flex min-w-0 grow items-center gap-3 max-sm:flex-col max-sm:items-start max-sm:gap-1.5">
        <span className="w-full min-w-0 grow">
          <span className="font-medium text-sm sm:block sm:truncate max-sm:line-clamp-2">{title}</span>
          <span className="text-compact text-muted sm:block sm:truncate max-sm:line-clamp-2">
            {whoSigns(request)} · {shortDate(dayOfMoment(at))}
          </span>
        </span>
        <Badge tone={tone}>{label}</Badge>
      </span>
      {isToSign && (
        <span className="inline-flex shrink-0 items-center gap-1.5 font-medium text-sm text-violet-ink">
          <PenLine className="size-4" aria-hidden="true" />
          Sign
        </span>
      )}
    </Row>
  )
}

/** Those who are still to sign, where the reader waits for them. */
export function whoSigns({ mine, by, status, signers }: ListedSignRequest) {
  if (!mine) return `Asked by ${by}`
  const left = signers.filter(signer => signer.status !== 'signed').map(({ name }) => name)
  return status === 'waiting' && left.length
    ? `Waiting for ${left.join(', ')}`
    : plural(signers.length, 'signer')
}
