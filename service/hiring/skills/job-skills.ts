/*
 * Answers questions about open jobs, and prepares posting, pausing, closing or opening them, as
 * five skills of the assistant. A sentence is matched by a skill's patterns and turned into
 * values, from which its run asks for the data and returns a text, or an act that describes the
 * change instead of making it. Changing a job and moving its last day both find it through ownJob,
 * so they ask back in the same way. Drafting a post and telling where posts are written share
 * jobWanted and postedByOthers, so a change to either reaches both.
 */
import { dayOfMoment, shortDay } from '../../../model/dates'
import { WORK_TYPES } from '../../../model/hiring/job'
import type { JobListRow } from '../../../model/hiring/job-methods'
import { isSameName } from '../../../model/names'
import { plural, upperFirst } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { leftIn } from '../../kernel/as-seen'
import { pointsOf } from '../../kernel/points'
import {
  act,
  type Found,
  MADE,
  needed,
  oneOf,
  skill,
  someDays,
  someForm,
  someName,
  someText,
  Unclear,
  undoBy,
  type Work,
} from '../../kernel/skill'
import { ableNamed } from '../../people'
import { hiddenApplicants } from './for-hiring-team'
import { listedApplicants } from './listed-applicants'
import { rankedAmongThem } from './ranking-asked'

/** Whom companies here look for most. */
export const JOBS_CALLED = [
  ...['operator', 'helper', 'supervisor', 'merchandiser', 'accountant', 'driver', 'officer', 'manager'],
  ...['inspector', 'designer', 'cutter', 'guard', 'cleaner', 'অপারেটর', 'হেলপার', 'ড্রাইভার', 'হিসাবরক্ষক'],
]

/**
 * It is read while jobsOpen is being built, so it must stand above that skill. Constants that are
 * read only inside a run, such as MOST_OPENED, may stand below.
 */
export const ONE_JOB = someName('one job, by its title; without it, all of them', ['jobs'], JOBS_CALLED)

/**
 * A piece of a pattern and no pattern by itself: it is put into both ASKS_WHERE_POSTED and
 * JOB_WANTED_IN_BANGLA. Keep its groups non-capturing, and bear in mind that a word added here
 * widens both.
 */
const JOB_POST =
  '(?:(?:job|chakri|জব|চাকরি)(?:r|er|র|ের)? ?(?:post|ad|biggapon|circular|পোস্ট|বিজ্ঞাপন|সার্কুলার)|niyog biggopti|নিয়োগ বিজ্ঞপ্তি)(?:ta|টা)?'
/**
 * These are mostly stems, and the patterns that end with them have no end anchor, so that any
 * ending passes: “khul” takes both “khulte” and “khulbo”.
 */
const POSTS =
  '(?:khul|banab|banat|banan|banao|dit|dib|dao|den|kort|korb|koro|খুল|বানা|দিত|দিব|দেব|দাও|দেন|করত|করব|করো)'

const SINCE_WHEN = [
  ...['longest', 'since when', 'how long', 'oldest', 'beshi din', 'koto din', 'kobe theke'],
  ...['বেশি দিন', 'কত দিন', 'কবে থেকে'],
]

/** "Kotodin dhore khali?", "since when are they open?": right after which jobs are open */
const OPEN_SINCE = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    "(?:since when|(?:for )?how long)(?: (?:(?:have|has|are|is|were) )?(?:they|these|those|it|that|this)(?:['’]ve)?(?: all| each)?(?: been)?)?(?: (?:open|vacant|empty|online|unfilled))?(?: (?:for|now|already|so far))?",
    '(?:(?:[eo]gul[aoi]|[eo]ta|pod(?: ?gul[aoi]|ta)?|এগুল[োাি]|ওগুল[োাি]|[এও]টা|পদ(?:গুল[োাি]|টা)?) )?(?:kot[ao] ?din|kobe|কত ?দিন|কবে) (?:dh?ore?|th?eke|holo|hoilo|ধরে|থেকে|হলো|হল)(?: (?:eta|egul[aoi]|এটা|এগুল[োাি]))?(?: (?:khali|khola|open|pore|খালি|খোলা|ওপেন|পড়ে))?(?: (?:achh?e|ase|আছে))?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/** "Which jobs are open?", "and who applied for the merchandiser one?": them by name, and not how many */
