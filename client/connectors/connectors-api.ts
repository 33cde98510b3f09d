/*
 * Binds the names of remote functions to typed methods, so that screens call these instead of
 * spelling out names for `rpc`. Every method hands its arguments on in the same order and returns
 * what `rpc` returns; nothing is checked, kept or caught on the way, so failures reach the caller.
 */
import type { PersonRow } from '../../model/connectors/people-csv'
import type { TargetSave } from '../../model/connectors/targets'
import type { WebsiteForm } from '../../model/leads/intake'
import { rpc } from '../core/rpc'

export const websiteFormApi = {
  get: () => rpc('leads.form.get'),
  save: (form: WebsiteForm) => rpc('leads.form.save', form),
  reset: () => rpc('leads.form.reset'),
}

export const connectorsApi = {
  overview: () => rpc('connectors.overview'),
  save: (target: TargetSave) => rpc('connectors.target.save', target),
  remove: (target: string) => rpc('connectors.target.delete', target),
  test: (target: string) => rpc('connectors.target.test', target),
  log: (target: string) => rpc('connectors.target.log', target),
  retry: (delivery: string) => rpc('connectors.delivery.retry', delivery),
  rollSecret: (target: string) => rpc('connectors.webhook.rollSecret', target),
  inboundRotate: () => rpc('connectors.inbound.rotate'),
  inboundOff: () => rpc('connectors.inbound.off'),
  peopleCheck: (rows: PersonRow[]) => rpc('connectors.people.check', rows),
  peopleImport: (rows: PersonRow[]) => rpc('connectors.people.import', rows),
  // The three formats take the same arguments, column names first and then the reason, so a caller
  // can switch between them freely.
  peopleExport: (columns: string[], reason: string) => rpc('connectors.people.export', columns, reason),
  peoplePdf: (columns: string[], reason: string) => rpc('connectors.people.pdf', columns, reason),
  peopleExcel: (columns: string[], reason: string) => rpc('connectors.people.xlsx', columns, reason),
}
