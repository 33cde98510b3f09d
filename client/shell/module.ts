import { House } from 'lucide-react'
import type { ClientModule } from '../core/client-module'

export const shell: ClientModule = {
  name: 'shell',
  pages: { home: { load: () => import('./home/home-page').then(({ HomePage }) => HomePage) } },
  navigation: [{ section: '', at: 1, id: 'home', label: 'Home', page: 'home', icon: House }],
}
