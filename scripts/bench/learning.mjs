/*
 * Fills a sample company with ten years of training, onboarding and commission, and measures how
 * fast an owner, a manager and a joiner get their pages. As in the other benchmarks, the service
 * makes the sample and is closed, the records are written straight into its database, and the
 * service starts again. Each fill copies a record of the sample and changes what must differ.
 * People, assignments, plans and statements find each other by ids built from numbers, such as
 * bench7, so the fills must number people alike.
 */
import { openSample, openService } from '../sample-service.mjs'
import { buildService } from '../service-bundle.mjs'
import { call, howLong, show, token } from './calls.mjs'
import { dayAt, MONTHS, momentOf, oneOf, openFiller, random } from './years/filler.mjs'

const PEOPLE = 10_000
const MANAGERS = 500
const COURSES = 20
/** Of the courses, how many each person has been given. */
const GIVEN = 10
/** Whose plan still runs. */
const JOINING = 300
const SELLERS = 200
const BUILT = 'dist/bench-learning-service'

/** Starts the service on a company of 10,000 that trains, onboards and pays commission for ten years. */
export async function openLargeLearning(port, data) {
  await buildService({ outdir: BUILT })
  const sample = await openSample(port, data, BUILT)
  await sample.close()
  const filler = openFiller(data)
  // The four fills are one transaction: either all of it is there or none.
  filler.db.transaction(() => {
    fillPeople(filler)
    fillCourses(filler)
    fillPlans(filler)
    fillStatements(filler)
  })()
  filler.close()
  return openService(port, data, BUILT)
}

function fillPeople({ add, like, personId }) {
  const [person] = like('person', "email LIKE 'jahanara@%'")
  const owner = personId('ayesha')
  // The first 500 are managers under the owner, the others are spread over them: 507 is led by
  // bench7.
  for (let place = 0; place < PEOPLE; place++) {
    const isManager = place < MANAGERS
    add('person', `bench${place}`, {
      ...{ ...person, name: `Person ${place}`, email: `person${place}@padma.example` },
      ...{
        role: isManager ? 'manager' : 'member',
        managerId: isManager ? owner : `bench${place % MANAGERS}`,
      },
    })
  }
}

/** Most were passed long ago; each left a certificate. */
function fillCourses({ add, like }) {
  const [course] = like('course', `doc LIKE '%Needle safety%'`)
  const [edition] = like('course_edition')
  const [assignment] = like('course_assignment')
  const [work] = like('course_work')
  const [certificate] = like('certificate')
  // The edition's id ends in .1, as fillCourses assigns version 1 throughout.
  for (let nth = 0; nth < COURSES; nth++) {
    add('course', `course${nth}`, { ...course, title: `Course ${nth}` })
    add('course_edition', `course${nth}.1`, { ...edition, title: `Course ${nth}` })
  }
  for (let place = 0; place < PEOPLE * GIVEN; place++) {
    const person = `bench${place % PEOPLE}`
    // Each round moves on by one course: place 3 is bench3 with course3, place 10,003 is bench3
    // with course4. Nobody gets a course twice as long as PEOPLE is a multiple of COURSES and
    // GIVEN isn't above it.
    const nth = (place + Math.floor(place / PEOPLE)) % COURSES
    // Time rises with the place, so each of a person's ten courses falls in another tenth of the
    // ten years.
    const at = momentOf(dayAt(place / PEOPLE / GIVEN))
    // Nineteen in twenty passed. The rest have no certificate.
    const isPassed = random(20) > 0
    const id = `bench${place}`
    add('course_assignment', id, {
      ...{ ...assignment, course: `course${nth}`, person, assignedAt: at, due: at.slice(0, 10), version: 1 },
      ...(isPassed
        ? { status: 'Passed', score: 80 + random(20), attempts: 1, passedAt: at, certificate: `1.${id}` }
        : { status: 'In progress' }),
    })
    // The work has the id of its assignment. The certificate's is the same with 1. before it,
    // which is what the assignment names.
    add('course_work', id, { ...work, person })
    if (isPassed)
      add('certificate', `1.${id}`, {
        ...{ ...certificate, person, assignment: id, course: `Course ${nth}`, issuedAt: at, document: '' },
      })
  }
}

