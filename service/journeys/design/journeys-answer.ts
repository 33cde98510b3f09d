/*
 * Puts together two answers about journeys: everything that their pages and builder show, and the
 * shorter list of choices for a job. Both use the same kept list of courses and the same setting
 * for the default journey. The first joins each journey with the jobs that give it and the people
 * on it, and only reports whether the caller may design; the second refuses callers who have no
 * part in hiring.
 */
import { addDays, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { RUNS_HIRING } from '../../../model/hiring/rights'
import { type Journey, MOST_STAGES } from '../../../model/journeys/journey'
import type { JourneyOption, JourneysAnswer } from '../../../model/journeys/methods'
import { BUILDS_JOURNEYS } from '../../../model/journeys/rights'
import { FUNCTIONS } from '../../../model/people/choices'
import { Jobs } from '../../hiring'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { keptWhile } from '../../kernel/kept-while'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import { everyone } from '../../people'
import { Courses } from '../../training'
import { Plans } from '../plans/plans'
import { jobsWithJourney } from './give-to-jobs'
import { Journeys, journeySettings } from './journeys'

/** Who finished a journey stays on its page for so long. */
const SHOWN_AFTER = 90

/** All journeys with what their pages and their builder need. */
export function journeysAnswer(call: ReadCall): JourneysAnswer {
  const canDesign = hasRight(call, BUILDS_JOURNEYS)
  const { defaultId } = journeySettings.get(call)
  // Jobs and people are gathered once, before the journeys are gone through, instead of anew for
  // each journey.
  const jobs = jobsWithJourney(call)
  const people = peopleOn(call)
  return {
    templates: call
      .records(Journeys)
      .find({}, { by: 'name' })
      .map(
        ({ id, name, rev: version, archived, data }): Journey => ({
          ...{ id, name, version, archived, data, canDesign, isDefault: id === defaultId },
          jobs: jobs.flatMap(({ journeyId, ...job }) => (journeyId === id ? job : [])),
          people: people.get(id) ?? [],
        }),
      ),
    canCreate: canDesign,
    courses: coursesToLink(call),
    jobs,
    maxStages: MOST_STAGES,
    leads: worksWithLeads(call),
    functions: FUNCTIONS,
  }
}

function peopleOn(call: ReadCall) {
  const { nameOf } = everyone(call)
  // On 16 December this is 17 September.
  const since = addDays(todayBd(call.now), -SHOWN_AFTER)
  // Whoever is still on a journey is shown however long ago they began; the time limit is only for
  // those who are done. A plan has one status, so none is found twice.
  const plans = [
    ...call.records(Plans).find({ status: 'Active' }),
    ...call.records(Plans).find({ status: 'Done', endedOn: { from: since } }),
  ]
  const rows = plans.map(({ journey, person, status }) => ({
    ...{ journey, pid: person, name: nameOf(person) },
    status: status === 'Done' ? ('Done' as const) : ('Active' as const),
  }))
  // The journey is needed for grouping only and is taken off each row. A journey that nobody
  // follows has no entry at all, so whoever reads this map must provide the empty list.
  return new Map(
    [...groupBy(rows, ({ journey }) => journey)].map(([journey, those]) => [
      journey,
      those.map(({ journey: _, ...row }) => row),
    ]),
  )
}

/** Kept apart from their lessons, which are long: each change of a journey answers with these. */
const coursesToLink = keptWhile([Courses], (call: ReadCall) =>
  call
    .records(Courses)
    .pick({ archived: false }, ['title', 'status'])
    .map(([id, title, status]) => ({ id, title: title || 'Untitled course', status }))
    .sort((one, other) => one.title.localeCompare(other.title)),
)

/**
 * Having the module in the program is not enough: the company must have it among its own modules
 * too.
 */
const worksWithLeads = (call: ReadCall) =>
  call.modules.list.some(({ name }) => name === 'leads') && companyDetails(call).modules.includes('leads')

/** What somebody who fills in a job may choose for whoever is hired. */
export function journeyOptions(call: ReadCall) {
  // One job that the caller may see is enough, even without the right to run hiring.
  if (!hasRight(call, RUNS_HIRING) && !call.seen(Jobs).first({}))
    refuse('This is for those who have a part in a job of Hiring.', 'forbidden')
  const courses = coursesToLink(call)
  const { defaultId } = journeySettings.get(call)
  // Archived journeys are left out, as they can't be chosen any more, though the full answer still
  // lists them.
  return {
    courses: courses.map(({ id, title }) => ({ id, title })),
    plans: call
      .records(Journeys)
      .find({ archived: false }, { by: 'name' })
      .map(({ id, name, data }): JourneyOption => {
        // A course that several steps link to is named once. Going through the kept list keeps the
        // order by title, and leaves out links to archived courses, which that list doesn't hold.
        const linked = new Set(data.tasks.map(({ course }) => course))
        return {
          ...{ id, name, stages: data.stages.length, steps: data.tasks.length, isDefault: id === defaultId },
          courses: courses.flatMap(({ id, title, status }) =>
            linked.has(id) ? { id, title, published: status === 'Published' } : [],
          ),
        }
      }),
  }
}
