/*
 * Fetches the document of a leave by id and opens it, turning a failed fetch into a toast.
 */
import { toast } from 'sonner'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'

export async function openLeaveDocument(id: string) {
  try {
    openFileData(await rpc('time.leave.file', id))
  } catch (error) {
    toast.error(errorMessage(error))
  }
}
