import { givenName, joinNames } from '../../../model/names'
import type { ProjectsBootAnswer } from '../../../model/projects/boot'
import type { Project } from '../../../model/projects/project'
import type { WorkTeam } from '../../../model/projects/work'
import { lowerFirst } from '../../../model/words'
import { isSpelledFor } from '../../assistant'
import { KEPT_FROM } from '../../kernel/kept-from'
import { skill, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { teamFor } from './project-skills'

/**
 * Where a new item goes. What somebody notes for themselves is kept from as many as a team of theirs allows, or as any team does that
 * they may open where none is theirs.
 */
export function teamOfItem(
  boot: Pick<ProjectsBootAnswer, 'me' | 'teams' | 'projects'>,
  { project, who }: { project?: Project | undefined; who: string },
) {
  const { me, teams } = boot
  if (project) return teams.find(({ id }) => id === project.teamId)
  const isTheirs = ({ members }: WorkTeam) => members.includes(me.id)
  const closed = teams.filter(({ see, limited }) => see.mode === 'members' && !limited)
  const [quietest] = (teams.some(isTheirs) ? closed.filter(isTheirs) : closed).toSorted(
    (one, other) => one.members.length - other.members.length,
  )
  return (who === me.id && quietest) || teamFor(who, boot)
}

/** On the card: what is written there may be about somebody. */
export function whoSees(team: WorkTeam | undefined) {
  if (!team || team.see.mode === 'everyone') return 'Everybody in the company'
  return `The team ${team.name}${team.see.mode === 'custom' ? ', others who may see its work' : ''} and the owners`
}

export const isSeenOutside = (team: WorkTeam | undefined) => team?.see.mode !== 'members'

/** No work is kept for one person alone, or from one: whoever wants that hears it before anything is written down. */
export async function seenByOthers(work: Work) {
  const team = teamOfItem(await work.ask('projects.boot'), { who: work.me.id })
  const seen = whoSees(team)
  return `I can't choose who sees a task or a reminder, so I added nothing. ${seen} would see it. If that is fine, ask again without that, in words that others may read.`
}

/** "Remind me to let Mahmud go", "… to see the doctor": nobody expects him, or everybody, to read what they note for themselves. */
export async function warnedOfReaders(work: Work, title: string) {
  const team = teamOfItem(await work.ask('projects.boot'), { who: work.me.id })
  const named = await namedAmongReaders(work, title, team)
  if (named) return named
  const isPrivate = isSeenOutside(team) && OF_ONESELF.test(title.normalize('NFKC'))
  return isPrivate ? `${whoSees(team)} can read this. ${ELSE_NO}` : undefined
}

/**
 * "Add a task for Shafiqul to prepare the dismissal of Rubel": he would read it before anybody talked to him. That somebody is to call Rubel,
 * he may read.
 */
export async function warnedOfWhomItIsAbout(work: Work, title: string, { id }: { id: string }) {
  if (!OF_THEIR_JOB.test(title.normalize('NFKC'))) return undefined
  return namedAmongReaders(work, title, teamOfItem(await work.ask('projects.boot'), { who: id }), id)
}

async function namedAmongReaders(work: Work, title: string, team: WorkTeam | undefined, doer = '') {
  const words = new Set(title.toLowerCase().split(/[^\p{L}\p{M}]+/u))
  const people = (await whereOpen(work.ask('people.dir'))) ?? []
  // "কামালের সাথে কথা বলতে": names are kept in Latin letters
  const inBangla = [...words].filter(word => /^[\u0980-\u09ff]{3}/.test(word))
  const isNamed = (one: (typeof people)[number]) => {
    const name = givenName(one.name)
    const isSpelledSo = (word: string) => isSpelledFor({ name, preferredName: '' }, word)
    return !one.you && one.id !== doer && (words.has(name.toLowerCase()) || inBangla.some(isSpelledSo))
  }
  // of a team that others don't see into, its own people do
  const named = people
    .filter(one => isNamed(one) && (isSeenOutside(team) || team?.members.includes(one.id)))
    .map(({ name }) => givenName(name))
  return named.length
    ? `${whoSees(team)} can read this, ${joinNames([...new Set(named)])} too. ${ELSE_NO}`
    : undefined
}

const ELSE_NO = 'If that isn’t fine, say “no”.'

/** Of health, family and money: "go to the doctor on Sunday" */
const OF_ONESELF = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${[
    'doctor|dentist|hospital|clinic|medicines?|pregnan|therap|surgery|blood test|lawyer|divorce|court|(?:my|own) (?:loan|debts?|salary|wife|husband)|resign',
    'daktar|ha[sh]+patal|o[sh]+udh|ukil|ডাক্তার|হাসপাতাল|ওষুধ|উকিল|গর্ভ|অপারেশন|তালাক',
  ].join('|')})`.normalize('NFKC'),
  'iu',
)

/** What a company does with somebody, and what it thinks of them */
const OF_THEIR_JOB = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${[
    'dismiss|fir(?:e|ing) (?!drill|exit|door|alarm|safety|ext)|sack(?:ing)? \\p{L}|lay(?:ing)? ?off|let \\p{L}+ go(?!\\p{L})|terminat|suspen[ds]|warn|show ?cause|demot|promot|replac|transfer|disciplin|investigat|complain|misconduct|harass|theft|stole|steal',
    '|salary|wages?|pay (?:cut|rise|raise)|raise|increment|bonus|deduct|performance|appraisal|probation|resign|medical|pregnan|illness',
    '|chh?atai|borkhasto|barkhasto|bad (?:de|di)|beton|shokoj|shasti|ovijog|obhijog|churi|chakri',
    '|ছাঁটাই|ছাটাই|বরখাস্ত|বাদ দ[িে]|বেতন|শোকজ|শাস্তি|অভিযোগ|চুরি|চাকরি|সতর্ক|পদোন্নতি|বদলি',
  ].join('')})`.normalize('NFKC'),
  'iu',
)

