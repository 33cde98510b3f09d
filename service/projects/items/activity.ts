/*
 * Turns the kept changes of an item into lines that say who did what and when. activityOf walks
 * through them from the oldest on and remembers which team the item was in, as a status has its
 * name from its team. wordsOf gives the words for one set of changes, and seenNames decides which
 * teams, projects and milestones the reader may see by name. Equal lines of one person in a row
 * become one.
 */
import { shortDay } from '../../../model/dates'
import type { WorkActivity } from '../../../model/projects/item'
import { priorityName, type Repeat, type StateCategory } from '../../../model/projects/work'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import type { PastChange } from '../../kernel/store/records'
import { everyone } from '../../people'
import { Milestones } from '../portfolio/milestones'
import { Projects } from '../portfolio/projects'
import { sightOf } from '../sight'
import { labels, stateName, teams } from '../teams/teams'
import { type Item, Items } from './items'

/** Who did what to an item, in words, oldest first. */
export function activityOf(call: ReadCall, item: Rec<Item>): WorkActivity[] {
  const { nameOf } = everyone(call)
  const names = seenNames(call, item)
  // statuses are their team's: the story of the item begins in its first one
  let teamId = ''
  const lines = call
    .records(Items)
    .past(item.id)
    .flatMap(({ at, by, changes }) => {
      // No team is known until the first change has named one. That change fills in the whole
      // item, so it is told as "made this" rather than field by field.
      const isFirst = !teamId
      // This comes before wordsOf, so that a status is looked up in the team the item had after
      // this change, not in its team of today.
      teamId = changes.teamId?.[1] ?? teamId
      const done = isFirst ? ['made this'] : wordsOf(call, changes, teamId, names)
      return done.map(what => ({ at, who: nameOf(by ?? '') || 'VexoKX', what }))
    })
  // a text that saves itself while somebody writes is one change to whoever reads of it
  return lines.filter(
    ({ who, what }, place) => lines[place - 1]?.what !== what || lines[place - 1]?.who !== who,
  )
}

/** Where an item was put can be closed to whoever reads of it: then it has no name here. */
function seenNames(call: ReadCall, item: Item) {
  const { isOwner, open } = sightOf(call)
  const projects = call.seen(Projects)
  return {
    // The item's present team is named even if it isn't open, since the reader sees the item
    // itself. A team that no longer exists is "another team" too.
    team: (id: string) =>
      ((isOwner || open.has(id) || id === item.teamId) && teams(call).get(id)?.name) || 'another team',
    project: (id: string) => projects.get(id)?.name ?? 'another project',
    milestone(id: string) {
      // Milestones are read without regard to the caller, so the project has to be among those
      // they see before the name is given.
      const milestone = call.records(Milestones).get(id)
      return milestone && projects.get(milestone.projectId) ? milestone.name : 'another milestone'
    },
  }
}

function wordsOf(
  call: ReadCall,
  changes: Changes,
  teamId: string,
  names: ReturnType<typeof seenNames>,
): string[] {
  const { nameOf } = everyone(call)
  // Fields without an entry, such as sort or watchers, are passed over in silence. A new field of
  // an item needs one here to be told.
  const words: { [Name in keyof Item]?: (now: never, before: never) => string } = {
    title: (now: string) => `renamed it to “${now}”`,
    teamId: (now: string) => `moved it to ${names.team(now)}`,
    preview: () => 'changed the description',
    assigneeId: (now: string) =>
      now ? `gave it to ${nameOf(now) || 'somebody who left'}` : 'took it off everybody',
    priority: (now: number) => `set the priority to ${priorityName(now)}`,
    due: (now: string) => (now ? `set the date to ${shortDay(now)}` : 'removed the date'),
    projectId: (now: string) => (now ? `put it in ${names.project(now)}` : 'took it out of its project'),
    milestoneId: (now: string) =>
      now ? `put it under ${names.milestone(now)}` : 'took it off its milestone',
    parentId: (now: string) => (now ? 'made it a step of another item' : 'made it an item of its own'),
    labelIds: (now: string[], before: string[]) => labelWords(call, before, now),
    repeat: (now: Repeat) => (now ? `made it repeat ${now}` : 'stopped it from repeating'),
    links: () => 'changed the links',
    files: (now: string[], before: string[]) =>
      now.length > before.length ? 'attached a file' : 'removed a file',
    archived: (now: boolean) => (now ? 'archived it' : 'brought it back'),
  }
  // A change holds the value before and then the one after, while these functions take the new one
  // first.
  const told = Object.entries(changes).flatMap(([name, change]) => {
    const say = words[name as keyof Item] as ((now: unknown, before: unknown) => string) | undefined
    return say ? say(change[1], change[0]) : []
  })
  const [stateId, cat] = [changes.stateId?.[1], changes.cat?.[1] as StateCategory | undefined]
  // A move to another team brings a status of that team along. Nobody chose it, so only the move
  // is told.
  if (!stateId || changes.teamId) return told
  return [`moved it to ${stateName(call, { teamId, stateId, cat: cat ?? 'todo' })}`, ...told]
}

type Changes = PastChange<Item>['changes']

function labelWords(call: ReadCall, before: string[], now: string[]) {
  const names = (ids: string[]) =>
    ids
      .flatMap(id => labels(call).get(id)?.name ?? [])
      .map(name => `“${name}”`)
      .join(', ')
  // Added labels go first: from A and B to B and C reads as added “C”, without a word of A. If
  // neither side has a name to show, the general words remain.
  const added = names(now.filter(id => !before.includes(id)))
  const removed = names(before.filter(id => !now.includes(id)))
  if (added) return `added ${added}`
  return removed ? `removed ${removed}` : 'changed the labels'
}
