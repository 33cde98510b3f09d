import type { Work } from '../../kernel/skill'
import { answeringManager } from '../../people'

/** Who says yes or no to what somebody asks for: "**Nusrat Jahan**, your manager, or a People admin where your manager can't" */
export async function whoAnswers(work: Work, id: string) {
  const manager = await answeringManager(work, id)
  const whose = id === work.me.id ? 'your' : 'their'
  // whoever leads them, and hears this, can't
  return manager && manager !== work.me.name
    ? `**${manager}**, ${whose} manager, or a People admin where ${whose} manager can’t`
    : 'a People admin'
}

/** Whether they answer for somebody's leave: People admins also for those who didn't start yet, whom Time doesn't list. */
export const answersForLeave = async (work: Work, id: string) =>
  work.whoMay('time.types.save').includes(work.me.id) ||
  (await work.ask('time.people')).some(one => one.id === id)
