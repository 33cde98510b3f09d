import type { Found, Work } from '../../kernel/skill'

/** Whoever works here and is called so, where that can only be one. */
export async function colleagueCalled(work: Work, typed: string) {
  const [colleague, ...others] = work.called(await work.ask('people.dir'), ({ name }) => name, typed)
  return colleague && !others.length ? work.person(colleague.id, colleague.name) : undefined
}

/** Where whom they meet is nobody outside: meetings among colleagues aren't kept here. */
export async function noMeetingWith(work: Work, typed: string): Promise<Found | undefined> {
  const colleague = await colleagueCalled(work, typed)
  return colleague ? { text: `I know of no meeting with ${colleague}.` } : undefined
}
