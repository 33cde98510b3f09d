import { addDays, daysOf, todayBd, weekdayOf } from '../../../model/dates'
import type { Sample, SampleStep } from '../../kernel/sample'
import { Deeds } from '../records'
import { keepUse } from './keep-use'

/** How often people ask on each day of the week from Sunday on, by the first part of their address. */
const ASKING = {
  tanvir: [3, 1, 2, 4, 2, 0, 1],
  farhana: [2, 2, 1, 0, 3, 0, 1],
  ayesha: [1, 0, 2, 1, 1, 0, 0],
  nadia: [0, 2, 1, 0, 1, 0, 0],
  rafiqul: [1, 0, 0, 2, 0, 0, 0],
  sumi: [0, 0, 1, 0, 0, 0, 0],
}
const DAYS = 40

/** What people let it write under work items: who, how many days ago, under which and the words. */
const COMMENTS: [who: string, daysAgo: number, title: string, text: string][] = [
  ['tanvir', 5, 'Fire doors and exit signs', 'Please say by Thursday which doors are still missing.'],
  ['nadia', 4, 'Costing for the spring polo', 'The mill holds its yarn price until the end of the month.'],
  ['farhana', 2, 'Check who is missing an ID card', 'The new joiners of this month are to be added.'],
  ['tanvir', 1, 'Order needles for two months', 'Size 11 runs out first.'],
]

/** The assistant in its first weeks: questions on working days, and a few things that it did for people. */
export const sampleUsage: SampleStep = {
  key: 'assistant.usage',
  async run(sample) {
    const today = todayBd(sample.now)
    for (const day of daysOf(addDays(today, -DAYS), addDays(today, -1))) askOn(sample, day)
    for (const comment of COMMENTS) await writeFor(sample, ...comment)
  },
}

function askOn({ inside }: Sample, day: string) {
  for (const [name, week] of Object.entries(ASKING))
    for (let time = 0; time < (week[weekdayOf(day)] ?? 0); time++)
      inside(`${day}T${10 + 2 * time}:20:00+06:00`, call => {
        const person = call.modules.members.byEmail(call, `${name}@padma.example`)
        if (!person) return
        const asked = { personId: person.id, role: person.role, at: call.now.toISOString(), day }
        const thread = `${name} ${day}`
        keepUse(call, { ...asked, thread, use: 'chat', calls: [], usd: 0, ms: 400, failed: false })
      })
}

async function writeFor(
  { now, call, inside }: Sample,
  name: string,
  ago: number,
  title: string,
  text: string,
) {
  const who = `${name}@padma.example`
  const day = addDays(todayBd(now), -ago)
  const at = `${day}T12:20:00+06:00`
  const found = await call(who, at, 'projects.issues', { doneDays: 0 })
  const item = (Array.isArray(found) ? found : found.rows).find(one => one.title === title)
  if (!item) return
  await call(who, at, 'projects.comment', item.id, text)
  inside(at, change => {
    const person = change.modules.members.byEmail(change, who)
    if (!person) return
    change.records(Deeds).add({
      ...{ personId: person.id, role: person.role, at: change.now.toISOString(), day },
      ...{ fn: 'projects.comment', kind: 'change', title: 'Comment on a work item' },
      ...{ ok: true, confirmed: true, auto: false },
    })
  })
}
