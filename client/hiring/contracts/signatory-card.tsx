/*
 * Shows one signatory as a card with a checkbox for choosing them, a preview of their signature
 * and, where allowed, ways to set a new one. An uploaded photo goes through extractSignatureInk
 * and a drawing comes from SignaturePad. Both end in `take`, which holds the picture as `pending`
 * without storing it. While something is pending, the upload and draw buttons give way to Cancel
 * and Save. `save` sends the picture to the server, and `onSaved` then tells the parent.
 */
import { useId, useState } from 'react'
import { toast } from 'sonner'
import type { ContractSigner } from '../../../model/hiring/contracts'
import { readB64 } from '../../core/files'
import { rpc } from '../../core/rpc'
import { extractSignatureInk, SignaturePad } from '../../signing'
import { Checkbox } from '../../ui/checkbox'
import { ActionButton } from '../../ui/form/action-button'
import { useFilePicker } from '../../ui/form/use-file-picker'
import { useStep } from '../../ui/form/use-saving'

interface SignatoryCardProps {
  signatory: ContractSigner
  isChosen: boolean
  canChoose: boolean
  /** may set their signature */
  canSign: boolean
  /** just added, and without a signature yet */
  isNew: boolean
  onToggle(): void
  onSaved(): void
}

/**
 * Counted in bytes and compared with photo.size, so 12,000,000 itself still passes. The error text
 * below names the same limit in words and has to change along with it.
 */
const LARGEST_PHOTO = 12_000_000

/** Somebody who can sign for the company, with the signature that their papers carry. */
export function SignatoryCard({ signatory, isChosen, canChoose, canSign, ...rest }: SignatoryCardProps) {
  const { isNew, onToggle, onSaved } = rest
  const { id, name, title, image, hasImage } = signatory
  const [isDrawing, setDrawing] = useState(false)
  // A data URL that is not stored yet. The empty string means there is none, and the markup below
  // picks its branch by that.
  const [pending, setPending] = useState('')
  const { busy, step } = useStep()
  const control = useId()

  // Closing the pad here means a finished drawing leads straight to the preview, and cancelling
  // that preview doesn't bring the pad back.
  const take = (picture: string) => {
    setPending(picture)
    setDrawing(false)
  }
  const { pick, picker } = useFilePicker('image/*', photo =>
    step('read', async () => {
      // Checked before the file is read, so an oversized photo is never turned into base64 in
      // memory. Throwing hands the message to `step`.
      if (!photo.type.startsWith('image/') || photo.size > LARGEST_PHOTO)
        throw new Error('Use a photo or scan of the signature (PNG or JPG, under 12 MB).')
      take(await extractSignatureInk(`data:${photo.type};base64,${await readB64(photo)}`))
    }),
  )
  const save = () =>
    step('save', async () => {
      // The server gets the bare base64 without the data URL's prefix:
      // 'data:image/png;base64,iVBO' splits at the comma into two parts, and the second is 'iVBO'.
      // Base64 itself contains no comma, so nothing is cut off.
      const b64 = pending.split(',')[1] ?? ''
      await rpc('docs.signatory.image', id, b64, 'image/png', 'signature.png')
      // Reached once the call has succeeded. If it throws, the picture stays pending and can be
      // saved again without a new upload.
      setPending('')
      toast.success('Signature saved. It prints on every contract and letter they sign.')
      onSaved()
    })

  // An unsaved picture covers the stored one. With neither, the card falls back to words, and
  // `hasImage` can still say that a signature is set although no picture came along.
  const shown = pending || image
  return (
    <section aria-label={name} className="grid gap-3 rounded-md border border-line p-3">
      <div className="flex items-center gap-3">
        <Checkbox id={control} checked={isChosen} disabled={!canChoose} onCheckedChange={onToggle} />
        <label htmlFor={control} className="min-w-0 grow text-sm">
          <span className="block truncate font-medium">{name}</span>
          <span className="block truncate text-compact text-muted">{title || 'Signatory'}</span>
        </label>
        {shown ? (
          <span className="grid h-12 w-28 shrink-0 place-items-center rounded-sm bg-white px-2">
            <img src={shown} alt={`Signature of ${name}`} className="max-h-10 max-w-full object-contain" />
          </span>
        ) : (
          <span className="text-compact text-muted">{hasImage ? 'Signature set' : 'No signature'}</span>
        )}
      </div>
      {pending ? (
        <>
          <p className="text-compact text-muted">
            Cleaned up and sized for documents. Save it if it looks right; it's used on the company's letters
            too.
          </p>
          <div className="flex justify-end gap-2">
            <ActionButton variant="ghost" onClick={() => setPending('')}>
              Cancel
            </ActionButton>
            <ActionButton disabled={Boolean(busy)} onClick={save}>
              {busy ? 'Saving…' : 'Save signature'}
            </ActionButton>
          </div>
        </>
      ) : (
        canSign && (
          <>
            {isNew && !hasImage && (
              <p className="text-compact text-muted">
                A photo of it signed on white paper works best. It's cleaned up for you: the paper is taken
                away and it's sized for documents.
              </p>
            )}
            <div className="flex flex-wrap gap-2">
              <ActionButton disabled={Boolean(busy)} onClick={pick}>
                {hasImage ? 'Upload a new one' : 'Upload a signature'}
              </ActionButton>
              <ActionButton disabled={Boolean(busy)} onClick={() => setDrawing(!isDrawing)}>
                {isDrawing ? 'Cancel drawing' : 'Draw it'}
              </ActionButton>
            </div>
            {isDrawing && <SignaturePad onDone={take} />}
          </>
        )
      )}
      {picker}
    </section>
  )
}
