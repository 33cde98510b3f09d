import type { BootUser } from '../../model/shell/boot'

/** Works with leads. */
export const SELLS = ({ leads }: BootUser) => Boolean(leads)

/** Sees the whole sales team's, and sets Leads up. */
export const RUNS_SALES = ({ leads }: BootUser) => leads === 'manager'
