import type { ItemsPage } from '../../../model/projects/methods'
import type { WorkItem } from '../../../model/projects/work'
import { plural, pluralWord } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { skill, type Work } from '../../kernel/skill'
import { isOpen, itemLink } from './find-item'

export const unownedItems = skill({
  name: 'items_unowned',
  title: 'Look which work nobody has taken',
  module: 'projects',
  by: 'projects.issues',
  asked: [
    'Which tasks have nobody assigned?',
    'Which items are not assigned to anybody?',
    'Which work has nobody taken yet?',
    'Unassigned tasks',
    'কোন কোন কাজ কারো নামে দেওয়া নেই?',
    'কোন কাজগুলো এখনও কেউ নেয়নি?',
  ],
  takes: {},
  async run(work) {
    const { items, isWhole } = await openItems(work)
    const free = items.filter(({ assigneeId }) => !assigneeId)
    const page = work.link('Items', 'projects.issues')
    const among = isWhole ? '' : ` of the ${items.length} that changed last`
    if (!free.length) return { text: `Every open item${among} has somebody who does it: see ${page}.` }
    return {
      text: [
        `**${plural(free.length, 'open item')}**${among} ${pluralWord(free.length, 'has', 'have')} nobody yet:`,
        ...pointsOf(free, item => itemLink(work, item), page),
      ].join('\n'),
      found: plural(free.length, 'item'),
      isWritten: true,
    }
  },
})

const MOST_PAGES = 4

async function openItems(work: Work) {
  const items: WorkItem[] = []
  let cursor: string | null = null
  for (let page = 0; page < MOST_PAGES; page++) {
    const { rows, next } = (await work.ask('projects.issues', { doneDays: 0, cursor })) as ItemsPage
    items.push(...rows.filter(isOpen))
    if (!next) return { items, isWhole: true }
    cursor = next
  }
  return { items, isWhole: false }
}
