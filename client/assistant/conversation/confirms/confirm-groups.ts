import type { VexoConfirm } from '../../../../model/assistant/conversation'

/** What waits for a yes, by the cards it shows on: one group is answered at once. */
export function confirmGroups(ids: string[], confirms: Record<string, VexoConfirm>) {
  const cards: VexoConfirm[][] = []
  for (const confirm of ids.flatMap(id => confirms[id] ?? [])) {
    const card = confirm.group && cards.find(([first]) => first?.group === confirm.group)
    if (card) card.push(confirm)
    else cards.push([confirm])
  }
  return cards
}
