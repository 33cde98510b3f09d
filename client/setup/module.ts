import type { ClientModule } from '../core/client-module'
import { SetupGate } from './setup-gate'

export const setup: ClientModule = {
  name: 'setup',
  pages: {},
  gate: SetupGate,
}
