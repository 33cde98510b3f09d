import { PenLine, Upload } from 'lucide-react'
import { Button } from '../ui/button'
import { BlockTitle } from '../ui/form/block-title'
import { LinkButton } from '../ui/form/link-button'
import { useFilePicker } from '../ui/form/use-file-picker'
import { InfoTip } from '../ui/info-tip'
import { NotLoaded } from '../ui/not-loaded'
import { TitledCard } from '../ui/titled-card'
import { SignaturePad } from './signature-pad'
import { SignaturePreview } from './signature-preview'
import { useMySignature } from './use-my-signature'

const TITLE = 'Your signature'
const ABOUT =
  'Goes on a document only when you sign it yourself. Anyone else who needs it has to ask you first.'

interface MySignatureProps {
  onSaved?(): void
  /** a card of its own, among others */
  compact?: boolean
}

/** Where people add, replace and remove their own signature. */
export function MySignature({ onSaved, compact = false }: MySignatureProps) {
  const signature = useMySignature(onSaved)
  const { saved, pending, busy, remove } = signature
  const removal = saved?.image && !pending && (
    <LinkButton quiet disabled={Boolean(busy)} onClick={remove}>
      Remove<span className="sr-only"> your signature</span>
    </LinkButton>
  )
  if (compact)
    return (
      <TitledCard title={TITLE} action={removal}>
        <p className="-mt-2 mb-4 text-compact text-muted">{ABOUT}</p>
        <SignatureBody {...signature} />
      </TitledCard>
    )
  return (
    <section>
      <BlockTitle
        title={TITLE}
        info={<InfoTip label="About your signature">{ABOUT}</InfoTip>}
        action={removal}
      />
      <TitledCard>
        <SignatureBody {...signature} />
      </TitledCard>
    </section>
  )
}

function SignatureBody(signature: ReturnType<typeof useMySignature>) {
  const { saved, error, reload, pending, isDrawing, take } = signature
  if (!saved) return <NotLoaded compact rows={1} error={error} retry={reload} />
  return (
    <div className="max-w-[560px]">
      {isDrawing ? (
        <SignaturePad onDone={take} />
      ) : (
        <SignaturePreview src={pending || saved.image} name={saved.name} title={saved.title} />
      )}
      {pending ? <PendingNote {...signature} /> : <WaysToSign {...signature} />}
    </div>
  )
}

const PendingNote = ({ busy, save, drop }: ReturnType<typeof useMySignature>) => (
  <>
    <p role="status" className="mt-3 text-compact text-muted">
      Cleaned up: paper removed, ink evened, sized for documents. Save it if it looks like yours. It's kept
      for every document you sign from now on.
    </p>
    <div className="mt-3 flex flex-wrap gap-2">
      <Button autoFocus disabled={busy === 'save'} onClick={save}>
        Save signature
      </Button>
      <Button variant="ghost" disabled={busy === 'save'} onClick={drop}>
        Cancel
      </Button>
    </div>
  </>
)

function WaysToSign({ busy, isDrawing, setDrawing, takePhoto }: ReturnType<typeof useMySignature>) {
  const { pick, picker } = useFilePicker('image/*', takePhoto)
  // the pad has buttons of its own, which matter more
  const look = isDrawing ? ({ variant: 'ghost', size: 'sm' } as const) : ({ variant: 'outline' } as const)
  return (
    <div className="mt-3 flex flex-wrap gap-2">
      <Button {...look} disabled={Boolean(busy)} onClick={pick}>
        <Upload />
        Upload a photo
      </Button>
      <Button {...look} disabled={Boolean(busy)} onClick={() => setDrawing(!isDrawing)}>
        <PenLine />
        {isDrawing ? 'Cancel drawing' : 'Draw it'}
      </Button>
      {picker}
    </div>
  )
}
