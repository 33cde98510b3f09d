/*
 * Registers notices with the client: their page, menu entry, home block, approval row and search
 * entries. Each load is a function around a dynamic import, so its code is fetched when that part
 * is first asked for.
 */
import { Megaphone } from 'lucide-react'
import type { ClientModule } from '../core/client-module'

export const notices: ClientModule = {
  name: 'notices',
  pages: {
    notices: {
      followsAddress: true,
      // Picks the named export out of the loaded module, so renaming NoticesPage means changing it
      // here too.
      load: () => import('./notices-page').then(({ NoticesPage }) => NoticesPage),
    },
  },
  navigation: [
    { section: '', at: 3, id: 'notices', label: 'Notices', page: 'notices', icon: Megaphone, need: 'member' },
  ],
  home: [
    {
      at: 1,
      isNews: true,
      need: 'member',
      load: () => import('./reading/home-notices').then(({ HomeNotices }) => HomeNotices),
    },
  ],
  waits: {
    'notices.approval': {
      at: 6,
      title: 'Notices to approve',
      // The search action further down opens the page with new set to '1', which the page reads to
      // start the composer.
      load: () =>
        import('./approvals/notice-approval-row').then(({ NoticeApprovalRow }) => NoticeApprovalRow),
    },
  },
  search: {
    actions: [
      {
        at: 3.2,
        label: 'Post a notice',
        words: 'new write announcement tell everyone',
        page: 'notices',
        params: { new: '1' },
        need: 'manager',
      },
    ],
    pages: [
      {
        at: 3,
        label: 'Notices: announcements for you and your team',
        words: 'announcement news',
        page: 'notices',
        need: 'member',
      },
    ],
  },
}