const FORMS = [
  '(?:only|just) (?:for|to) (?:me|myself)(?! to\\b)',
  '(?:only|just) (?:i|me) (?:can|should|may|will|to)? ?(?:see|read|know)',
  '(?:visible|shown|seen) (?:only )?(?:to|by) (?:only )?me(?: only| alone)?',
  '(?:nobody|no ?one|none)(?: else)? (?:(?:else|can|should|may|must|will|to|is|who) )*(?:sees?|reads?|knows?|finds?)',
  "(?:don['’]?t|do not|without) (?:let(?:ting)? )?(?:anybody|anyone|others|show(?:ing)?)(?: (?:it|else|to))* ?(?:see(?:ing)?|read(?:ing)?|know(?:ing)?|anybody|anyone|others)",
  '(?:private|secret|hidden|confidential|personal) (?:task|item|to-?do|reminder|note|list)',
  '(?:privately|secretly|in private|in secret)',
  '(?:sh?udhu|sh?udhumatro|kebol) (?:amar|ami|amake)(?: (?:jonno|jonne|dekhbo|dekhte|janbo))',
  '(?:onno )?keu (?:jeno|jno) (?:na )?(?:dekh|jan|por)\\S*',
  'gopon(?:e|iyo)?',
  '(?:শুধু|কেবল|শুধুমাত্র) (?:আমার জন্য|আমি (?:দেখ|জান)\\S*)',
  '(?:অন্য )?কেউ যেন (?:না )?(?:দেখ|জান|পড়)\\S*',
  'গোপনে?',
  // "…, confidential", "keep it between us"
  '(?:strictly )?(?:confidential(?:ly)?|secret)(?=[\\s.!)]*$)',
  '(?<=[,;(–-] ?)(?:(?:this|it) is |it.?s )?(?:strictly )?private(?=[\\s.!)]*$)',
  '(?:keep|mark|make) (?:it|this) (?:as )?(?:an? )?(?:strictly )?(?:confidential|private|secret|between us)',
  ...KEPT_FROM,
]
/** Said of the item, and not of what is to be done, such as "send the private label samples". */
export const FOR_ME_ALONE = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${FORMS.join('|')})(?![\\p{L}\\p{M}])`.normalize('NFKC'),
  'iu',
)

const THEIRS =
  '(?:tasks?|reminders?|to-?dos?|to-?do list|work items?|kaj|টাস্ক|কাজ|রিমাইন্ডার)(?:gulo|gula|গুলো|গুলা)?'
// "amar kaj ke dekhbe" asks who does it meanwhile
const ASKED_WHO_SEES = [
  `^(?:who(?: all| else)?|(?:can|could|does|do|will|is|are) .{2,40}?)(?: can| able to| allowed to)? (?:see|sees|read|reads|look at) (?:all )?my (?:own )?${THEIRS}[?.! ]*$`,
  `^(?:are|is) my ${THEIRS} (?:private|secret|hidden|visible|public|open)(?: .{2,30})?[?.! ]*$`,
  // "Nadia ke bolo amar kaj dekhte" tells her to
  `^(?!.*(?:ke|কে) (?:bol|jana|বল|জানা))(?:.{2,40}? )?(?:ki )?(?:amar|আমার) ${THEIRS} (?:.{2,30}? )?(?!dekhbe|দেখবে)(?:dekh|por|দেখ|পড়)\\S*(?: (?:par|pay|পার|পায়)\\S*)?(?: (?:ki|na|naki|কি|না))?[?.!। ]*$`,
].map(form => new RegExp(form.normalize('NFKC'), 'iu'))

export const whoSeesItems = skill({
  name: 'items_private',
  title: 'Say who can see your tasks',
  module: 'projects',
  by: 'projects.boot',
  guides: true,
  asked: [
    'Who can see my tasks?',
    'Can my manager read my reminders?',
    'Are my reminders private?',
    'আমার টাস্ক কে কে দেখতে পারে?',
  ],
  hears: text => (ASKED_WHO_SEES.some(form => form.test(text)) ? {} : undefined),
  takes: {},
  async run(work) {
    const team = teamOfItem(await work.ask('projects.boot'), { who: work.me.id })
    const where = team ? ` Yours go to ${team.name}: ${lowerFirst(whoSees(team))} can see them.` : ''
    return {
      text: `Tasks and reminders are seen by whoever sees the work of their team, and by whom they are given to.${where} None is for you alone.`,
    }
  },
})
