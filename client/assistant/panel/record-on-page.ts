import type { VexoTask } from '../../../model/assistant/conversation'
import type { VexoPage } from '../../../model/assistant/page'

/** The record that a page shows, as something to take along. */
export function recordOnPage({ page, params }: VexoPage): (VexoTask & { what: string }) | undefined {
  const shown = SHOWN[page]
  const id = shown?.ids.map(name => params[name]).find(Boolean)
  return shown && id ? { source: shown.source, id, what: shown.what, title: `this ${shown.what}` } : undefined
}

/** By page key; the first of `ids` that its address has is the record's. */
const SHOWN: Record<string, { source: string; ids: string[]; what: string }> = {
  'projects.issue': { source: 'projects', ids: ['id'], what: 'item' },
  'compliance.tasks': { source: 'compliance', ids: ['task'], what: 'compliance task' },
  'documents.hub': { source: 'documents', ids: ['id'], what: 'document' },
  'hiring.candidate': { source: 'hiring', ids: ['id'], what: 'application' },
  'people.profile': { source: 'people', ids: ['id'], what: 'person' },
  'leads.lead': { source: 'leads', ids: ['id', 'lead'], what: 'lead' },
  'training.person': { source: 'onboarding', ids: ['pid'], what: "joiner's plan" },
}
