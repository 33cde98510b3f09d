/*
 * Fills a workspace with made-up work of a garment factory, through the same named calls that
 * people's actions go through. The tables hold days relative to today, so the sample looks recent
 * whenever it runs. `sampleWork` goes through them in a fixed order: teams, projects with their
 * milestones, items, comments, then updates. Each step hands on a map from the names in the tables
 * to the ids that were given out, and later rows find their targets by those names.
 */
import { addDays, todayBd } from '../../model/dates'
import type { ItemSave } from '../../model/projects/item'
import type { Health, ProjectSave } from '../../model/projects/project'
import type { Priority, StateCategory, TeamAudience } from '../../model/projects/work'
import type { Sample, SampleStep } from '../kernel/sample'

/**
 * Teams, labels, the goal and the projects are saved under this name; milestones, items, comments
 * and updates are written by the people named in the tables.
 */
const OWNER = 'ayesha'
/**
 * The tables name people by the first part of their address. Calls are made under the full one,
 * and `idOf` searches by it.
 */
const address = (name: string) => `${name}@padma.example`

interface SampleTeam {
  name: string
  key: string
  color: string
  dept: string
  lead: string
  about: string
  /**
   * Left out, the team isn't opened to everyone. Finance is such a team, and it has items in the
   * winter and floor projects, so the sample also shows work that not everybody can open.
   */
  open?: boolean
}

/**
 * The `key` of a team is what `PROJECTS` and `ITEMS` refer to, so a key changed here has to change
 * there as well.
 */
const TEAMS: SampleTeam[] = [
  {
    name: 'Production',
    key: 'PRO',
    color: 'orange',
    dept: 'Production',
    lead: 'tanvir',
    about: 'Cutting, sewing and finishing on all six floors.',
    open: true,
  },
  {
    name: 'Merchandising',
    key: 'MER',
    color: 'violet',
    dept: 'Merchandising',
    lead: 'imran',
    about: 'Orders and samples, from the first mail to the shipment.',
    open: true,
  },
  { name: 'Quality', key: 'QA', color: 'teal', dept: 'Quality', lead: 'sabina', about: '', open: true },
  { name: 'Finance', key: 'FIN', color: 'green', dept: 'Finance', lead: 'rafiqul', about: '' },
  {
    name: 'Office',
    key: 'OFF',
    color: 'blue',
    dept: 'People',
    lead: 'farhana',
    about: 'People, premises and everything else.',
    open: true,
  },
]

/**
 * Name, colour and group. The last column of `ITEMS` has to repeat the name exactly, since a label
 * that isn't found is left out without a word.
 */
const LABELS = [
  ['Buyer request', 'violet', 'Type'],
  ['Problem', 'red', 'Type'],
  ['Safety', 'amber', ''],
  ['Waiting on buyer', 'blue', ''],
] as const

/**
 * `from` and `to` count days from today, and `from` is also the day on which the project is saved:
 * winter, at -45 and 38, was made 45 days ago and has its target in 38 days. `key` ties
 * milestones, items and updates to the project and isn't saved.
 */
const PROJECTS: (ProjectSave & { key: string; team: string; lead: string; from: number; to: number })[] = [
  {
    key: 'winter',
    name: 'Winter order for Nordhem',
    summary: '18,000 jackets, all of them on one ship',
    team: 'MER',
    lead: 'imran',
    color: 'indigo',
    from: -45,
    to: 38,
  },
  {
    key: 'floor',
    name: 'Open the sixth floor',
    summary: 'Four new sewing lines with light, power and fire doors',
    team: 'PRO',
    lead: 'tanvir',
    color: 'orange',
    from: -70,
    to: 12,
  },
  {
    key: 'audit',
    name: 'Pass the social audit',
    summary: 'No major finding in February',
    team: 'OFF',
    lead: 'farhana',
    color: 'teal',
    from: -20,
    to: 60,
  },
]

/**
 * The day is the target, counted from today, so -12 is twelve days ago. Names have to differ
 * across all projects, because `writeItems` finds a milestone by its name alone.
 */
const MILESTONES: [project: string, name: string, day: number][] = [
  ['winter', 'Fabric in the store', -12],
  ['winter', 'First size set approved', 6],
  ['winter', 'Cutting done', 20],
  ['floor', 'Power and light', -8],
  ['floor', 'Lines installed', 5],
]

