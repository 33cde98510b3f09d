import { ASSIST_ACTIONS, type AssistAction } from '../../../../model/hiring/contract-help'

const KEY = 'vkx-assist-pick'
const ALL = ASSIST_ACTIONS.map(({ id }) => id)

/** What somebody had checked the last time; at first all of it. */
export function lastPick(): AssistAction[] {
  try {
    const kept: unknown = JSON.parse(localStorage.getItem(KEY) ?? '')
    const picked = Array.isArray(kept) ? ALL.filter(action => kept.includes(action)) : []
    return picked.length ? picked : ALL
  } catch {
    return ALL
  }
}

export function keepPick(actions: AssistAction[]) {
  try {
    localStorage.setItem(KEY, JSON.stringify(actions))
  } catch {
    // it is asked for again then
  }
}
