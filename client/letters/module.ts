/*
 * Declares what letters add to the app: pages, entries under People, a card on profiles, and
 * search results. Navigation and search refer to pages by id, so an id that is renamed under pages
 * has to change there as well. The code behind pages and the profile card is imported only when
 * its load function is called.
 */
import type { ClientModule } from '../core/client-module'
import { canIssueDocuments } from './can-issue'

/**
 * Where need is canIssueDocuments, the function itself is handed over, uncalled, so whoever reads
 * this entry can decide with the user at hand. The same check guards the letter buttons on other
 * pages, which keeps both in step.
 */
export const letters: ClientModule = {
  name: 'letters',
  areas: ['letters', 'docs', 'people'],
  pages: {
    'docs.inbox': {
      // Resolves to the component itself, not to a module with a default export as React's lazy
      // expects.
      load: () => import('./my-documents/my-documents-page').then(({ MyDocumentsPage }) => MyDocumentsPage),
    },
    'docs.sent': {
      may: { area: 'docs' },
      load: () =>
        import('./register/company-documents-page').then(({ CompanyDocumentsGate }) => CompanyDocumentsGate),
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
        at: 4,
        label: 'New letter or send a file',
        words: 'write certificate offer contract policy notice form document',
        page: 'docs.sent',
        need: canIssueDocuments,
      },
      {
        at: 4.5,
        label: 'Ask for a letter',
        words: 'new certificate salary employment experience bank visa request',
        page: 'docs.inbox',
        need: 'member',
      },
    ],
    pages: [
      { at: 49, label: 'My documents', words: 'letters policies', page: 'docs.inbox', need: 'member' },
      {
        at: 51,
        label: 'Company documents: letters issued, requests, templates',
        words: 'register reference policy notice files',
        page: 'docs.sent',
        need: canIssueDocuments,
      },
      {
        at: 51.5,
        label: 'Letter templates and letterhead',
        words: 'logo header footer wording signature seal',
        page: 'docs.sent',
        params: { tab: 'templates' },
        need: canIssueDocuments,
      },
    ],
  },
}
