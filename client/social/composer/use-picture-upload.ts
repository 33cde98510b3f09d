/*
 * Checks the files somebody adds, uploads the accepted ones in turn and hands each finished
 * picture to onPicture. Meanwhile busy lists what is under way, with its progress. A failed upload
 * ends in a toast inside upload, so the loop in add goes on with the next file.
 */
import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import type { SocialPicture } from '../../../model/social/post'
import { errorOr } from '../../core/error-texts'
import { LARGEST_FILE, saveWithFile } from '../../core/files'
import { rpc } from '../../core/rpc'
import { uuid } from '../../core/uuid'
import { PICTURE_TYPES } from '../../ui/rich/pictures/prepare-picture'

export interface PictureUpload {
  key: string
  name: string
  percent: number
}

/** Sends pictures one after the other, as they are: what networks show is made of the whole. */
export function usePictureUpload(onPicture: (picture: SocialPicture) => void) {
  const [busy, setBusy] = useState<PictureUpload[]>([])
  const isLeft = useRef(false)
  useEffect(() => {
    // Needed because React's strict mode runs the cleanup and then the effect again in
    // development; left true, it would stop every upload.
    isLeft.current = false
    return () => {
      isLeft.current = true
    }
  }, [])

  async function add(files: File[]) {
    // All files are checked before the first is sent. Leaving skips those still waiting, but the
    // one under way runs to its end.
    for (const file of files.filter(isTaken)) if (!isLeft.current) await upload(file)
  }

  async function upload(file: File) {
    const { name } = file
    // Two files may have the same name, so progress and removal go by this key.
    const key = uuid()
    setBusy(now => [...now, { key, name, percent: 0 }])
    try {
      const onProgress = (percent: number) =>
        setBusy(now => now.map(entry => (entry.key === key ? { ...entry, percent } : entry)))
      onPicture(await saveWithFile(file, picture => rpc('social.media.add', picture), { onProgress }))
    } catch (error) {
      toast.error(`${name}: ${errorOr(error, "didn't upload")}`)
    } finally {
      setBusy(now => now.filter(entry => entry.key !== key))
    }
  }

  return { add, busy }
}

function isTaken({ name, type, size }: File) {
  // False for a file that is taken; one of exactly LARGEST_FILE still is.
  const refusal = !PICTURE_TYPES.includes(type)
    ? `${name}: add a JPEG, PNG, WebP or GIF picture.`
    : size > LARGEST_FILE && `${name} is over 15 MB. Save it smaller and add it again.`
  if (refusal) toast.error(refusal)
  return !refusal
}