const WHO_APPLIED =
  /^(?:(?:and|so|ok) )?who(?: all| has| have|['’]s)? applied (?:for|as|to) (?:the |an? )?([\p{L} ]{3,60}?)(?: (?:one|job|post|position))?[^\p{L}\p{N}]*$/iu

/**
 * Beyond being words to listen for, these change the meaning of a span of days: with “applied”,
 * run reads it as when people applied, and otherwise as when jobs close.
 */
const APPLIED = ['applied', 'apply', 'applications', 'applicants', 'candidates', 'abedon', 'আবেদন', 'অ্যাপ্লাই']
const UNTIL_WHEN = [
  ...['close', 'end', 'last day', 'last date', 'deadline', 'until when', 'how much longer', 'শেষ তারিখ'],
  ...['ar koto din', 'kobe porjonto', 'kobe bondho', 'আর কত দিন', 'কবে পর্যন্ত', 'কবে বন্ধ'],
]

/** "My sister wants to work here, where can she apply?", "amar bhai kivabe apply korbe?" */
const HOW_TO_APPLY = writtenSo(
  "^(?:can i|i(?:[’']d)? (?:want|would like|like)(?: to)?) apply (?:for|as|to) |(?<![\\p{L}\\p{M}])(?:(?:where|how) (?:can|could|do|does|should|would|to|must)(?: \\p{L}+){0,3} (?:apply|send (?:her|his|their|a|the) cv)|(?:kivabe|kibhabe|kemne|kothay|kar kachh?e|কীভাবে|কিভাবে|কোথায়|কার কাছে) (?:(?:she|se|o|সে|ও) )?(?:apply|abedon|cv|আবেদন|অ্যাপ্লাই|এপ্লাই|সিভি) (?:kor|di|de|jo|কর|দি|দে|জ))",
)

/** "How many people do we still need?", "koto jon lok lagbe" */
const HOW_MANY_WANTED = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:how many (?!open|jobs|positions|vacanc|appl|cand)[^?]{0,40}(?:need|hire|short|looking for|wanted|missing)|(?:koto|koy|কত|কয়) ?(?:jon|জন) [^?]{0,30}(?:lagbe|dorkar|nibo|neya hobe|লাগবে|দরকার|নেব))(?![\\p{L}\\p{M}])',
)

/**
 * Besides listing jobs, this answers four narrower questions, told apart by its values: how to
 * apply, who applied within some days, since when jobs are open, and until when they are.
 */
