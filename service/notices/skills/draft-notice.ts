import { asRequestInBangla } from '../../../model/chat/request-in-bangla'
import { tidyMessage } from '../../../model/chat/tidy-message'
import { asOneOfThem, inSentences } from '../../../model/chat/to-them'
import { addDays, dayBegins, longDayText, shortDay } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import { type NoticeAudience, sameAudience } from '../../../model/notices/audience'
import type { NoticeSave } from '../../../model/notices/methods'
import { isOutside } from '../../../model/notices/outsiders'
import type { CompanyHoliday } from '../../../model/time/holidays'
import { normText, upperFirst } from '../../../model/words'
import { clockOn, daysIn, writtenSo } from '../../assistant'
import { seenIn } from '../../kernel/as-seen'
import {
  act,
  type Found,
  MADE,
  needed,
  type Proposal,
  skill,
  someDays,
  someForm,
  someText,
  Unclear,
  undoBy,
  type Work,
} from '../../kernel/skill'
import { wordsIn } from '../../kernel/store/letters'
import { departmentCalled, staffDoing, staffUnder } from '../../people'
import { leavesOut } from './leaves-out'
import { draftThatSays, GOES_OUT_LATER, OWNER_APPROVES, posting } from './post-notice'
import { isForSome, OWN_TEAM, teamTold, toldSome } from './told-some'

export const draftNotice = skill({
  name: 'notice_draft',
  title: 'Draft a notice',
  module: 'core',
  by: 'notices.save',
  asked: [
    "Draft a notice about next week's holiday",
    'Draft a notice about {about}',
    'Write a notice about {about}',
    'Write a notice that {text}',
    'Post a notice that {text}',
    'Send a notice that {text}',
    '{about} নিয়ে একটা নোটিশ লেখো',
    '{about} নোটিশ বানাও',
  ],
  hears(text) {
    const { which, tomorrow } = IN_BANGLA.exec(text)?.groups ?? {}
    if (tomorrow) return { about: 'holiday', when: 'tomorrow' }
    if (which !== undefined) return { about: `${which} holiday`.trim() }
    const [holiday, when] = HOLIDAY_NOTICE.exec(text) ?? []
    return holiday ? { about: 'holiday', ...(when && { when }) } : undefined
  },
  takes: {
    about: someText('what it is about: its title; without it, what it says'),
    text: someText('what it says; for a holiday of the company it can be left out'),
    when: someDays('the days of the holiday that it is about'),
  },
  async run(work, { about, text, when }) {
    const whom = about && (await onlyWhom(work, about))
    if (whom && !text) throw new Unclear('text', { question: 'What should it say?', options: [] })
    if (whom && text) return draftSaying(work, text, { whom })
    // "for the night shift" may be what it is about, and is never for everybody
    const isForOthers = /^(?:for|to) /i.test(about ?? '')
    if (text) return draftSaying(work, text, { about, whom: isForOthers ? NOBODY_YET : undefined })
    if (!about) throw new Unclear('about', { question: 'What is it about?', options: [] })
    if (!/holiday|day off|closed|ছুটি|বন্ধ/i.test(about))
      throw new Unclear('text', { question: 'What should it say?', options: [] })
    const soon = { from: work.today, to: addDays(work.today, AHEAD), label: `in the next ${AHEAD} days` }
    const { from, to, label } = when ?? soon
    const named = when ? [] : (await daysOff(work, work.today, addDays(work.today, 365))).filter(isIn(about))
    const asked = named.length ? named : await daysOff(work, from, to)
    const days = asked.length ? asked : await daysOff(work, soon.from, soon.to)
    const [holiday] = days
    const none = `No holiday ${label} is on the ${work.link('calendar', 'time.holidays')}.`
    if (!holiday) return { text: `${none} Add it there first.` }
    const draft = draftOf(holidayNotice(days.filter(({ name }) => nameOf(name) === nameOf(holiday.name))))
    return asked.length ? draft : { ...draft, text: `${none} This is the next one.` }
  },
})

/** "The Eid holiday", "ঈদের ছুটি" */
const isIn = (about: string) => {
  const words = wordsIn(about).map(word => FESTIVALS.find(([bangla]) => word.startsWith(bangla))?.[1] ?? word)
  return ({ name }: CompanyHoliday) => words.includes(wordsIn(name)[0] ?? '')
}
const FESTIVALS = [
  ['ঈদ', 'eid'],
  ['পূজা', 'durga'],
  ['puja', 'durga'],
  ['বিজয়', 'victory'],
].map(pair => pair.map(word => word.normalize('NFKC'))) as [string, string][]

