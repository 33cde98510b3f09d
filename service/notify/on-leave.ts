import type { ReadCall } from '../kernel/call'

/** Whether somebody has an approved day of leave today. */
export const isOnLeave = (call: ReadCall, person: string) =>
  call.modules.list.some(module => module.isOnLeave?.(call, person))
