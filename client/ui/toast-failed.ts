import { toast } from 'sonner'
import { errorOrRetry } from '../core/error-texts'
import { isUnanswered } from '../core/rpc'

/** Where there's no connection, that shows after somebody has gone on: by itself it wouldn't say what to do again. */
export const toastFailed = (what: string, error: unknown) =>
  isUnanswered(error)
    ? toast.error(what, { description: errorOrRetry(error) })
    : toast.error(errorOrRetry(error))