const jobsOpen = skill({
  name: 'hiring_jobs',
  title: 'Look which jobs are open',
  module: 'hiring',
  by: 'hiring.jobs',
  asked: [
    'Which jobs are open?',
    'How many open jobs do we have?',
    'Which jobs close {closing}?',
    'When does the {job} job close?',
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
    'কয়টা পদে লোক লাগবে?',
    'What jobs do we have online?',
    '{job} এর জন্য কত জন অ্যাপ্লাই করেছে?',
  ],
  takes: {
    job: ONE_JOB,
    closing: someDays('days in which they stop taking applications, or people applied'),
    about: oneOf('where they ask only since or until when, or who applied', {
      since: SINCE_WHEN,
      until: UNTIL_WHEN,
      applied: APPLIED,
    }),
    how: someForm('only where they ask how or where one applies, in their words', HOW_TO_APPLY),
    wanted: someForm('only where they ask how many people are needed, in their words', HOW_MANY_WANTED),
  },
  // Reads a sentence that follows an answer of this skill. “Since when?” keeps the earlier values
  // and replaces only what it is about, so it stays with the same job. “And who applied for the
  // merchandiser one?” captures “merchandiser”, as the lazy group stops before “one”, and goes on
  // to job_applicants. Whatever fits neither is left to rankedAmongThem.
  next(text, before) {
    if (OPEN_SINCE.test(text)) return { skill: 'hiring_jobs', values: { ...before, about: 'since' } }
    const job = WHO_APPLIED.exec(text)?.[1]
    // "who applied for leave?" asks for colleagues
    return job && JOBS_CALLED.some(one => job.toLowerCase().includes(one))
      ? { skill: 'job_applicants', values: { job } }
      : rankedAmongThem(text, before)
  },
  // The order of the early returns matters: how to apply is told to everybody, before any check on
  // applicants, and the check on applicants comes before anything is counted by days.
  async run(work, { job: typed = '', closing, about, how, wanted }) {
    // “Open positions” consists of nothing but general words, so it becomes no title and all jobs
    // are meant. “Open operator” has a word of its own and is kept as typed.
    const job = EVERY_JOB.test(typed) ? '' : typed
    if (how) return howToApply(work)
    // The second argument is left out on purpose of the stricter answer: whoever sees only the
    // applicants they are to meet is told so too, even when one job is named, because their count
    // would be partial.
    const hidden = about === 'applied' && (await hiddenApplicants(work))
    if (hidden) return hidden
    if (closing && about === 'applied') return appliedWithin(work, job, closing)
    // Both ends of the span count. The days are compared as text, which orders them rightly only
    // while they are written year first and at full width. A job without a last day falls out as
    // soon as a span is given.
    const isClosing = ({ closesOn }: { closesOn: string }) =>
      !closing || (closesOn >= closing.from && closesOn <= closing.to)
    // The job with the most applicants comes first, which is what answers “Which job has the most
    // applicants?”. The filters have made a new array by then, so sorting in place leaves the
    // fetched list as it was.
    const open = (await work.ask('hiring.jobs'))
      .filter(({ status, archived }) => status === 'open' && !archived)
      .filter(isClosing)
      .sort((one, other) => other.applicants - one.applicants)
    const page = work.link('Jobs', 'hiring.jobs')
    // most people work on no job or on one, and may ask for a relative
    const [{ published, url }, { isAdmin }] = await Promise.all([
      work.ask('hiring.careers.get'),
      work.ask('people.boot'),
    ])
    // This is both a line of text and a flag. It is filled only if the careers page is published
    // and the reader is no People admin, and then the wording below also says that the list holds
    // just the jobs on which they work.
    const all =
      published && !isAdmin ? `Which jobs are open, and how to apply, stands on our careers page: ${url}` : ''
    // With a span of days, an empty result says only that nothing closes then, so the careers page
    // is named just when no span was asked for.
    if (!open.length)
      return {
        text: closing
          ? `No job closes ${closing.label}, as far as you can see in ${page}.`
          : all || `No job is open, as far as you can see in ${page}.`,
      }
    // A title that fits no open job still gets an answer: named is empty, shown falls back to all
    // open jobs, and the list below begins by saying that the title wasn't found.
    const named = job ? work.called(open, ({ title }) => title, job) : open
    const shown = named.length ? named : open
    if (about === 'since') {
      // The publishing moment is taken from each job's own record, at one request per job. They
      // run side by side, and MOST_OPENED caps how many there are.
      const jobs = await Promise.all(
        shown.slice(0, MOST_OPENED).map(({ id }) => work.ask('hiring.job.get', id)),
      )
      // Oldest first. It relies on publishedAt being a string in one format for each of them,
      // since a null would throw here.
      jobs.sort((one, other) => one.publishedAt.localeCompare(other.publishedAt))
      return {
        text: [
          'Open the longest:',
          ...pointsOf(
            jobs,
            ({ id, title, publishedAt }) =>
              `${work.link(title, 'hiring.job', { id })}, since ${shortDay(dayOfMoment(publishedAt), true)}`,
            page,
            shown.length,
          ),
        ].join('\n'),
        found: plural(shown.length, 'job'),
      }
    }
    const linkTo = ({ id, title }: (typeof shown)[number]) => work.link(title, 'hiring.job', { id })
    // The applicants of a job include those who only began to apply, so these are taken off and
    // told apart: 12 applicants of whom 3 started, with 4 to review, read as 9 applicants, 3 more
    // who began and 4 to review. Zeros and false drop out in the filter. A missing last day is
    // mentioned only to somebody who asked until when.
    const standing = ({ applicants, counts: { started = 0 }, toReview, closesOn }: (typeof shown)[number]) =>
      [
        plural(applicants - started, 'applicant'),
        started && `${started} more began to apply`,
        toReview && `${toReview} to review`,
        closesOn ? `until ${shortDay(closesOn, true)}` : about === 'until' && 'no last day is set',
      ]
        .filter(Boolean)
        .join(', ')
    const [only, ...others] = named
    // One sentence is enough if the typed title fits exactly one job. Without a title, even a
    // single open job goes through the list below, which also carries the line about the careers
    // page.
    if (job && only && !others.length)
      return { text: `${linkTo(only)} is open: ${standing(only)}.`, found: '1 job' }
    // With 7 open jobs of which 2 fit the title, the heading says “2 of 7 open jobs”. If none
    // fits, shown equals open, so the heading gives the full count after the line that the title
    // wasn't found.
    return {
      text: [
        ...(wanted
          ? ['How many people are wanted for a job isn’t kept here, only which jobs are open.']
          : []),
        ...(named.length ? [] : [`I can't find “${job}” among the open jobs${all && ' on which you work'}.`]),
        shown.length < open.length
          ? `${shown.length} of ${open.length} open jobs:`
          : `${plural(shown.length, 'job')} ${all ? 'on which you work ' : ''}${shown.length === 1 ? 'is' : 'are'} open:`,
        ...pointsOf(shown, one => `${linkTo(one)}: ${standing(one)}`, page),
        ...(all ? [all] : []),
      ].join('\n'),
      found: plural(shown.length, 'job'),
    }
  },
})

