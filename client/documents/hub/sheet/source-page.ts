import type { DocumentDetail } from '../../../../model/documents/hub'

/** Where the record that a document came from is at home. */
export function sourcePage({ module, links, personId }: DocumentDetail) {
  switch (module) {
    case 'compliance': {
      const task = links.find(({ kind }) => kind === 'comp_task')?.ref
      return { page: 'compliance.documents', params: task ? { task } : {} }
    }
    case 'payroll':
      return { page: 'compliance.salary' }
    case 'cosec':
      return { page: 'compliance.secretarial' }
    case 'docs':
      return { page: 'docs.sent' }
    case 'people':
      return { page: 'people.profile', params: { id: personId } }
    case 'time':
      return { page: 'time.leave' }
    case 'hiring':
      return { page: 'hiring.candidates' }
  }
}
