/*
 * Adds the connectors page to the settings, the navigation and the search. All three name the
 * admin role separately, so a change of who may open it has to be made in each.
 */
import type { ClientModule } from '../core/client-module'

export const connectors: ClientModule = {
  name: 'connectors',
  areas: ['settings'],
  pages: {
    'settings.connectors': {
      may: { role: 'admin' },
      // Imported only when the page is opened.
      load: () => import('./connectors-page').then(({ ConnectorsPage }) => ConnectorsPage),
    },
  },
  navigation: [
    {
      into: 'settings',
      children: [{ at: 1.7, id: 's-conn', label: 'Connectors', page: 'settings.connectors', need: 'admin' }],
    },
  ],
  search: { pages: [{ at: 32, label: 'Connectors', page: 'settings.connectors', need: 'admin' }] },
}
