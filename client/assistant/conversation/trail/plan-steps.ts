/** The steps under each entry of the plan, by the entry's number; those that name none stay with their neighbours. */
export function planSteps<Step extends { step?: number }>(entryCount: number, steps: Step[]): Step[][] {
  const entries = Array.from({ length: entryCount }, (): Step[] => [])
  let current = entries[0]
  let homeless: Step[] = []
  for (const step of steps) {
    homeless.push(step)
    const entry = entries[(step.step ?? 0) - 1]
    if (!entry) continue
    entry.push(...homeless)
    homeless = []
    current = entry
  }
  current?.push(...homeless)
  return entries
}