/**
 * The address is given only once the page is published. Before that, the answer names those who
 * are able to save the careers page.
 */
async function howToApply(work: Work): Promise<Found> {
  const { published, url } = await work.ask('hiring.careers.get')
  return {
    text: published
      ? `Whoever wants to work here applies on our careers page, where the open jobs stand: ${url}`
      : `Our careers page isn’t open yet: ask ${await ableNamed(work, 'hiring.careers.save')}.`,
  }
}

/** "Open positions e koyjon apply korse" names none of them. */
const EVERY_JOB =
  /^(?:(?:the|our|all|any|most|each|every|open|vacant|current|running|khola|jobs?|positions?|posts?|vacanc(?:y|ies)|circulars?|খোলা|সব|চাকরি|পদ)\s*)+$/iu

async function appliedWithin(
  work: Work,
  typed: string,
  { from, to, label }: Record<'from' | 'to' | 'label', string>,
) {
  // Closed and archived jobs stay in here, unlike in the list of open ones, as people may have
  // applied to a job within those days that has closed since.
  const jobs = await work.ask('hiring.jobs')
  const [job] = typed ? work.called(jobs, ({ title }) => title, typed) : []
  const page = work.link('Candidates', 'hiring.candidates')
  // This has to return before the count: with no job its id would be undefined, and the total
  // would no longer be about the title that was typed.
  if (typed && !job)
    return { text: `I can’t find a job called “${typed}” that you can see: look in ${page}.` }
  // Only the total is used, and it covers what the reader can see, which is why the answer says
  // so. Without a typed title no job is set, and the count runs across jobs.
  const { total } = await listedApplicants(work, { job: job?.id, sentFrom: from, sentTo: to })
  const found = total ? plural(total, 'person', 'people') : 'Nobody'
  return {
    text: `**${found}** applied${job ? ` for ${job.title}` : ''} ${label}, as far as you can see in ${page}.`,
    found,
  }
}

/**
 * The limit on single requests when asking since when jobs are open. The full number still goes to
 * pointsOf, as the fetched list may be shorter than what was found.
 */
const MOST_OPENED = 20

