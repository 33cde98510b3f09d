/*
 * Lists the open items that nobody has taken, each as a link. It makes a single request to
 * projects.issues, with NOBODY where a lookup for somebody would pass that person.
 */
import type { WorkItem } from '../../../model/projects/work'
import { plural, pluralWord } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { skill } from '../../kernel/skill'
import { itemLink } from './find-item'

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
    const free = (await work.ask('projects.issues', { of: NOBODY })) as WorkItem[]
    const page = work.link('Items', 'projects.issues')
    // Leaves before the heading is built, so the count below is at least 1: one item “has” nobody
    // yet, three items “have” nobody yet.
    if (!free.length) return { text: `Every open item that you see has somebody who does it: see ${page}.` }
    return {
      text: [
        `**${plural(free.length, 'open item')}** ${pluralWord(free.length, 'has', 'have')} nobody yet:`,
        ...pointsOf(free, item => itemLink(work, item), page),
      ].join('\n'),
      found: plural(free.length, 'item'),
      isWritten: true,
    }
  },
})

/** Stands for whoever does an item that nobody took. */
const NOBODY = ''
