/*
 * Words shared by the answers about filings: a linked title, one line per task with its day and
 * owner, and the caveat for whoever doesn't see all tasks.
 */
import { type ComplianceBoot, mayIn } from '../../../model/compliance/boot'
import { type ComplianceTask, isTaskOpen } from '../../../model/compliance/task'
import { dueDateText } from '../../../model/due-date-text'
import type { Work } from '../../kernel/skill'

export const filingLink = (work: Work, { id, t }: Pick<ComplianceTask, 'id' | 't'>) =>
  work.link(t, 'compliance.tasks', { task: id })

export const filingLine =
  (work: Work, { names }: ComplianceBoot) =>
  (task: ComplianceTask) => {
    const { due, owner } = task
    // A task due today is still “due”, and so is a closed one of last week. Without a due date the
    // line names the owner alone.
    const day =
      due && `${due < work.today && isTaskOpen(task) ? 'was due' : 'due'} ${dueDateText(due, work.today)}`
    return `${filingLink(work, task)}: ${[day, names[owner] || 'no owner'].filter(Boolean).join(', ')}`
  }

export const asFarAsSeen = (boot: ComplianceBoot) => (mayIn(boot, 'see_all') ? '' : ', as far as you can see')

export const notSetUp = (work: Work) => ({
  text: `${work.link('Compliance', 'compliance.overview')} isn’t set up yet. An owner answers a few questions there, and the deadlines follow.`,
})
