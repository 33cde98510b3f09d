import type { Work } from '../../kernel/skill'

/** Whoever works here and is called so, where that can only be one. */
export async function colleagueCalled(work: Work, typed: string) {
  const [colleague, ...others] = work.called(await work.ask('people.dir'), ({ name }) => name, typed)
  return colleague && !others.length ? work.person(colleague.id, colleague.name) : undefined
}
