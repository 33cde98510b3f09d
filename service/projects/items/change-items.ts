import { todayBd } from '../../../model/dates'
import type { ItemChanges, ItemSave } from '../../../model/projects/item'
import type { StateCategory } from '../../../model/projects/work'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { richDocToText } from '../../../model/rich/rich-doc-text'
import { needMessage } from '../../chat'
import type { ChangeCall } from '../../kernel/call'
import { attachFiles, changeFiles, copyFiles } from '../../kernel/files/sent-files'
import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { checkIsColleague } from '../colleague'
import { Milestones } from '../portfolio/milestones'
import { Projects } from '../portfolio/projects'
import { checkIsStaff, homeTeam, needOpenTeam, seesItem, sightOf } from '../sight'
import { labels, statesOf, type Team, teams } from '../teams/teams'
import { withFollower } from './follow'
import { Descriptions, type Item, Items, OPEN, UNTOUCHED } from './items'
import { joinLists } from './join-lists'
import { blockedBy, blockersOf, recount } from './recount'
import { repeatItem } from './repeat-item'
import { keyOf } from './rows'
import { needItem } from './seen-item'
import { tellAssigned, tellFollowers, tellNewDay, tellOfNew } from './tell'

export function saveItem(call: ChangeCall, { id, message, ...save }: ItemSave): { id: string; key?: string } {
  if (!id) {
    const item = addItem(call, save, message ? needMessage(call, message).files : [])
    return { id: item.id, key: keyOf(call, item) }
  }
  const before = needItem(call, id)
  changeItems(call, [before.id], joinLists(before, save))
  const [old, now] = [before, call.records(Items).need(before.id)].map(item => keyOf(call, item))
  return { id: before.id, ...(now !== old && { key: now as string }) }
}

function addItem(call: ChangeCall, changes: ItemChanges, shared: { id: string }[]) {
  if (!changes.title) refuse('Write what is to be done.')
  const team = needOpenTeam(call, changes.teamId || homeTeam(call))
  const blank = { ...BLANK, teamId: team.id, creatorId: call.me.id, ...inCategory(team, 'todo') }
  const at = call.now.toISOString()
  const id = randomText()
  const wanted = changed(call, blank, changes)
  const item = call.records(Items).add({
    ...wanted,
    id,
    no: call.next(`work_item:${team.id}`),
    files: [
      ...attachFiles(call, changes.files ?? [], ownerOf(id)),
      ...copyFiles(
        call,
        shared.map(file => file.id),
        ownerOf(id),
      ),
    ],
    watchers: withFollower([wanted.creatorId], wanted.assigneeId),
    sort: changes.sort ?? Math.floor(call.now.getTime() / 1000),
    createdAt: at,
    updatedAt: at,
  })
  if (changes.doc) call.records(Descriptions).put({ id, doc: changes.doc })
  recount(call, [item.parentId])
  if (item.assigneeId) tellOfNew(call, item)
  return item
}

/** Changes some items alike: all of them or, where one refuses, none. */
export function changeItems(call: ChangeCall, ids: string[], changes: ItemChanges) {
  const before = [...new Set(ids)].map(id => needItem(call, id))
  // guests answer for how their work stands, and for nothing else of it
  if (!isOnlyStatus(changes)) checkIsStaff(call)
  const after = before.map(item => changed(call, item, changes))
  checkUnblocked(call, before, after)
  const saved = after.map((item, place) => saveChanged(call, before[place] as Rec<Item>, item, changes))
  // only now, as steps may be among those that were saved
  for (const [place, { teamId }] of saved.entries()) {
    const old = before[place] as Rec<Item>
    if (teamId !== old.teamId) moveSteps(call, old, teamId)
  }
  repeatDone(call, after, saved)
  recountAround(call, before, saved)
  tellAssigned(call, before, saved)
  tellNewDay(call, before, saved)
  tellFollowers(call, before, saved)
}

const isOnlyStatus = (changes: ItemChanges) =>
  Object.entries(changes).every(
    ([name, value]) => value === undefined || name === 'stateId' || name === 'cat',
  )

