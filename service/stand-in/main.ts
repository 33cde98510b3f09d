/*
 * Starts the fake services on the port in VKX_STAND_IN, with calls over at once.
 */
import { openOutsideServices } from './outside-services'

await openOutsideServices(Number(process.env.VKX_STAND_IN), true)