/**
 * It only shows the way and changes nothing. Its hears returns an empty object for a match, as the
 * skill takes no values, and undefined for none. Sentences that draftJob hears through jobWanted
 * are heard here too.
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
  // whoever may begin no post is told who does
  hears: text => (ASKS_WHERE_POSTED.test(text) || MAY_WE_POST.test(text) || jobWanted(text) ? {} : undefined),
  takes: {},
  run: async work =>
    (await postedByOthers(work)) ?? {
      text: `You write it on ${work.link('Jobs', 'hiring.jobs')}: press “New job” there. Nobody sees it before you publish it.`,
    },
})

/** "Job post kothay khulbo?", "I want to open a job post", with no job named */
const ASKS_WHERE_POSTED = new RegExp(
  `^(?:ami |amra |ekta |notun |আমি |আমরা |একটা |নতুন )*${JOB_POST} (?:(?:kothay|kivabe|kibhabe|কোথায়|কীভাবে|কিভাবে) )?${POSTS}`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Can I post a job for an ironing operator?" */
const MAY_WE_POST =
  /^(?:can|could|may|shall|should) (?:i|we) (?:post|advertise|open|put up|publish) (?:an? |the )?(?:new )?(?:job|vacancy|position)(?: (?:post|ad))?(?: (?:for|as) [\p{L} ]{3,50})?[^\p{L}\p{N}]*$/iu

/** Whoever leads others sees the jobs that they hire for, and begins none. */
async function postedByOthers(work: Work): Promise<Found | undefined> {
  // Somebody with no hiring part in boot is treated like one who can't create. Undefined means
  // that they may post, and both callers go on only then.
  const { hiring } = await work.ask('boot')
  if (hiring?.canCreate) return undefined
  return {
    text: `I posted nothing, as you can’t post jobs here. That is done by ${await ableNamed(work, 'hiring.careers.save')}: tell them whom you need.`,
  }
}

/**
 * The keys have to match the choices of “what” in changeJob. The last field is the status that a
 * job has after the act, and run compares it with the present one: closing a job whose status is
 * “closed” is answered without an act.
 */
const ACTS = {
  pause: { fn: 'hiring.job.pause', words: 'Pause', makes: 'paused' },
  close: { fn: 'hiring.job.close', words: 'Close', makes: 'closed' },
  open: { fn: 'hiring.job.publish', words: 'Open', makes: 'open' },
} as const

/** In Bangla, to stop for now begins with the words for closing it. */
const PAUSED = [
  ...['pause', 'stop taking', 'আবেদন বন্ধ', 'নেওয়া বন্ধ', 'নেয়া বন্ধ', 'neya bondho'],
  ...['আপাতত বন্ধ', 'apatoto bondho', 'সাময়িক বন্ধ', 'সাময়িকভাবে বন্ধ', 'বন্ধ রাখো', 'বন্ধ রাখেন'],
]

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
        pause: PAUSED,
        close: ['close', 'end the', 'end this', 'বন্ধ'],
        open: ['open', 'publish', 'reopen'],
      }),
      'Shall I pause it, close it or open it?',
    ),
  },
  async run(work, { job, what }) {
    // A row and a finished answer are told apart by the “text” field alone, so this breaks if job
    // rows ever get a field of that name.
    const found = await ownJob(work, job)
    if ('text' in found) return found
    const link = work.link(found.title, 'hiring.job', { id: found.id })
    const { fn, words, makes } = ACTS[what]
    if (found.status === makes) return { text: `${link} is ${makes} already.` }
    // Nothing has changed when run returns: it hands over one act with the function, the id of the
    // job and what to show about it.
    return {
      acts: [
        act(fn, [found.id], {
          title: `${words} the job ${found.title}`,
          details: [
            { k: 'Job', v: found.title },
            { k: 'Applicants', v: String(found.applicants) },
            ...(what === 'pause' ? [{ k: 'Until', v: 'You open it again: it doesn’t by itself' }] : []),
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

/** The one job that is called so, of those that they may change. */
async function ownJob(work: Work, job: string): Promise<JobListRow | Found> {
  // There are three ways out: the row, if one job fits; a text with links, if several have the
  // very name; and a thrown Unclear that asks which title is meant. Archived jobs and those that
  // the reader can't edit are left out before the title is looked up, so they are never offered.
  const jobs = (await work.ask('hiring.jobs')).filter(({ archived, canEdit }) => !archived && canEdit)
  const named = work.called(jobs, ({ title }) => title, job)
  const [found, other] = named
  const page = work.link('Jobs', 'hiring.jobs')
  // Checked before the question below, which would otherwise have no titles to offer.
  if (!jobs.length) return { text: 'There is no job that you could change.' }
  // A single match is accepted even if its title differs from what was typed. With several, asking
  // helps only while the titles differ from the typed one. Doubles are taken out of the options,
  // so two jobs called “Guard” make one choice.
  if (!found || (other && !isSameName(found.title, job)))
    throw new Unclear('job', {
      question: found ? 'Which one?' : `I can't find a job called “${job}”. Which one is it?`,
      options: [...new Set((found ? named : jobs).map(({ title }) => title))]
        .slice(0, 8)
        .map(label => ({ label })),
    })
  // From here on, several jobs fit and the first has exactly the typed name, so choosing a title
  // again would lead nowhere. Links with place and status let the reader tell them apart.
  if (!other) return found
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
}

const POST = '(?:job|post|position|vacancy|ad|circular|pod|biggapon|পদ|পোস্ট|চাকরি|জব|সার্কুলার|বিজ্ঞাপন)'
/**
 * The named group may stand only once in each form below, and hears reads the title from it by
 * this name. It is lazy, so that “operator job” gives “operator” and leaves “job” to the next
 * part.
 */
const JOB = '(?<job>[\\p{L}\\p{M} -]{3,40}?)'
/** "Keep the operator job open two more weeks", "merchandiser er job ta bondho koro na, 28 porjonto thak" */
const UNTIL = [
  `^(?:(?:please|pls|can you|could you|we should)[\\s,]+)*(?:keep|leave|hold) (?:the |our )?${JOB}(?: ${POST})* (?:open|online|up|running) (?:for|until|till|up to|to|longer|another|a|one|two|three|\\d)`,
  `^(?:(?:please|pls|can you|could you)[\\s,]+)*(?:(?:extend|prolong) (?:the )?(?:(?:last (?:day|date)|deadline) (?:of|for) )?|(?:move|change|set|push|shift) the (?:last (?:day|date)|deadline) (?:of|for) )(?:the |our )?${JOB} ${POST}(?![\\p{L}\\p{M}])`,
  `^${JOB}(?: ?(?:er|r|এর|ের|র))? ${POST}(?: ?(?:er|r|ের|র))?(?: ?(?:ta|টা))?(?:র|r)? (?=.*(?:porjonto|pojonto|din|sh?omoy|tarikh|date|পর্যন্ত|দিন|সময়|তারিখ|ডেট)).*(?:khola|open|chalu|thak|rakh|barao|bariye|barano|pichh?|খোলা|ওপেন|চালু|থাক|রাখ|বাড়া|বাড়িয়ে|পিছ)[\\p{L}\\p{M}]*(?: [dদ][\\p{L}\\p{M}]+)?[^\\p{L}\\p{M}]*$`,
].map(form => writtenSo(form))

const jobUntil = skill({
  name: 'job_until',
  title: 'Find where the last day of a job is set',
  module: 'hiring',
  by: 'hiring.job.pause',
  guides: true,
  changes: false,
  asked: [
    'Extend the job {job} until {until}',
    'Change the last day of the job {job} to {until}',
    'Keep the job {job} open until {until}',
    '{job} পদের আবেদনের সময় {until} পর্যন্ত বাড়াও',
  ],
  hears(text) {
    // The forms are tried on their own and the first captured title counts: “Keep the operator job
    // open two more weeks” gives “operator” by the first form.
    const job = UNTIL.map(form => form.exec(text)?.groups?.job).find(Boolean)
    return job ? { job } : undefined
  },
  takes: {
    job: needed(someName('the title of the job', ['jobs'], JOBS_CALLED), 'Which job?'),
    until: someDays('until when people can apply'),
  },
  async run(work, { job }) {
    const found = await ownJob(work, job)
    if ('text' in found) return found
    const { id, title, status, closesOn } = found
    // The last day is told only for an open job. For a paused one the answer ends with its status,
    // as nobody can apply before it is opened again.
    const last = closesOn ? `takes applications until ${shortDay(closesOn, true)}` : 'has no last day'
    return {
      text: `I changed nothing: you set the last day yourself. Open ${work.link(title, 'hiring.job', { id })}, under “Applications close”. It is ${status}${status === 'open' ? `, and ${last}` : ''}.`,
    }
  },
})

const draftJob = skill({
  name: 'job_draft',
  title: 'Begin a job post',
  module: 'hiring',
  // who may change a job may not always begin one: those who may copy one may
  by: 'hiring.job.duplicate',
  asked: [
    'Post a job for a {title} in {location}',
    'Make a job post for a {title}',
    'Create a job called “{title}”',
    'We need a new {title}, write a job post',
    '{title} পদের বিজ্ঞাপন বানাও',
    '{title} এর জন্য একটা জব পোস্ট তৈরি করো',
  ],
  hears(text) {
    // Only JOB_WANTED has a group for the place, so for the other two patterns it stays undefined
    // and is left out. “Need 2 more ironing operators, can we post the job” has “2 more” as
    // several, so the title loses its plural s and becomes “ironing operator”. Without a number a
    // final s is kept, as it may belong to the word.
    const { several, title, location } = jobWanted(text)?.groups ?? {}
    // The patterns match the working time without capturing it, so it is looked for in the whole
    // sentence. Full time needs no search, as run falls back to it.
    const hours = /\bpart[ -]?time\b/i.test(text) && 'part-time'
    return title
      ? {
          title: several ? title.replace(/s$/i, '') : title,
          ...(location && { location }),
          ...(hours && { hours }),
        }
      : undefined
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
  // Whoever can't create posts gets the names of those who can, and no act is prepared for them.
  async run(work, { title: typed, location = '', hours = 'full-time' }) {
    const others = await postedByOthers(work)
    if (others) return others
    // Both ends are trimmed in one pass, for which the g flag is needed: “the night guard job”
    // becomes “Night guard”.
    const title = upperFirst(typed.replace(/^(?:the|an?) | (?:job|post|position)$/gi, ''))
    // An open job of the same name doesn't stop the draft. It only adds a warning with a link,
    // since a second post may be wanted.
    const open = (await work.ask('hiring.jobs')).find(
      job => job.status === 'open' && !job.archived && isSameName(job.title, title),
    )
    return {
      ...(open && {
        text: `${work.link(open.title, 'hiring.job', { id: open.id })} is open already, so this would be a second post for it.`,
      }),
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
          undo: {
            ...undoBy('hiring.job.remove', [MADE, { withApplicants: false }]),
            asLeft: leftIn('hiring.job.get', [MADE], ['rev', 'status', 'applications']),
          },
        }),
      ],
    }
  },
})

/**
 * The first pattern that matches wins. Each has a title group, on which draftJob relies. The
 * patterns may stand below this function because it runs only when a sentence is heard, after the
 * module has loaded.
 */
const jobWanted = (text: string) =>
  JOB_WANTED.exec(text) ?? PEOPLE_NEEDED.exec(text) ?? JOB_WANTED_IN_BANGLA.exec(text)

/** "Need 2 more ironing operators, can we post the job" */
const PEOPLE_NEEDED =
  /^(?:(?:we|i) )?(?:need|want|are short of) (?:an? |(?<several>(?:(?:\d+|two|three|four|five|six|ten|some|more|new|another) )+))?(?<title>[\p{L} ]{3,50}?)(?:[,.;] ?| and )(?:so |then )?(?:(?:can|could|shall|should) (?:we|i|you) |please |pls |let['’]?s )?(?:post|advertise|open|put up|publish) (?:an? |the |that |it)?(?:new )?(?:job|vacancy|position|post|circular|ad)?(?: (?:post|ad))?(?: for (?:it|them|that))?[^\p{L}\p{N}]*$/iu

/** "Post a job for a night guard, full time in Gazipur" */
const JOB_WANTED =
  /^(?:please )?(?:post|create|make|draft|write|start|open|put up) (?:an? )?(?:new )?(?:job|vacancy|job post|job ad)(?: post| ad)? (?:for|as) (?:an? |(?<several>(?:(?:\d+|two|three|four|five|six|ten|some|more) )+))?(?<title>[\p{L} ]{3,50}?)(?:,? (?:full|part)[ -]?time)?(?:(?:,? (?:in|at) |, (?=\p{L}+(?:,|[\s.!]*$))(?!(?:please|pls|asap|urgent|urgently|now|today)\b))(?<location>[\p{L} ]{3,40}?))?(?:,? (?:full|part)[ -]?time)?[\s.!]*$/iu
/** "Ekta sewing operator er job post khulte chai, 5 jon lagbe" */
const JOB_WANTED_IN_BANGLA = new RegExp(
  `^(?:(?:ami|amra|ekta|notun|আমি|আমরা|একটা|একটি|নতুন|\\S{1,4} ?(?:jon|জন)) )*(?<title>[\\p{L}\\p{M} ]{3,50}?)(?: (?:er|r|এর|pod(?:er|e)|পদের|পদে)|ের)(?: jonno| জন্য)?(?: ekta| একটা| notun| নতুন)* ${JOB_POST} ${POSTS}`.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * The skills aren't exported one by one, so a new one has to be added to this list to leave the
 * module.
 */
export const jobSkills = [jobsOpen, draftJob, postJob, jobUntil, changeJob]