/** What becomes of an item, with everything checked that the changes name. */
function changed<T extends Item>(call: ChangeCall, item: T, changes: ItemChanges): T {
  const { title, priority, due, repeat, links, sort, archived } = changes
  const plain = { title, priority, due, repeat, links, sort, archived }
  const named = Object.entries(plain).filter(([, value]) => value !== undefined)
  let next: T = { ...item, ...Object.fromEntries(named) }
  if (next.due !== item.due) next.repeatDay = 0
  if (changes.teamId && changes.teamId !== next.teamId)
    next = { ...next, ...inTeam(call, next, needOpenTeam(call, changes.teamId)) }
  next = withStatus(call, next, changes)
  if (changes.assigneeId && changes.assigneeId !== item.assigneeId)
    checkMayGive(call, item, changes.assigneeId)
  next.assigneeId = changes.assigneeId ?? item.assigneeId
  if (changes.doc) next.preview = previewOf(changes.doc)
  if (changes.labelIds) next.labelIds = fittingLabels(call, next, changes.labelIds)
  if (changes.parentId !== undefined && changes.parentId !== item.parentId)
    next.parentId = changes.parentId && needParent(call, item, changes.parentId)
  return { ...next, ...placeInProject(call, next, changes) }
}

/** Whoever works on a project sees it: somebody to whom it's closed lets nobody in, themselves neither. */
function checkMayGive(call: ChangeCall, { projectId }: Item, person: string) {
  checkIsColleague(call, person)
  const project = projectId && call.records(Projects).get(projectId)
  if (project && !call.sees(Projects)(project))
    refuse("This is part of a project that isn't open to you. Ask whoever has it to give it on.", 'forbidden')
}

const previewOf = (doc: RichDoc) => richDocToText(doc).replaceAll(/\s+/g, ' ').slice(0, 300)

/** As it is in another team: a status of the same sort there, and no labels that only the old one has. */
function inTeam(call: ChangeCall, { cat, labelIds }: Item, team: Rec<Team>) {
  const known = labels(call)
  return {
    teamId: team.id,
    labelIds: labelIds.filter(id => ['', team.id].includes(known.get(id)?.teamId ?? '-')),
    ...inCategory(team, cat),
  }
}

function withStatus<T extends Item>(call: ChangeCall, item: T, { stateId, cat }: ItemChanges): T {
  const team = teams(call).get(item.teamId)
  if (!team || (!stateId && !cat)) return item
  const state = stateId
    ? (statesOf(team).find(({ id }) => id === stateId) ??
      refuse('This status is gone, or it belongs to another team. Choose another one.'))
    : undefined
  // already in a status of this sort: it stays in the one that people chose
  if (!state && cat === item.cat) return item
  const next = state ? { stateId: state.id, cat: state.cat } : inCategory(team, cat as StateCategory)
  return next.cat === item.cat ? { ...item, ...next } : { ...item, ...next, ...timesIn(call, item, next.cat) }
}

/** When it started, was finished or cancelled; work that is taken up again is neither of the last two. */
function timesIn({ now }: ChangeCall, item: Item, cat: StateCategory) {
  const at = now.toISOString()
  return {
    startedAt: cat === 'doing' ? item.startedAt || at : item.startedAt,
    doneAt: cat === 'done' ? at : '',
    canceledAt: cat === 'canceled' ? at : '',
    closed: cat === 'done' || cat === 'canceled' ? todayBd(now) : OPEN,
  }
}

/** The team's first status of a category. */
function inCategory(team: Team, cat: StateCategory) {
  const states = statesOf(team)
  const state = states.find(state => state.cat === cat) ?? states[0]
  if (!state) throw new Error(`The team ${team.name} has no statuses`)
  return { stateId: state.id, cat: state.cat }
}

/** One of each group, the last one chosen. Those it had and can't have any more fall off. */
function fittingLabels(call: ChangeCall, item: Item, ids: string[]) {
  const known = labels(call)
  const chosen = new Map<string, string>()
  for (const id of new Set(ids)) {
    const label = known.get(id)
    if (label?.kind === 'issue' && ['', item.teamId].includes(label.teamId))
      chosen.set(label.group ? `group ${label.group}` : id, id)
    else if (!item.labelIds.includes(id))
      refuse('This label is gone, or it belongs to another team. Choose another one.')
  }
  return [...chosen.values()]
}

function needParent(call: ChangeCall, item: Item & { id?: string }, id: string) {
  const parent = needItem(call, id)
  const seen = new Set<string>()
  for (let above: Rec<Item> | undefined = parent; above && !seen.has(above.id); ) {
    if (above.id === item.id) refuse("An item can't be a step of itself, or of one of its steps.")
    seen.add(above.id)
    above = above.parentId ? call.records(Items).get(above.parentId) : undefined
  }
  return parent.id
}

/** A milestone is one of the item's project: it goes when the item changes to another. */
function placeInProject(call: ChangeCall, item: Item, { projectId, milestoneId }: ItemChanges) {
  const moves = projectId !== undefined && projectId !== item.projectId
  const project = moves ? projectId && call.seen(Projects).need(projectId).id : item.projectId
  const milestone = milestoneId ?? (moves ? '' : item.milestoneId)
  if (milestoneId && call.records(Milestones).get(milestoneId)?.projectId !== project)
    refuse("This milestone is gone, or it belongs to another project. Choose one of the item's project.")
  return { projectId: project, milestoneId: milestone }
}

