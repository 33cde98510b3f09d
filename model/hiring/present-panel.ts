interface Team {
  /** who can take part in hiring now */
  team: readonly string[]
  /** of the job */
  managerId: string
  /** who books the call */
  me: string
}

/** Who really meets applicants: whoever left since a panel was written doesn't, and somebody always does. */
export function presentPanel(panel: readonly string[], { team, managerId, me }: Team): string[] {
  const here = new Set(team)
  const present = panel.filter(id => here.has(id))
  return present.length ? present : [here.has(managerId) ? managerId : me]
}
