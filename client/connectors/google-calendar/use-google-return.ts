import { useEffect, useEffectEvent } from 'react'
import { toast } from 'sonner'
import { GCAL_ERRORS, type GcalError, type GcalState } from '../../../model/connectors/google-calendar'
import { useApp } from '../../core/app-context'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'

/** Finishes a sign-in once Google has sent the person back here, and leaves an address without what it brought. */
export function useGoogleReturn(
  { gcal, claim, why = '' }: Record<string, string>,
  onReturn: (state?: GcalState) => void,
) {
  const { go } = useApp()
  const finish = useEffectEvent(async () => {
    if (!gcal) return
    go('settings.connectors', {}, { replace: true })
    if (gcal !== 'ok' || !claim) {
      toast.error(Object.hasOwn(GCAL_ERRORS, why) ? GCAL_ERRORS[why as GcalError] : GCAL_ERRORS.google)
      return onReturn()
    }
    try {
      const state = await rpc('connectors.gcal.finish', claim)
      onReturn(state)
      toast.success(state.account ? `Connected ${state.account}.` : 'Google Calendar connected.')
    } catch (error) {
      toast.error(errorOr(error, "Google Calendar wasn't connected."))
      onReturn()
    }
  })
  // a claim is good once, and in daily work effects run twice
  useEffect(() => {
    const start = setTimeout(() => void finish())
    return () => clearTimeout(start)
  }, [])
}