const ONLY_DRAFTED = /^(?:(?:please|pls|can you|could you) )*(?:draft|prepare)(?= (?:a|an|the|me) )/i

/** Knows no days of its own: they belong to what is said. */
export const tellEverybody = skill({
  name: 'notice_tell',
  title: 'Tell everybody in a notice',
  module: 'core',
  by: 'notices.save',
  asked: [
    'Tell everybody {text}',
    'Tell everyone {text}',
    'Tell my team {text}',
    'Post a notice: {text}',
    'সবাইকে জানাও {text}',
    'সবাইকে বলো {text}',
    'টিম কে বলো {text}',
    'নোটিশ দাও: {text}',
    'নোটিশ লেখো: {text}',
    'Draft a notice: {text}',
    'Let everybody know {text}',
    'Inform everybody that {text}',
    'সবাইকে জানিয়ে দাও {text}',
    'সবাইকে নোটিশ দাও {text}',
    'Send a message to everybody {text}',
    'Message everybody {text}',
    'সবাইকে মেসেজ পাঠাও {text}',
    'Send a notice to everybody that {text}',
    'Write to everybody that {text}',
    'Put up a notice that {text}',
    'Tell the whole factory that {text}',
    'সবাইকে একটা নোটিশ পাঠাও {text}',
  ],
  hears(text) {
    const [draft] = ONLY_DRAFTED.exec(text) ?? []
    const said = saidInNotice(text)
    return said && { ...said, ...(draft && { draft }) }
  },
  refuses: text =>
    saidInNotice(text) || TO_EVERYBODY.test(text)
      ? 'I sent nothing: only whoever leads others writes to everybody at once, in a notice. Ask your manager to post it, or tell me the names of those whom I should write to, such as “Tell Sumi and Hasina that we start at 7”.'
      : undefined,
  takes: {
    text: needed(someText('what they should know'), 'What should they know?'),
    whom: {
      ...someText('only where it is for some: a department, a kind of work or a job, such as "supervisors"'),
      aside: teamTold,
    },
    draft: someForm('only where they want it written and not sent yet, such as "draft"', ONLY_DRAFTED),
  },
  async run(work, { text: said, whom: named, draft }) {
    const whole = said.replace(TO_ALL_FIRST, '').replace(FOR_ALL_LAST, '')
    const {
      put: typed = whole,
      those,
      some: alone = those,
    } = FOR_SOME_ALONE.map(form => form.exec(whole)?.groups).find(Boolean) ?? {}
    const [, some = alone, text = typed] = FOR_SOME.exec(typed) ?? FOR_SOME_IN_BANGLA.exec(typed) ?? []
    const whom = named ?? some
    if (whom && isOutside(whom))
      return {
        text: `Notices are only for people who work here, so I can’t send one to ${whom}. Write to them by email, or call them.`,
      }
    // "Post a notice to production", "sewing er sobaike janao"
    const only = typed.replace(WHOSE, '')
    if (!whom && typed.split(' ').length <= FEW && (await audienceCalled(work, only)))
      throw new Unclear('text', { question: 'What should they know?', options: [] }, `for ${only}:`)
    if (ONLY_TELLS.test(text) || ALL.test(text))
      throw new Unclear('text', { question: 'What should they know?', options: [] })
    const isSent = !draft
    if (!whom)
      return draftSaying(work, text, { whom: isForSome(text) ? NOBODY_YET : await everybody(work), isSent })
    const readers = await audienceCalled(work, whom)
    const notice = await draftSaying(work, text, { whom: readers ?? NOBODY_YET, isSent })
    if (readers || whom === OWN_TEAM || !('acts' in notice)) return notice
    return {
      ...notice,
      text: `I found nobody called “${whom}” here, so choose whom it is for before you post it.`,
    }
  },
})

/** What is for several people at once, and for whom of them. */
export function saidInNotice(text: string) {
  const { topic = '', about = topic, whom, text: put } = PUT_OUT.exec(text)?.groups ?? {}
  if (put) {
    const said = new Set<string>(wordsIn(put))
    const isSaid = wordsIn(about).every(word => said.has(word))
    return { text: isSaid ? put : `${upperFirst(about)}: ${put}`, ...(whom && { whom }) }
  }
  const told = [SAID_IN_NOTICE, REMINDED, REMINDED_TO_DO].map(form => form.exec(text)?.[1]).find(Boolean)
  return toldSome(text) ?? (told ? { text: told } : undefined)
}

