/*
 * Answers three kinds of questions: how hiring stands, which interviews there are or were, and
 * where applicants come from. Each skill lists example questions and the values it takes, and its
 * run asks for data through work.ask and writes the text to show. Most of the code serves the
 * interviews: patterns recognise sentences, hears turns them into a name and flags, next handles a
 * follow-up, and run merges interviews with the asker's own invitations before it picks and words
 * the lines. TO_COME, isAhead and the other helpers below that skill are read when run is called,
 * after the module has loaded.
 */
import { addDays, bdMoment, shortDay } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { APPLICANT_SOURCES } from '../../../model/hiring/application'
import type { InterviewCall, Rsvp } from '../../../model/hiring/calls'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { timeText } from '../../../model/time/pattern-words'
import { lowerFirst, plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import { pastDays, skill, someDays, someForm, someName, type Work } from '../../kernel/skill'
import { applicantLink } from './applicant-skills'
import { JOBS_CALLED } from './job-skills'
import { ONE_SOURCE } from './source-named'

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
    'How long does it take us to hire somebody?',
  ],
  takes: {},
  async run(work) {
    const { kpis, attention } = await work.ask('hiring.overview', { days: 30 })
    const { openJobs, applicants, approved, toReview, medianDaysToHire: days } = kpis
    // All three at zero may mean that nothing goes on or that the asker isn't shown it, so the
    // answer says that others may see more instead of calling hiring empty.
    if (!openJobs && !applicants && !toReview)
      return {
        text: `You see no open job and no new application in ${work.link('Hiring', 'hiring.home')}. Whoever runs hiring may see more.`,
      }
    // A median of null leaves its sentence out, while 0 is told; 12.6 becomes 13 days. The points
    // that need attention come last, each linked to its job.
    return {
      text: [
        `**${plural(applicants, 'person', 'people')}** began to apply in the last 30 days, and ${approved} of them ${approved === 1 ? 'was' : 'were'} hired. ${plural(openJobs, 'job')} ${openJobs === 1 ? 'is' : 'are'} open.`,
        `${plural(toReview, 'application')} ${toReview === 1 ? 'waits' : 'wait'} for a decision: see ${work.link('Hiring', 'hiring.home')}.`,
        ...(days === null
          ? []
          : [`From applying to being hired it took ${plural(Math.round(days), 'day')}.`]),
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

/** "Koyjon ke interview korsi", "whom did we interview?", "কয়জনের ইন্টারভিউ হয়েছে": those of tomorrow are no answer */
const INTERVIEWED = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${[
    '(?<!being |be )interviewed|did \\p{L}+ interview|(?:had|took|gave|came (?:to|for)) (?:(?:the|an|their|our) )?interviews?',
    'interviews? (?:did (?:we|i)|(?:were|was) (?:held|done)|(?:have |has )?(?:took|taken) place)',
    'interview (?:ho(?:i|y|ye)(?:s|chh?)e|hol?o|(?:[nd]i(?:y?e)?|kore?)(?:s|chh?)(?:i|en?)|(?:[nd]i|kor)l(?:am|o|en))',
    'ইন্টারভিউ (?:হয়েছে|হইছে|হলো?|(?:নিয়ে|দিয়ে|করে)ছ(?:ি|ে|েন)|(?:নি|দি)ছ(?:ি|ে)|(?:নি|দি|কর)ল(?:াম|ো|েন)?)',
  ].join('|')})(?![\\p{L}\\p{M}])`.normalize('NFKC'),
  'iu',
)

/**
 * Eats agreeing words before the actual wish, as many as there are, or none. In “ok give her
 * monday 4:30pm then” it takes “ok ”, then “give her ” follows, the day and the hour fit
 * DAY_OR_HOUR, and “then” is allowed at the end, so MOVES_ONE fits.
 */
const AGREED =
  '(?:(?:ok(?:ay|e)?|then|so|and|well|fine|a(?:ch)?chh?a|thik (?:ase|achh?e)|tah?ole|taile|ওকে|আচ্ছা|ঠিক আছে|তাহলে|তাইলে)[\\s,]+)*'
/** A word that says when, and nothing else */
const DAY_OR_HOUR = `(?:${[
  '(?:sun|mon|tues|wednes|thurs|fri|satur)day|to(?:day|morrow)|next|coming|half|past|morning|afternoon|evening|noon',
  '(?:robi|sh?om|mong[ao]l|bud?h|b?ri?h[ao]?sh?poti|sh?ukro?|sh?oni)bar(?:e|er)?|(?:agami ?)?kal(?:ke)?|porsh?u|porer|agami|din',
  '(?:sh?okal|dupur|bik[ae]l|sh?ond?ha)(?:e|y)?|sa[rd]h?e|t(?:a|ay|ar)|baje|dike',
  '(?:রবি|সোম|মঙ্গল|বুধ|বৃহস্পতি|শুক্র|শনি)বার(?:ে|ের)?|(?:আগামী ?)?কাল(?:কে)?|পরশু|পরের|আগামী|দিন',
  '(?:সকাল|দুপুর|বিকাল|বিকেল|সন্ধ্যা)(?:ে|য়)?|সাড়ে|পৌনে|সোয়া|টা(?:য়|র)?|দিকে',
  '[\\d০-৯]{1,2}(?:[:.][\\d০-৯]{2})?(?: ?(?:[ap]m|t(?:ay?|ar)|টা(?:য়|র)?))?',
].join('|')})(?![\\p{L}\\p{M}])`

/** "Ami shokale thakbo na, 3 tay nao" */
const WHY_FIRST = '(?:(?:i|we|ami|amra|আমি|আমরা) [^,;.?]{3,60}[,;.] *)?'

/** "Move the first one to Monday", "prothom ta shombar nao", said of the interviews just told */
const MOVES_ONE = new RegExp(
  [
    '^(?:(?:please|pls|can you|could you|and|ok)[\\s,]+)*(?:move|shift|push|postpone|put off|delay|bring forward|reschedule|change|cancel|call off) (?:it|that|this|them|both|hers|his|her|him|theirs|(?:the )?(?:first|second|third|last|other|1st|2nd|3rd)(?: (?:one|interview|candidate|applicant))?)(?![\\p{L}\\p{M}])(?!.*(?:task|lead))',
    '^(?:can|could) (?:we|i) (?:do|have|hold) (?:it|that|the \\p{L}+ one) .*instead',
    '^(?:(?:prothom|first|second|ditiyo|last|sh?esh|প্রথম|দ্বিতীয়|শেষ) ?(?:ta|ti|jon|টা|টি|জন)(?:r|er|র)?|eta|ota|oita|এটা|ওটা|(?:tar|or|[uo]nar|তার|ওর|[উও]নার) (?:sh?omoy|time|সময়|টাইম)) .*(?:pichh?|agiye|sh?or|shift|bod[ao]?l|cancel|batil|n(?:ao|en|in)|kor|পিছ|এগিয়ে|সর|বদল|বাতিল|নাও|নেন|নিন|কর)[\\p{L}\\p{M}]*(?: [dদ][\\p{L}\\p{M}]+)?(?:, (?=.*\\d|.*[০-৯])[^,;]{2,40})?[^\\p{L}\\p{N}]*$',
    // "একদিন পিছিয়ে দাও"
    `^${AGREED}(?:(?:ek|dui|\\d|এক|দুই|[০-৯]) ?(?:din|ghonta|দিন|ঘণ্টা|ঘন্টা) )?(?:pichh?(?:iy?e|ao|an)|agiy?e|agao|পিছিয়ে|পিছাও|পিছান|এগিয়ে)(?: (?:d|n|a|দ|ন|আ)[\\p{L}\\p{M}]+)?[^\\p{L}\\p{N}]*$`,
    // "ok, give her Monday 4:30 pm then", "তাহলে সোমবার বিকাল সাড়ে ৪টায় দাও"
    `^${AGREED}${WHY_FIRST}(?:give|set|make|put|fix|do|book) (?:(?:it|that|her|him|them) )?(?:(?:for|on|at|to|an?|the|${DAY_OR_HOUR})[\\s,]+)*${DAY_OR_HOUR}(?: (?:then|instead|please|pls))*[^\\p{L}\\p{N}]*$`,
    `^${AGREED}${WHY_FIRST}(?:(?:take|oke|eta|ota|(?:or|tar|[uo]nar) ?ta|তাকে|ওকে|এটা|ওটা|(?:ওর|তার|[উও]নার) ?টা) )?(?:${DAY_OR_HOUR}[\\s,]+)+(?:(?:fix|set|thik|ঠিক|ফিক্স) )?(?:d(?:ao|en|in)|n(?:ao|en|in)|kor(?:o|en|un)|rakh(?:o|en|un)|দাও|দেন|দিন|নাও|নেন|নিন|কর(?:ো|েন|ুন)|রাখ(?:ো|েন|ুন))[^\\p{L}\\p{N}]*$`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "Who is interviewing her?", "ke nibe interview?" stands with each of them */
const WHO_HOLDS_IT = writtenSo(
  "^(?:(?:and|so) )?who(?:[’']?s| is| are| will| does| do)? (?:be )?(?:interview|hold|meet|tak)(?:s|ing|e|es)? (?:the interview|\\p{L}+(?: \\p{L}+)?)[^\\p{L}]*$",
  "|^(?:(?:and|so) )?who(?:[’']?s| is| are| will)? (?:be )?(?:ask(?:s|ing)? the questions|(?:on|in) the panel)(?: (?:there|then))?[^\\p{L}]*$",
  '|^(?:(?:tar|or|[uo]nar|তার|ওর|[উও]নার) )?(?:interview |ইন্টারভিউ )?(?:ke ke|ke|kara|কে কে|কে|কারা) (?:n[ie]b|nicch?h?|নিব|নেব|নিচ্ছ)[\\p{L}\\p{M}]*(?: (?:interview|ইন্টারভিউ))?[^\\p{L}\\p{M}]*$',
)

/** "Who confirmed?", "ke ke ashbe bolse": what they answered stands with each */
const WHO_COMES = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:who(?: all)?(?: of them)? (?:has |have |will |is |are )?(?:confirm(?:ed)?|answered|replied|accepted|com(?:e|es|ing)|said yes)',
  '|(?:ke ke|kara|ke|কে কে|কারা|কে) (?:confirm|ash?|raji|কনফার্ম|আস|রাজি)[\\p{L}\\p{M}]*(?: (?:kor|bol|ho|কর|বল|হ)[\\p{L}\\p{M}]*)?)(?: (?:so far|yet|already|there))*[^\\p{L}\\p{M}]*$',
)

/** "I can't make it on Saturday, can Farhana do it instead?", said of those interviews: it asks for no leave */
const CANT_HOLD_IT =
  /^(?:(?:but|sorry|oh|and)[\s,]+)*i (?:can['’]?t|cannot|can not|won['’]?t(?: be able to)?|am not able to) (?:make it|be there|come|attend|join|do it|hold it|take it)(?!\p{L})(?! to (?:work|the office|the factory))/iu

/** "Nasima Akter can't come on Sunday, what time did she say suits her?": what they wrote stands with their interview. */
const WHEN_IT_SUITS = [
  "^(?<whose>[\\p{L}. ]{3,40}?) (?:can['’]?t|cannot|can not|won['’]?t|isn['’]?t able to) (?:come|make it|attend)[^?]{0,60}interview[^?]{0,60}(?:when|what|which)[^?]{0,60}(?:suits?|works?|prefers?|(?:can|could) s?he|s?he (?:can|could))(?!\\p{L})",
  '^(?:when|(?:what|which) (?:other )?(?:time|day|date)s?) (?:(?:did|does|do|would) )?(?!(?:s?he|they) )(?<whose>[\\p{L}. ]{3,40}?) (?:say|said|write|wrote|ask for|want|prefer)[^?]{0,60}(?:interview|suits?(?!\\p{L}))',
  // why they ask for another one is written there as well
  "^why (?:does|did|is|would|(?:ca|wo|does)n['’]?t|cannot) (?!(?:s?he|they|we|i|you) )(?<whose>[\\p{L}. ]{3,40}?) (?:want|ask|need|prefer|request|com(?:e|ing)|make|attend)[^?]{0,60}interview",
  '^(?=.*(?:keno|কেন)(?![\\p{L}\\p{M}]))(?=.*(?:interview|ইন্টারভিউ))(?=.*(?:bod[ao]?l|change|onno|pichh?|ash?te|বদল|চেঞ্জ|পরিবর্তন|অন্য|পিছ|আসতে))(?:(?:keno|কেন) )?(?!(?:am(?:i|ra)|apni|আমি|আমরা|আপনি) )(?<whose>[\\p{L}\\p{M}. ]{3,40}?)(?: (?:er|r|এর))? (?:keno|interview|onno|কেন|ইন্টারভিউ|অন্য)',
].map(form => new RegExp(form.normalize('NFKC'), 'iu'))
/**
 * Catches two questions: which time suits somebody, and whether somebody said yes. The stretches
 * between the words may not cross a question mark, so “which” and “suits” have to stand in the
 * same question, and the limits in braces keep them near each other.
 */
const SUITS =
  /^[^?]{0,200}(?:when|which|what) [^?]{0,60}(?<!\p{L})(?:suits?|prefers?)(?!\p{L})[^?]{0,60}|^(?:did|has|have) [^?]{3,60}? (?:sa(?:y|id) yes|confirm(?:ed)?|agreed?|accept(?:ed)?)(?!\p{L})[^?]{0,60}/iu

/** "Has Lamia been called for an interview yet?", "Lamia ke ki interview e daka hoise?" */
const INVITED = new RegExp(
  [
    '^(?:has|have|was|did we|is) (?:already )?(?:(?:invited?|called?) )?(?<who>(?!(?:any|some|every|no)\\s?(?:one|body)|he |she |they |it |you |we |i )[\\p{L}. ]{3,40}?)(?: (?:been|already))*(?: (?:invited|called|asked))?(?: (?:in|over))? (?:for|to) (?:an? |the |her |his )?interview(?: (?:yet|already))*[^\\p{L}]*$',
    '|^(?!(?:ka|ta|o|ama)(?:ke|re) |(?:কা|তা|ও|আমা)কে )(?<whom>[\\p{L}\\p{M}. ]{3,40}?) ?(?:ke|re|কে|রে) (?:(?:ki|কি) )?(?:interview|ইন্টারভিউ)(?: ?(?:te|e|r jonn?o|er jonn?o|তে|য়ে|ে|এ|এর জন্য|র জন্য|য়ের জন্য|ের জন্য))? (?:daka|call|invite|ডাকা|কল|ইনভাইট)(?: (?:kora|করা))? (?:ho[iy]\\S*|হ(?:য়ে|ই)\\S*)(?: (?:ki|কি))?[^\\p{L}\\p{M}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Who interviewed Tareq?" */
const WHO_MET =
  /^who (?:all )?(?:interviewed|held the interview (?:with|of)) (?!(?:him|her|them|it|us|me)(?!\p{L}))(?<met>[\p{L}. ]{3,40}?)[^\p{L}]*$/iu

/** "Did Asma Khatun answer about the interview on Sunday?", "nasima akter ki interview e ashbe?": what they answered stands with it, whenever it is. */
const SAID_TO_COME = [
  "^(?:did|has|have|will|is|does|can) (?!(?:any|some|every|no)\\s?(?:one|body)|(?:he|she|they|it|you|we|i|the|our|my) )(?<whose>[\\p{L}. ]{3,40}?) (?:already |still )?(?:answer(?:ed)?|confirm(?:ed)?|repl(?:y|ied)|respond(?:ed)?|accept(?:ed)?|come|coming|attend(?:ing)?|be there)(?: yet)?(?: (?:about|to|for|on|that|at))? (?:[\\p{L}' ]{0,30} )?interview(?![^\\p{L}]*[,;])",
  '^(?!(?:ke|kara|kar|koy ?jon|ami|amra|কে|কারা|কার|আমি|আমরা) )(?<whose>[\\p{L}\\p{M}. ]{3,40}?) (?:ki |কি )(?:[^,;?]{0,30} )?(?:interview|ইন্টারভিউ)(?: ?(?:te|e|r|er|তে|য়ে|ে|এর|য়ের|ের))? (?:ash?|uttor|answer|confirm|raji|আস|উত্তর|কনফার্ম|রাজি)',
].map(form => writtenSo(form))

/** "Merchandiser er job e koyjon ke interview er jonno daka hoise?" is of the job. */
const HOW_MANY_FOR_IT = writtenSo(
  '(?: (?:er|এর))?(?: (?:job|post|pod|পদ|পোস্ট))? ?(?:e|er jonn?o|ে|এ|এর জন্য) (?:koy|koto|কয়|কত) ?(?:jon|জন)$',
)

/** "Which applicants still have no interview?" */
const NO_INTERVIEW =
  /(?<!\p{L})(?:(?:have|has|got|with)(?: still)? no|without(?: an)?|(?:have|has)(?: ?n['’]?t| not)(?: yet)? (?:had|got) an?) interview/iu

/**
 * Reached by the questions below with their values, by hears for sentences about one person or
 * job, and by next from its own earlier answer. whose may be a job or an applicant, as it is
 * compared with whole lines that hold both. suits and over carry the sentence itself, but run
 * looks just at whether they are there.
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
    'Who is being interviewed {when}?',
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
    "When is {whose}'s interview?",
    'When are the interviews for the {whose} job?',
    '{whose} এর ইন্টারভিউ কবে?',
  ],
  othersAsked: someForm('only where they ask who has no interview, in their words', NO_INTERVIEW),
  takes: {
    when: someDays('the days; without it, all that are still to come'),
    whose: someName(
      'only those for one job, by its title, or of one applicant',
      ['jobs', 'candidates'],
      JOBS_CALLED,
    ),
    suits: someForm('only where they ask what an applicant answered, or when it suits them instead', SUITS),
    over: someForm('only those that took place, where they ask whom somebody interviewed', INTERVIEWED),
  },
  // Tries the forms in a fixed order and takes the first that names somebody: what they answered,
  // who met them, whether they were invited. WHEN_IT_SUITS and INVITED are put in NFKC while text
  // is matched as it comes, so Bangla letters such as য় fit if the text is in that form as well.
  hears(text) {
    // what they answered stands with it, whenever that is
    const whose = [...WHEN_IT_SUITS, ...SAID_TO_COME]
      .map(form => form.exec(text)?.groups?.whose)
      .find(Boolean)
    if (whose) return { whose, suits: text }
    const { met } = WHO_MET.exec(text)?.groups ?? {}
    if (met) return { whose: met, over: text }
    const invited = INVITED.exec(text)?.groups
    // who is filled by the English form and whom by the Bangla one. From “Merchandiser er job e
    // koyjon ke interview er jonno daka hoise?” whom is “Merchandiser er job e koyjon”; cutting
    // off the count leaves “Merchandiser”, so the job is looked up and not a person of that long
    // name.
    const applicant = (invited?.who ?? invited?.whom)?.replace(HOW_MANY_FOR_IT, '')
    return applicant ? { whose: applicant } : undefined
  },
  // A wish to move or cancel is tested first and goes on without values. Who holds it or who comes
  // needs no skill of its own: the lines already tell the panel and the answers, so the same
  // values are asked again.
  next: (text, before) =>
    MOVES_ONE.test(text) || CANT_HOLD_IT.test(text)
      ? { skill: 'interview_move', values: {} }
      : WHO_HOLDS_IT.test(text) || WHO_COMES.test(text)
        ? { skill: 'hiring_calls', values: before }
        : undefined,
  async run(work, { when: typed, whose: called = '', suits, over }) {
    // A phrase such as “upcoming” can land in whose; kept as a name, it would be searched for and
    // reported as not found.
    const whose = TO_COME.test(called) ? '' : called
    // the day on which they can't come is no day to look at
    const when = suits ? undefined : typed
    const lastYear = { from: addDays(work.today, -365), to: work.today }
    // Days that were asked for come first, then the last year for what took place; with neither,
    // the request is for the upcoming ones.
    const days = when ? { from: when.from, to: when.to } : over ? lastYear : undefined
    const [{ items }, own] = await Promise.all([
      work.ask('hiring.calls', days ?? { which: 'upcoming' }),
      work.ask('projects.mywork'),
    ])
    // Only “scheduled” interviews become lines, and with over just those that have begun. The
    // first request and the later ones go through here, so the same rule holds for all of them.
    const linesOf = (calls: InterviewCall[]) =>
      calls
        .filter(({ status, startsAt }) => status === 'scheduled' && !(over && isAhead(work, startsAt)))
        .map(call => {
          const asked = whose ? work.called(call.people, ({ name }) => name, whose) : []
          // If the name fits nobody in the call, it may be the title of the job, so everybody is
          // shown. Otherwise the text is about those who fit, while invited still counts all: one
          // of three gives “2 others” and an invited of 3.
          const people = asked.length ? asked : call.people
          return { at: call.startsAt, text: callText(work, call, people), invited: call.people.length }
        })
    // whoever invites an applicant by mail alone finds it among their own tasks
    const invites = own.items.filter(
      ({ source, page, due }) =>
        source === 'hiring' &&
        page === 'hiring.candidate' &&
        !over &&
        (!when || (when.from <= due && due <= when.to)),
    )
    // Both kinds get the same shape before sorting. The text in at begins with the date and goes
    // on with the time, so comparing it as text gives the order in time.
    const all = [
      ...linesOf(items),
      ...invites.map(({ when: at, title, page, params }) => ({
        ...{ at, text: work.link(title, page, params), invited: 1 },
      })),
    ].sort((one, other) => one.at.localeCompare(other.at))
    // Compares the name with the finished text of a line, so a job title or somebody on the panel
    // can fit as well as an applicant.
    const calledSo = (lines: typeof all) => (whose ? work.called(lines, ({ text }) => text, whose) : [])
    const coming = calledSo(all)
    // A name without days calls for a second request: the first one brought what is still to come,
    // and the interview may be over already.
    const isOfAnyDay = whose && !when && !over
    const before = isOfAnyDay ? (await work.ask('hiring.calls', lastYear)).items : []
    const held = calledSo(linesOf(before.filter(({ startsAt }) => !isAhead(work, startsAt))))
    // Coming ones win over held ones. If the name fits neither, lines falls back to everything,
    // and the answer at the end opens by saying that the name wasn't found.
    const named = coming.length ? coming : held
    const lines = named.length ? named : all
    const page = work.link('Interviews', 'hiring.interviews')
    // Asked for what took place, a name that fits nothing must not fall back to the others: that
    // would pass off other people's interviews as the answer.
    if (over && !(whose ? named : all).length)
      return {
        text: `${whose ? `I find no interview for “${whose}” that took place` : 'Nobody was interviewed'} ${when?.label ?? (whose ? 'so far' : 'yet')}, as far as you can see in ${page}.`,
      }
    if (!lines.length)
      return { text: `No interview is planned ${when?.label ?? 'yet'}, as far as you can see in ${page}.` }
    const found = plural(lines.length, 'interview')
    const line = ({ at, text }: (typeof all)[number]) =>
      `${shortDay(at.slice(0, 10), true)}, ${timeText(at.slice(11, 16))}: ${text}`
    // Counts people as well as interviews: two interviews with 1 and 3 invited are “2 interviews
    // with 4 applicants”.
    const countOf = (some: typeof all) =>
      `${plural(some.length, 'interview')} with ${plural(
        sumOf(some, ({ invited }) => invited),
        'applicant',
      )}`
    // A name that fits nothing on the asked days is looked for among all upcoming ones, so a
    // mistaken day doesn't read as no interview.
    const onOtherDays =
      whose && when && !over && !named.length
        ? calledSo(linesOf((await work.ask('hiring.calls', { which: 'upcoming' })).items))
        : []
    if (onOtherDays.length)
      return {
        text: [
          `No interview for “${whose}” is planned ${when?.label}. To come:`,
          ...pointsOf(onOtherDays, line, page),
        ].join('\n'),
        found: plural(onOtherDays.length, 'interview'),
        isWritten: true,
      }
    // of the week that goes on, whoever asks plans with those that are left
    const left = when && !over && when.to >= work.today ? lines.filter(({ at }) => isAhead(work, at)) : lines
    // Splits the list when a part of the asked days is behind: of 5 lines with 2 held, 3 are told
    // as still to come and 2 under “Already held:”, while found stays at 5. With a name the list
    // stays whole.
    if (when && left.length < lines.length && !whose)
      return {
        text: [
          left.length
            ? `${countOf(left)} still to come ${when.label}:`
            : `No interview is still to come ${when.label}.`,
          ...pointsOf(left, line, page),
          'Already held:',
          ...pointsOf(
            lines.filter(one => !left.includes(one)),
            line,
            page,
          ),
        ].join('\n'),
        found,
        isWritten: true,
      }
    // Without days, “so far” goes with over or with a name found among held ones alone, and “to
    // come” with the rest. If the name is in both, the count is of the coming ones, and the held
    // ones follow under their own heading.
    return {
      text: [
        ...(whose && !named.length ? [`I can't find “${whose}” among the interviews.`] : []),
        `${countOf(lines)} ${when?.label ?? (over || (held.length && !coming.length) ? 'so far' : 'to come')}:`,
        ...pointsOf(lines, line, page),
        ...(coming.length && held.length ? ['Already held:', ...pointsOf(held, line, page)] : []),
      ].join('\n'),
      found,
      isWritten: true,
    }
  },
})

