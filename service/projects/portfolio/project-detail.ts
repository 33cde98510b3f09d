/*
 * Gathers what the page of one project shows into a single answer. The project is first looked up
 * among those that the caller may see, and its updates, milestones and burn-up are then read
 * without asking again. Late items are different: they are searched through `seen`, so the list
 * can be shorter than the `late` count that comes with the row. The updates are read once and
 * serve twice, as a list and as lines of the activity.
 */
import { addDays, dayOfMoment, shortDay, todayBd } from '../../../model/dates'
import type { WorkActivity } from '../../../model/projects/item'
import { PROJECT_STATUS_LABELS, type ProjectDetail } from '../../../model/projects/project'
import type { ReadCall } from '../../kernel/call'
import { storedFiles } from '../../kernel/files/sent-files'
import type { Rec } from '../../kernel/store/kind'
import type { PastChange } from '../../kernel/store/records'
import { everyone } from '../../people'
import { Descriptions, Items, OPEN } from '../items/items'
import { keyOf } from '../items/rows'
import { burnUp } from './burn-up'
import { managesProject, milestoneRows, projectRow } from './project-rows'
import { type Project, Projects, Updates } from './projects'
import { postsUpdates } from './updates'

export function projectDetail(call: ReadCall, id: string): ProjectDetail {
  const project = call.seen(Projects).need(id)
  const canManage = managesProject(call, project)
  const updates = call.records(Updates).find({ projectId: id }, { by: 'at', down: true })
  return {
    ...projectRow(call)(project),
    doc: call.records(Descriptions).get(id)?.doc,
    about: '',
    canManage,
    canDelete: canManage,
    canPost: postsUpdates(call, project),
    milestones: milestoneRows(call, [id]),
    updates: updates.map(({ id, author, projectId: _project, files, seq: _seq, rev: _rev, ...update }) => ({
      ...update,
      id,
      authorId: author,
      authorName: everyone(call).nameOf(author) || 'Somebody who left',
      files: storedFiles(call, files),
    })),
    activity: activityOf(call, project, updates),
    burnup: burnUp(
      call.records(Items).find({ projectId: id, archived: false }),
      project.start || dayOfMoment(project.createdAt),
      todayBd(call.now),
    ),
    lateItems: call
      .seen(Items)
      .find(
        {
          projectId: id,
          archived: false,
          closed: OPEN,
          due: { from: '!', to: addDays(todayBd(call.now), -1) },
        },
        { by: 'due', limit: MOST_LATE },
      )
      .map(item => ({
        ...{ id: item.id, key: keyOf(call, item), title: item.title, due: item.due },
        assigneeName: everyone(call).nameOf(item.assigneeId),
      })),
  }
}

const MOST_LINES = 10
/**
 * The search sorts by `due` before this limit applies, so the items longest overdue are kept. Its
 * range starts at '!', which sorts after an empty text and before the digits, so an item without a
 * date isn't late.
 */
const MOST_LATE = 5

function activityOf(call: ReadCall, project: Rec<Project>, updates: { author: string; at: string }[]) {
  const { nameOf } = everyone(call)
  const changes = call
    .records(Projects)
    .past(project.id)
    .flatMap(({ at, by, changes }, place) => {
      // The entry at place 0 stands for the making of the project, whatever it holds, so `past`
      // has to give the oldest first. A later entry can give several lines, or none when no field
      // in it has a phrase.
      const what = place ? changeWords(call, changes) : ['started the project']
      return what.map((what): WorkActivity => ({ at, who: nameOf(by ?? ''), what }))
    })
  const posted = updates.map(({ author, at }) => ({ at, who: nameOf(author), what: 'posted an update' }))
  // The cut comes after both kinds are merged and sorted, newest first: 12 changes and 3 updates
  // make 15 lines, of which the latest 10 stay.
  return [...changes, ...posted].sort((one, other) => (one.at < other.at ? 1 : -1)).slice(0, MOST_LINES)
}

/** One phrase for each change that somebody made; what an update sets along is told by the update. */
function changeWords(call: ReadCall, changes: PastChange<Project>['changes']) {
  const { nameOf } = everyone(call)
  const words = {
    name: (name: string) => `renamed it to “${name}”`,
    status: (status: Project['status']) => `marked it ${PROJECT_STATUS_LABELS[status].toLowerCase()}`,
    target: (day: string) => (day ? `set the target to ${shortDay(day)}` : 'took the target date away'),
    start: (day: string) => (day ? `set the start to ${shortDay(day)}` : 'took the start date away'),
    leadId: (lead: string) => (lead ? `made ${nameOf(lead)} its lead` : 'took its lead away'),
    archived: (yes: boolean) => (yes ? 'archived it' : 'brought it back'),
    textHash: () => 'changed what it is about',
  }
  // Phrases come in the order of `words`, not of the change, so a new name is told before a new
  // status. `change[1]` is the value after the change. A field without an entry, such as `color`,
  // leaves no line.
  return Object.entries(words).flatMap(([field, phrase]) => {
    const change = changes[field as keyof typeof words]
    return change ? [(phrase as (value: unknown) => string)(change[1])] : []
  })
}
