/*
 * Maps a document to the page and parameters of its source record. A destination given in opens
 * wins over the choice by module, and a module without a case yields undefined, so callers must
 * cope with having no page.
 */
import type { DocumentDetail } from '../../../../model/documents/hub'

/** Where the record that a document came from is at home. */
export function sourcePage({
  opens,
  module,
  type,
  links,
  personId,
}: DocumentDetail): { page: string; params?: Record<string, string> } | undefined {
  if (opens) return opens
  const profile = { page: 'people.profile', params: { id: personId } }
  switch (module) {
    case 'compliance': {
      // The first comp_task link picks the task; without one the page opens with empty params.
      const task = links.find(({ kind }) => kind === 'comp_task')?.ref
      return { page: 'compliance.documents', params: task ? { task } : {} }
    }
    case 'payroll':
      return { page: 'compliance.salary' }
    case 'cosec':
      return { page: 'compliance.secretarial' }
    case 'docs':
      return { page: 'docs.sent' }
    // certificates stand there as well
    case 'people':
    case 'training':
      return profile
    case 'time':
      return type === 'warning' ? profile : { page: 'time.leave' }
    case 'hiring':
      return { page: 'hiring.candidates' }
  }
}