/** team | title | who has it | how it stands | priority | due in days | made so many days ago | project | milestone | label */
const ITEMS = `
MER | Confirm the trims with the buyer         | nadia   | done    | 2 | -20 | 44 | winter | Fabric in the store     | Buyer request
MER | Book the shell fabric                    | rakib   | done    | 1 | -14 | 43 | winter | Fabric in the store     |
MER | Shade band for the lining                | priya   | done    | 3 | -11 | 30 | winter | Fabric in the store     |
MER | Send the size set by courier             | sajid   | doing   | 1 | -1  | 21 | winter | First size set approved | Waiting on buyer
MER | Answer the comments on the collar        | nadia   | doing   | 2 | 1   | 9  | winter | First size set approved | Buyer request
MER | Care labels in Norwegian                 | priya   | todo    | 3 | 4   | 15 | winter | First size set approved |
MER | Book space on the vessel                 | rakib   | waiting | 2 | 9   | 12 | winter |                         | Waiting on buyer
MER | Packing list and carton marks            | rakib   | todo    | 3 | 24  | 12 | winter |                         |
MER | Costing for the spring polo              | nadia   | todo    | 2 | 3   | 6  |        |                         | Buyer request
MER | Photograph the new samples               | sajid   | todo    | 4 |     | 5  |        |                         |
MER | Visit the yarn mill in Narayanganj       | imran   | backlog | 4 |     | 18 |        |                         |
PRO | Cut the first 2,000 jackets              | rubel   | todo    | 2 | 14  | 10 | winter | Cutting done            |
PRO | Marker for sizes S to XL                 | babul   | doing   | 2 | 7   | 9  | winter | Cutting done            |
PRO | Pull the cable to the sixth floor        | mizanur | done    | 1 | -15 | 68 | floor  | Power and light         | Safety
PRO | Lights over lines 13 to 16               | mizanur | done    | 2 | -9  | 60 | floor  | Power and light         |
PRO | Fire doors and exit signs                | mizanur | doing   | 1 | -4  | 55 | floor  |                         | Safety
PRO | Set up 24 machines                       | nusrat  | doing   | 2 | 3   | 33 | floor  | Lines installed         |
PRO | Train the new operators on flatlock      | shirin  | todo    | 3 | 6   | 20 | floor  | Lines installed         |
PRO | Replace the belt on iron table 4         | delwar  | todo    | 1 | 0   | 2  |        |                         | Problem
PRO | Plan overtime for the last week          | tanvir  | todo    | 2 | 0   | 3  | winter |                         |
PRO | Walk the floor with the fire officer     | tanvir  | doing   | 2 | 2   | 8  | floor  |                         | Safety
PRO | Order needles for two months             | nusrat  | todo    | 3 | 5   | 4  |        |                         |
PRO | Move the thread rack nearer to line 3    | shirin  | done    | 4 | -3  | 11 |        |                         |
PRO | Try the new folder for hems              | nusrat  | backlog | 4 |     | 26 |        |                         |
QA  | Inline check of the size set             | arif    | todo    | 2 | 5   | 7  | winter | First size set approved |
QA  | Skipped stitches on line 7               | lipi    | doing   | 1 | -2  | 4  |        |                         | Problem
QA  | Needle detector: yearly calibration      | sabina  | waiting | 3 | 11  | 14 |        |                         | Safety
QA  | Report on returned polos                 | arif    | done    | 3 | -5  | 16 |        |                         |
FIN | Open the letter of credit for the yarn   | sharmin | done    | 1 | -6  | 19 | winter |                         |
FIN | Pay the customs agent                    | ashraf  | todo    | 2 | 1   | 3  |        |                         |
FIN | Compare three offers for generators      | zubair  | doing   | 3 | 8   | 13 | floor  |                         |
FIN | Close the books of last month            | rafiqul | todo    | 2 | 4   | 5  |        |                         |
OFF | Update the handbook for the audit        | farhana | doing   | 2 | 6   | 18 | audit  |                         |
OFF | Interview twelve workers from each line  | shafiqul| todo    | 3 | 15  | 17 | audit  |                         |
OFF | Post the grievance procedure in Bangla   | shafiqul| done    | 3 | -4  | 17 | audit  |                         |
OFF | Check who is missing an ID card          | tahmina | todo    | 3 | 3   | 6  | audit  |                         |
OFF | Order water filters for every floor      | salma   | todo    | 3 | 2   | 7  |        |                         | Safety
OFF | Decide on the picnic                     | ayesha  | todo    | 4 | 7   | 5  |        |                         |
OFF | Sign the lease for the store             | ayesha  | todo    | 1 | 1   | 6  | floor  |                         |
OFF | Read the audit checklist                 | ayesha  | done    | 3 | -2  | 9  | audit  |                         |
`

