import { deviceKind, isStandalone } from '../../core/device'

/** A build setting: until the app can be had, nothing offers it. */
export const GET_APP_HIDDEN = import.meta.env.VITE_GET_APP !== 'on'

/** Whoever looks from the app itself has it already. */
export const showGetApp = (hidden: boolean) => !hidden && (deviceKind() === 'computer' || !isStandalone())
