/*
 * Describes chat to the client: its page, navigation entry, watcher and search words. The page and
 * the watcher are imported on demand, so their code stays out of the initial load.
 */
import { MessageCircle } from 'lucide-react'
import type { ClientModule } from '../core/client-module'

export const chat: ClientModule = {
  name: 'chat',
  pages: {
    chat: {
      may: { module: 'chat' },
      keepsStill: true,
      followsAddress: true,
      // The chunk holds named exports, so the component is picked out of it here.
      load: () => import('./chat-page').then(({ ChatPage }) => ChatPage),
    },
  },
  navigation: [
    { section: '', at: 4, id: 'chat', label: 'Chat', page: 'chat', icon: MessageCircle, need: 'member' },
  ],
  over: [
    {
      at: 9,
      page: 'chat',
      need: 'member',
      load: () => import('./chat-watcher').then(({ ChatWatcher }) => ChatWatcher),
    },
  ],
  search: {
    pages: [
      { at: 3, label: 'Chat', words: 'message channel talk conversation', page: 'chat', need: 'member' },
    ],
  },
}
