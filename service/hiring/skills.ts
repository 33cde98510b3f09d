import { dayOfMoment, shortDay } from '../../model/dates'
import { APPLICATION_STATES, type Application, shownName } from '../../model/hiring/application'
import { sumOf } from '../../model/numbers'
import { lowerFirst, normText, plural } from '../../model/words'
import { pointsOf } from '../kernel/points'
import { act, needed, oneOf, skill, someDays, someText, Unclear, type Work } from '../kernel/skill'

const standing = skill({
  name: 'hiring_standing',
  title: 'Look how hiring stands',
  module: 'hiring',
  by: 'hiring.overview',
  asked: [
    'How is hiring going?',
    'How many people applied this month?',
    'How many applications wait for review?',
    'How many open jobs do we have?',
    'নিয়োগের কী অবস্থা?',
    'কত জন আবেদন করেছে?',
  ],
  takes: {},
  async run(work) {
    const { kpis, attention } = await work.ask('hiring.overview', { days: 30 })
    const { openJobs, applicants, approved, toReview } = kpis
    return {
      text: [
        `**${plural(applicants, 'person', 'people')}** began to apply in the last 30 days, and ${approved} of them ${approved === 1 ? 'was' : 'were'} hired. ${plural(openJobs, 'job')} ${openJobs === 1 ? 'is' : 'are'} open.`,
        `${plural(toReview, 'application')} ${toReview === 1 ? 'waits' : 'wait'} for a decision: see ${work.link('Hiring', 'hiring.home')}.`,
        ...pointsOf(
          attention,
          ({ jobId, title, reason }) =>
            `${work.link(title, 'hiring.job', { id: jobId })}: ${lowerFirst(reason)}`,
          work.link('Hiring', 'hiring.home'),
        ),
      ].join('\n'),
      found: plural(applicants, 'applicant'),
    }
  },
})

const reviewNext = skill({
  name: 'review_next',
  title: 'Look whose application waits',
  module: 'hiring',
  by: 'hiring.overview',
  asked: [
    'Whose application should I review next?',
    'Which applications are waiting for me?',
    'Which applicants have waited longest?',
    'কার আবেদন আগে দেখব?',
  ],
  takes: {},
  async run(work) {
    const { queue, kpis } = await work.ask('hiring.overview', { days: 30 })
    const page = work.link('Candidates', 'hiring.candidates', { status: 'open' })
    if (!queue.length) return { text: 'No application waits for review.' }
    return {
      text: [
        'These have waited longest:',
        ...pointsOf(
          queue,
          one =>
            `${applicantLink(work, one)}, ${one.jobTitle}: sent ${shortDay(dayOfMoment(one.submittedAt), true)}`,
          page,
          kpis.toReview,
        ),
      ].join('\n'),
      found: plural(kpis.toReview, 'application'),
    }
  },
})

const applicantLink = (work: Work, applicant: Pick<Application, 'id' | 'name'>) =>
  work.link(shownName(applicant), 'hiring.candidate', { id: applicant.id })

const findApplicant = skill({
  name: 'find_applicant',
  title: 'Look up an applicant',
  module: 'hiring',
  by: 'hiring.apps',
  asked: [
    "How far is {name}'s application?",
    'Did {name} apply for a job with us?',
    'Has {name} been invited to an interview?',
    'Look up the applicant {name}',
    '{name} এর আবেদন কত দূর?',
  ],
  takes: { name: needed(someText('a name, phone number or number of an application'), 'Whose application?') },
  async run(work, { name }) {
    const { items } = await work.ask('hiring.apps', { q: name, limit: 20 })
    if (!items.length)
      return {
        text: `I found no application of “${name}” among those that you can see. While a job is reviewed blind, nobody is found by name.`,
      }
    return {
      text: pointsOf(
        items,
        one =>
          `${applicantLink(work, one)}, ${one.jobTitle}: ${lowerFirst(APPLICATION_STATES[one.status])}${one.submittedAt && `, sent ${shortDay(dayOfMoment(one.submittedAt), true)}`}`,
        work.link('Candidates', 'hiring.candidates'),
      ).join('\n'),
      found: plural(items.length, 'application'),
    }
  },
})

