/*
 * Registers the custom fields page with the client: how it is loaded, its entry for admins under
 * settings, and its place in search.
 */
import type { ClientModule } from '../core/client-module'

export const fields: ClientModule = {
  name: 'fields',
  areas: ['people'],
  pages: {
    'settings.fields': {
      // Imported when load is called, then narrowed to the component itself.
      load: () => import('./settings/custom-fields-page').then(({ CustomFieldsPage }) => CustomFieldsPage),
    },
  },
  navigation: [
    {
      into: 'settings',
      children: [
        {
          at: 1,
          id: 's-fields',
          label: 'Custom fields',
          page: 'settings.fields',
          need: 'admin',
        },
      ],
    },
  ],
  search: { pages: [{ at: 25, label: 'Custom fields', page: 'settings.fields' }] },
}
