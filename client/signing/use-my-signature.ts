import { useState } from 'react'
import { toast } from 'sonner'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { ask } from '../ui/ask'
import { useStep } from '../ui/form/use-saving'
import { extractSignatureInk } from './extract-ink'

const LARGEST_PHOTO = 12_000_000

/** One's own signature, and the new one that isn't saved yet. */
export function useMySignature(onSaved?: () => void) {
  const { data: saved, error, reload } = useLoaded(() => rpc('sign.mine.get'))
  const [pending, setPending] = useState('')
  const [isDrawing, setDrawing] = useState(false)
  const { busy, step } = useStep()

  const take = (picture: string) => {
    setPending(picture)
    setDrawing(false)
  }
  const takePhoto = (photo: File) => {
    if (!photo.type.startsWith('image/') || photo.size > LARGEST_PHOTO)
      return toast.error('Use a photo or scan of your signature (under 12 MB).')
    const url = URL.createObjectURL(photo)
    return step('photo', async () => take(await extractSignatureInk(url))).finally(() =>
      URL.revokeObjectURL(url),
    )
  }
  const save = () =>
    step('save', async () => {
      await rpc('sign.mine.save', pending)
      // until the saved one is here, the new one stays on screen
      await reload()
      setPending('')
      toast.success('Your signature is saved. It goes on a document only when you sign it.')
      onSaved?.()
    })
  const remove = async () => {
    const isSure = await ask({
      title: 'Remove your signature?',
      body: "Documents you already signed keep it. You'll need to add it again before you sign anything new.",
      confirm: 'Remove',
      tone: 'danger',
    })
    if (isSure)
      await step('remove', async () => {
        await rpc('sign.mine.remove')
        await reload()
      })
  }
  return {
    saved,
    error,
    reload,
    pending,
    isDrawing,
    setDrawing,
    busy,
    take,
    takePhoto,
    save,
    remove,
    drop: () => setPending(''),
  }
}
