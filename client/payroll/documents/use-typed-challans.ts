/*
 * Lays the challan numbers and dates being typed over the stored ones, month by month, and saves
 * those that differ. Only the typing is state: the rows to show, the changes and their problem are
 * worked out from it and the deposits on each render.
 */
import { useState } from 'react'
import { todayBd } from '../../../model/dates'
import { checkChallans, cleanChallan } from '../../../model/payroll/documents/challans'
import type { Deposit } from '../../../model/payroll/pay-documents'
import type { Challan } from '../../../model/payroll/pay-year'
import { rpc } from '../../core/rpc'

export type TypedChallans = ReturnType<typeof useTypedChallans>

/** Where the tax of some months was deposited, as it is typed: whatever is issued from here saves it first. */
export function useTypedChallans(deposits: Deposit[], reload: () => Promise<unknown>) {
  const [typed, setTyped] = useState<Record<string, Challan & { was: Challan }>>({})
  const taxed = deposits.filter(({ tax }) => tax > 0)
  const changes = taxed.flatMap(({ m, no, date }) => {
    const entry = typed[m]
    if (!entry) return []
    // Compared once cleaned, so typing that cleans to what is stored counts as no change.
    const next = cleanChallan(entry)
    return next.no !== no || next.date !== date ? [{ m, ...next, was: entry.was }] : []
  })
  const problem = checkChallans(changes, todayBd())
  const months = taxed.map(({ m, tax, no, date }) => {
    const shown = typed[m] ?? { no, date }
    return { m, tax, no: shown.no, date: shown.date }
  })
  return {
    months,
    missing: months.filter(({ no, date }) => !no.trim() || !date).length,
    isChanged: changes.length > 0,
    problem,
    type: (m: string, part: Partial<Challan>) =>
      setTyped(all => {
        const { no = '', date = '' } = taxed.find(one => one.m === m) ?? {}
        // The first edit of a month notes the stored pair in was; later ones leave that alone.
        return { ...all, [m]: { ...(all[m] ?? { no, date, was: { no, date } }), ...part } }
      }),
    async save() {
      if (problem) throw new Error(problem)
      if (!changes.length) return
      await rpc('legacy:apiPayChallanSave', changes)
      // Reloaded before the typing is cleared, or the fields would fall back to the old values
      // meanwhile.
      await reload()
      setTyped({})
    },
  }
}
