/*
 * Declares the notification pages to the client, with their place in the navigation, their titles
 * and their search entry.
 */
import type { ClientModule } from '../core/client-module'

export const notify: ClientModule = {
  name: 'notify',
  pages: {
    'notify.inbox': {
      // Each page is imported when load is called, and its named export is what load resolves to.
      load: () => import('./inbox/notify-inbox-page').then(({ NotifyInboxPage }) => NotifyInboxPage),
    },
    'notify.prefs': {
      load: () => import('./settings/notify-prefs-page').then(({ NotifyPrefsPage }) => NotifyPrefsPage),
    },
  },
  navigation: [
    {
      into: 'settings',
      children: [{ at: 6, id: 's-notify', label: 'Notification settings', page: 'notify.prefs' }],
    },
  ],
  subpages: {
    'notify.inbox': { detail: 'Notifications' },
    'notify.prefs': { under: 'notify.inbox', detail: 'Notification settings' },
  },
  search: { pages: [{ at: 27, label: 'Notification settings', words: 'email sound', page: 'notify.prefs' }] },
}
