/*
 * Describes the assistant to the client as plain data: a settings page whose code is imported when
 * load is called, with navigation and search entries pointing at the same page key.
 */
import type { ClientModule } from '../core/client-module'

export const assistant: ClientModule = {
  name: 'assistant',
  areas: ['settings'],
  pages: {
    'settings.vexo': {
      load: () => import('./settings/vexo-settings').then(({ VexoSettings }) => VexoSettings),
    },
  },
  navigation: [
    {
      into: 'settings',
      children: [{ at: 2, id: 's-vexo', label: 'Vexo', page: 'settings.vexo', need: 'admin' }],
    },
  ],
  search: { pages: [{ at: 26, label: 'Vexo settings', words: 'assistant ai', page: 'settings.vexo' }] },
}
