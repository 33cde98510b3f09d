import { toast } from 'sonner'
import type { TimeSettings, TimeSettingsPatch } from '../../../model/time/settings'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import { useTime } from '../use-time-boot'

/** Shows a changed setting at once and saves it; only what was refused goes back. Says whether it was saved. */
export function useSaveTimeSettings() {
  const { boot, setBoot } = useTime()
  const show = (changes: Partial<TimeSettings>) =>
    setBoot(now => now && { ...now, settings: { ...now.settings, ...changes } })

  return async (patch: TimeSettingsPatch) => {
    const before = Object.fromEntries(
      Object.keys(patch).map(key => [key, boot.settings[key as keyof TimeSettings]]),
    ) as Partial<TimeSettings>
    show(patch as Partial<TimeSettings>)
    try {
      show(await rpc('time.settings.save', patch))
      return true
    } catch (error) {
      show(before)
      toast.error(errorMessage(error))
      return false
    }
  }
}