/**
 * Has to match the whole text, so “the upcoming” or “move their” counts as no name, while a longer
 * name with such a word in it is kept.
 */
const TO_COME =
  /^(?:the |our |all )*(?:upcoming|coming|next|planned|scheduled)$|^(?:move|change|postpone)(?: (?:their|the|his|her))?$|^(?:kader|কাদের)$/iu

/**
 * Both moments are cut to the minute and compared as text, which needs the same format and clock
 * on both sides. An interview that begins in this very minute is no longer ahead.
 */
const isAhead = ({ now }: Work, startsAt: string) => startsAt.slice(0, 16) > bdMoment(now).slice(0, 16)

/** "Sumaiya Haque (comes), Merchandiser; held by Imran Khan". Who asked of one of them means her afterwards, and not the others. */
function callText(work: Work, { startsAt, jobTitle, people: all, panel }: InterviewCall, people = all) {
  // Goes by the day, not the hour: an interview of this morning still shows what was answered,
  // until attendance is entered.
  const isOver = startsAt.slice(0, 10) < work.today
  const applicants = people.map(({ name, applicationId: id, rsvp, attended, rescheduleNote }) => {
    const came = attended === undefined ? undefined : attended ? 'came' : 'didn’t come'
    const wish = rsvp === 'reschedule' && rescheduleNote ? `: ${quote(rescheduleNote, 160)}` : ''
    // Once the day is past, the answer no longer matters, and without an entry of attendance
    // nothing is shown. Up to then attendance goes before the answer: a “yes” without an entry
    // reads “comes”, and with false it reads “didn’t come”.
    const state = isOver ? came : (came ?? `${ANSWERED[rsvp]}${wish}`)
    return `${applicantLink(work, { id, name })}${state ? ` (${state})` : ''}`
  })
  const held = panel.length ? `; held by ${joinNames(panel.map(({ name }) => name))}` : ''
  const others = all.length - people.length
  return `${joinNames([...applicants, ...(others ? [plural(others, 'other')] : [])]) || 'nobody yet'}, ${jobTitle}${held}`
}

