/*
 * Answers questions about hiring that people ask in their own words, in English or Bangla. Each
 * skill pairs sample questions with what can be taken from them, such as days, a job or a name,
 * and a `run` that gets these values. `run` asks named functions for data through `work.ask` and
 * writes a text with links to the pages. When nothing comes back, the answer speaks of what the
 * person can see, since others may see more. Only `changeJob` returns an act in place of a text,
 * and it asks back when the job isn't clear.
 */
import { addDays, dayOfMoment, shortDay } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import { APPLICATION_STATES, type Application, shownName } from '../../model/hiring/application'
import { isSameName, joinNames } from '../../model/names'
import { sumOf } from '../../model/numbers'
import { timeText } from '../../model/time/pattern-words'
import { lowerFirst, plural } from '../../model/words'
import { pointsOf } from '../kernel/points'
import { act, needed, oneOf, skill, someDays, someName, Unclear, type Work } from '../kernel/skill'

/** Whom companies here look for most. */
const JOBS_CALLED = [
  ...['operator', 'helper', 'supervisor', 'merchandiser', 'accountant', 'driver', 'officer', 'manager'],
  ...['inspector', 'designer', 'cutter', 'guard', 'cleaner', 'অপারেটর', 'হেলপার', 'ড্রাইভার'],
]

/**
 * Gives the numbers of the last 30 days and below them the jobs that need attention. It shares
 * `hiring.overview` with `reviewNext`, which reads the queue from the same answer.
 */
