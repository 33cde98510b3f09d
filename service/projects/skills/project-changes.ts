/*
 * Decides whether a request is about a project rather than a work item, and prepares a change of
 * that project's status or end. `projectRatherThanItem` weighs the projects against the items that
 * a name may mean. The two functions for changes only word what is to happen and pass it to
 * `changing`, which looks up the present value and the right to change it, and returns either a
 * plain answer or an act with its undo.
 */
import { dueDateText } from '../../../model/due-date-text'
import { PROJECT_STATUS_LABELS, type Project, type ProjectStatus } from '../../../model/projects/project'
import type { StateCategory } from '../../../model/projects/work'
import { writtenSo } from '../../assistant'
import { seenIn } from '../../kernel/as-seen'
import { act, type Found, type Proposal, someName, Unclear, undoBy, type Work } from '../../kernel/skill'
import { itemsNamed, KEY, WHICH_ITEM } from './find-item'
import { projectLink } from './project-skills'

/** For what can be done with a project as well. */
export const WHICH_ITEM_OR_PROJECT = {
  ...WHICH_ITEM,
  item: someName('the work item or the project: its key, such as OPS-12, or words of its title', [
    'items',
    'projects',
  ]),
}

/**
 * "Put the sixth floor on hold" is about the project “Open the sixth floor”, and not about an item of it that says more than
 * that, such as “Pull the cable to the sixth floor”. Where it may be either, they are asked.
 */
export async function projectRatherThanItem(work: Work, typed = ''): Promise<Project | undefined> {
  const said = typed.replaceAll(/[“”"]/g, '').trim()
  const name = said.replace(CALLED_PROJECT, '').trim()
  // A key, or a bare “it”, “this” or “that”, is left to the items.
  if (!name || IS_KEY.test(said)) return undefined
  const projects = (await work.ask('projects.boot')).projects.filter(({ archived }) => !archived)
  const called = work.called(projects, one => one.name, name)
  const [project, ...others] = called
  if (!project) return undefined
  // Once they said “project” the name differs from what was said, and no item competes with it.
  const items = said === name ? await itemsNamed(work, name) : []
  // How many more long words an item has than the project. “Pull the cable to the sixth floor” has
  // four and “Open the sixth floor” three, so the item is at 1 and the project wins. At 0 they are
  // asked, and below 0 the item goes first.
  const rest = ({ title }: { title: string }) => longWords(title) - longWords(project.name)
  if (items.some(item => rest(item) < 0)) return undefined
  const alike = items.filter(item => rest(item) === 0)
  if (!others.length && !alike.length) return project
  throw new Unclear('item', {
    question: 'Which one do you mean?',
    options: [
      ...called.map(one => ({ label: `${one.name} project` })),
      ...alike.map(({ key, title }) => ({ label: `${key} ${title}` })),
    ].slice(0, OFFERED),
  })
}

/**
 * With `g` one replace cuts the word at both ends. In a `test` the same flag would carry a
 * position over to the next call.
 */
const CALLED_PROJECT = /^(?:the )?project\s+|\s*(?:project|প্রকল্প|প্রজেক্ট)(?: ?(?:ta|টা|টি|er|ের|এর))?$/giu
/** "The cable project" is no item */
export const saysProject = (text = '') => SAYS_PROJECT.test(text.normalize('NFKC'))
const SAYS_PROJECT = writtenSo('(?<![\\p{L}\\p{M}])(?:project|প্রকল্প|প্রজেক্ট)(?![\\p{L}\\p{M}])')
const IS_KEY = new RegExp(`^(?:${KEY}\\b|(?:it|this|that)$)`, 'i')
const longWords = (text: string) => text.split(/\s+/).filter(word => word.length > 3).length
const OFFERED = 6

/**
 * `satisfies` makes it a type error to leave out a category.
 */
const STATUS_OF = {
  ...{ backlog: 'planned', todo: 'planned', doing: 'started' },
  ...{ waiting: 'paused', done: 'done', canceled: 'canceled' },
} as const satisfies Record<StateCategory, ProjectStatus>

export function projectMoved(work: Work, project: Project, to: StateCategory) {
  const status = STATUS_OF[to]
  const label = PROJECT_STATUS_LABELS[status]
  return changing(work, project, 'status', status, {
    does: `Set the project “${project.name}” to “${label}”`,
    detail: { k: 'Status', v: `${PROJECT_STATUS_LABELS[project.status]} → ${label}` },
  })
}

export function projectDueOn(work: Work, project: Project, day: string) {
  // An empty target stays empty here and reads “No date” below.
  const [before, after] = [project.target, day].map(one => one && dueDateText(one, work.today))
  return changing(work, project, 'target', day, {
    does: `Make the project “${project.name}” end ${after}`,
    detail: { k: 'To be finished by', v: `${before || 'No date'} → ${after}` },
  })
}

async function changing<Name extends 'status' | 'target'>(
  work: Work,
  project: Project,
  part: Name,
  after: Project[Name],
  { does, detail }: { does: string; detail: { k: string; v: string } },
): Promise<Proposal | Found> {
  const { id, name } = project
  // Read anew instead of taken from the `project` passed in, so the undo returns to what stands
  // now.
  const { [part]: before, canManage } = await work.ask('projects.project', id)
  // The answer takes what follows the arrow in `detail.v`, so callers must keep the form “before →
  // after”.
  if (before === after)
    return {
      text: `${projectLink(work, project)} stands so already: ${detail.v.split(' → ')[1]}.`,
      isWritten: true,
    }
  if (!canManage)
    return {
      text: `Only those who run ${projectLink(work, project)} can change that: ask its lead.`,
      isWritten: true,
    }
  // Each `seen` holds the value its step starts from: `before` for the save, `after` for the undo.
  return {
    acts: [
      act('projects.project.save', [{ id, [part]: after }], {
        title: does,
        details: [{ k: 'Project', v: name }, detail],
        show: { page: 'projects.project', params: { id } },
        seen: seenIn('projects.project', [id], { [part]: before }),
        undo: {
          ...undoBy('projects.project.save', [{ id, [part]: before }]),
          seen: seenIn('projects.project', [id], { [part]: after }),
        },
      }),
    ],
    isWritten: true,
  }
}
