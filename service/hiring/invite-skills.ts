/*
 * Defines two hiring skills, each with sample questions, typed inputs and a run step. The
 * interview one changes nothing: it searches for the applicant and answers with links to press on
 * from. The job one answers with an act for hiring.job.save, together with the details to show and
 * a way to undo it. Both end up in the exported list.
 */
import { WORK_TYPES } from '../../model/hiring/job'
import { plural } from '../../model/words'
import { pointsOf } from '../kernel/points'
import { act, MADE, needed, oneOf, skill, someName, someText, undoBy } from '../kernel/skill'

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
    // The search covers candidates alone and answers in groups, so the items are flattened into
    // one list before they are counted and linked.
    const { groups } = await work.ask('search.all', applicant, { only: 'candidates', limit: MOST_NAMED })
    const found = groups.flatMap(({ items }) => items)
    const page = work.link('Candidates', 'hiring.candidates')
    // With no match the answer names what was looked for and links to the full list, and leaves
    // out the count.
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

/**
 * Declared below its use, which works because run reads it only when called, after the module has
 * loaded.
 */
const MOST_NAMED = 5

const draftJob = skill({
  name: 'job_draft',
  title: 'Begin a job post',
  module: 'hiring',
  by: 'hiring.job.save',
  asked: [
    'Post a job for a {title} in {location}',
    'Make a job post for a {title}',
    'Create a job “{title}”',
    'We need a new {title}, write a job post',
    '{title} পদের বিজ্ঞাপন বানাও',
    '{title} এর জন্য একটা জব পোস্ট তৈরি করো',
  ],
  hears(text) {
    // A text that doesn't match gives null, so the empty array leaves title undefined and hears
    // returns undefined. From “Post a job for a night guard, full time in Gazipur” come the title
    // “night guard” and the location “Gazipur”; location is left out when no place is named.
    const [, title, location] = JOB_WANTED.exec(text) ?? []
    return title ? { title, ...(location && { location }) } : undefined
  },
  takes: {
    title: needed(someText('the title of the job, such as “Night guard”'), 'Which job is it?'),
    location: someText('where the work is'),
    hours: oneOf(
      'how it is worked',
      Object.fromEntries(
        Object.entries(WORK_TYPES).map(([key, label]) => [
          key,
          [label.toLowerCase(), label.replace('-', ' ')],
        ]),
      ),
    ),
  },
  async run(_work, { title: typed, location = '', hours = 'full-time' }) {
    // Only the first letter is raised, so “night guard” becomes “Night guard” and capitals further
    // on stay as typed.
    const title = typed.charAt(0).toUpperCase() + typed.slice(1)
    return {
      acts: [
        act('hiring.job.save', [{ id: '', title, location, workType: hours }], {
          title: `Begin the job post “${title}”`,
          details: [
            { k: 'Job', v: title },
            { k: 'Where', v: location || 'Not said' },
            { k: 'How', v: WORK_TYPES[hours as keyof typeof WORK_TYPES] },
            { k: 'Who sees it', v: 'Nobody outside, until it is finished and published' },
          ],
          show: { page: 'hiring.jobs', params: {} },
          undo: undoBy('hiring.job.remove', [MADE, { withApplicants: false }]),
        }),
      ],
    }
  },
})

/** "Post a job for a night guard, full time in Gazipur" */
const JOB_WANTED =
  /^(?:please )?(?:post|create|make|draft|write|start|put up) (?:an? )?(?:new )?(?:job|vacancy|job post|job ad)(?: post| ad)? (?:for|as) (?:an? )?([\p{L} ]{3,50}?)(?:,? (?:full|part)[ -]?time)?(?:,? (?:in|at) ([\p{L} ]{3,40}?))?(?:,? (?:full|part)[ -]?time)?[\s.!]*$/iu

export const inviteSkills = [inviteToInterview, draftJob]