const sources = skill({
  name: 'hiring_sources',
  title: 'Look where applicants come from',
  module: 'hiring',
  by: 'hiring.analytics',
  asked: [
    'Where do our applicants come from?',
    'Which source brought the most applicants {when}?',
    'What does a hire cost us?',
    'আবেদনকারীরা কোথা থেকে আসে?',
  ],
  takes: { when: someDays('when they began to apply; without it, ever') },
  async run(work, { when }) {
    const begun = when && { from: when.from, to: when.to }
    const { sources } = await work.ask('hiring.analytics', begun ?? {}, '', '')
    const page = work.link('Analytics', 'hiring.analytics')
    const came = sources.filter(({ applicants }) => applicants)
    if (!came.length) return { text: `Nobody applied${when ? ` ${when.label}` : ' yet'}: see ${page}.` }
    const [hires, spend] = [sumOf(sources, one => one.hires), sumOf(sources, one => one.spend)]
    return {
      text: [
        `Where applicants came from${when ? ` ${when.label}` : ''}:`,
        ...pointsOf(
          came,
          ({ label, applicants, hires }) => `${label}: ${plural(applicants, 'applicant')}, ${hires} hired`,
          page,
        ),
        ...(hires && spend
          ? [`A hire cost ৳${Math.round(spend / hires).toLocaleString('en-IN')} in ads.`]
          : []),
      ].join('\n'),
      found: plural(came.length, 'source'),
    }
  },
})

const ACTS = {
  pause: { fn: 'hiring.job.pause', words: 'Pause' },
  close: { fn: 'hiring.job.close', words: 'Close' },
  open: { fn: 'hiring.job.publish', words: 'Open' },
} as const

const changeJob = skill({
  name: 'job_state',
  title: 'Pause, close or open a job',
  module: 'hiring',
  by: 'hiring.job.pause',
  asked: [
    'Pause the job {job}',
    'Close the job {job}',
    'Stop taking applications for {job}',
    'Open the job {job} for applications again',
    '{job} পদে আবেদন নেওয়া বন্ধ করো',
  ],
  takes: {
    job: needed(someText('the title of the job'), 'Which job?'),
    what: needed(
      oneOf('what happens to it', {
        pause: ['pause', 'stop taking', 'বন্ধ'],
        close: ['close', 'end'],
        open: ['open', 'publish', 'reopen'],
      }),
      'Shall I pause it, close it or open it?',
    ),
  },
  async run(work, { job, what }) {
    const jobs = (await work.ask('hiring.jobs')).filter(({ archived, canEdit }) => !archived && canEdit)
    const titled = (fits: (title: string) => boolean) => jobs.filter(one => fits(normText(one.title)))
    const exact = titled(title => title === normText(job))
    const named = exact.length ? exact : titled(title => title.includes(normText(job)))
    const [found, other] = named
    const page = work.link('Jobs', 'hiring.jobs')
    if (!found) return { text: `There is no job called “${job}” that you could change: see ${page}.` }
    if (other && !exact.length)
      throw new Unclear('job', {
        question: 'Which one?',
        options: [...new Set(named.map(({ title }) => title))].slice(0, 8).map(label => ({ label })),
      })
    if (other)
      return {
        text: [
          'Several jobs are called that. Open the one you mean:',
          ...pointsOf(
            named,
            ({ id, title, location, status }) =>
              [work.link(title, 'hiring.job', { id }), location, status].filter(Boolean).join(', '),
            page,
          ),
        ].join('\n'),
      }
    const { fn, words } = ACTS[what]
    return {
      acts: [
        act(fn, [found.id], {
          title: `${words} the job ${found.title}`,
          details: [
            { k: 'Job', v: found.title },
            { k: 'Applicants', v: String(found.applicants) },
          ],
          show: { page: 'hiring.job', params: { id: found.id } },
        }),
      ],
    }
  },
})

export const skills = [standing, reviewNext, findApplicant, sources, changeJob]
