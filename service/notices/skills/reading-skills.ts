import { bdMoment, dayOfMoment, longDayText, shortDate, shortDay } from '../../../model/dates'
import { isSameName, joinNames } from '../../../model/names'
import { asksBack, doneCount, type SentNotice } from '../../../model/notices/notice'
import type { RecipientState } from '../../../model/notices/report'
import { LONGEST_PAGE } from '../../../model/page'
import { normText, plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import {
  act,
  type Found,
  type Group,
  needed,
  notInPart,
  skill,
  somebody,
  someForm,
  someGroup,
  somePart,
  someText,
  Unclear,
  type Work,
  wordOf,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import {
  papersCalled,
  remindReaders,
  saidAgreed,
  saidRead,
  saidReadIt,
  unreadDocuments,
  unreadText,
  whatIsUnread,
} from '../../letters'

/** "Any new notice?", "what does it say?", "what does the visitor one say?", "ki likhse oitay" */
const WHAT_IT_SAYS = new RegExp(
  [
    "^(?:(?:and|so|ar|আর) )?(?:what (?:does|do) (?:it|they|that|this|the new one|the latest|the (?<what>\\p{L}+) one) say|what(?:['’]?s| is) (?:it|that) about|read (?:it|that)(?: to me)?",
    '(?:(?:oi|o|e|she|ওই|ও|এ|সে)(?:ta(?:y|te)?|টা(?:য়|তে)?) )?(?:ki|কি|কী) (?:likh(?:s|ch?h?)e|lekha|লিখছে|লিখেছে|লেখা)(?: (?:ach?h?e|ase|আছে))?(?: (?:oi|o|e|ওই|ও|এ)(?:ta(?:y|te)?|টা(?:য়|তে)?))?)[^\\p{L}\\p{M}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

const ownNotices = skill({
  name: 'notices_mine',
  title: 'Look up your notices',
  module: 'core',
  by: 'notices.mine',
  asked: [
    'Which notices do I still have to read?',
    'Which notices did I not read?',
    'Are there new notices for me?',
    'Do I have to acknowledge a notice?',
    'আমার জন্য নতুন নোটিশ আছে?',
    'Did I miss any notice?',
    'নোটিশ বোর্ডে নতুন কী আছে?',
    'What is new on the notice board?',
    "Is there a notice I haven't read?",
    'How many notices did I not read?',
    'আমি কোন কোন নোটিশ পড়িনি?',
    'কয়টা নোটিশ পড়িনি?',
    'Is there any notice?',
    'কোনো নোটিশ আছে?',
    'What are the new notices?',
    'Which notices are there?',
    'নতুন নোটিশ কী আছে?',
    'নতুন কী কী নোটিশ এসেছে?',
    'Show the notices',
  ],
  next(text) {
    if (saidReadIt(text) || saidAgreed(text))
      return { skill: 'notice_acknowledge', values: { unnamed: text } }
    const said = WHAT_IT_SAYS.exec(text)
    const what = said?.groups?.what
    return said ? { skill: 'notice_read', values: what ? { what } : {} } : undefined
  },
  takes: {},
  async run(work) {
    const [open, latest] = await Promise.all([
      work.ask('notices.mine', 'open'),
      work.ask('notices.list', { limit: LATEST }),
    ])
    const unread = latest.items.filter(({ opened }) => !opened)
    const found = [...open, ...unread]
    const page = work.link('Notices', 'notices')
    if (!found.length) return { text: `No notice waits for you. Earlier ones are in ${page}.` }
    return {
      text: [
        `${plural(found.length, 'notice')} for you:`,
        ...pointsOf(
          found,
          ({ id, title, by, createdAt, ackBy, open }) => {
            const due = open && ` (to be answered${ackBy && ` by ${shortDay(ackBy, true)}`})`
            return `${work.link(title, 'notices', { id })}, from ${by}, ${shortDay(dayOfMoment(createdAt))}${due || ''}`
          },
          page,
        ),
      ].join('\n'),
      found: plural(found.length, 'notice'),
      isWritten: true,
    }
  },
})

const LATEST = 20

/** What notices often tell of, each as people call it in either language. */
const TOLD_OF = [
  ['visitor', 'guest', 'ভিজিটর', 'মেহমান', 'অতিথি', 'দর্শনার্থী', 'mehman', 'otithi', 'dorshonarthi'],
  ['lunch', 'লাঞ্চ', 'khawa', 'khaowa', 'খাওয়া'],
  ['roof', 'ছাদ', 'chad', 'chhad'],
  ['water', 'পানি'],
  ['lift', 'লিফট'],
  ['canteen', 'ক্যান্টিন'],
  ['gate', 'গেট'],
  ['picnic', 'পিকনিক'],
  ['drill', 'ড্রিল', 'মহড়া'],
  ['fire', 'ফায়ার', 'আগুন', 'agun'],
  ['needle', 'সুই', 'sui'],
].map(names => names.map(normText))

/** Told of as such in a title, while “the rules for leave” are no notice */
const RULES = ['rule', 'niyom', 'নিয়ম'].map(normText)

const OFTEN_TOLD = ['visitors', 'guests', 'ছাদে', ...TOLD_OF.flat()]

/** "ভিজিটরদের নতুন নিয়মটা কী?" names it with an ending. */
const toldOfIn = (text: string) =>
  normText(text)
    .split(/[^\p{L}\p{M}]+/u)
    .find(word => TOLD_OF.flat().some(name => word.startsWith(name)))

const readNotice = skill({
  name: 'notice_read',
  title: 'Read a notice',
  module: 'core',
  by: 'notices.list',
  asked: [
    'What does the notice about {what} say?',
    'What is the notice about {what}?',
    'Show me the latest notice',
    'শেষ নোটিশে কী লেখা আছে?',
    'What was the last notice about?',
    'নতুন নোটিশ কী?',
    'What was said in the notice about {what}?',
    'At what time is the {what} of the notice?',
    '{what} নিয়ে নোটিশে কী লেখা আছে?',
  ],
  hears(text) {
    const asked = saidRead(text)
    if (asked?.isAsked && ONE_NOTICE.test(asked.what)) return { what: asked.what }
    if (NEW_RULES.test(text)) return { what: 'rules' }
    const what = ABOUT_RULES.map(form => form.exec(text)?.groups?.what).find(Boolean)
    const called = CALLED_IN_BANGLA.exec(text)?.groups?.called
    if (called) return { what: called }
    if (THEIR_NEW_RULES.test(text) && toldOfIn(text)) return { what: toldOfIn(text) }
    // the rules for leave are no notice
    return what && TOLD_OF.flat().some(name => normText(what).startsWith(name)) ? { what } : undefined
  },
  takes: {
    what: { ...someText('words of its title or text; without it, the latest', OFTEN_TOLD), aside: toldOfIn },
  },
  next: (text, { what }) =>
    saidReadIt(text) || saidAgreed(text)
      ? { skill: 'notice_acknowledge', values: what ? { what } : { unnamed: text } }
      : COMES_TO_IT.test(text)
        ? { skill: 'notice_comers', values: { what } }
        : undefined,
  async run(work, { what = '' }) {
    const [open, latest, sent] = await Promise.all([
      work.ask('notices.mine', 'open'),
      work.ask('notices.list', { limit: COMPARED }),
      // whoever posts one to everybody else doesn't get it themselves
      whereOpen(work.ask('notices.sent', { show: 'live', limit: LATEST })),
    ])
    const got = [...open, ...latest.items]
    const posted = (sent?.items ?? [])
      .filter(({ id }) => !got.some(notice => notice.id === id))
      .map(notice => ({ ...notice, open: false, isPosted: true }))
    const all = [...got.map(notice => ({ ...notice, isPosted: false })), ...posted]
    const found = all
      .toSorted((one, other) => other.startsAt.localeCompare(one.startsAt))
      .filter(({ title, body }) => holdsAll(`${title} ${body}`, what))
    const notice = found.find(({ title }) => holdsAll(title, what)) ?? found[0]
    const page = work.link('Notices', 'notices')
    // "basha theke kaj kora jay? niyom ta ki": whatever was posted last has nothing to do with that
    if (!what && OF_SOME_RULE.test(work.asked ?? ''))
      return { text: `I’m not sure which rule you mean. What was posted about rules stands in ${page}.` }
    const file = what && !notice ? await noticeGotAsFile(work, what) : undefined
    if (file) return file
    if (!all.length) return { text: `No notice was sent to you: see ${page}.` }
    if (!notice)
      return {
        text: [
          `I can't find “${what}” in the notices that were sent to you last:`,
          ...pointsOf(
            latest.items.slice(0, OFFERED),
            ({ id, title }) => work.link(title, 'notices', { id }),
            page,
          ),
        ].join('\n'),
        isWritten: true,
      }
    const { id, title, by, body, open: waits, isPosted, ackBy, eventAt, eventPlace } = notice
    const isAnswered = 'acked' in notice && notice.acked === true
    const [day = '', time = ''] = eventAt ? bdMoment(new Date(eventAt)).split('T') : []
    const event = [day && longDayText(day), time.slice(0, 5), eventPlace].filter(Boolean)
    return {
      text: [
        `${work.link(title, 'notices', isPosted ? { sent: id } : { id })}, from ${by}:`,
        ...(event.length ? [`**${event.join(', ')}**`] : []),
        body.length > LONGEST ? `${body.slice(0, LONGEST).trimEnd()}…` : body,
        ...(waits ? [`It still waits for your answer${ackBy && `, by ${shortDay(ackBy, true)}`}.`] : []),
        ...(isAnswered ? ['You confirmed it.'] : []),
      ].join('\n\n'),
      found: title,
      isWritten: true,
    }
  },
})

const OF_SOME_RULE = writtenSo(
  '^(?!.*(?:noti[cs]|announc|board|নোটিশ|নোটিস|ঘোষণা|বোর্ড)).*(?<![\\p{L}\\p{M}])(?:niyom|rules?|নিয়ম)(?: ?(?:ta|gul[ao]|টা|গুল[োা]))?(?: (?:ki|কি|কী))*[^\\p{L}\\p{M}]*$',
)

/** "What are the new rules?", "notun niyom ta ki": not whatever is new on the board */
const NEW_RULES = writtenSo(
  "^(?:(?:so|and|ok|hey),? )*(?:(?:what(?:['’]?s| is| are| r)?|tell me|show me|read(?: me)?|(?:is|are) there|do we have|did they make) )?(?:(?:any|the|a|some|all|about) )*new rules?(?: (?:here|now|for (?:us|me)))?[^\\p{L}\\p{N}]*$",
  "|^what(?:['’]?s| is| are) the rules?[^\\p{L}\\p{N}]*$",
  '|^(?:(?:kono|ki|amader|কোনো|কি|কী|আমাদের) )*(?:notun|নতুন) (?:(?:kono|ki|কোনো|কি|কী) )*(?:niy[ao]?m|rules?|নিয়ম|রুলস?)(?: ?(?:ta|gul[ao]|টা|গুল[োা]))?(?: (?:ki|ache|ase|ach?e|hoise|hoyeche|holo|bolo|bolen|কি|কী|আছে|হয়েছে|হলো|বলো|বলেন)){0,3}[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "ইফতারের নোটিশটা কী?" asks for no other one. */
const CALLED_IN_BANGLA = writtenSo(
  '^(?!(?:a?aj|(?:goto|agami)? ?kal|sh?esh|notun|office|company|amader|hr|আজ|(?:গত|আগামী)? ?কাল|শেষ|নতুন|অফিস|কোম্পানি|আমাদের))(?<called>[\\p{L}\\p{M}]{3,}?)(?: (?:er|r|এর)|er|ের|র) (?:notice|notish|নোটিশ) ?(?:ta|e|টা|ে)? ?(?:ki|কী|কি)(?![\\p{L}\\p{M}])',
)

/** "Visitor der notun niyom ta ki?" */
const THEIR_NEW_RULES = writtenSo(
  '^[\\p{L}\\p{M}]+(?: (?:der|er|e?r jonn?o))? (?:notun |নতুন )?(?:niy[ao]?m|rules?|নিয়ম|রুলস?)(?: ?(?:ta|gul[ao]|টা|গুল[োা]))? (?:ki|কি|কী)(?![\\p{L}\\p{M}])',
)

/** "Do I have to do anything about the visitor rules?", "ভিজিটর নিয়ে কী নিয়ম দিলেন?" */
const ABOUT_RULES = [
  '^(?:do i (?:have|need) to|should i|must i) (?:do|answer|confirm) (?:anything|something) (?:about|for|with|on) (?:the |that )?(?:new )?(?<what>\\p{L}+)(?: (?:rules?|notice))+[^\\p{L}\\p{N}]*$',
  '(?:^| )(?<what>[\\p{L}\\p{M}]+) (?:niye|নিয়ে) (?:(?:notun|নতুন) )?(?:ki|কী|কি) (?:(?:notun|নতুন) )?(?:niyom|নিয়ম) (?:d|ho|kor|দ|হ|কর)[\\p{L}\\p{M}]*[^\\p{L}\\p{N}]*$',
].map(form => new RegExp(form.normalize('NFKC'), 'iu'))

const comers = skill({
  name: 'notice_comers',
  title: 'Say who comes to what a notice invites to',
  module: 'core',
  by: 'notices.list',
  guides: true,
  asked: [
    'Who comes to the lunch of the notice?',
    'Tell them that I come to the lunch of the notice',
    'নোটিশের লাঞ্চে কে কে আসবে?',
  ],
  hears(text) {
    const what = COMES.map(form => form.exec(text)?.groups?.what).find(Boolean)
    return what && TOLD_OF.flat().some(name => normText(what).startsWith(name)) ? { what } : undefined
  },
  takes: { what: someText('words of its title or text; without it, the latest', OFTEN_TOLD) },
  async run(work, { what }) {
    const notice = (await readNotice.run(work, { what })) as Found
    return {
      ...notice,
      text: `Nobody writes down here who comes: a notice only asks to be read. To let somebody know, tell me to write to them.\n\n${notice.text}`,
    }
  },
})

/** "Roof lunch e koyjon asbe?", "I can't come to the lunch on Sunday", "ছাদের লাঞ্চে কে কে আসবে?" */
const WILL_COME =
  '(?:ash?b[oe]n?|ash?te par(?:b[oe]n?|chh?i)|jab[oe]n?|thakb[oe]n?|আসব(?:ে|েন|ো)?|আসতে পার(?:ব|ছি|বে)(?:ো|েন)?|যাব(?:ে|েন|ো)?|থাকব(?:ে|েন|ো)?)'
const COMERS = '(?:ami|amra|ke ke|kara|ke|koy ?jon|koto ?jon|আমি|আমরা|কে কে|কারা|কে|কয় ?জন|কত ?জন)'
const EVENT =
  '(?:(?:the|sunday|friday|roof|office|company|team|chader|ছাদের|রবিবারের) )*(?<what>[\\p{L}\\p{M}]+)'
const COMES = [
  `^(?:and |sorry,? )?(?:(?:who(?: all)?|how many(?: (?:people|of us))?)(?: (?:is|are|will|can))?|i(?:['’]?(?:ll|m)| will| am| can| can['’]?t| cannot| won['’]?t)?)(?: not)?(?: be)?(?: (?:come|coming|attend|attending|join|joining|make it|go|going))(?: to| for)? ${EVENT}(?![\\p{L}\\p{M}])[^,;]{0,30}$`,
  `^${EVENT}(?: ?(?:e|te|এ|তে))? (?:(?:sh?ob|সব) )?${COMERS} (?:(?:${COMERS}|mot|মোট) )?${WILL_COME}(?: (?:na|না|parbo na))?[^\\p{L}\\p{M}]*$`,
].map(form => writtenSo(form))

/** "আমি আসব, জানিয়ে দাও", "I'll be there", "who is coming?" right after it */
const COMES_TO_IT = writtenSo(
  `^(?:(?:ok|ঠিক আছে)[\\s,]+)?(?:${COMERS} ${WILL_COME}(?: (?:na|না))?|(?:i(?:['’]?ll| will| can| can['’]?t| won['’]?t)(?: not)? (?:come|be there|attend|join|make it))|(?:who(?: all)?|how many)(?: people)? (?:is|are|will) (?:com(?:e|ing)|join(?:ing)?))(?:[,;.]? (?:(?:please )?(?:tell|let) \\p{L}+(?: know)?|jan\\p{L}+(?: d\\p{L}+)?|জান[\\p{L}\\p{M}]+(?: দ[\\p{L}\\p{M}]+)?))?[^\\p{L}\\p{M}]*$`,
)

const COMPARED = 100
const LONGEST = 1500

/** "When is the next fire drill?": the company may have sent it as a file. */
async function noticeGotAsFile(work: Work, what: string): Promise<Found | undefined> {
  const inbox = await whereOpen(work.ask('docs.inbox', { limit: COMPARED }))
  const file = inbox?.items.find(
    ({ kind, title, note, revoked }) => kind === 'notice' && !revoked && holdsAll(`${title} ${note}`, what),
  )
  return (
    file && {
      text: [
        `**${file.title}**, from ${file.from}, was sent to you on ${shortDate(file.at)}, and no later notice tells of it.`,
        ...(file.note ? [file.note] : []),
        `The whole of it is in ${work.link('My documents', 'docs.inbox')}.`,
      ].join('\n\n'),
      found: file.title,
      isWritten: true,
    }
  )
}

const holdsAll = (text: string, words: string) =>
  normText(words)
    .split(/\s+/)
    .every(word => {
      const names = [...TOLD_OF, RULES].find(each => each.some(name => word.startsWith(name))) ?? [word]
      return LEADS_TO_TITLE.test(word) || names.some(name => normText(text).includes(name))
    })

/** “Have I read all notices?” asks which wait. */
const ONE_NOTICE = /^(?!(?:all|every|any|sh?ob|সব) ).*(?:notice(?!s)|নোটিশ(?!গুলো))/iu

/** "Fire drill er notice" is called “Fire drill”. */
const withoutNotice = (words: string) =>
  normText(words)
    .split(/\s+/)
    .filter(word => !LEADS_TO_TITLE.test(word))
    .join(' ')

const LEADS_TO_TITLE =
  /^(about|the|an?|on|of|for|notices?|new|er|r|ta|এর|র|টা|(notice|নোটিশ|niyom|নিয়ম)(ta|er|টা|ের|টি)?|i|ami|আমি|read|por(?:ech?h?|s)i|porlam|পড়ে?ছি|পড়লাম)$/

const acknowledge = skill({
  name: 'notice_acknowledge',
  title: 'Acknowledge a notice',
  module: 'core',
  by: 'notices.ack',
  asked: [
    'Acknowledge the notice about {what}',
    'Acknowledge my notices',
    'Confirm the notice {what}',
    'I have read the notice about {what}',
  ],
  hears(text) {
    if (saidReadIt(text)) return { unnamed: text }
    const { what = '', isAsked } = saidRead(text) ?? {}
    return !isAsked && isPaper(what) ? { what } : undefined
  },
  takes: {
    what: someText('words of its title; without it, all that wait for them'),
    unnamed: someForm('only where they say that they read something, and not what', /(?!)/),
  },
  async run(work, { what = '', unnamed }) {
    const [all, papers] = await Promise.all([
      work.ask('notices.mine', 'open'),
      whereOpen(papersCalled(work, '')),
    ])
    const toConfirm = (papers ?? []).filter(({ needsAck, acked }) => needsAck && !acked)
    const open = all.filter(({ title }) => holdsAll(title, what))
    const page = work.link('Notices', 'notices')
    if (what && !open.length) {
      const named = (await whereOpen(papersCalled(work, withoutNotice(what)))) ?? []
      const waiting = named.filter(one => toConfirm.some(({ id }) => id === one.id))
      if (waiting.length) return { text: confirmedByThem(work, waiting), isWritten: true }
      const [paper] = named
      if (paper)
        return {
          text: `“${paper.title}” doesn’t wait for your answer: ${paper.acked ? 'you confirmed it already' : 'nobody asks you to confirm it'}.`,
          isWritten: true,
        }
    }
    // of two that wait, it can't be known which they read
    const isUnknown = unnamed && all.length + toConfirm.length > 1
    if ((isUnknown || !open.length) && all.length)
      return {
        text: [
          isUnknown
            ? 'I confirmed nothing, as I don’t know what you read. These notices wait for your answer:'
            : `I can't find “${what}” among the notices that wait for your answer:`,
          ...pointsOf(all, ({ id, title }) => work.link(title, 'notices', { id }), page),
          ...(isUnknown && toConfirm.length ? [confirmedByThem(work, toConfirm)] : []),
        ].join('\n'),
        isWritten: true,
      }
    // "I read it, confirm it" may as well mean a letter or a policy
    const others = what || !toConfirm.length ? '' : confirmedByThem(work, toConfirm)
    if (!open.length)
      return { text: [`No notice waits for your answer: see ${page}.`, others].filter(Boolean).join('\n') }
    // a signature is drawn on the paper itself
    const toSign = open.filter(({ needsSign }) => needsSign)
    const text = [
      ...toSign.map(({ id, title }) => `Sign ${work.link(title, 'notices', { id })} yourself.`),
      others,
    ]
      .filter(Boolean)
      .join('\n')
    const acts = open
      .filter(({ needsSign }) => !needsSign)
      .map(({ id, title, by, body }) =>
        act('notices.ack', [id], {
          title: `Acknowledge “${title}”`,
          details: [
            { k: 'From', v: by },
            { k: 'It says', v: body },
          ],
          show: { page: 'notices', params: { id } },
          // it stands as proof that they read this
          weight: 'danger',
        }),
      )
    return acts.length ? { acts, ...(text && { text }) } : { text }
  },
})

/** "I read the message from Kamal" confirms nothing. */
const isPaper = (what: string) =>
  PAPER_READ.test(what) ||
  normText(what)
    .split(/\s+/)
    .some(word => TOLD_OF.flat().some(name => word.startsWith(name)))
const PAPER_READ = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:notice|polic(?:y|ies)|letter(?! of )|document|handbook|agreement|increment|promotion|rules?(?!\\p{L})|kagoj|niyom|নোটিশ|পলিসি|নীতি|চিঠি|ডকুমেন্ট|ইনক্রিমেন্ট|প্রমোশন|কাগজ|নিয়ম|ছুটির)',
)

const confirmedByThem = (work: Work, papers: { title: string }[]) =>
  `You confirm ${joinNames(papers.map(({ title }) => `“${title}”`))} yourself, where you read ${papers.length > 1 ? 'them' : 'it'}: in ${work.link('My documents', 'docs.inbox')}.`

const unreadNotices = skill({
  name: 'notices_unread',
  title: 'Look which notices are unread',
  module: 'core',
  by: 'notices.sent',
  asked: [
    "Which notices haven't been read yet?",
    'Has everybody read my notice?',
    "Who hasn't read the notice about {what}?",
    'How many people have seen the notice about {what}?',
    'কোন নোটিশ এখনও সবাই পড়েনি?',
    'কে কে নোটিশ পড়েনি?',
    'কোন নোটিশ পড়া হয়নি?',
    'নোটিশ কে কে পড়ে নাই?',
    'How many people have read the notice?',
    'নোটিশ কতজন পড়েছে?',
    "Who reads the notices and who doesn't?",
    'Who still has to confirm the notice about {what}?',
    'Who has not answered the notice?',
    '{what} নোটিশ কে কে পড়েনি?',
    'কে কে নোটিশ কনফার্ম করেনি?',
    'Did {who} read the notice about {what}?',
    '{who} কি {what} নোটিশ পড়েছে?',
  ],
  remindedBy: 'notices_remind',
  next: (text, { what }) =>
    COMES_TO_IT.test(text) ? { skill: 'notice_comers', values: { what } } : undefined,
  // a title says anything
  hearsFirst: true,
  hears(text) {
    const [, asked] = /^Who has read the notice “(.+)”/is.exec(text) ?? []
    const what =
      asked ?? READ_BY_ALL.map(form => form.exec(text)?.groups?.what).find(Boolean) ?? askedOfReaders(text)
    return what === undefined ? undefined : { ...(what && { what }) }
  },
  takes: {
    what: someText('words of its title; without it, all that show now', OFTEN_TOLD),
    who: somebody('one of those who were to read it'),
    group: someGroup,
  },
  async run(work, { what, who, group }) {
    const some = who ? await readByOne(work, who, what) : group && (await leftInGroup(work, group, what))
    if (some) return some
    const [live, files] = await Promise.all([liveNotices(work, what), noticesSentAsFiles(work, what)])
    // who has read a file, the documents tell
    const [file, ...moreFiles] = what && !live.length ? files : []
    if (file && !moreFiles.length) return whatIsUnread.run(work, { what: file.title, who, group })
    const page = work.link('Notices', 'notices', { tab: 'sent' })
    const sent = files.filter(({ mine }) => mine || isOwner(work))
    const received = what || !(live.length || sent.length) ? files.filter(file => !sent.includes(file)) : []
    const ofOthers = [
      ...(await newerOfOthers(work, live, what)),
      ...received.map(file => `${unreadText(file)}, and ${file.by} sent it.`),
    ]
    if (!live.length && !sent.length) {
      const held = what && !received.length ? await notOutYet(work, what) : []
      if (held.length) return { text: ['Nobody has read it yet.', ...held].join('\n'), isWritten: true }
      const about = what ? `about “${what}” ` : ''
      return {
        text: [
          // what was sent as a file answers it
          ...ofOthers,
          ...(ofOthers.length
            ? []
            : [`No notice ${about}of yours shows at the moment. Earlier ones are in ${page}.`]),
        ].join('\n'),
      }
    }
    const unread = live.filter(({ opened, total }) => opened < total)
    const isRead = !unread.length && !sent.length
    const [only, ...others] = unread
    const behind =
      only && !others.length
        ? await work.ask('notices.people', only.id, { state: 'unopened' }).then(({ items }) => items)
        : []
    return {
      text: [
        ...ofOthers,
        isRead
          ? `Everybody has opened what ${isOwner(work) ? '' : 'you posted and '}shows now:`
          : `Not everybody has read ${isOwner(work) ? 'these' : 'these of yours'} yet:`,
        ...pointsOf(isRead ? live : unread, notice => progressText(work, notice), page),
        ...pointsOf(sent, unreadText, work.link('Company documents', 'docs.sent')),
        ...(behind.length ? ["Haven't opened it:", ...pointsOf(behind, ({ name }) => name, page)] : []),
      ].join('\n'),
      found: `${unread.length + sent.length} unread`,
      isWritten: true,
    }
  },
})

/** "Did Tanvir see the visitor notice?" */
async function readByOne(
  work: Work,
  who: { id: string; name: string },
  what?: string,
): Promise<Found | undefined> {
  const live = await liveNotices(work, what)
  const states = await Promise.all(
    live.map(async notice => {
      const { items } = await work.ask('notices.people', notice.id, { limit: LONGEST_PAGE })
      return { notice, state: items.find(({ id }) => id === who.id)?.state }
    }),
  )
  const told = states.flatMap(({ notice, state }) =>
    state && READ_SO[state] ? [{ notice, how: READ_SO[state] }] : [],
  )
  if (!told.length) return undefined
  return {
    text: pointsOf(
      told,
      ({ notice: { id, title }, how }) => `${who.name} ${how} ${work.link(title, 'notices', { sent: id })}`,
      work.link('Notices', 'notices', { tab: 'sent' }),
    ).join('\n'),
    people: [who.id],
    isWritten: true,
  }
}

/** "Who in production still has to answer the visitor rules?" */
async function leftInGroup(work: Work, group: Group, what?: string): Promise<Found | undefined> {
  const notices = await Promise.all(
    (await liveNotices(work, what)).map(async notice => {
      const { items } = await work.ask('notices.people', notice.id, { limit: LONGEST_PAGE })
      return { notice, theirs: items.filter(({ id, state }) => group.has(id) && state !== 'gone') }
    }),
  )
  const each = notices.flatMap(({ notice, theirs }) => {
    const left = theirs.filter(({ state }) => state !== 'done' && (asksBack(notice) || state !== 'opened'))
    return theirs.length ? [{ notice, left }] : []
  })
  if (!each.length) return undefined
  const page = work.link('Notices', 'notices', { tab: 'sent' })
  const [only, ...others] = each.filter(({ left }) => left.length)
  return {
    text: each
      .flatMap(({ notice, left }) => {
        const title = work.link(notice.title, 'notices', { sent: notice.id })
        const isTo = asksBack(notice) ? 'answer' : 'read'
        return left.length
          ? [
              `Still to ${isTo} ${title} ${group.label}:`,
              ...pointsOf(left, ({ id, name }) => work.person(id, name), page),
            ]
          : [`Nobody ${group.label} still has to ${isTo} ${title}.`]
      })
      .join('\n'),
    ...(only && !others.length && { people: only.left.map(({ id }) => id) }),
    isWritten: true,
  }
}
const READ_SO: Partial<Record<RecipientState, string>> = {
  unopened: 'hasn’t opened',
  opened: 'has opened, and not answered,',
  done: 'has read',
  declined: 'declined to sign',
}

/** "Is the fire drill notice read by everybody?", "ফায়ার ড্রিলের নোটিশ কতজন পড়েছে?" */
const READ_BY_ALL = [
  '^(?:is|was|has) (?:the |my )?(?<what>[^,.;?]{3,40}?) notice (?:been )?(?:read|seen|opened) by (?:every(?:one|body)|all)[^\\p{L}]*$',
  '^(?<what>(?!(?:ei|oi|amar|kon|notun|এই|ওই|আমার|কোন|নতুন) )[^,.;?]{3,40}?)(?: er)? (?:notice|নোটিশ)(?: ?(?:ta|e|টা|ে))? (?:ta |টা )?(?:ke ke|koyjon|koto ?jon|কে কে|কয়জন|কত ?জন) (?:(?:uttor|answer|confirm|উত্তর|কনফার্ম) (?:d|k|দ|ক)|por|dekh|পড়|দেখ)[\\p{L}\\p{M}]+[^\\p{L}\\p{M}]*$',
].map(form => new RegExp(form.normalize('NFKC'), 'iu'))

/**
 * "Did everyone answer the visitor rules?", "have my people read the drill notice?", "sumi ar hasina ki notice er uttor dise?": what others
 * did with it, and not what it says. What it is about, or nothing where no notice is named so.
 */
function askedOfReaders(text: string) {
  if (!OTHERS_READ.some(form => form.test(text)) || BY_MYSELF.test(text)) return undefined
  const words = normText(text).split(/[^\p{L}\p{M}]+/u)
  const what = words.filter(word => TOLD_OF.flat().some(name => word.startsWith(name)))
  if (!what.length && !THE_NOTICE.test(text)) return undefined
  return what.join(' ')
}

const A_NOTICE = wordOf(
  '(?:notices?|announcements?)(?: ?(?:ta|er|e))?|(?:নোটিশ|ঘোষণা)[\\p{L}\\p{M}]*',
  `(?:${TOLD_OF.flat().join('|')})s? (?:rules?|niyom)`,
  '(?:notun|নতুন) (?:niyom|নিয়ম)[\\p{L}\\p{M}]*',
)
const OTHERS_READ = [
  `^(?:(?:and|so|but|ok)[\\s,]+)*(?:who|which|how many|did|has|have|are|is) (?=.*${A_NOTICE}).*${wordOf('(?:read|seen?|saw|open(?:ed)?|answer(?:ed)?|confirm(?:ed)?|acknowledged?|agreed?|accept(?:ed)?|repl(?:y|ied)|respond(?:ed)?)')}`,
  `^(?!.*${wordOf('jara|je|যারা|যে')})(?=.*${A_NOTICE})(?=.*${wordOf('ke|kara|kader|koy ?jon|kot[ao] ?jon|sh?obai|ki|কে|কারা|কাদের|কয় ?জন|কত ?জন|সবাই|কি')}).*(?:(?:uttor|answer|জবাব|উত্তর) (?:d[ei]|দ[েি])|confirm k|কনফার্ম ক|mene n|মেনে ন|por(?:e|s|ch|l)|dekh(?:e|s|ch|l)|পড়|দেখ)[\\p{L}\\p{M}]*(?: ?(?:ni|nai|na|নি|নাই|না))?(?: (?:ki|naki|ekhono|কি|নাকি|এখনো))*[^\\p{L}\\p{M}]*$`,
].map(form => writtenSo(form))
const BY_MYSELF = writtenSo(wordOf('i', 'ami', 'আমি'))
/** "The notice about overtime" is found by what it is about. */
const THE_NOTICE = writtenSo(
  '^(?!.*(?<![\\p{L}\\p{M}])(?:about|on|niye|নিয়ে|er (?:notice|notun)|এর (?:নোটিশ|নতুন))(?![\\p{L}\\p{M}]))',
)

/** Who has read a notice is for whoever posted it to see, and for owners: others hear so of the latest they got. */
async function newerOfOthers(work: Work, live: SentNotice[], what = '') {
  const latest = isOwner(work) ? undefined : await latestGot(work, what)
  if (!latest || live.some(({ id, startsAt }) => id === latest.id || startsAt > latest.startsAt)) return []
  const { id, title, by } = latest
  return [`${work.link(title, 'notices', { id })} is from ${by}: only they and owners see who has read it.`]
}

async function latestGot(work: Work, what: string) {
  const { items } = await work.ask('notices.list', { limit: LATEST })
  return [...(await work.ask('notices.mine', 'open')), ...items]
    .filter(({ title }) => holdsAll(title, what))
    .toSorted((one, other) => other.startsAt.localeCompare(one.startsAt))[0]
}

const isOwner = ({ me }: Work) => me.role === 'owner'

function progressText(work: Work, notice: SentNotice) {
  const { id, title, opened, total } = notice
  const behind = total - doneCount(notice)
  const answer = asksBack(notice) && behind ? `, ${behind} still to answer it` : ''
  return `${work.link(title, 'notices', { sent: id })}: opened by ${opened} of ${total}${answer}`
}

/** People look for both in one place; who may not see what was sent as a file has notices still. */
async function noticesSentAsFiles(work: Work, what = '') {
  const unread = (await whereOpen(unreadDocuments(work))) ?? []
  return unread.filter(({ kind, title }) => kind === 'notice' && holdsAll(title, what))
}

const remindAbout = skill({
  name: 'notices_remind',
  title: 'Remind people about notices',
  module: 'core',
  by: 'notices.remind',
  asked: [
    "Remind everybody who hasn't answered my notice",
    'Remind people about the notice {what}',
    'Send a reminder for unread notices',
    'নোটিশের কথা সবাইকে মনে করিয়ে দাও',
    'Ask everybody again to read my notice',
    'যারা নোটিশ পড়েনি তাদের আবার বলো',
  ],
  takes: {
    what: someText('words of its title; without it, all that ask for an answer'),
    part: somePart,
  },
  async run(work, { what, part }) {
    const behind = (await liveNotices(work, what)).filter(
      notice => asksBack(notice) && doneCount(notice) < notice.total,
    )
    const [file] = behind.length || !what ? [] : await noticesSentAsFiles(work, what)
    if (file) return remindReaders.run(work, { what: file.title })
    if (!behind.length) {
      const got = isOwner(work) ? undefined : await latestGot(work, what ?? '')
      const others =
        got &&
        ` ${work.link(got.title, 'notices', { id: got.id })} is from ${got.by}: only they and owners can remind people about it.`
      return { text: `I can remind nobody: no notice of yours still waits for an answer.${others ?? ''}` }
    }
    if (part)
      return notInPart(
        part,
        `I remind all who haven’t answered. See who they are in ${work.link('Notices', 'notices', { tab: 'sent' })}.`,
      )
    return {
      acts: behind.map(notice =>
        act('notices.remind', [notice.id], {
          title: `Remind people about “${notice.title}”`,
          details: [
            { k: 'Notice', v: notice.title },
            {
              k: 'Who',
              v: `Whoever hasn't answered: ${notice.total - doneCount(notice)} of ${notice.total}`,
            },
          ],
          show: { page: 'notices', params: { sent: notice.id } },
          weight: 'danger',
        }),
      ),
      isWritten: true,
    }
  },
})

const LAST_SENT = 'the notice sent last'
const THAT_NOTICE = '(?:that|this|the|my)(?: last| latest| new)? (?:notice|announcement)'
/** "Take that notice back", "withdraw my last notice", "notice ta ferot nao" */
const LAST_TAKEN_BACK = new RegExp(
  [
    `^(?:(?:please|pls|no|wait|oh)[\\s,]+)*(?:(?:take|pull|call) (?:${THAT_NOTICE} (?:back|down)|(?:back|down) ${THAT_NOTICE})|(?:delete|withdraw|remove|recall|retract) ${THAT_NOTICE})[\\s.!]*$`,
    '^(?:(?:ei|oi|amar|last|shesh|এই|ওই|আমার|শেষ) )*(?:notice|নোটিশ) ?(?:ta|টা)? (?:ferot|tule|muche|ফেরত|তুলে|মুছে) (?:n(?:ao|en|in)|d(?:ao|en|in)|felo|নাও|নেন|নিন|দাও|দেন|দিন|ফেলো)[\\s.!।]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

const deleteNotice = skill({
  name: 'notice_delete',
  title: 'Take a notice back',
  module: 'core',
  by: 'notices.withdraw',
  deletes: true,
  asked: [
    'Delete the notice about {what}',
    'Delete my notice {what}',
    'Withdraw the notice about {what}',
    'Take down the notice {what}',
    '{what} নোটিশটা মুছে দাও',
  ],
  hears: text => (LAST_TAKEN_BACK.test(text) ? { what: LAST_SENT } : undefined),
  takes: {
    what: needed(
      someText(`words of its title, or “${LAST_SENT}” for the last that they sent`),
      'Which notice?',
    ),
  },
  async run(work, { what }) {
    const { items } = await work.ask('notices.sent', { show: 'all', limit: LATEST })
    const there = items.filter(({ status }) => status !== 'withdrawn' && status !== 'declined')
    const found =
      // of "take my notice back", only that word may be left
      what === LAST_SENT || /^(?:back|down)$/i.test(what)
        ? there.filter(({ mine, status }) => mine && status !== 'draft').slice(0, 1)
        : there.filter(({ title }) => holdsAll(title, what))
    const [notice, ...others] = found
    const page = work.link('Notices', 'notices', { tab: 'sent' })
    if (!notice)
      return { text: `I can't find “${what}” among the notices that you sent last: look in ${page}.` }
    if (found.filter(({ title }) => isSameName(title, what)).length > 1)
      return { text: `Several are called “${what}”. Take the right one back in ${page}.` }
    if (others.length)
      throw new Unclear('what', {
        question: 'Which notice?',
        options: found.slice(0, OFFERED).map(({ title }) => ({ label: title })),
      })
    return {
      acts: [
        act('notices.withdraw', [notice.id], {
          title: `Take back “${notice.title}”`,
          details: [
            { k: 'Notice', v: `${notice.title}. Nobody sees it any more` },
            ...(notice.dayOff ? [{ k: 'Day off', v: `${shortDay(notice.dayOff, true)} is called off` }] : []),
          ],
          show: { page: 'notices', params: { sent: notice.id } },
        }),
      ],
      isWritten: true,
    }
  },
})

const OFFERED = 6

const whenSent = skill({
  name: 'notice_sent',
  title: 'Look when a notice went out',
  module: 'core',
  by: 'notices.sent',
  asked: [
    'When did the notice about {what} go out?',
    'To whom did the notice about {what} go?',
    'Was the notice about {what} sent?',
    'Which notices did we send?',
    '{what} নিয়ে নোটিশ কবে গেছে?',
    '{what} এর নোটিশ কাদের দেওয়া হয়েছে?',
    'Is my notice approved?',
    'আমার নোটিশ কি অনুমোদন হয়েছে?',
  ],
  takes: { what: someText('words of its title or text; without it, the last ones') },
  async run(work, { what = '' }) {
    const { items } = await work.ask('notices.sent', { show: 'all', limit: COMPARED })
    const gone = items.filter(({ status }) => GONE_OUT.has(status))
    const isMeant = ({ title, body }: SentNotice) => holdsAll(`${title} ${body}`, what)
    const found = gone.filter(isMeant)
    const page = work.link('Notices', 'notices', { tab: 'sent' })
    const heldText = heldNotices(
      work,
      items.filter(notice => notice.mine && isMeant(notice)),
    )
    if (heldText.length && !found.length) return { text: heldText.join('\n'), isWritten: true }
    if (!gone.length) return { text: `No notice that you see among the sent ones went out yet: see ${page}.` }
    return {
      text: [
        ...heldText,
        found.length
          ? 'Sent, the latest first:'
          : `I can't find “${what}” in the last notices. These went out:`,
        ...pointsOf(
          (found.length ? found : gone)
            .toSorted((one, other) => other.startsAt.localeCompare(one.startsAt))
            .slice(0, OFFERED),
          ({ id, title, startsAt, audienceText, opened, total }) =>
            `${work.link(title, 'notices', { sent: id })}: ${shortDay(startsAt.slice(0, 10), true)}, to ${audienceText}, read by ${opened} of ${total}`,
          page,
        ),
      ].join('\n'),
      isWritten: true,
    }
  },
})

const NOT_OUT: Partial<Record<SentNotice['status'], string>> = {
  draft: 'is still a draft',
  pending: "waits for an owner's approval",
  scheduled: 'is approved, and goes out at its time',
  declined: 'was declined',
}

function heldNotices(work: Work, notices: SentNotice[]) {
  const held = notices.filter(({ status }) => NOT_OUT[status])
  if (!held.length) return []
  return [
    'Not out yet:',
    ...pointsOf(
      held,
      ({ id, title, status, declineReason }) =>
        `${work.link(title, 'notices', { sent: id })} ${NOT_OUT[status]}${declineReason && `: ${declineReason}`}`,
      work.link('Notices', 'notices', { tab: 'sent' }),
    ),
  ]
}

/** "Did everybody read the notice about the needle count?", while it still waits for an owner */
async function notOutYet(work: Work, what: string) {
  const { items } = await work.ask('notices.sent', { show: 'all', limit: COMPARED })
  return heldNotices(
    work,
    items.filter(({ title, mine, status }) => holdsAll(title, what) && (mine || status === 'pending')),
  )
}

const GONE_OUT = new Set<SentNotice['status']>(['live', 'ending', 'ended'])

async function liveNotices(work: Work, what = ''): Promise<SentNotice[]> {
  const { items } = await work.ask('notices.sent', { show: 'live', limit: LATEST })
  return items.filter(({ title }) => holdsAll(title, what))
}

export const readingSkills = [
  ownNotices,
  readNotice,
  comers,
  acknowledge,
  unreadNotices,
  whenSent,
  remindAbout,
  deleteNotice,
]
