/*
 * Passes a task on to whatever skill can help with its kind: items of projects and single filings
 * go to their own skills, and the rest gets a line of text from here.
 */
import { helpWithFiling } from '../../compliance'
import { needed, skill, someRecord } from '../../kernel/skill'
import { helpWithItem } from './item-standing-skills'
import { taskLine } from './my-work-skills'

/** Hands whatever lies in My work to what knows its sort. */
export const helpWithTask = skill({
  name: 'task_help',
  title: 'Look what a task needs next',
  module: 'projects',
  by: 'projects.mywork',
  asked: [
    'Help me get this done',
    'Help me with this',
    'What do I do next here?',
    'এটা করতে সাহায্য করো',
    'I need help with this task',
  ],
  hears: text => (/^help me get this done\b/i.test(text) ? {} : undefined),
  takes: { record: needed(someRecord('the task that they hand over'), 'What shall I help you with?') },
  async run(work, { record }) {
    if (record.source === 'projects') return helpWithItem.run(work, { record, help: 'help' })
    const { items } = await work.ask('projects.mywork')
    const task = items.find(({ source, id }) => source === record.source && id === record.id)
    // what isn't one filing, but a list of them, has no steps of its own
    const isFiling = record.source === 'compliance' && task?.params.f === undefined
    // A compliance record that isn't found in My work passes as a filing too, because
    // task?.params.f is undefined then. So this has to stand before the answer for a missing task.
    if (isFiling) return helpWithFiling.run(work, { record })
    if (!task) return { text: `Say what you would like to know about ${record.title}, or have done with it.` }
    return { text: `${taskLine(work)(task)}. It is done on its own page.`, isWritten: true }
  },
})
