import { useState } from 'react'
import { toast } from 'sonner'
import type { OutreachSettings } from '../../../model/outreach/plan'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'

/** Saves each setting by itself, and shows it at once; a refused one is again what the company has now. */
export function useSettings(saved: OutreachSettings, onSaved: (settings: OutreachSettings) => void) {
  const [coming, setComing] = useState<Partial<OutreachSettings>>({})
  async function change(setting: Partial<OutreachSettings>) {
    setComing(now => ({ ...now, ...setting }))
    try {
      onSaved(await rpc('outreach.settings.save', setting))
    } catch (error) {
      toast.error(errorMessage(error))
    }
    setComing(now => without(now, setting))
  }
  return { settings: { ...saved, ...coming }, change }
}

/** What was changed once more meanwhile is still on its way. */
const without = (coming: Partial<OutreachSettings>, done: Partial<OutreachSettings>) =>
  Object.fromEntries(
    Object.entries(coming).filter(([name, value]) => done[name as keyof OutreachSettings] !== value),
  )
