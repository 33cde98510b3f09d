import { FileText } from 'lucide-react'
import { toast } from 'sonner'
import { type SignRequest, signsInInk } from '../../model/signing/signing'
import { useApp } from '../core/app-context'
import { openFileData } from '../core/open-file'
import { rpc } from '../core/rpc'
import { Button } from '../ui/button'
import { useStep } from '../ui/form/use-saving'
import { useConfirmDelete } from '../ui/use-confirm-step'
import { WorkingLabel } from '../ui/working-label'
import { AnswerToSign } from './answer-to-sign'
import { SignerList } from './signer-list'

interface SignPanelProps {
  request: SignRequest
  reload(): Promise<void>
}

/** Who signs the paper, and what the reader can do with it. */
export function SignPanel({ request, reload }: SignPanelProps) {
  const { id, status, myStatus, signers, inInk, notice } = request
  const { go } = useApp()
  const waitsForMe = status === 'waiting' && myStatus === 'waiting'
  return (
    <div className="grid gap-5">
      {waitsForMe && (
        <p className="text-sm">
          Read the document. Signing puts your signature where it shows, as your own: it's recorded with the
          date and time.
        </p>
      )}
      {notice && myStatus && (
        <div>
          <Button variant="outline" onClick={() => go('notices', { id: notice })}>
            <FileText />
            Open the notice
          </Button>
        </div>
      )}
      <SignerList signers={signers} />
      {inInk.length > 0 && <p className="text-muted text-sm">{signsInInk(inInk)}</p>}
      {waitsForMe && <AnswerToSign request={request} reload={reload} />}
      {status === 'signed' && (
        <p role="status" className="text-muted text-sm">
          <WorkingLabel>Filing the signed copy</WorkingLabel>
        </p>
      )}
      {!myStatus && (status === 'waiting' || status === 'declined') && <Withdrawal id={id} onDone={reload} />}
      {status === 'done' && <SignedCopy id={id} />}
    </div>
  )
}

function Withdrawal({ id, onDone }: { id: string; onDone(): Promise<void> }) {
  const { ask, dialog } = useConfirmDelete()
  const withdraw = () =>
    ask({
      title: 'Withdraw this request?',
      body: 'Nobody can sign it after this.',
      action: 'Withdraw',
      run: () => rpc('sign.cancel', id),
      onDone() {
        toast.success('Withdrawn.')
        void onDone()
      },
    })
  return (
    <div>
      <Button variant="ghost" size="sm" className="-ml-3 text-muted" onClick={withdraw}>
        Withdraw this request
      </Button>
      {dialog}
    </div>
  )
}

function SignedCopy({ id }: { id: string }) {
  const { busy, step } = useStep()
  return (
    <div>
      <Button
        variant="outline"
        disabled={Boolean(busy)}
        onClick={() => step('open', async () => openFileData(await rpc('sign.file', id)))}
      >
        <FileText />
        Open the signed copy
      </Button>
      <p className="mt-2 text-compact text-muted">It's also filed in the company folder.</p>
    </div>
  )
}
