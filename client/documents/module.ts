import type { ClientModule } from '../core/client-module'

export const documents: ClientModule = {
  name: 'documents',
  areas: ['people'],
  pages: {
    'people.records': {
      area: 'people',
      load: () => import('./records/records-page').then(({ PersonRecordsPage }) => PersonRecordsPage),
    },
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
      need: ({ role }) => role !== 'guest',
    },
  },
}
