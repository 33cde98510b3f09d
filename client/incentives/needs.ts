import type { Boot, BootUser } from '../../model/shell/boot'

/** Where the company has incentives to show to this person. */
export const EARNS_OR_RUNS = ({ role }: BootUser, { incentives }: Boot) =>
  role !== 'guest' && incentives?.show !== false
