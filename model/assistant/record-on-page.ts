/*
 * Translates between pages and the records they show, in both directions over one table:
 * `recordOnPage` goes from a page and its parameters to a task, `pageOfRecord` from a task's
 * source and id back to a page. The way back takes the first entry with that source, so a second
 * page for the same source would never be opened by it.
 */
import type { VexoTask } from './conversation'
import type { VexoPage } from './page'

interface RecordPage {
  source: string
  /** the parameters that may hold its id */
  params: string[]
  what: string
}

const RECORD_PAGES = new Map<string, RecordPage>(
  Object.entries({
    'projects.issue': { source: 'projects', params: ['id'], what: 'item' },
    'compliance.tasks': { source: 'compliance', params: ['task'], what: 'compliance task' },
    'documents.hub': { source: 'documents', params: ['id'], what: 'document' },
    'hiring.candidate': { source: 'hiring', params: ['id'], what: 'application' },
    'people.profile': { source: 'people', params: ['id'], what: 'person' },
    'leads.lead': { source: 'leads', params: ['id', 'lead'], what: 'lead' },
    'training.person': { source: 'onboarding', params: ['pid'], what: "joiner's plan" },
  }),
)

/** The record that a page shows, as something to take along with a question. */
export function recordOnPage({
  page,
  params,
}: Pick<VexoPage, 'page' | 'params'>): (VexoTask & { what: string }) | undefined {
  const known = RECORD_PAGES.get(page)
  // The first parameter with a value wins: on `leads.lead` an empty or absent `id` falls through
  // to `lead`.
  const id = known?.params.map(name => params[name]).find(Boolean)
  return known && id ? { source: known.source, id, title: `this ${known.what}`, what: known.what } : undefined
}

/** Where such a record opens. */
export function pageOfRecord({ source, id }: Pick<VexoTask, 'source' | 'id'>) {
  const found = [...RECORD_PAGES].find(([, known]) => known.source === source)
  // The id goes under the first name listed, so the order of `params` matters here too.
  return found && { page: found[0], params: { [found[1].params[0] as string]: id } }
}