const standing = skill({
  name: 'hiring_standing',
  title: 'Look how hiring stands',
  module: 'hiring',
  by: 'hiring.overview',
  asked: [
    'How is hiring going?',
    'How many applications wait for review?',
    'How does recruitment stand?',
    'নিয়োগের কী অবস্থা?',
    'নিয়োগ কেমন চলছে?',
    'How many applications are there in all?',
    'Give me an overview of hiring',
    'Where do we stand with recruitment?',
    'নিয়োগের আপডেট দাও',
    'How many candidates are still open?',
  ],
  takes: {},
  async run(work) {
    const { kpis, attention } = await work.ask('hiring.overview', { days: 30 })
    const { openJobs, applicants, approved, toReview } = kpis
    // All three must be zero: somebody with no open job may still have applications to decide on,
    // and those belong in the full answer.
    if (!openJobs && !applicants && !toReview)
      return {
        text: `You see no open job and no new application in ${work.link('Hiring', 'hiring.home')}. Whoever runs hiring may see more.`,
      }
    // Verbs are chosen by number beside `plural`, which only handles the noun: 1 gives “job is
    // open”, 0 and 2 give “jobs are open”.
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

/**
 * Lists the open jobs, those with the most applicants first, which also answers which job has the
 * most. With a job named, it narrows the list to that one.
 */
const jobsOpen = skill({
  name: 'hiring_jobs',
  title: 'Look which jobs are open',
  module: 'hiring',
  by: 'hiring.jobs',
  asked: [
    'Which jobs are open?',
    'How many open jobs do we have?',
    'Which positions are we hiring for?',
    'Are we hiring {job}?',
    'Are we still looking for {job}?',
    'Which vacancies do we have?',
    'Is there a vacancy for {job}?',
    'How many people applied for {job}?',
    'Which job has the most applicants?',
    'আমরা কোন কোন পদে লোক নিচ্ছি?',
    'কোন পদ খালি আছে?',
    '{job} পদে কত জন আবেদন করেছে?',
    'কয়টা চাকরির বিজ্ঞাপন খোলা আছে?',
    'নতুন লোক নিয়োগ হচ্ছে কোন পদে?',
    'How many applications for {job}?',
    '{job} পদে কয়টা আবেদন এসেছে?',
    '{job} পদে নতুন আবেদন এসেছে?',
    'Did anybody apply as {job}?',
    'How many candidates are there for {job}?',
    'Who applied for {job}?',
    'কয়টা পদে লোক লাগবে?',
    'What jobs do we have online?',
    '{job} এর জন্য কত জন অ্যাপ্লাই করেছে?',
  ],
  takes: { job: someName('one job, by its title; without it, all of them', ['jobs'], JOBS_CALLED) },
  // An empty `job` stands for no name given, and then the whole list is shown.
  async run(work, { job = '' }) {
    // Archived jobs are left out even if their status still says open. The sort works in place,
    // but on the new list that `filter` made, so the answer of `work.ask` stays as it came.
    const open = (await work.ask('hiring.jobs'))
      .filter(({ status, archived }) => status === 'open' && !archived)
      .sort((one, other) => other.applicants - one.applicants)
    const page = work.link('Jobs', 'hiring.jobs')
    if (!open.length) return { text: `No job is open, as far as you can see in ${page}.` }
    const named = job ? work.called(open, ({ title }) => title, job) : open
    // A name that fits nothing falls back on the whole list. With three open jobs and none called
    // “driver”, the text says so first and then shows the three, so the person can still pick one.
    const shown = named.length ? named : open
    // `toReview` of 0 and a missing closing day are falsy and drop out in `filter(Boolean)`: a job
    // with 5 applicants, none to review and no end shows only its link and the 5 applicants.
    return {
      text: [
        ...(named.length ? [] : [`I can't find “${job}” among the open jobs.`]),
        `${plural(shown.length, 'job')} ${shown.length === 1 ? 'is' : 'are'} open:`,
        ...pointsOf(
          shown,
          ({ id, title, applicants, toReview, closesOn }) =>
            [
              `${work.link(title, 'hiring.job', { id })}: ${plural(applicants, 'applicant')}`,
              toReview && `${toReview} to review`,
              closesOn && `until ${shortDay(closesOn, true)}`,
            ]
              .filter(Boolean)
              .join(', '),
          page,
        ),
      ].join('\n'),
      found: plural(shown.length, 'job'),
    }
  },
})

/**
 * Only shows the way: it asks for no data and creates nothing, so the person writes and publishes
 * the job on the page itself.
 */
const postJob = skill({
  name: 'hiring_post',
  title: 'Find where a job is posted',
  module: 'hiring',
  by: 'hiring.job.save',
  guides: true,
  changes: false,
  asked: [
    'Put up a job post',
    'I want to post a job',
    'How do I advertise a job?',
    'নিয়োগের বিজ্ঞাপন দিতে চাই',
    'নতুন চাকরির বিজ্ঞাপন কীভাবে দেব?',
  ],
  takes: {},
  run: async work => ({
    text: `You write it on ${work.link('Jobs', 'hiring.jobs')}: press “New job” there. Nobody sees it before you publish it.`,
  }),
})

/**
 * Lists who sent an application within some days, up to 20 of them, with the job and the state of
 * each. The total is told apart from the list, so the number at the top can be larger than the
 * rows.
 */
const applied = skill({
  name: 'hiring_applied',
  title: 'Look who applied',
  module: 'hiring',
  by: 'hiring.apps',
  asked: [
    'Who applied {when}?',
    'Are there new applicants {when}?',
    'How many people applied {when}?',
    'Any new applications {when}?',
    'Did anybody apply {when}?',
    'Show the new candidates',
    'How many CVs did we get {when}?',
    '{when} কে কে আবেদন করেছে?',
    '{when} কত জন আবেদন করেছে?',
    'নতুন কোনো আবেদন এসেছে?',
    '{when} কয়টা সিভি এসেছে?',
    'চাকরির জন্য নতুন কেউ আবেদন করেছে?',
    'Who sent an application {when}?',
    'Applications {when}',
    '{when} নতুন আবেদন কয়টা?',
    'নতুন ক্যান্ডিডেট কারা?',
    'Show me the latest applicants',
  ],
  takes: { when: someDays('when they sent it; without it, the last 7 days') },
  // Six days back together with today makes seven: if today is the 10th, it runs from the 4th to
  // the 10th. The label is written to fit after “applied” in the sentences below.
  async run(work, { when = { from: addDays(work.today, -6), to: work.today, label: 'in the last 7 days' } }) {
    // An answer without a `total` is taken to be complete, and its items are counted. The label of
    // `when` isn't sent along, as it is meant for the text only.
    const { items, total = items.length } = await work.ask('hiring.apps', {
      ...{ sentFrom: when.from, sentTo: when.to, limit: 20 },
    })
    const page = work.link('Candidates', 'hiring.candidates')
    // Tests the total and not the items, as it is the total that the sentence speaks of.
    if (!total) return { text: `Nobody applied ${when.label}, as far as you can see in ${page}.` }
    const found = plural(total, 'person', 'people')
    return {
      text: [
        `**${found}** applied ${when.label}:`,
        ...pointsOf(
          items,
          one =>
            `${applicantLink(work, one)}, ${one.jobTitle}: ${lowerFirst(APPLICATION_STATES[one.status])}`,
          page,
          total,
        ),
      ].join('\n'),
      found,
      isWritten: true,
    }
  },
})

/**
 * Brings together two kinds of interview: calls that are scheduled here, and invitations by mail
 * that exist only as a task of whoever sent them. Both become rows of a time and a text, so that
 * they can be sorted as one list.
 */
const interviews = skill({
  name: 'hiring_calls',
  title: 'Look which interviews there are',
  module: 'hiring',
  by: 'hiring.calls',
  asked: [
    'Who has an interview {when}?',
    'Who has a call {when}?',
    'When is the next interview?',
    'Which interviews are {when}?',
    'Interview schedule {when}',
    'Do I have an interview {when}?',
    'Whom do we interview {when}?',
    'How many interviews are there {when}?',
    'Which candidates come {when}?',
    '{when} কার ইন্টারভিউ আছে?',
    'পরের ইন্টারভিউ কবে?',
    '{when} কয়টা ইন্টারভিউ?',
    'Who comes for an interview {when}?',
    '{when} কার কার ইন্টারভিউ?',
    'Interviews {when}',
    '{when} কাকে ইন্টারভিউ করব?',
    'At what time is the interview {when}?',
  ],
  takes: { when: someDays('the days; without it, all that are still to come') },
  async run(work, { when }) {
    // Stays undefined when no days were named; the calls are then asked for as upcoming ones.
    const days = when && { from: when.from, to: when.to }
    // The two questions don't depend on each other, so they run at the same time. If either fails,
    // the whole answer fails, and no half list is shown as if it were complete.
    const [{ items }, own] = await Promise.all([
      work.ask('hiring.calls', days ?? { which: 'upcoming' }),
      work.ask('projects.mywork'),
    ])
    // Calls in another state are dropped here, so they neither show nor count.
    const calls = items.filter(({ status }) => status === 'scheduled')
    // whoever invites an applicant by mail alone finds it among their own tasks
    const invites = own.items.filter(
      ({ source, page, due }) =>
        source === 'hiring' && page === 'hiring.candidate' && (!when || (when.from <= due && due <= when.to)),
    )
    // Tasks bring their own link, while calls name people, whose `applicationId` has to become the
    // `id` that `applicantLink` expects. A call without people reads “nobody yet”. Times are
    // compared as texts, which puts them in order as long as both kinds write the date first and
    // then the time.
    const lines = [
      ...calls.map(({ startsAt, jobTitle, people }) => ({
        at: startsAt,
        text: `${joinNames(people.map(({ name, applicationId: id }) => applicantLink(work, { id, name }))) || 'nobody yet'}, ${jobTitle}`,
      })),
      ...invites.map(({ when: at, title, page, params }) => ({ at, text: work.link(title, page, params) })),
    ].sort((one, other) => one.at.localeCompare(other.at))
    const page = work.link('Interviews', 'hiring.interviews')
    // Checked after both kinds are merged: somebody may have no scheduled call and still have an
    // invitation.
    if (!lines.length)
      return { text: `No interview is planned ${when?.label ?? 'yet'}, as far as you can see in ${page}.` }
    const found = plural(lines.length, 'interview')
    // The first ten characters of `at` are the day, and characters 11 to 15 the hour and minute;
    // the one between them is skipped. Both kinds of row have to keep this shape.
    return {
      text: [
        `${found} ${when?.label ?? 'to come'}:`,
        ...pointsOf(
          lines,
          ({ at, text }) => `${shortDay(at.slice(0, 10), true)}, ${timeText(at.slice(11, 16))}: ${text}`,
          page,
        ),
      ].join('\n'),
      found,
      isWritten: true,
    }
  },
})

/**
 * Shows the queue of the overview in the order in which it arrives. Nothing is sorted here, so
 * “waited longest” rests on the order that `hiring.overview` gives.
 */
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
    'Which CVs do I have to check?',
    'Which applications did nobody look at yet?',
    'আমাকে কোন কোন আবেদন দেখতে হবে?',
    'কোন আবেদনগুলো এখনও দেখা হয়নি?',
    'Which candidates wait for my score?',
  ],
  takes: {},
  async run(work) {
    const { queue, kpis } = await work.ask('hiring.overview', { days: 30 })
    const page = work.link('Candidates', 'hiring.candidates', { status: 'open' })
    // Looks at the queue itself, as there is nothing to list without it, whatever the count says.
    if (!queue.length) return { text: `No application waits for review, as far as you can see in ${page}.` }
    // The queue may hold fewer than wait in all, so `kpis.toReview` goes along as the total and is
    // also the number in `found`. With 5 rows and 12 waiting, `found` speaks of 12.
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
      isWritten: true,
    }
  },
})