/** "Put the fire drill notice out: on Monday at 11", "send out a notice about the lift for production: …" */
const PUT_OUT =
  /^(?:(?:please|pls|can you|could you) )*(?:put|send|post|get|give|publish) (?:out |up )?(?:an?|the|our) (?:(?<about>[\p{L}\p{N}][\p{L}\p{N} ]{1,40}?) notice|notice (?:about|on) (?:the )?(?<topic>[\p{L}\p{N} ]{2,40}?))(?: (?:out|up))?(?: (?:for|to) (?<whom>(?!to(?:day|morrow)|next|this)\p{L}[\p{L} ]{1,30}?)(?: only)?)?\s*: *(?<text>\S.{4,})$/isu

/** "… it leaves at 5:15, for sewing only", "… khola thakbe, shudhu production er jonno", "shudhu sewing er jonno: …" */
const FOR_SOME_ALONE = [
  '^(?<put>\\S.+?),? (?:only for (?:the )?(?<some>\\p{L}[\\p{L} ]{1,30}?)|for (?:the )?(?<those>\\p{L}[\\p{L} ]{1,30}?) only)[\\s.!]*$',
  '^(?<put>\\S.+?)[,;।]? (?:sh?udh?u|শুধু) (?<some>[\\p{L}\\p{M} ]{2,30}?)(?: (?:er|r|এর)|ের|র) (?:jonn?[oe]|জন্যে?)[\\s.!।]*$',
  '^(?:sh?udh?u|শুধু) (?<some>[\\p{L}\\p{M} ]{2,30}?)(?: (?:er|r|এর)|ের|র) (?:jonn?[oe]|জন্যে?)\\s*[:,–-]\\s*(?<put>\\S.+)$',
].map(form => writtenSo(form))

