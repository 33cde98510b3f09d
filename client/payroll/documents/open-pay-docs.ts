import { useSyncExternalStore } from 'react'
import { monthStart, todayBd } from '../../../model/dates'
import type { PayDocOrder } from '../../../model/payroll/pay-documents'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import { onIdentityChange } from '../../core/identity'
import { listeners } from '../../core/listeners'

/** A document for one person, or everybody's slips of a month. */
export type PayDocRequest = { kind: 'slips'; month: string } | ({ name: string } & PayDocOrder)

let request: PayDocRequest | undefined
const changes = listeners()
onIdentityChange(closePayDocs)

/** Any screen may ask for a pay document; `PayDocsOverlay` shows it over the page. */
export const usePayDocRequest = () => useSyncExternalStore(changes.add, () => request)

export function closePayDocs() {
  show(undefined)
}

export const openPaySlips = (month: string) => show({ kind: 'slips', month })

/** Of the last month that was saved, unless one is named. */
export const openPaySlip = ({ id, name, month = '' }: { id: string; name: string; month?: string }) =>
  show({ ...newOrder(id), kind: 'slip', name, per: month, paid: month && nextMonthStart(month) })

export const openCertificate = ({ id, name, month }: { id: string; name: string; month: string }) =>
  show({ ...newOrder(id), kind: 'cert', name, per: fyStartMonth(month) })

/** People are paid on the first of the next month, unless somebody says otherwise. */
export const nextMonthStart = (month: string) => monthStart(`${month}-01`, 1)

const newOrder = (id: string) => ({ id, per: '', paid: '', date: todayBd(), seal: true, to: '', pur: '' })

function show(next: PayDocRequest | undefined) {
  request = next
  changes.tell()
}
