import { dueText } from '../../../model/due-date-text'
import type { WorkItem } from '../../../model/projects/work'
import { plural, pluralWord } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { oneOf, skill, someName } from '../../kernel/skill'
import { itemLink, soonest } from './find-item'
import { NO_PROJECT, projectLink, projectMeant, whatIsLeft } from './project-skills'

export const projectItems = skill({
  name: 'project_items',
  title: 'Look what is left to do in a project',
  module: 'projects',
  by: 'projects.issues',
  asked: [
    'Which tasks are left in the project {project}?',
    'What is left to do on {project}?',
    'Which tasks of {project} are mine?',
    '{project} এর কোন কোন কাজ আমার কাছে আছে?',
    'Who works on the project {project}?',
    'Who works on {project}?',
    'Who is working on the {project} order?',
    'Who does what in {project}?',
    '{project} প্রকল্পে কী কী কাজ বাকি?',
    '{project} প্রকল্পে কে কে কাজ করছে?',
  ],
  hears(text) {
    if (OF_THAT_ONE.test(text)) return {}
    const project = OWN_IN_PROJECT.map(said => said.exec(text)?.[1]).find(Boolean)
    return project ? { project, whose: 'own' } : undefined
  },
  takes: {
    project: someName('the project, by its name; without it, they are asked which', ['projects']),
    whose: oneOf('only those that they have themselves', {
      own: ['my', 'mine', 'i', 'me', 'ami', 'amar', 'amake', 'আমার', 'আমি', 'আমাকে'],
    }),
  },
  next: whatIsLeft,
  async run(work, { project: said, whose }) {
    const project = await projectMeant(work, said, () => true)
    if (!project) return NO_PROJECT
    const all = (await work.ask('projects.issues', { project: project.id })) as WorkItem[]
    const open = whose ? all.filter(({ assigneeId }) => assigneeId === work.me.id) : all
    const name = projectLink(work, project)
    if (!all.length) return { text: `No item of ${name} that you can see is open.` }
    if (!open.length)
      return {
        text: `You have no open item in ${name}. ${plural(all.length, 'other')} ${pluralWord(all.length, 'is', 'are')} open there.`,
      }
    // some may belong to a team that they can't look into
    const inAll = whose ? 0 : project.total - project.done
    const seen = inAll > all.length ? `, of which you can see ${all.length}` : ''
    return {
      text: [
        `**${plural(seen ? inAll : open.length, 'open item')}**${whose ? ' of yours' : ''} in ${name}${seen}:`,
        ...pointsOf(
          open.toSorted(soonest),
          item => {
            const { assigneeName, due } = item
            const day = due && dueText(due, work.today)
            const facts = [!whose && (assigneeName || 'nobody has it'), day].filter(Boolean)
            return [itemLink(work, item), facts.join(', ')].filter(Boolean).join(': ')
          },
          name,
        ),
      ].join('\n'),
      found: plural(open.length, 'item'),
      isWritten: true,
    }
  },
})

/** "Oitar kaj gula ke kortese", after several were listed: they are asked which. */
const OF_THAT_ONE = new RegExp(
  "^(?:(?:oi|o|sh?e|e|ei)(?:tar|ta r)|(?:ওই|ও|সে|এ|এই)টার) (?:(?:kaj|task) ?(?:gulo|gula|guli)|(?:কাজ|টাস্ক) ?(?:গুলো|গুলা|গুলি)) (?:ke|কে)(?: (?:ke|কে))? (?:kor|কর)[\\p{L}\\p{M}]+[?।.!]*$|^who (?:does|is doing|works on|is working on) (?:its|that one['’]s) (?:tasks|items|work)[?.!]*$".normalize(
    'NFKC',
  ),
  'iu',
)

/** "Nordhem er kon kon kaj amar kache ache", "which of the Nordhem tasks are mine" */
const OWN_IN_PROJECT = [
  '^(?!aa?j|kal|ei |amar|আজ|কাল|এই |আমার)(.{2,60}?)(?: (?:er|e)| ?এর|ের) (?:(?:kon|ki|কোন|কী|কি) )+(?:kaj|task|কাজ|টাস্ক) ?(?:gulo|gula|গুলো)? ?(?:amar|আমার)(?: (?:ka(?:s|ch)e|hate|কাছে|হাতে))?(?: (?:as|ach)h?e| আছে)?[?।.!]*$',
  '^which of the (.{2,60}?) (?:tasks|items|work) (?:are|is) mine[?.!]*$',
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))
