import type { Work } from '../../kernel/skill'

/** Who says yes or no to what somebody asks for: "**Nusrat Jahan**, your manager, or a People admin where your manager can't" */
export async function whoAnswers(work: Work, id: string) {
  const { reportsTo } = await work.ask('people.get', id)
  const whose = id === work.me.id ? 'your' : 'their'
  // whoever leads them, and hears this, can't
  return reportsTo && reportsTo !== work.me.name
    ? `**${reportsTo}**, ${whose} manager, or a People admin where ${whose} manager can’t`
    : 'a People admin'
}
