/*
 * Registers the documents area with the client: its pages and who may open them, its navigation
 * entry, search words, profile card and subpages. It is plain data apart from the load functions,
 * which import a page's code when called. Page names tie the parts together, so 'people.records'
 * must read the same under pages and subpages.
 */
import { Files } from 'lucide-react'
import type { ClientModule } from '../core/client-module'

export const documents: ClientModule = {
  name: 'documents',
  areas: ['documents', 'people'],
  pages: {
    documents: {
      may: { area: 'docs' },
      // The dynamic import keeps the page out of the initial code; load resolves to the component
      // itself, not to its module.
      load: () => import('./hub/hub-page').then(({ DocumentsModule }) => DocumentsModule),
    },
    'people.records': {
      may: { area: 'people' },
      load: () => import('./records/records-page').then(({ PersonRecordsPage }) => PersonRecordsPage),
    },
    'people.payslips': {
      may: { area: 'people' },
      // Shares a module with 'people.records', so whichever loads second reuses what is already
      // there.
      load: () => import('./records/records-page').then(({ OwnPaySlipsPage }) => OwnPaySlipsPage),
    },
  },
  navigation: [
    {
      section: 'Operations',
      at: 2,
      id: 'documents',
      label: 'Documents',
      icon: Files,
      page: 'documents.hub',
      need: 'member',
    },
  ],
  search: {
    pages: [
      {
        at: 48,
        label: 'Documents: every document in one place',
        words: 'files papers scans contracts licences',
        page: 'documents.hub',
      },
    ],
  },
  profile: [
    {
      at: 0,
      rail: true,
      load: () => import('./records/records-card').then(({ RecordsCard }) => RecordsCard),
    },
  ],
  subpages: {
    'people.records': {
      under: 'people.directory',
      detail: 'Records',
      noun: 'the record',
      need: 'member',
    },
    'people.payslips': { need: 'member' },
  },
}
