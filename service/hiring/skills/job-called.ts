import type { Work } from '../../kernel/skill'

export async function jobCalled(work: Work, typed: string | undefined) {
  if (!typed) return undefined
  return work.called(await work.ask('hiring.jobs'), ({ title }) => title, typed)[0]
}
