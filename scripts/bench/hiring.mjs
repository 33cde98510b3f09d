/*
 * Builds a company with 50,000 applications and times the hiring pages on it. The sample company
 * is made first and its service closed; then the rows are written straight into its database by
 * multiplying the sample's own, and the service is opened again on the same data. Only then can
 * `measureHiring` sign in and ask. The filler has to be closed before that second start.
 */
import { openSample, openService } from '../sample-service.mjs'
import { buildService } from '../service-bundle.mjs'
import { call, howLong, show, token } from './calls.mjs'
import { oneOf, openFiller, random } from './years/filler.mjs'

const APPLICATIONS = 50_000
const DAY = 86_400_000
const YEARS = 3 * 365 * DAY
const BUILT = 'dist/bench-hiring-service'

/** Starts the service on a company that many apply to: most sent it, and half of these were scored. */
export async function openLargeHiring(port, data) {
  await buildService({ outdir: BUILT })
  const sample = await openSample(port, data, BUILT)
  await sample.close()
  const filler = openFiller(data)
  fillApplications(filler)
  filler.close()
  return openService(port, data, BUILT)
}

/** Each is like one of the sample's, begun at another time and marked otherwise. */
function fillApplications({ db, add, like }) {
  // Gives pairs of id and document, which is the form that `Map` takes for `counted`.
  const all = table =>
    db
      .prepare(`SELECT id, doc FROM ${table}`)
      .all()
      .map(({ id, doc }) => [id, JSON.parse(doc)])
  const applications = all('rec_application')
  const counted = new Map(all('rec_counted_answers'))
  const [review] = like('application_review')
  const reviewers = all('rec_person').slice(0, 8)
  const start = Date.now() - YEARS
  db.transaction(() => {
    for (let place = 0; place < APPLICATIONS; place++) {
      const id = `bench${place}`
      const [alike, one] = applications[place % applications.length]
      // Puts the start of number 25,000 exactly halfway through the three years. The same shift is
      // used for sending and deciding, so the gaps between these moments stay as in the sample.
      const shift = start + (place / APPLICATIONS) * YEARS - Date.parse(one.startedAt)
      // An empty moment is passed on as it is, so an application that was never sent or decided
      // stays so.
      const later = moment => moment && new Date(Date.parse(moment) + shift).toISOString()
      const [startedAt, submittedAt] = [one.startedAt, one.submittedAt].map(later)
      const autoScore = one.autoScore === null ? null : random(101)
      const reviewScore = submittedAt && random(2) ? 20 * (1 + random(5)) : null
      // The fields beginning with `by` repeat values from above and must change with them. A
      // missing score becomes -1 there, a number below every real score, while the score itself
      // stays null.
      add('application', id, {
        ...{ ...one, startedAt, submittedAt, autoScore, reviewScore, decidedAt: later(one.decidedAt) },
        ...{ uid: `${one.uid.slice(0, 9)}${place}`, candidate: id, name: `${one.name} ${place}` },
        ...{ byTime: submittedAt || startedAt, byAuto: autoScore ?? -1, byReview: reviewScore ?? -1 },
        ...{ byName: `${one.byName} ${place}`, dow: random(7), hour: random(24) },
        marks: Object.fromEntries(Object.keys(one.marks).map(block => [block, random(3) ? 1 : 0])),
      })
      // Answers are counted only for what was sent, and a review is added only where there is a
      // score, so that its total and the application's `reviewScore` agree.
      if (!submittedAt) continue
      add('counted_answers', id, { ...counted.get(alike), startedAt, gender: oneOf(['Female', 'Male', '']) })
      if (reviewScore === null) continue
      const [reviewer] = oneOf(reviewers)
      const at = new Date(Date.parse(submittedAt) + random(5) * DAY).toISOString()
      add('application_review', id, {
        ...{ ...review, application: id, job: one.job, reviewer, at, total: reviewScore },
      })
    }
  })()
}

export async function measureHiring(service) {
  const t = await token(service)
  const ask = (fn, ...args) => call(t, fn, args)
  const few = { times: 20 }
  const column = { status: 'submitted', held: false, limit: 50 }
  show('a column of 50,000 applications', await howLong(100, () => ask('hiring.apps', column), few))
  for (const sort of ['submitted', 'name', 'auto', 'review'])
    show(`a page by ${sort}`, await howLong(100, () => ask('hiring.apps', { sort, limit: 50 }), few))
  show('the counts of all columns', await howLong(100, () => ask('hiring.apps.counts', {}), few))
  // nobody has asked for any of these periods before
  let first = Date.now() - YEARS - 400 * DAY
  // Moves the beginning one day on with each call, so no two calls share a period. Twenty calls
  // use up 20 of the 400 spare days, so each still begins before the oldest application.
  const anew = () => {
    first += DAY
    return ask('hiring.analytics', { from: new Date(first).toISOString().slice(0, 10) }, '', '')
  }
  show('analytics counted anew', await howLong(1000, anew, few))
  show('analytics that are kept', await howLong(100, () => ask('hiring.analytics', {}, '', ''), few))
  show('the overview', await howLong(100, () => ask('hiring.overview', { days: 90 }), few))
}
