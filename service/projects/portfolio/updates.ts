/*
 * Drafts and posts the updates that tell how a project goes. A draft stores nothing: it sorts the
 * items that the caller sees into paragraphs and suggests a health. Posting stores the update with
 * a snapshot, copies its health and moment onto the project, then notifies the people around it.
 * That moment is where `sinceLastUpdate` starts counting next time, so each post closes one period
 * and opens another.
 */
import { addDays, dayOfMoment, shortDay, todayBd } from '../../../model/dates'
import type { Health } from '../../../model/projects/project'
import { plural } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { attachFiles } from '../../kernel/files/sent-files'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { type Item, Items, OPEN } from '../items/items'
import { keyOf } from '../items/rows'
import { teams } from '../teams/teams'
import { timeGone } from './goals'
import { managesProject } from './project-rows'
import { type Project, Projects, Updates } from './projects'
import { percentDone, workCounts } from './work-counts'

/** Whoever runs a project or works on it tells how it goes. */
export const postsUpdates = (call: ReadCall, project: Rec<Project>) =>
  managesProject(call, project) || workCounts(call)(project.id).people.has(call.me.id)

/** A first version for whoever writes one; items that some who see the project can't open are only counted. */
export function draftUpdate(call: ReadCall, id: string): { body: string; health: Health } {
  const project = postable(call, id)
  const today = todayBd(call.now)
  const all = call.seen(Items).find({ projectId: id, archived: false })
  const since = dayOfMoment(sinceLastUpdate(project))
  const open = all.filter(({ closed }) => closed === OPEN)
  // An item due today isn't late yet; it falls under `next`.
  const late = open.filter(({ due }) => due && due < today)
  // Late items are left out here, so one that is both late and blocked is listed once, as late.
  const blocked = open.filter(({ blocked, due }) => blocked && !(due && due < today))
  // Both ends count: today and the day 14 days on. An empty date is less than `today` and drops
  // out.
  const next = open
    .filter(({ due }) => due >= today && due <= addDays(today, 14))
    .sort((one, other) => (one.due < other.due ? -1 : 1))
  // `since` is a day, not a moment, so what was closed earlier on the day of the last update is
  // listed too.
  const done = all.filter(({ cat, closed }) => cat === 'done' && closed >= since)
  const isForAll = ({ teamId }: Rec<Item>) =>
    teamId === project.teamId || teams(call).get(teamId)?.see.mode === 'everyone'
  const lineOf = (item: Rec<Item>) => `• ${keyOf(call, item)} ${item.title}`
  const paragraph = (title: string, items: Rec<Item>[], note: (item: Rec<Item>) => string) => {
    // At most eight items are named, and the rest are counted, hidden ones included. Of 11 items
    // with 10 open to all, 8 are named and “and 3 more” follows; if none of 3 may be named, the
    // count stands alone. No items give an empty text, which is replaced by a sentence or filtered
    // out of the body.
    const named = items.filter(isForAll).slice(0, MOST_LINES)
    const lines = named.map(item => lineOf(item) + note(item))
    return items.length
      ? [title, ...lines, ...more(items.length - named.length, named.length)].join('\n')
      : ''
  }
  const dated = ({ due }: Rec<Item>) => `, due ${shortDay(due)}`
  const body = [
    project.lastUpdate
      ? paragraph('Done since the last update:', done, () => '') ||
        'Nothing was finished since the last update.'
      : paragraph('Done so far:', done, () => '') || 'Nothing is finished yet.',
    paragraph('Next:', next, dated),
    paragraph('Late:', late, dated),
    paragraph('Waiting for other work:', blocked, () => ''),
  ]
  return { body: body.filter(Boolean).join('\n\n'), health: healthOf(call, project, late.length) }
}

const MOST_LINES = 8
const more = (left: number, named: number) =>
  left ? [named ? `• and ${left} more` : `• ${plural(left, 'item')}`] : []

function healthOf(call: ReadCall, { id, start, target, createdAt }: Rec<Project>, late: number): Health {
  const today = todayBd(call.now)
  const progress = percentDone(workCounts(call)(id))
  // This goes first, because a missed target outweighs the signs below. A project at 100 percent
  // passes on even after its target.
  if (target && target < today && progress < 100) return 'off_track'
  // Where `timeGone` gives nothing, 0 is taken, so that time alone can't put the project at risk.
  const gone = timeGone(start || dayOfMoment(createdAt), target, today) ?? 0
  // Progress may trail the time gone by 10 points: at 40 percent done, 50 gone is still on track
  // and 51 is at risk. A single late item is enough as well.
  return late || progress + 10 < gone ? 'at_risk' : 'on_track'
}

export function postUpdate(call: ChangeCall, id: string, health: Health, body: string, files: string[]) {
  const project = postable(call, id)
  if (!body.trim()) refuse('Write how it is going.')
  const at = call.now.toISOString()
  const work = workCounts(call)(id)
  // Measured from the project as it was read, before `lastUpdate` moves on to `at`.
  const snapshot = { progress: percentDone(work), diff: whatChanged(call, project) }
  const update = call
    .records(Updates)
    .add({ projectId: id, health, author: call.me.id, body, files: [], at, snapshot })
  // Files are attached under the id of the update, which exists only once it is added, hence the
  // second write.
  if (files.length)
    call.records(Updates).change(update.id, { files: attachFiles(call, files, `work_update:${update.id}`) })
  call.records(Projects).change(id, { health, lastUpdate: at })
  notify(call, {
    to: [...new Set([project.leadId, ...work.people])].filter(Boolean),
    kind: 'projects',
    event: 'update.posted',
    text: `${call.me.name} wrote how “${project.name}” is going`,
    link: `projects.project?id=${id}`,
  })
}

/** In numbers, not by titles: who sees a project needn't see each item of it. */
function whatChanged(call: ReadCall, project: Rec<Project>) {
  // Here the full moment counts, unlike in the draft, so work finished before the last update on
  // the same day isn't counted twice.
  const since = sinceLastUpdate(project)
  const today = todayBd(call.now)
  const items = call.records(Items)
  const ofProject = { projectId: project.id, archived: false }
  // A zero leaves no part behind: 3 finished, 0 added and 2 late are told in two parts.
  const count = (n: number, what: string) => (n ? [`${plural(n, 'item')} ${what}`] : [])
  return [
    ...count(
      items.find({ ...ofProject, cat: 'done' }).filter(({ doneAt }) => doneAt >= since).length,
      'finished',
    ),
    ...count(items.count({ ...ofProject, createdAt: { from: since } }), 'added'),
    ...count(items.count({ ...ofProject, closed: OPEN, due: { from: '!', to: addDays(today, -1) } }), 'late'),
  ].join(' · ')
}

/**
 * Before the first update, the period starts when the project was made.
 */
const sinceLastUpdate = ({ lastUpdate, createdAt }: Project) => lastUpdate || createdAt

function postable(call: ReadCall, id: string) {
  const project = call.seen(Projects).need(id)
  return postsUpdates(call, project)
    ? project
    : refuse('Updates are written by whoever runs the project or works on it.', 'forbidden')
}