/** "Tell everybody that …", "amar line er sobaike janiye dao …" */
const TO_EVERYBODY = new RegExp(
  [
    '^(?:(?:please|pls) )?(?:tell|inform|notify|message|msg|text|let|remind|write to) (?:every ?one|every ?body|all of (?:them|us))(?! (?:who|else))(?!\\p{L})',
    '^(?:[^,.?!]{2,40} )?(?:sh?obai ?ke|সবাই ?কে) (?:(?:ektu|একটু) )?(?:jana|jani|bol|(?:notice|message|msg|নোটিশ|মেসেজ) (?:d|p|দ|প)|জানা|জানি|বল)(?!\\S*(?:chh?|s)[ei])',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "Notice dao shobaike, gate 2 bondho", while wishes are for somebody: “সবাইকে ঈদের শুভেচ্ছা” */
const TO_ALL_FIRST = writtenSo(
  '^(?:sh?obai ?ke|সবাই ?কে)[,:]* (?=\\S+ \\S)(?![^,;.।]*(?:sh?ubh?ech|mubarak|mobarak|dh?onn?obad|ovinondon|শুভেচ্ছা|মোবারক|ধন্যবাদ|অভিনন্দন))',
)
/** "Notice: the lift is closed on Sunday, for everybody" */
const FOR_ALL_LAST = writtenSo(
  "(?<=\\S \\S+)\\s*[,;(]\\s*(?:(?:it|this)(?:['’]?s| is) )?(?:(?:for|to) (?:every ?one|every ?body|all(?: staff| of us)?)|(?:sh?obar jonn?o|সবার জন্য))\\)?[\\s.!।]*$",
)
const FEW = 3
const WHOSE = writtenSo(' ?(?:er|এর|য়ের|ের)$')
const FOR_SOME = /^for ([^:]{2,60}): (.+)$/is
/** "Notice dao production er sobaike, shonibar fire drill" */
const FOR_SOME_IN_BANGLA = writtenSo(
  '^([\\p{L}\\p{M}]{2,30}?) ?(?:e?r|এর|ের|র) (?:sh?obai|সবাই) ?(?:ke|কে)[,:]? (\\S.*)$',
)

/** "Sobaike janao" says nothing yet. */
const ONLY_TELLS =
  /^(?:(?:ektu|eta|একটু|এটা) )?(?:jana[on]|bol(?:o|en|un)|(?:janiye|bole) d\S+|জানাও|জানান|বলো|বলেন|বলুন|(?:জানিয়ে|বলে) দ\S+)[\s.!।]*$/iu

interface Readers {
  name: string
  audience: NoticeAudience
}
/** All whom they may write to: for whoever leads others, that is those alone, and no word of it may sound like the whole company. */
async function everybody(work: Work): Promise<Readers> {
  const { scope } = await work.ask('notices.options')
  return { name: scope === 'team' ? 'Your team' : 'Everybody in the company', audience: { everyone: true } }
}
/** Some were named and can't be told: a draft of the same text for others is none for them. */
const NOBODY_YET: Readers = { name: '', audience: {} }

/** "Post a notice to everyone", "for production": whom it is for, and nothing of what it is about. */
async function onlyWhom(work: Work, about: string) {
  if (ALL.test(about)) return everybody(work)
  const [, some] = /^(?:for|to) (?:the )?(.{2,60}?)(?: (?:department|team))?[\s.!]*$/i.exec(about) ?? []
  return some ? audienceCalled(work, some) : undefined
}
const ALL =
  /^(?:(?:for|to) )?(?:everyone|everybody|all(?: staff| of us| employees| workers)?|the (?:whole )?(?:company|factory|staff)|sh?obai(?:ke)?|সবাই(?:কে)?|সবার জন্য)[\s.!।]*$/iu

/** Those whom somebody calls so and may write to; nothing where there is nobody. */
async function audienceCalled(work: Work, whom: string): Promise<Readers | undefined> {
  const { departments, people, scope } = await work.ask('notices.options')
  // who writes to the whole company chooses who of them that is
  if (whom === OWN_TEAM) return scope === 'team' ? everybody(work) : undefined
  const departmentOf = (called: string) =>
    departments.find(({ name }) => departmentCalled(name) === departmentCalled(called))
  // "Sales & Marketing" may be one department
  const groups = departmentOf(whom) ? [whom] : whom.split(/,? and (?:all |the )*|, | & /)
  const staff = await Promise.all(
    groups.map(async group => {
      const one = group.replace(WHO_ARE, '')
      const department = departmentOf(one)
      if (department) return { names: [department.name], departments: [department.id], people: [] }
      const [, lead = ''] = OF_LEAD.exec(group) ?? []
      const led = lead ? await staffUnder(work, lead) : []
      const staff = led.length ? led : await staffDoing(work, departmentCalled(lead || one))
      const doing = new Set(staff.map(({ id }) => id))
      const meant = people.filter(({ id }) => doing.has(id))
      return { names: meant.map(({ name }) => name), departments: [], people: meant.map(({ id }) => id) }
    }),
  )
  // where one of them can't be found, whoever sends it chooses them all
  if (staff.some(({ names }) => !names.length)) return undefined
  const [ofDepartments, ofPeople] = (['departments', 'people'] as const).map(kind => [
    ...new Set(staff.flatMap(one => one[kind])),
  ]) as [string[], string[]]
  return {
    name: joinNames([...new Set(staff.flatMap(({ names }) => names))]),
    audience: {
      ...(ofDepartments.length && { departments: ofDepartments }),
      ...(ofPeople.length && { people: ofPeople }),
    },
  }
}

/** "Arif's team", "arif er team", "আরিফের টিম" */
const OF_LEAD = new RegExp(
  "^(.{2,60}?)(?:['’]s| ?e?r| ?এর|য়ের|ের|র) (?:team|line|people|crew|টিম|লাইন)$".normalize('NFKC'),
  'iu',
)

/** "The store guys" are whoever works in the store. */
const WHO_ARE = / (?:guys|boys|girls|folks|crew|unit|division|staff|workers|employees)$/i

/** "Post a notice that the lift won't work tomorrow" */
const SAID_IN_NOTICE =
  /^(?:please |pls )?(?:(?:post|put up|send|write|make|give|draft|publish) (?:a |the )?(?:new )?notice(?: ?:| that| saying(?: that)?)|(?:a )?new notice ?,|(?:(?:a )?new )?notice ?:) (.+)$/is

/** "Remind everyone that the office is closed on Friday" */
const REMINDED =
  /^(?:please |pls )?remind (?:everyone|everybody|all(?: [a-z]+)?|my (?:team|line)|the (?:whole )?[a-z]+) that (.+)$/is

/** "Remind everyone to check out"; whoever still has a paper to read or a course to finish is reminded by itself. */
const REMINDED_TO_DO =
  /^(?:please |pls )?remind (?:everyone|everybody|all) to (?!(?:read|open|confirm|acknowledge|sign|finish|complete|do)\b)(.+)$/is

async function draftSaying(
  work: Work,
  text: string,
  {
    about = text,
    whom,
    isSent = false,
  }: {
    about?: string | undefined
    whom?: Readers | undefined
    /** whoever has something told to others wants no draft, where it's known who they are */
    isSent?: boolean
  },
): Promise<Proposal | Found> {
  if (await leavesOut(work, text))
    return {
      text: 'I can’t leave anybody out of a notice, so I prepared nothing. Name those who should get it, or choose them in Notices.',
    }
  const { today } = work
  const written = (said: string) =>
    withDate(
      tidyMessage(
        asRequestInBangla(inSentences(said.replace(WISHES, 'we $1 '), [], asOneOfThem).replace(THAT_IF, '')),
      ),
      today,
    )
  const body = written(text).replace(ASKS_WHO, '$&?')
  const draft = await draftThatSays(work, body)
  if (draft && (!whom || sameAudience(draft.audience, whom.audience))) return posting(work, draft)
  const title = titleFrom(about === text ? firstPartOf(body) : written(about))
  // a line of its own says nothing twice
  const isAll = normText(title) === normText(body.replace(STOP, ''))
  return draftOf(
    {
      ...(draft && { id: draft.id }),
      ...{ title, body: isAll ? '' : body, endsAt: dayBegins(addDays(today, SHOWN)) },
      ...(whom && { audience: whom.audience }),
    },
    whom ? whom.name : '',
    whom && whom !== NOBODY_YET && isSent && { isOwner: work.me.role === 'owner' },
  )
}

/** "Who can work on Saturday" */
const ASKS_WHO = /^who (?:can|could|will|wants?|has|needs?) [^.?!,;]+$/i

/** "A notice to thank everybody for …": whoever reads it is told who thanks them. */
const WISHES = /^(wish|thank|congratulate|invite)(?:ing)? (?=(?:every|all\b|the\b|our\b))/i

/** It may be posted, or read, on another day. */
const withDate = (text: string, today: string) =>
  HAPPENED.test(text)
    ? text
    : text.replace(TODAY_OR_TOMORROW, word => {
        const day = addDays(today, /^(?:to?d|aj|আজ)/i.test(word) ? 0 : 1)
        return isDated(text, word, day, today) ? word : `${word} (${shortDay(day, true)})`
      })

/** "কাল ১ জানুয়ারি কারখানা বন্ধ", "tomorrow (Friday)": whoever writes it says already which day that is. */
const isDated = (text: string, word: string, day: string, today: string) =>
  daysIn(text, clockOn(today)).some(
    ({ at, end, from, to }) => from === day && to === day && text.slice(at, end).replace(SINCE, '') !== word,
  )

/** "Kal theke gate 1 bondho" */
const SINCE = writtenSo(' ?(?:theke|থেকে)$')
const TODAY_OR_TOMORROW =
  /(?<![\p{L}\p{M}])(?:tomorrow|today|(?:agami ?)?kal(?:ke)?|ajke?|(?:আগামী ?)?কাল(?:কে)?|আজ(?:কে)?)(?![\p{L}\p{M}'’])/iu
/** "Kal" is yesterday as well. */
const HAPPENED =
  /(?<![\p{L}\p{M}])(?:chh?il[oea]n?|ছিল\S*|\S+(?:eche|echhe|ese|[ei]ni|েছে|েছেন|[েি]নি)|nai|নাই)(?![\p{L}\p{M}])/iu

/** "The factory is open on Friday, we work until 1pm": what stands first says what it is about. */
function firstPartOf(text: string) {
  const [, first, rest = ''] = /^([^,;.।!?\n]+)[,;.।!?]+\s+(.+)$/s.exec(text) ?? []
  const words = (part = '') => part.trim().split(/\s+/).length
  if (IF.test(text) && text.length <= LONGEST_TITLE) return text
  // “helmets, gloves and masks” are one thing
  return words(first) > 2 && words(rest) > 3 && first ? first : text
}

/** "If you are late, …" alone tells nothing. */
const IF = /^(?:if|when|whenever|once|unless) /i
const THAT_IF = /^that (?=(?:if|when|whenever|once|unless) )/i

/** Its writer sees it before anybody else does, and can shorten it. */
function titleFrom(text: string) {
  const line = upperFirst(text.split('\n')[0] ?? '').replace(STOP, '')
  return line.length > LONGEST_TITLE ? `${line.slice(0, LONGEST_TITLE).replace(/\s+\S*$/, '')}…` : line
}
const LONGEST_TITLE = 80
const STOP = /[.।]$/

const HOLIDAY_NOTICE =
  /\bnotice\b.*\babout (?:(this week|next week|this month|next month|tomorrow)(?:'s)? )?(?:the |a )?holiday\b/i

/** "ঈদের ছুটির নোটিশ বানাও", "kalker chutir notice dao" */
const IN_BANGLA =
  /^(?:(?:s(?:h)?obar jonno|সবার জন্য) )?(?:(?<tomorrow>(?:agami)?kal(?:ker)?|(?:আগামী)?কাল(?:কের)?)|(?<which>\S{0,20}))(?: er)? ?(?:chutir|ছুটির) (?:ekta |একটা )?(?:notice|নোটিশ)(?:টা| ta)? (?:dao|den|din|likho|lekho|banao|দাও|দেন|দিন|লেখো|বানাও)/iu

/** Days, unless somebody says otherwise before it is posted. */
const SHOWN = 7
const AHEAD = 30

async function daysOff(work: Work, from: string, to: string) {
  const years = [...new Set([from, to].map(day => Number(day.slice(0, 4))))]
  const lists = await Promise.all(years.map(year => work.ask('time.holidays.list', year)))
  return lists.flat().filter(({ day, kind }) => kind !== 'optional' && from <= day && day <= to)
}

/** What the calendar says of the days of one holiday. */
function holidayNotice(days: CompanyHoliday[]) {
  const [first, last] = [days[0], days.at(-1)] as [CompanyHoliday, CompanyHoliday]
  const { day, estimate } = first
  const name = nameOf(first.name)
  const on =
    first === last ? `on ${longDayText(day)}` : `from ${longDayText(day)} to ${longDayText(last.day)}`
  return {
    title: `Holiday: ${name}`,
    body: `We are closed ${on} for ${name}.${estimate ? ' The date is expected and may still move.' : ''}`,
    endsAt: dayBegins(addDays(last.day, 1)),
    kind: 'holiday' as const,
    holidayDay: day,
  }
}

/** "Eid-ul-Fitr (the day before)" is a day of Eid-ul-Fitr. */
const nameOf = (name: string) => name.replace(/ \(.*\)$/, '')

const draftOf = (
  notice: Partial<NoticeSave> & Pick<NoticeSave, 'title' | 'body' | 'endsAt'>,
  whom = '',
  sent?: { isOwner: boolean } | false,
): Proposal => ({
  acts: [
    act('notices.save', [{ ...BLANK, ...notice, draft: !sent }], {
      title: `${sent ? 'Post' : 'Draft'} a notice: ${notice.title}`,
      details: [
        { k: 'Title', v: notice.title },
        ...(notice.body ? [{ k: 'Text', v: notice.body }] : []),
        ...(whom ? [{ k: 'For', v: whom }] : []),
        ...(sent
          ? sent.isOwner
            ? []
            : [{ k: 'Then', v: OWNER_APPROVES }]
          : [
              {
                k: 'Who sees it',
                v: whom
                  ? 'Only you, until you post it'
                  : 'Only you, until you choose whom it is for and post it',
              },
            ]),
      ],
      show: { page: 'notices', params: { tab: 'sent' } },
      ...(sent && { weight: 'danger' }),
      ...nextOf(whom, sent),
      undo: {
        ...undoBy('notices.withdraw', [MADE]),
        // a draft may have been posted since
        ...(sent
          ? { isOwnAlone: true }
          : { seen: seenIn('notices.get', [MADE], { report: { status: 'draft' } }) }),
      },
    }),
  ],
})

function nextOf(whom: string, sent?: { isOwner: boolean } | false) {
  if (sent) return sent.isOwner ? {} : { next: GOES_OUT_LATER }
  return {
    next: whom
      ? 'Nobody else has it yet. To send it out, say “post it”.'
      : 'Nobody else has it yet. Open it in Notices, under Sent, to choose whom it is for and post it.',
  }
}

const BLANK: Omit<NoticeSave, 'title' | 'body' | 'endsAt'> = {
  ...{ kind: 'general', level: 'info', audience: {}, startsAt: '', ackBy: '' },
  ...{ needsSign: false, sendEmail: false, pinned: false, eventAt: '', eventPlace: '', holidayDay: '' },
}
