import type { ClientModule } from '../core/client-module'

export const letters: ClientModule = {
  name: 'letters',
  areas: ['letters', 'people'],
  pages: {},
}