/**
 * Here days count backwards, so 17 is seventeen days ago. Both authors lead the project they write
 * about, which gives them the right to post.
 */
const UPDATES: [project: string, by: string, health: Health, daysAgo: number, text: string][] = [
  [
    'winter',
    'imran',
    'on_track',
    17,
    'The fabric is in the store and the shade is right. Next are the size sets, which the buyer wants to see before cutting.',
  ],
  [
    'floor',
    'tanvir',
    'at_risk',
    6,
    'Power and light are done. The fire doors came two weeks late, and without them nobody may work up there.',
  ],
]

/**
 * A title has to match one in `ITEMS` to the letter; a comment whose item isn't found is skipped.
 * Comments on the same item stand oldest first, as they are sent in this order.
 */
const COMMENTS: [title: string, by: string, daysAgo: number, text: string][] = [
  ['Send the size set by courier', 'sajid', 2, 'Packed. The courier comes tomorrow at 10.'],
  [
    'Send the size set by courier',
    'imran',
    1,
    '@Sajid Karim please add the lining sample, they asked for it.',
  ],
  ['Fire doors and exit signs', 'mizanur', 3, 'Two doors hang, three are still in the truck.'],
  [
    'Skipped stitches on line 7',
    'lipi',
    1,
    'It is the needle plate, not the thread. Changed on two machines.',
  ],
]

/** The company's work of the last weeks, as its people wrote it down. */
export const sampleWork: SampleStep = {
  key: 'projects.work',
  // The order matters: projects need the ids of teams, items need both, and comments and updates
  // need the items and projects to be there. Each call is awaited, so records are made one after
  // another.
  async run(sample) {
    const teams = await makeTeams(sample)
    const projects = await startProjects(sample, teams)
    const items = await writeItems(sample, teams, projects)
    for (const [title, by, daysAgo, text] of COMMENTS) {
      const item = items.get(title)
      if (item) await sample.call(address(by), ago(sample, daysAgo), 'projects.comment', item, text)
    }
    for (const [key, by, health, daysAgo, text] of UPDATES) {
      const project = projects.get(key)
      if (project)
        await sample.call(address(by), ago(sample, daysAgo), 'projects.update.post', project, health, text)
    }
  },
}

/**
 * A moment at ten past the hour, so many days back. The day comes from `todayBd` and the offset is
 * fixed to match, so the result doesn't depend on the machine's time zone: hour 9 is 03:10 in UTC.
 * The hour is padded because a date text needs two digits.
 */
const ago = ({ now }: Sample, days: number, hour = 9) =>
  new Date(`${addDays(todayBd(now), -days)}T${String(hour).padStart(2, '0')}:10:00+06:00`)
/**
 * Its sign runs opposite to that of `ago`: here -12 is twelve days back, there 12 is.
 */
const dayIn = ({ now }: Sample, days: number) => addDays(todayBd(now), days)

/**
 * Gives an empty id when no member has the address.
 */
const idOf = (sample: Sample, name: string) =>
  sample.inside(sample.now, call => call.modules.members.byEmail(call, address(name))?.id ?? '')

async function makeTeams(sample: Sample) {
  // Earlier than all that builds on the teams: the goal is saved 80 days ago, the first project 70
  // and the oldest item 68.
  const at = ago(sample, 90)
  for (const { lead, open, ...team } of TEAMS) {
    const saved = { ...team, leadId: idOf(sample, lead) }
    const { id } = await sample.call(address(OWNER), at, 'projects.team.save', saved)
    const see: TeamAudience = { mode: 'everyone', depts: [], roles: [], profiles: [], people: [] }
    // A second save, because it needs the id from the first. It sends the audience alone, next to
    // that id.
    if (open) await sample.call(address(OWNER), at, 'projects.team.save', { id, see })
  }
  for (const [name, color, group] of LABELS)
    await sample.call(address(OWNER), at, 'projects.label.save', { name, color, group, kind: 'issue' })
  // Read back after the saves, to give the later steps their way from a team's key to its id.
  const { teams } = await sample.call(address(OWNER), at, 'projects.boot')
  return new Map(teams.map(({ key, id }) => [key, id]))
}