/**
 * Typed over the whole of Rsvp, so a new kind of answer doesn't compile until it has words here.
 */
const ANSWERED: Record<Rsvp, string> = {
  pending: 'no answer yet',
  yes: 'comes',
  no: 'doesn’t come',
  reschedule: 'asks for another time',
}

/**
 * The Indian grouping sets commas by lakh: 150000 is written ৳1,50,000.
 */
const takaOf = (amount: number) => `৳${amount.toLocaleString('en-IN')}`

/**
 * A sum of 0 is told as a cost not entered, rather than as ads that were free.
 */
function adsCost(sources: { spend: number }[]) {
  const spend = sumOf(sources, one => one.spend)
  return spend ? `The ads there cost ${takaOf(spend)} so far.` : 'No cost of ads there is entered.'
}

const sources = skill({
  name: 'hiring_sources',
  title: 'Look where applicants come from',
  module: 'hiring',
  by: 'hiring.analytics',
  asked: [
    'Where do our applicants come from?',
    'Which source brought the most applicants {when}?',
    'What does it cost in ads to hire somebody?',
    'আবেদনকারীরা কোথা থেকে আসে?',
    'Where did our candidates find the job?',
    'How many applicants came from Facebook?',
    'কোথা থেকে বেশি আবেদন আসে?',
    'Which ads bring applicants?',
  ],
  takes: {
    when: pastDays('when they began to apply; without it, ever'),
    source: ONE_SOURCE,
  },
  async run(work, { when, source }) {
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
    // Stands before the case of a single source, so with no applicant at all the answer speaks of
    // everybody and not of that source.
    if (!came.length)
      return { text: `Nobody applied${when ? ` ${when.label}` : ' yet'}, as far as you can see in ${page}.` }
    // An empty list counts as true here: a named source that has no entry goes on to its own
    // answer instead of the general list.
    const named = source && sources.filter(one => one.source === source)
    if (named) {
      const applicants = sumOf(named, one => one.applicants)
      const found = plural(applicants, 'applicant')
      const hired = sumOf(named, one => one.hires)
      return {
        text: `**${found}** came from ${APPLICANT_SOURCES[source].label}${when ? ` ${when.label}` : ''}, and ${hired} of them ${hired === 1 ? 'was' : 'were'} hired: see ${page}. ${adsCost(named)}`,
        found,
      }
    }
    // Taken from sources and not from came, so money spent where nobody applied counts too. 90000
    // spent on 4 hires gives ৳22,500 for each; with no hire or no spend the sentence is left out,
    // which also avoids a division by zero.
    const [hires, spend] = [sumOf(sources, one => one.hires), sumOf(sources, one => one.spend)]
    const perHire = hires && spend ? ` A hire cost ${takaOf(Math.round(spend / hires))} in ads.` : ''
    return {
      text: [
        `Where applicants came from${when ? ` ${when.label}` : ''}:`,
        ...pointsOf(
          came,
          ({ label, applicants, hires }) => `${label}: ${plural(applicants, 'applicant')}, ${hires} hired`,
          page,
        ),
        adsCost(sources) + perHire,
      ].join('\n'),
      found: plural(came.length, 'source'),
    }
  },
})

export const standingSkills = [standing, interviews, sources]
