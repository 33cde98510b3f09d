/*
 * Plays a sample company's onboarding through the same named calls that its members would make, at
 * moments in the past. The run first builds a template, adds its roles and makes it the default,
 * then starts two joiners on it and moves each of them on at chosen days. The id that saving the
 * template returns is needed by the steps after it, so their order matters. All days are counted
 * back from the sample's present, so a larger number is an earlier day.
 */
import { addDays, todayBd } from '../../model/dates'
import type { Sample, SampleStep } from '../kernel/sample'

const address = (name: string) => `${name}@padma.example`
const HEAD = address('farhana')

/** The journey of a garments factory, with one joiner who is nearly through it and one who waits for others. */
export const sampleJourney: SampleStep = {
  key: 'journeys.welcome',
  async run(sample) {
    // Lies before both starts, at 50 and 24 days ago, so that the template is older than the plans
    // made from it.
    const made = daysAgo(sample, 60)
    const empty = { name: 'Welcome to Padma', data: { tasks: [], roles: [] } }
    const { saved } = await sample.call(HEAD, made, 'onb.template.save', empty)
    for (const role of [
      'essentials',
      'sewing-operator',
      'line-chief',
      'customer-support',
      'office-assistant',
    ])
      await sample.call(HEAD, made, 'onb.role.add', saved, role)
    await sample.call(HEAD, made, 'onb.template.default', saved)
    await begin(sample, saved, 'salma', 50)
    await begin(sample, saved, 'anika', 24)
    for (const days of [48, 45, 41, 38, 30]) await moveOn(sample, 'salma', days)
    for (const days of [22, 20]) await moveOn(sample, 'anika', days)
    await sample.until(sample.now)
  },
}

/**
 * The offset is written out, so the moment is 09:40 in Bangladesh whatever zone the server runs
 * in.
 */
const daysAgo = ({ now }: Sample, days: number) => `${addDays(todayBd(now), -days)}T09:40:00+06:00`

async function begin(sample: Sample, templateId: string, name: string, days: number) {
  const team = await sample.call(HEAD, daysAgo(sample, days), 'people.dir')
  // Found by address, since ids are given out when people are created. Without a match no plan is
  // started.
  const joiner = team.find(({ email }) => email === address(name))
  if (joiner) await sample.call(HEAD, daysAgo(sample, days), 'onb.start', joiner.id, { templateId })
}

/** They do what they can, and the head of people answers and does her own part. */
async function moveOn(sample: Sample, name: string, days: number) {
  const at = daysAgo(sample, days)
  // Steps with a course are passed over. The others are marked done as often as their count asks,
  // and at least once: a count of 0 makes one call, a count of 3 makes three.
  const { plan, next } = await sample.call(address(name), at, 'training.me')
  if (!plan) return
  const said = { note: 'All fine', with: 'Hasina', outcome: 'Went well' }
  for (const { id, courseId, count } of next)
    if (!courseId)
      for (let times = 0; times < Math.max(1, count); times++)
        await sample.call(address(name), at, 'onb.task.done', id, said)
  const joiner = sample.inside(at, call => call.modules.members.byEmail(call, address(name))?.id ?? '')
  const seen = await sample.call(HEAD, at, 'onb.plan', joiner)
  for (const { id, isMine, courseId, status } of seen.plan?.tasks ?? [])
    if (isMine && !courseId && status === 'To do') await sample.call(HEAD, at, 'onb.task.done', id, said)
  // Read last, so that what the joiner has just finished is answered on the same day. Only tasks
  // of this joiner are approved; checkpoints in the queue are left waiting.
  const { items } = await sample.call(HEAD, at, 'training.queue')
  for (const { id, kind, pid } of items)
    if (kind === 'task' && pid === joiner) await sample.call(HEAD, at, 'onb.task.review', id, 'approve', '')
}