/**
 * The one way from an applicant to their page, so that the skills name people alike through
 * `shownName`. It stands below skills that use it, which works because they call it only within
 * `run`, after the module has loaded.
 */
const applicantLink = (work: Work, applicant: Pick<Application, 'id' | 'name'>) =>
  work.link(shownName(applicant), 'hiring.candidate', { id: applicant.id })

/**
 * Looks up applications by what was typed: a name, a phone number or the number of an application.
 * It needs that text, and has a question ready for when it is missing. More than one match is no
 * problem, as each gets its own row.
 */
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
    'Where is {name} in the hiring process?',
    'What is the status of the candidate {name}?',
    '{name} কি আবেদন করেছে?',
    '{name} এর আবেদনের কী অবস্থা?',
    "What happened with {name}'s application?",
  ],
  takes: {
    name: needed(
      someName('a name, phone number or number of an application', ['candidates']),
      'Whose application?',
    ),
  },
  async run(work, { name }) {
    // The text goes on as it is; the search behind `hiring.apps` decides what it matches.
    const { items } = await work.ask('hiring.apps', { q: name, limit: 20 })
    // The answer gives a reason beside “not found”, because a person may well have applied to a
    // job under blind review and can't be found by name there.
    if (!items.length)
      return {
        text: `I can't find an application of “${name}” among those that you can see. While a job is reviewed blind, nobody is found by name.`,
      }
    // An application that isn't sent yet has an empty `submittedAt`: the row then ends after the
    // state, with no “sent” and no attempt to format a day.
    return {
      text: pointsOf(
        items,
        one =>
          `${applicantLink(work, one)}, ${one.jobTitle}: ${lowerFirst(APPLICATION_STATES[one.status])}${one.submittedAt && `, sent ${shortDay(dayOfMoment(one.submittedAt), true)}`}`,
        work.link('Candidates', 'hiring.candidates'),
      ).join('\n'),
      found: plural(items.length, 'application'),
      isWritten: true,
    }
  },
})

