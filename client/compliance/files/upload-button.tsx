/*
 * Offers a button that takes a file for one paper and sends it to its task. A picked file and a
 * dropped one both end in the same upload function, which refuses files that are too large, asks
 * about likely duplicates and then passes the file to uploadFile. The state of the running upload
 * is shared, so every such button is disabled while one is under way, and only those with the same
 * target show its progress.
 */
import { Upload } from 'lucide-react'
import { toast } from 'sonner'
import type { TaskUpload } from '../../../model/compliance/methods'
import { shortDay } from '../../../model/dates'
import { safeFileName } from '../../../model/file-names'
import { firstName } from '../../../model/names'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { sizeText } from '../../core/sizes'
import { Button } from '../../ui/button'
import { useFilePicker } from '../../ui/form/use-file-picker'
import { useCompliance } from '../data/use-compliance'
import { useTakesDrops } from './file-drops'
import { uploadFile, useRunningUpload } from './running-upload'

export const PROOF_TYPES = '.pdf,.jpg,.jpeg,.png,.webp,.heic,.gif,.doc,.docx,.xls,.xlsx,.csv,.txt,.zip'
const MB = 1024 * 1024

interface UploadButtonProps {
  label: string
  to: TaskUpload
  /** no outline until somebody points at it */
  quiet?: boolean
  size?: 'sm' | 'default'
}

/** Takes a file for one paper, picked, or dropped on it or its row. */
export function UploadButton({ label, to, quiet = false, size = 'sm' }: UploadButtonProps) {
  const { isBusy, isSending, sent, upload } = useProofUpload(to)
  const { pick, picker } = useFilePicker(PROOF_TYPES, upload)
  // While the button is disabled, a drop on it or its row finds no taker, so dropping follows the
  // same limit as clicking.
  const drop = useTakesDrops(upload)
  return (
    <>
      <Button
        {...drop}
        size={size}
        variant={quiet ? 'ghost' : 'outline'}
        disabled={isBusy}
        title={label}
        onClick={pick}
        className="max-w-full"
      >
        <Upload aria-hidden="true" />
        <span className="truncate">{isSending ? `Uploading${sent ? ` ${sent}` : '…'}` : label}</span>
        {to.doc && !label.includes(to.doc) && <span className="sr-only">: {to.doc}</span>}
      </Button>
      {picker}
    </>
  )
}

/** Sends a file to its task, unless it lies there already. */
export function useProofUpload(to: TaskUpload, onSent?: (id: string) => void) {
  const { boot, nameOf } = useCompliance()
  const running = useRunningUpload()
  // The target as text is its identity: it still matches after the button is mounted anew, where
  // comparing objects would fail.
  const from = JSON.stringify(to)
  const isSending = running?.from === from

  async function upload(file: File, force = false) {
    if (running) return
    // The limit itself is allowed: with maxMb 15, a file of 15 × 1,048,576 = 15,728,640 bytes
    // passes and one byte more does not.
    if (file.size > boot.maxMb * MB)
      return void toast.error(`That file is ${sizeText(file.size)}. Files up to ${boot.maxMb} MB only.`)
    const name = safeFileName(file.name)
    // Task, cleaned name and size must all agree; the content is not compared, which is why the
    // toast offers to upload it again with force.
    const same = boot.files.find(one => one.task === to.task && one.name === name && one.size === file.size)
    if (same && !force) {
      const by = nameOf(same.by)
      return void toast.error(
        `Already uploaded: ${same.name} (${by ? firstName(by) : 'someone'}, ${shortDay(same.at.slice(0, 10), true)}).`,
        { action: { label: 'Upload again', onClick: () => void upload(file, true) } },
      )
    }
    try {
      // The paper's name, where there is one, is what the status strip shows, rather than the
      // file's own.
      const { id } = await uploadFile(file, { from, name: to.doc || file.name }, data =>
        rpc('legacy:apiKxUpload', { ...data, ...to }),
      )
      // A caller that passes onSent gets the new id and has to tell of the success itself.
      if (onSent) onSent(id)
      else toast.success(`Saved: ${to.doc || file.name}.`)
    } catch (error) {
      toast.error(`Not uploaded: ${errorOr(error, 'Something went wrong.')}`)
    }
  }
  return { isBusy: running !== undefined, isSending, sent: running?.sent ?? '', upload }
}
