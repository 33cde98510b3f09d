import { addDays, dayOfMoment, shortDay } from '../../../model/dates'
import { APPLICATION_STATES, type Application, shownName } from '../../../model/hiring/application'
import { lowerFirst, plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { needed, skill, someDays, someName, type Work } from '../../kernel/skill'

export const applied = skill({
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
  async run(work, { when = { from: addDays(work.today, -6), to: work.today, label: 'in the last 7 days' } }) {
    const { items, total = items.length } = await work.ask('hiring.apps', {
      ...{ sentFrom: when.from, sentTo: when.to, limit: 20 },
    })
    const page = work.link('Candidates', 'hiring.candidates')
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
    if (!queue.length) return { text: `No application waits for review, as far as you can see in ${page}.` }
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

export const applicantLink = (work: Work, applicant: Pick<Application, 'id' | 'name'>) =>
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
    const { items } = await work.ask('hiring.apps', { q: name, limit: 20 })
    if (!items.length)
      return {
        text: `I can't find an application of “${name}” among those that you can see. While a job is reviewed blind, nobody is found by name.`,
      }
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

const inviteToInterview = skill({
  name: 'interview_invite',
  title: 'Find where an applicant is invited',
  module: 'hiring',
  by: 'hiring.apps',
  guides: true,
  asked: [
    'Invite {applicant} to an interview',
    'Call {applicant} for an interview',
    'Schedule an interview with {applicant}',
    'How do I invite an applicant to an interview?',
    '{applicant} কে ইন্টারভিউতে ডাকো',
    '{applicant} এর ইন্টারভিউ ঠিক করো',
  ],
  takes: { applicant: needed(someName('the applicant, by name', ['candidates']), 'Which applicant?') },
  async run(work, { applicant }) {
    const { groups } = await work.ask('search.all', applicant, { only: 'candidates', limit: MOST_NAMED })
    const found = groups.flatMap(({ items }) => items)
    const page = work.link('Candidates', 'hiring.candidates')
    if (!found.length) return { text: `I can't find an applicant “${applicant}”: look in ${page}.` }
    return {
      text: [
        'You invite an applicant from their application: press “Invite to an interview” there. They get your words, the time and the link by mail.',
        ...pointsOf(found, one => `${work.link(one.title, one.page, one.params)}: ${one.sub}`, page),
      ].join('\n'),
      found: plural(found.length, 'applicant'),
      isWritten: true,
    }
  },
})

const MOST_NAMED = 5

export const applicantSkills = [applied, reviewNext, findApplicant, inviteToInterview]