/**
 * Counts applicants and hires by the place they came from, and works out what a hire cost in ads.
 * Rows of the same label are added together first, so a place used for two jobs with 3 and 4
 * applicants shows once, with 7.
 */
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
    'Where did our candidates find the job?',
    'How many applicants came from Facebook?',
    'কোথা থেকে বেশি আবেদন আসে?',
    'Which ads bring applicants?',
  ],
  takes: { when: someDays('when they began to apply; without it, ever') },
  async run(work, { when }) {
    // Without days this stays undefined, and the question goes out with no limit in time.
    const begun = when && { from: when.from, to: when.to }
    const { sources } = await work.ask('hiring.analytics', begun ?? {}, '', '')
    const page = work.link('Analytics', 'hiring.analytics')
    // the same place may have been advertised in for several jobs
    const came = [...groupBy(sources, ({ label }) => label)]
      .map(([label, all]) => ({
        label,
        applicants: sumOf(all, one => one.applicants),
        hires: sumOf(all, one => one.hires),
      }))
      .filter(({ applicants }) => applicants)
      .sort((one, other) => other.applicants - one.applicants)
    // `came` has already lost the places that brought nobody, so this also holds when places are
    // known but none had an applicant.
    if (!came.length)
      return { text: `Nobody applied${when ? ` ${when.label}` : ' yet'}, as far as you can see in ${page}.` }
    // Adds up all sources and not just those in `came`, because money spent on a place that
    // brought nobody is part of the cost too. With 3,000 spent for 2 hires and 1,000 for none, a
    // hire cost 4,000 / 2 = 2,000.
    const [hires, spend] = [sumOf(sources, one => one.hires), sumOf(sources, one => one.spend)]
    // The cost is told only when there were both hires and spending, which also keeps zero from
    // being the divisor. Within the rows `hires` is that of one place and hides the sum of the
    // same name. `en-IN` groups digits in lakhs: 1,25,000.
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

/**
 * The keys are the values that `what` can take in `changeJob`; a new one there needs its function
 * and its word here, or the lookup gives nothing to destructure.
 */
const ACTS = {
  pause: { fn: 'hiring.job.pause', words: 'Pause' },
  close: { fn: 'hiring.job.close', words: 'Close' },
  open: { fn: 'hiring.job.publish', words: 'Open' },
} as const

/**
 * Prepares a change to one job and hands it back as an act; `run` doesn't change the job itself.
 * It goes on only when a single job is meant: otherwise it asks which one, or shows links if
 * titles can't tell them apart.
 */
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
    '{job} এর বিজ্ঞাপন বন্ধ করো',
  ],
  takes: {
    job: needed(someName('the title of the job', ['jobs'], JOBS_CALLED), 'Which job?'),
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
    // Jobs that the person can't edit are left out at the start, so they are neither matched nor
    // offered as an option.
    const jobs = (await work.ask('hiring.jobs')).filter(({ archived, canEdit }) => !archived && canEdit)
    const named = work.called(jobs, ({ title }) => title, job)
    // `other` serves as the sign that more than one job fits.
    const [found, other] = named
    const page = work.link('Jobs', 'hiring.jobs')
    // Comes before the question below, which would otherwise have no options to offer.
    if (!jobs.length) return { text: `There is no job that you could change: see ${page}.` }
    // Asks back in two cases. No match offers the titles of the jobs that can be changed; several
    // matches, the first of them not titled just as asked, offer only those. “Driver” with “Truck
    // driver” and “Van driver” found would ask which one. The `Set` removes equal titles before
    // the cut to eight, so that doubles don't take up places.
    if (!found || (other && !isSameName(found.title, job)))
      throw new Unclear('job', {
        question: found ? 'Which one?' : `I can't find a job called “${job}”. Which one is it?`,
        options: [...new Set((found ? named : jobs).map(({ title }) => title))]
          .slice(0, 8)
          .map(label => ({ label })),
      })
    // Here the first title is the very one asked for. Two jobs titled “Driver” would shrink to one
    // option, and choosing it would lead back to the same point; links with place and status let
    // the person tell them apart.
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
    // The act carries the id and not the title, so it stays with the job found here. The title and
    // the number of applicants are there to be read. Pausing gets no `weight`: spreading false
    // adds no key.
    return {
      acts: [
        act(fn, [found.id], {
          title: `${words} the job ${found.title}`,
          details: [
            { k: 'Job', v: found.title },
            { k: 'Applicants', v: String(found.applicants) },
          ],
          show: { page: 'hiring.job', params: { id: found.id } },
          // whoever was about to apply finds it closed, and doesn't come back
          ...(what === 'close' && { weight: 'danger' }),
          // anybody can read it then
          ...(what === 'open' && { weight: 'access' }),
        }),
      ],
    }
  },
})

/**
 * The skills above aren't exported one by one, so a new one has to be added here to be seen
 * outside.
 */
export const skills = [
  standing,
  jobsOpen,
  postJob,
  applied,
  interviews,
  reviewNext,
  findApplicant,
  sources,
  changeJob,
]
