import type { LeadsSetup } from '../../../model/leads/setup'
import type { ScreenHead } from './setup-screen'

/** What the page hands to the screen of each part. */
export interface PartProps {
  setup: LeadsSetup
  head: ScreenHead
  /** takes the setup as it is saved now and says so; the page goes back to its list, unless the part stays */
  onSaved(setup: LeadsSetup, told: string, stays?: boolean): void
}
