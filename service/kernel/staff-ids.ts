import type { ReadCall } from './call'

/** By person; nobody has one where salaries aren't kept here. */
export const staffIds = (call: ReadCall): ReadonlyMap<string, string> =>
  call.modules.list.find(module => module.staffIds)?.staffIds?.(call) ?? new Map()
