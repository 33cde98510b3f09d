/*
 * Turns the events or alert kinds of the overview into rows of one shape, which TargetEditor
 * groups by heading and shows as checkboxes. Webhooks get events with a heading and their id as
 * hint; chats get alert kinds with an empty group, for which the editor draws no heading.
 */
import type { ConnectorsOverview } from '../../../model/connectors/overview'
import type { TargetKind } from '../../../model/connectors/targets'

const EVENT_GROUP_LABELS: Record<string, string> = {
  people: 'People',
  leads: 'Leads',
  compliance: 'Compliance',
  payroll: 'Payroll',
}

/**
 * Keyed by alert kind id. A kind without an entry keeps the label that came with the overview.
 */
const ALERT_KIND_LABELS: Record<string, string> = {
  review: 'Something is waiting for review (joining details, steps, requests)',
  decision: 'A step was approved or sent back',
  gate: 'Someone passed a milestone (for example ready for live leads)',
  assigned: 'A course, task or review was assigned',
  overdue: 'A review or task is overdue',
  progress: 'Progress of people being watched',
  team: 'Team news: someone is invited, joins or wins a deal',
  leads: 'A new lead comes in (website form, ads, connected apps)',
  due: 'A compliance task is due soon',
  general: 'Other VexoKX updates',
}

/** What can be sent there, under headings where it comes from several parts of the product. */
export const choicesFor = (kind: TargetKind, { events, kinds }: ConnectorsOverview) =>
  kind === 'webhook'
    ? events.map(({ id, label, module }) => ({
        id,
        label,
        group: EVENT_GROUP_LABELS[module] ?? module,
        hint: id,
      }))
    : kinds.map(({ id, label }) => ({ id, label: ALERT_KIND_LABELS[id] ?? label, group: '', hint: '' }))
