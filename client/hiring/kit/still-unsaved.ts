/** What is left of changes once some have gone out: what was typed while they did is still to be saved. */
export const stillUnsaved = <Content extends object>(edits: Partial<Content>, sent: Partial<Content>) =>
  Object.fromEntries(
    Object.entries(edits).filter(([name, value]) => value !== sent[name as keyof Content]),
  ) as Partial<Content>