/** Work that waits for other work can't be done before it, unless both are finished together. */
function checkUnblocked(call: ChangeCall, before: Rec<Item>[], after: Rec<Item>[]) {
  const finishing = after.filter((item, place) => item.cat === 'done' && before[place]?.cat !== 'done')
  const together = new Set(finishing.map(({ id }) => id))
  for (const item of finishing) {
    if (!item.blocked) continue
    const blocker = blockersOf(call, item.id).find(({ id }) => !together.has(id))
    if (!blocker) continue
    const key = keyOf(call, item)
    if (seesItem(call, blocker))
      refuse(`${key} waits for ${keyOf(call, blocker)}. Finish that first, or remove the link.`)
    const holder = everyone(call).nameOf(blocker.assigneeId || blocker.creatorId)
    refuse(`${key} waits for work that isn't open to you. Ask ${holder || 'an owner'} about it.`)
  }
}

function saveChanged(
  call: ChangeCall,
  before: Rec<Item>,
  wanted: Rec<Item>,
  changes: ItemChanges,
): Rec<Item> {
  const files = changes.files
    ? changeFiles(call, { owner: ownerOf(before.id), before: before.files, after: changes.files })
    : before.files
  const item = { ...wanted, files, watchers: withFollower(before.watchers, wanted.assigneeId) }
  if (!changes.doc && JSON.stringify(item) === JSON.stringify(before)) return before
  const moved = item.teamId !== before.teamId
  // what was put away doesn't come back by itself
  const repeats = item.cat === 'done' && before.cat !== 'done' && item.repeat && !item.archived
  const saved = call.records(Items).save({
    ...item,
    ...(moved && { no: call.next(`work_item:${item.teamId}`) }),
    // the next one repeats from now on: finished twice, it would breed twice
    ...(repeats && { repeat: '' }),
    updatedAt: call.now.toISOString(),
  })
  if (changes.doc) call.records(Descriptions).put({ id: saved.id, doc: changes.doc })
  return saved
}

/** Steps first: the next one of their parent takes them along. */
function repeatDone(call: ChangeCall, wanted: Rec<Item>[], saved: Rec<Item>[]) {
  const repeating = saved.flatMap((item, place) => {
    const repeat = wanted[place]?.repeat
    return repeat && !item.repeat ? { ...item, repeat } : []
  })
  for (const item of repeating.sort((one, other) => Number(!one.parentId) - Number(!other.parentId)))
    repeatItem(call, item)
}

const ownerOf = (id: string) => `${Items.name}:${id}`

/** Steps go where their parent goes, but for those that another team does, and those that the caller can't open. */
function moveSteps(call: ChangeCall, { id, teamId: from }: Rec<Item>, to: string) {
  const team = teams(call).get(to)
  if (!team) return
  const sight = sightOf(call)
  for (const step of call.records(Items).find({ parentId: id, teamId: from })) {
    if (!seesItem(call, step, sight)) continue
    const no = call.next(`work_item:${to}`)
    call.records(Items).save({ ...step, ...inTeam(call, step, team), no })
    moveSteps(call, step, to)
  }
}

/** Whatever shows these items among its steps or links says something else now. */
function recountAround(call: ChangeCall, before: Rec<Item>[], after: Rec<Item>[]) {
  const around = after.flatMap((item, place) => {
    const old = before[place] as Rec<Item>
    const parents = [old.parentId, item.parentId]
    if ((item.closed === OPEN) === (old.closed === OPEN)) {
      return item.parentId !== old.parentId || item.archived !== old.archived ? parents : []
    }
    const blocked = blockedBy(call, item.id).map(({ id }) => id)
    return [item.id, ...parents, ...blocked, ...blockersOf(call, item.id).map(({ id }) => id)]
  })
  recount(call, around)
}

const BLANK: Omit<Item, 'teamId' | 'creatorId' | 'stateId' | 'cat'> = {
  no: 0,
  title: '',
  preview: '',
  priority: 3,
  assigneeId: '',
  projectId: '',
  milestoneId: '',
  parentId: '',
  labelIds: [],
  due: '',
  repeat: '',
  repeatDay: 0,
  links: [],
  files: [],
  watchers: [],
  sort: 0,
  archived: false,
  createdAt: '',
  updatedAt: '',
  ...UNTOUCHED,
}