async function startProjects(sample: Sample, teams: Map<string, string>) {
  const goal = await sample.call(address(OWNER), ago(sample, 80), 'projects.goal.save', {
    name: 'Ship 250,000 pieces this year',
    about: 'As many as the new floor makes possible.',
    target: dayIn(sample, 190),
    metric: 'pieces',
    from: 0,
    to: 250_000,
    now: 118_400,
  })
  const ids = new Map<string, string>()
  // The five fields taken out here belong to the sample; what remains is saved as it stands, next
  // to the ids and dates worked out from them.
  for (const { key, team, lead, from, to, ...fields } of PROJECTS) {
    const project = {
      ...fields,
      teamId: teams.get(team),
      leadId: idOf(sample, lead),
      start: dayIn(sample, from),
      target: dayIn(sample, to),
      ...(key !== 'audit' && { goalId: goal.id }),
    }
    // `from` is negative in the table, so turning its sign gives the days back: -70 becomes 70
    // days ago, the same day as `start`.
    const { id } = await sample.call(address(OWNER), ago(sample, -from), 'projects.project.save', project)
    ids.set(key, id)
    // Milestones are saved by the lead, right after the project whose id they need. The audit has
    // none in the table, so this adds nothing for it.
    for (const [of, name, day] of MILESTONES)
      if (of === key)
        await sample.call(address(lead), ago(sample, -from), 'projects.milestone.save', {
          projectId: id,
          name,
          target: dayIn(sample, day),
        })
  }
  return ids
}

async function writeItems(sample: Sample, teams: Map<string, string>, projects: Map<string, string>) {
  // This has to come after `startProjects`, as the milestones are looked up here by name, and so
  // are the labels that `makeTeams` saved.
  const { milestones, labels } = await sample.call(address(OWNER), sample.now, 'projects.boot')
  const ids = new Map<string, string>()
  // Trimming takes away the line breaks at both ends of the table, which would otherwise be read
  // as empty rows.
  for (const row of ITEMS.trim().split('\n')) {
    // Cells are padded for the eye, so each is trimmed. An empty cell becomes an empty text and
    // the spreads below then add no field.
    const [team = '', title = '', who = '', cat, priority, due, made, project = '', milestone, label] = row
      .split('|')
      .map(cell => cell.trim())
    const projectId = projects.get(project)
    // `due` is still text when it is tested, so '0' counts as a date and means today, while an
    // empty cell means none. Only backlog is sent along as a state; the others are reached by
    // later moves, so that an item has a past.
    const item: ItemSave = {
      title,
      teamId: teams.get(team),
      assigneeId: idOf(sample, who),
      priority: Number(priority) as Priority,
      ...(due && { due: dayIn(sample, Number(due)) }),
      ...(projectId && { projectId }),
      ...(milestone && { milestoneId: milestones.find(({ name }) => name === milestone)?.id }),
      ...(label && { labelIds: labels.filter(({ name }) => name === label).map(({ id }) => id) }),
      ...(cat === 'backlog' && { cat }),
    }
    const { id } = await sample.call(address(who), ago(sample, Number(made)), 'projects.issue.save', item)
    // Comments find their item by title, so two rows with one title would leave just the later one
    // within reach.
    ids.set(title, id)
    await moveOn(sample, { id, who, cat: cat as StateCategory, made: Number(made), due: Number(due) })
  }
  return ids
}

/** Whoever has it took it up some days later, and was done about when it was due. */
async function moveOn(
  sample: Sample,
  { id, who, cat, made, due }: { id: string; who: string; cat: StateCategory; made: number; due: number },
) {
  // These keep the state that they were saved with.
  if (cat === 'todo' || cat === 'backlog') return
  // Moves happen at 15:10 and items are made at 09:10, so a move on the day of making would still
  // come after it.
  const move = (daysAgo: number, cat: StateCategory) =>
    sample.call(address(who), ago(sample, daysAgo, 15), 'projects.issue.save', { id, cat })
  // Work begins after about two fifths of the item's age: one made 44 days ago is taken up 26 days
  // ago, as 26.4 is rounded. It is at least one day back, so no move lies in the future when the
  // sample runs in the morning.
  const began = Math.max(1, Math.round(made * 0.6))
  await move(began, 'doing')
  // Done and waiting items move a second time. One made 44 days ago and due 20 days ago is done 20
  // days ago. A due day that is today, ahead or missing gives 1, so a waiting item due in 9 days
  // was moved yesterday. The outer `min` keeps this move from falling on an earlier day than the
  // first one, however long ago the item was due.
  if (cat !== 'doing') await move(Math.min(began, Math.max(1, -due || 1)), cat)
}
