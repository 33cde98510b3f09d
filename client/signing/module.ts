import type { ClientModule } from '../core/client-module'

export const signing: ClientModule = {
  name: 'signing',
  pages: { sign: { load: () => import('./sign-page').then(({ SignPage }) => SignPage) } },
  subpages: { sign: { need: 'member' } },
}
