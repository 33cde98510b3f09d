import { Check, Clock, X } from 'lucide-react'
import { dayOfMoment, shortDate } from '../../model/dates'
import type { Signer } from '../../model/signing/signing'
import { useApp } from '../core/app-context'
import { mergeClasses } from '../ui/merge-classes'
import { TONES } from '../ui/tones'

const MARKS = {
  signed: { Icon: Check, look: TONES.good, label: 'Signed' },
  declined: { Icon: X, look: TONES.bad, label: 'Declined' },
  waiting: { Icon: Clock, look: TONES.neutral, label: 'Still to sign' },
}

export function SignerList({ signers }: { signers: Signer[] }) {
  const { user } = useApp()
  return (
    <ul aria-label="Signers" className="grid gap-3 text-sm">
      {signers.map(signer => {
        const { Icon, look, label } = MARKS[signer.status]
        const answer = answerOf(signer)
        return (
          <li key={signer.personId} className="flex gap-3">
            <span className={mergeClasses('grid size-6 shrink-0 place-items-center rounded-full', look)}>
              <Icon role="img" aria-label={label} className="size-3.5" />
            </span>
            <div className="min-w-0 pt-0.5">
              <p>
                <strong className="font-semibold">
                  {signer.name}
                  {signer.personId === user.id && ' (you)'}
                </strong>
                {signer.title && `, ${signer.title}`}
              </p>
              {answer && <p className="text-compact text-muted">{answer}</p>}
            </div>
          </li>
        )
      })}
    </ul>
  )
}

function answerOf({ status, decidedAt, reason }: Signer) {
  if (status === 'signed') return `Signed ${shortDate(dayOfMoment(decidedAt))}`
  return status === 'declined' && `Declined: ${reason}`
}
