import type { Work } from '../../kernel/skill'

/** Who says yes or no to what somebody asks for: "**Nusrat Jahan**, your manager, or a People admin" */
export async function whoAnswers(work: Work, id: string) {
  const { reportsTo } = await work.ask('people.get', id)
  const whose = id === work.me.id ? 'your' : 'their'
  return reportsTo ? `**${reportsTo}**, ${whose} manager, or a People admin` : 'a People admin'
}
