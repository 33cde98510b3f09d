import { dueText } from '../../../model/due-date-text'
import type { WorkItem } from '../../../model/projects/work'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { needed, skill, someName } from '../../kernel/skill'
import { itemLink, soonest } from './find-item'
import { NO_PROJECT, projectLink, projectMeant } from './project-skills'

export const projectItems = skill({
  name: 'project_items',
  title: 'Look what is left to do in a project',
  module: 'projects',
  by: 'projects.issues',
  asked: [
    'Which tasks are left in the project {project}?',
    'What is left to do on {project}?',
    'Who works on the project {project}?',
    'Who works on {project}?',
    'Who is working on the {project} order?',
    'Who does what in {project}?',
    '{project} প্রকল্পে কী কী কাজ বাকি?',
    '{project} প্রকল্পে কে কে কাজ করছে?',
  ],
  takes: { project: needed(someName('the project, by its name', ['projects']), 'Which project?') },
  async run(work, { project: said }) {
    const project = await projectMeant(work, said, () => true)
    if (!project) return NO_PROJECT
    const open = (await work.ask('projects.issues', { project: project.id })) as WorkItem[]
    const name = projectLink(work, project)
    if (!open.length) return { text: `No item of ${name} that you can see is open.` }
    return {
      text: [
        `**${plural(open.length, 'open item')}** in ${name}:`,
        ...pointsOf(
          open.toSorted(soonest),
          item => {
            const { assigneeName, due } = item
            const day = due && dueText(due, work.today)
            return `${itemLink(work, item)}: ${[assigneeName || 'nobody has it', day].filter(Boolean).join(', ')}`
          },
          name,
        ),
      ].join('\n'),
      found: plural(open.length, 'item'),
      isWritten: true,
    }
  },
})