function fillPlans({ db, add, like }) {
  const [plan, planId] = like('onboarding_plan', `doc LIKE '%"status":"Active"%'`)
  // Finds the steps by the text of their JSON, so the pattern has to match how it is written,
  // without spaces around the colon.
  const steps = db
    .prepare('SELECT doc FROM rec_onboarding_step WHERE doc LIKE ?')
    .all(`%"plan":"${planId}"%`)
    .map(({ doc }) => JSON.parse(doc))
  for (let place = 0; place < PEOPLE; place++) {
    // The last 300, bench9700 to bench9999, are still joining and started near the end of the
    // span. The others' plans are spread over all of it and done.
    const isRunning = place >= PEOPLE - JOINING
    const person = `bench${place}`
    const day = dayAt(isRunning ? 0.99 : place / PEOPLE)
    // The plan's id is the person's, so the steps below name the same id as their plan and as
    // their person.
    add('onboarding_plan', person, {
      ...{ ...plan, person, approvedOn: day, startDate: day },
      ...(!isRunning && { status: 'Done', endedOn: day, signed: { W: day }, closedUntil: '' }),
    })
    for (const step of steps)
      add('onboarding_step', `${person}.${step.place}`, {
        ...{ ...step, plan: person, person },
        ...(!isRunning && { status: 'Done', doneAt: momentOf(day), sentAt: '' }),
      })
  }
}

function fillStatements({ add, like }) {
  const [approved] = like('incentive_month')
  const [statement] = like('incentive_statement')
  // The last four months get no statements, so what is measured must ask for an earlier one.
  for (const month of MONTHS.slice(0, -4)) {
    add('incentive_month', month, { ...approved, month })
    for (let seller = 0; seller < SELLERS; seller++)
      add('incentive_statement', `${month}.${seller}`, { ...statement, month, person: `bench${seller}` })
  }
}

export async function measureLearning(service) {
  // bench9707, one of those whose plan still runs. 9707 % 500 is 207, so the manager measured is
  // the one who leads this joiner.
  const joiner = PEOPLE - JOINING + 7
  const people = {
    ...{ 'an owner': 'ayesha', 'a manager': `person${joiner % MANAGERS}` },
    'a joiner': `person${joiner}`,
  }
  for (const [who, name] of Object.entries(people)) {
    const t = await token(service, `${name}@padma.example`)
    const ask = (fn, ...args) => call(t, fn, args)
    const read = async (what, ...asked) => {
      await ask(...asked)
      show(`${what} for ${who}`, await howLong(100, () => ask(...asked), { times: 20 }))
    }
    await read('their learning', 'training.me')
    // The sixth month from the end: the newest with statements is the fifth.
    await read('their incentives', 'inc.home', MONTHS.at(-6))
    if (who === 'a joiner') continue
    await read('the courses', 'training.courses')
    // The course is drawn once, before the runs, so all of them ask for the same one.
    await read('who has a course', 'training.holders', `course${oneOf([3, 4, 5])}`)
    await read('what waits to be reviewed', 'training.queue')
    await read('the joiners', 'onb.board')
    await read('the plan of a joiner', 'onb.plan', `bench${joiner}`)
    await read('the statements of a month', 'inc.statements', MONTHS.at(-6))
    await read('My work', 'projects.mywork')
    // Saves come last and as the owner only, so the owner's reads above don't see their effect.
    if (who === 'an owner') await measureSaves(t)
  }
}

/** Each tells those whom it concerns. */
async function measureSaves(t) {
  // Goes on by one with each run, so that every save gives the course to another person.
  let person = 1000
  const give = () =>
    call(
      t,
      'training.assign',
      [{ courseId: 'course1', due: '', pids: [`bench${person++}`] }],
      crypto.randomUUID(),
    )
  show('a course given to somebody', await howLong(20, give, { times: 20 }))
}
