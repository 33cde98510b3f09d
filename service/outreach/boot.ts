/*
 * Puts together what the outreach screens need at the start: settings, plans with their figures,
 * voice services and connections. Whoever doesn't run outreach gets the same shape with less in
 * it: connections without their details, and no jobs or sources. Those two lists aren't even read
 * for them.
 */
import type { OutreachBoot } from '../../model/outreach/methods'
import type { SeenPlan } from '../../model/outreach/plan'
import { jobsSeen } from '../hiring'
import type { ReadCall } from '../kernel/call'
import { countByStatus } from '../kernel/count-by-status'
import { Leads } from '../leads'
import { channels } from './channels/channels'
import { providers } from './channels/voice/voice-agents'
import { mayStart } from './people/targets'
import { Plans } from './plans/plans'
import { Attempts, Runs } from './runs/runs'
import { outreachSettings } from './settings'
import { runsOutreach } from './sight'

export function outreachBoot(call: ReadCall): OutreachBoot {
  // The revision is taken out so that it doesn't go along with the settings.
  const { rev: _rev, ...settings } = outreachSettings.get(call)
  const isAdmin = runsOutreach(call)
  return {
    ...{ settings, plans: seenPlans(call), providers: providers(), isAdmin },
    // keys' last signs and addresses of results are for whoever sets them up
    channels: isAdmin
      ? channels(call)
      : channels(call).map(one => ({ ...one, config: {}, keySet: '', hook: '' })),
    jobs: isAdmin ? openJobs(call) : [],
    sources: isAdmin ? leadSources(call) : [],
  }
}

function seenPlans(call: ReadCall): SeenPlan[] {
  // The totals of all plans are read once and then looked up by plan, so more plans don't mean
  // more queries.
  const countRuns = countByStatus(call.records(Runs).totals(['plan', 'status']), 'plan')
  // Only calls are counted here; messages would distort how many people were reached by phone.
  const made = call.records(Attempts).totals(['plan', 'status'], { where: { channel: 'call' } })
  const countCalls = countByStatus(made, 'plan')
  return call
    .seen(Plans)
    .find()
    .map(({ id, rev, name, audience, active, auto, steps }) => ({
      ...{ id, rev, name, audience, active, auto, steps, canStart: mayStart(call, audience) },
      stats: {
        active: countRuns(id, 'active', 'waiting'),
        done: countRuns(id, 'done'),
        stopped: countRuns(id, 'stopped', 'failed'),
      },
      reach: { calls: countCalls(id), reached: countCalls(id, 'completed', 'answered') },
    }))
}

/**
 * Archived jobs are left out, and of the others only the id and the title go on.
 */
const openJobs = (call: ReadCall) =>
  jobsSeen(call).flatMap(({ id, title, archived }) => (archived ? [] : { id, title }))

/** The ways by which leads came so far. */
const leadSources = (call: ReadCall) =>
  call
    .records(Leads)
    .totals(['cameFrom'])
    .flatMap(({ cameFrom }) => (cameFrom ? String(cameFrom) : []))
    .sort()
