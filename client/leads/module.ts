import type { ClientModule } from '../core/client-module'

export const leads: ClientModule = {
  name: 'leads',
  pages: {},
}
