/*
 * Fills the benchmark company with teams, projects, work items and comments, copied from template
 * rows. It relies on the numbering of people and departments in people.mjs: team n is led by bench
 * n, and its items go to people whom that manager leads. Items are written from the earliest day
 * to the latest while each team counts its own, and the counts are stored as series at the end.
 */
import { dayAt, momentOf, random, words } from './filler.mjs'
import { DEPARTMENTS, MANAGERS, PEOPLE } from './people.mjs'

const ITEMS = 100_000
const TEAMS = 40
const PROJECTS = 5 * TEAMS

/** Each team's work is led by a manager and done by those whom they lead; nearly all of it is over. */
export function fillWork({ add, like, count }) {
  const [team] = like('work_team', `doc LIKE '%"name":"Office"%'`)
  const [item] = like('work_item')
  const [project] = like('work_project')
  const teams = Array.from({ length: TEAMS }, (_, place) => {
    // State ids are made anew for each team, and items below pick from them by position, so the
    // template team needs at least six states in a fixed order.
    const states = team.states.map((state, at) => ({ ...state, id: `st${place}.${at}` }))
    add('work_team', `team${place}`, {
      ...{
        ...team,
        name: `Line ${place + 1}`,
        key: `L${place + 1}`,
        departmentId: `dept${place % DEPARTMENTS}`,
      },
      ...{ states, leadId: `bench${place}`, see: { ...team.see, mode: place % 4 ? 'members' : 'everyone' } },
    })
    return { id: `team${place}`, states, last: 0 }
  })
  for (let place = 0; place < PROJECTS; place++)
    add('work_project', `pro${place}`, {
      ...{ ...project, name: `Project ${words(2)}`, teamId: `team${place % TEAMS}` },
      ...{ leadId: `bench${place % MANAGERS}`, ...(place > TEAMS && { status: 'completed' }) },
    })
  for (let place = 0; place < ITEMS; place++) {
    const at = place % TEAMS
    const { id: teamId, states } = teams[at]
    const day = dayAt(place / ITEMS)
    const moment = momentOf(day)
    // Only the last 5% of items can be open, those past place 95,000. Open ones take one of the
    // first four states, the others the fifth or sixth.
    const isOpen = place / ITEMS > 0.95 && random(5) > 1
    const { id: stateId, cat } = states[isOpen ? random(4) : random(10) ? 4 : 5]
    const creatorId = `bench${at}`
    // Steps of 50 keep to those led by the same manager: for team 3, a draw of 0 gives bench53,
    // whose manager is bench3. Starting at 1 leaves out the manager.
    const assigneeId = `bench${MANAGERS * (1 + random(PEOPLE / MANAGERS - 1)) + at}`
    const id = `w${place}`
    add('work_item', id, {
      ...{
        ...item,
        no: ++teams[at].last,
        title: words(5),
        preview: words(12),
        priority: random(5),
        sort: place,
      },
      ...{ teamId, stateId, cat, creatorId, assigneeId, watchers: [creatorId, assigneeId], milestoneId: '' },
      ...{ projectId: random(3) ? '' : `pro${at + TEAMS * random(5)}`, due: random(3) ? '' : day },
      ...{ startedAt: moment, createdAt: moment, updatedAt: moment, doneAt: isOpen ? '' : moment },
      ...{ closed: isOpen ? '9999-12-31' : day, comments: place % 2 },
    })
    const said = {
      item: id,
      author: assigneeId,
      body: words(15),
      files: [],
      at: moment,
      edited: false,
      reactions: {},
    }
    if (place % 2) add('work_comment', `c${place}`, said)
  }
  // Set to the last number given out in each team, 2,500 with these sizes, so that the next item
  // doesn't repeat one.
  for (const { id, last } of teams) count(`series:work_item:${id}`, last)
}
