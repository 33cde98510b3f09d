/*
 * Shows the name and progress of the running upload, wherever it was started; with none, the
 * paragraph stays mounted but empty, and its class hides it.
 */
import { Spinner } from '../../ui/spinner'
import { useRunningUpload } from './running-upload'

export function UploadStatusStrip() {
  const upload = useRunningUpload()
  return (
    <p role="status" className="mb-4 flex items-center gap-2 text-compact text-muted empty:hidden">
      {upload && (
        <>
          <Spinner />
          <span className="min-w-0 truncate">Uploading {upload.name}…</span>
          {upload.sent}
        </>
      )}
    </p>
  )
}
