import { todayBd } from '../../../model/dates'
import type { ChangeCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'

/** "PG/POL/2026/001": each kind counts on its own, from 1 each year, and no number comes twice. */
export function nextReference(call: ChangeCall, code: string) {
  const year = todayBd(call.now).slice(0, 4)
  const number = call.next(`reference:${code}:${year}`)
  return [initialsOf(companyDetails(call).name), code, year, String(number).padStart(3, '0')].join('/')
}

function initialsOf(company: string) {
  const initials = company
    .toUpperCase()
    .split(/\s+/)
    .map(word => word.replaceAll(/[^A-Z\d]/g, '').slice(0, 1))
  return initials.join('').slice(0, 4) || 'CO'
}
