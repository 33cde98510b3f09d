import type { ClientModule } from '../core/client-module'
import { canIssueDocuments } from './can-issue'

export const letters: ClientModule = {
  name: 'letters',
  areas: ['letters', 'docs', 'people'],
  pages: {
    'docs.inbox': {
      load: () => import('./my-documents/my-documents-page').then(({ MyDocumentsPage }) => MyDocumentsPage),
    },
    'docs.sent': {
      may: { area: 'docs' },
      load: () =>
        import('./register/company-documents-page').then(({ CompanyDocumentsPage }) => CompanyDocumentsPage),
    },
  },
  navigation: [
    {
      into: 'people',
      children: [
        { at: 5, id: 'p-docs', label: 'My documents', page: 'docs.inbox', need: 'member' },
        { at: 6, id: 'p-sent', label: 'Company documents', page: 'docs.sent', need: canIssueDocuments },
      ],
    },
  ],
  profile: [
    {
      at: 1,
      rail: true,
      load: () => import('./profile/sent-documents-card').then(({ SentDocumentsCard }) => SentDocumentsCard),
    },
  ],
  search: {
    actions: [
      {
        at: 8,
        label: 'Send a file',
        words: 'policy notice form document',
        page: 'docs.sent',
        need: canIssueDocuments,
      },
    ],
    pages: [
      { at: 49, label: 'My documents', words: 'letters policies', page: 'docs.inbox', need: 'member' },
      {
        at: 50,
        label: 'Company documents: letters and files issued',
        words: 'register reference policy notice',
        page: 'docs.sent',
        need: canIssueDocuments,
      },
    ],
  },
}
