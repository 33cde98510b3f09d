/*
 * Registers setup as a gate over the pages in SETUP_PARTS, importing its component on demand.
 */
import { SETUP_PARTS } from '../../model/setup/setup'
import type { ClientModule } from '../core/client-module'

export const setup: ClientModule = {
  name: 'setup',
  pages: {},
  gate: { pages: SETUP_PARTS, load: () => import('./setup-gate').then(({ SetupGate }) => SetupGate) },
}
