import { useState } from 'react'
import { toast } from 'sonner'
import { WEEKDAY_ABBR } from '../../../model/dates'
import type { PriceSettings } from '../../../model/leads/products'
import { rpc } from '../../core/rpc'
import { sessionCacheOutdate } from '../../core/session-cache'
import { useLoaded } from '../../core/use-loaded'
import { useStep } from '../../ui/form/use-saving'
import { useLeaveGuard } from '../../ui/leave-guard'

export type PricesEditor = ReturnType<typeof usePricesEditor>

/** The price list as it is saved, and as somebody changes it. */
export function usePricesEditor() {
  const { data: saved, setData, error, reload } = useLoaded(() => rpc('leads.settings.get'))
  // goes on from what was there when somebody began: the service refuses it over another's save, and Undo shows that
  const [changed, setChanged] = useState<PriceSettings>()
  const { busy, step } = useStep()
  const prices = changed ?? saved
  const isDirty = changed !== undefined && saved !== undefined && compared(changed) !== compared(saved)
  useLeaveGuard(isDirty)

  async function save() {
    if (!prices) return false
    const products = prices.products.filter(({ name, price }) => name.trim() || price !== null)
    if (products.some(({ name }) => !name.trim())) {
      toast.error('Every product needs a name.')
      return false
    }
    return step('save', async () => {
      setData(await rpc('leads.settings.save', { ...prices, products }))
      setChanged(undefined)
      // sellers choose from it when a lead pays
      sessionCacheOutdate('leads.boot')
    })
  }
  return {
    ...{ saved, prices, isDirty, error, reload, save, busy: Boolean(busy) },
    change: (fields: Partial<PriceSettings>) => prices && setChanged({ ...prices, ...fields }),
    undo: () => setChanged(undefined),
  }
}

/** Days off are the same in any order. */
const compared = ({ rev: _rev, offDays, ...settings }: PriceSettings) =>
  JSON.stringify([settings, WEEKDAY_ABBR.filter(day => offDays.includes(day))])
