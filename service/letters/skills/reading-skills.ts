import { dayOfMoment, longDayText, shortDate } from '../../../model/dates'
import type { SendRecipient } from '../../../model/letters/sending'
import { givenName } from '../../../model/names'
import { LONGEST_PAGE } from '../../../model/page'
import { plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { askedWhen, PAPERS_CALLED, tellingWords } from '../../documents'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import {
  act,
  type Found,
  type Group,
  notInPart,
  oneOf,
  skill,
  somebody,
  someDays,
  someForm,
  someGroup,
  somePart,
  someText,
  type Work,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { isCalled, LETTERS_CALLED } from './own-letter-skills'
import { sentDocuments, type UnreadDocument, unreadDocuments, unreadText } from './unread-documents'

/** "ছুটির নীতিমালা কারা এখনো পড়েনি?", "chhutir niti ke ke ekhono pore nai", "ছুটির পলিসি কতজন পড়ে সই করল?": what it is called stands before who, or behind it. */
const UNREAD_IN_BANGLA = new RegExp(
  '^(?:(?<what>[\\p{L}\\p{M} ]{3,60}?(?:niti(?: ?mala)?|policy|handbook|manual|code of conduct|নীতিমালা|নীতি|পলিসি|হ্যান্ডবুক|ম্যানুয়াল))(?: ?(?:ta|টা))?) (?:(?:ekhono|akhono|এখনো|এখনও) )?(?:ke ke|kara(?: kara)?|ke|kon kon lok|ko(?:y|to) ?jon|কে কে|কারা(?: কারা)?|কে|(?:কয়|কত) ?জন) (?:(?:ekhono|akhono|এখনো|এখনও) )?(?:por(?:e|a)|confirm|পড়|কনফার্ম)[\\p{L}\\p{M}]*(?: (?:sign|sh?oi|confirm|সাইন|সই|কনফার্ম))?(?: (?:kor|কর)[\\p{L}\\p{M}]*)? ?(?:ni|nai|নি|নাই)?[^\\p{L}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Who still has to confirm the leave policy in sewing?": where they are is no part of its name */
const UNREAD_BY =
  /^(?:who|how many(?: people)?)(?: all)?(?: in \p{L}+(?: \p{L}+)?)? (?:still (?:has|have|needs?) to|(?:has|have|did)(?: not|n['’]?t)(?: yet)?|still (?:hasn|haven|didn)['’]?t) (?:read|confirm(?:ed)?|acknowledged?) (?:the |our )?(?<what>[\p{L} ]{0,40}?(?:policy|handbook|manual|code of conduct|rules))(?: yet)?(?: (?:in|from|on|of) [^,;?]{2,40})?[^\p{L}\p{N}]*$/iu

export const whatIsUnread = skill({
  name: 'documents_unread',
  title: 'Look which sent documents are unread',
  module: 'documents',
  by: 'docs.register',
  asked: [
    "Which documents haven't been read yet?",
    "Who hasn't read the {what}?",
    'Has everybody confirmed the {what}?',
    'Has everyone read the {what}?',
    'কোন কাগজ এখনও সবাই পড়েনি?',
    'Who still has to confirm the {what}?',
    'Who has not confirmed the {what}?',
    "Who hasn't acknowledged the {what}?",
    'কে কে {what} পড়েনি?',
    'Did {who} read the {what}?',
    '{who} কি {what} পড়েছে?',
  ],
  hears(text) {
    const { what } = (UNREAD_IN_BANGLA.exec(text) ?? UNREAD_BY.exec(text))?.groups ?? {}
    return what ? { what } : undefined
  },
  remindedBy: 'documents_remind',
  elseBy: { skill: 'letters_mine' },
  takes: {
    what: someText('the name of the document; without it, the latest ones', PAPERS_CALLED),
    who: somebody('one of those who were to read it'),
    group: someGroup,
  },
  async run(work, { what, who, group }) {
    const unread = await unreadDocuments(work, what)
    const page = work.link('Company documents', 'docs.sent')
    const isSent = !what || unread.length || (await sentDocuments(work, what)).length
    if (!isSent) return { text: `No “${what}” that you can see was sent to people to read: see ${page}.` }
    if (!unread.length)
      return {
        text: `${what ? `Nobody still has to read “${what}”` : 'Everybody has read the latest documents'}, as far as you can see in ${page}.`,
      }
    const [only, ...others] = unread
    const left = only && !others.length ? await readersLeft(work, only) : []
    // all of them are only listed where a page holds them
    if (only && (who || group) && !others.length && left.length === only.left)
      return readBySome(work, only, { left, who, group })
    const readers = left
    const nameOf = ({ personId, name }: SendRecipient) => work.person(personId, name)
    return {
      text: [
        'Not everybody has read these yet:',
        ...pointsOf(unread, unreadText, page),
        ...(readers.length ? ['Still to read it:', ...pointsOf(readers, nameOf, page, only?.left)] : []),
      ].join('\n'),
      found: plural(unread.length, 'document'),
      isWritten: true,
    }
  },
})

/** "Did Tanvir read the leave policy?", "who on my line hasn't?" */
function readBySome(
  work: Work,
  { title }: UnreadDocument,
  {
    left,
    who,
    group,
  }: { left: SendRecipient[]; who?: { id: string; name: string } | undefined; group?: Group | undefined },
): Found {
  const isMeant = ({ personId }: SendRecipient) => (who ? personId === who.id : group?.has(personId))
  const theirs = left.filter(isMeant)
  // the paper alone is a link, so that “remind him” is of that
  const paper = work.link(title, 'docs.sent')
  if (who)
    return {
      text: theirs.length
        ? `${who.name} hasn’t read ${paper} yet.`
        : `${who.name} has read ${paper}, or never got it.`,
      people: [who.id],
      isWritten: true,
    }
  return {
    text: theirs.length
      ? [
          `${paper} is still to be read ${group?.label} by:`,
          ...pointsOf(
            theirs,
            ({ personId, name }) => work.person(personId, name),
            work.link('Company documents', 'docs.sent'),
          ),
        ].join('\n')
      : `Nobody ${group?.label} still has to read ${paper}.`,
    found: plural(theirs.length, 'person', 'people'),
    isWritten: true,
  }
}

/** "Send the leave policy again to everybody who hasn't read it" */
const SENT_AGAIN =
  /^(?:(?:please|pls|can you)[\s,]+)*(?:(?:re-?send|send) (?:the |our )?(?<what>[\p{L} ]{3,50}?)(?: (?:again|once more))?|remind) (?:to )?(?<those>(?:every(?:body|one)|all|those|the ones|people|whoever)(?: who| that)? (?:still )?(?:has|have|did)?(?:n['’]?t| not) (?:yet )?(?:read|confirm(?:ed)?|open(?:ed)?) (?:it|that|the (?<named>[\p{L} ]{3,50}?))(?: yet)?)[^\p{L}]*$/iu

export const remindReaders = skill({
  name: 'documents_remind',
  title: 'Remind people about unread documents',
  module: 'documents',
  by: 'docs.remind',
  asked: [
    'Remind people about unread documents',
    'Remind everybody about the {what}',
    "Remind whoever hasn't read the {what}",
    'Ask everybody again to confirm the {what}',
    'যারা কাগজ পড়েনি তাদের মনে করিয়ে দাও',
  ],
  hears(text) {
    const { what, named = what, those } = SENT_AGAIN.exec(text)?.groups ?? {}
    return named && those && !/notice/i.test(named) ? { what: named, those } : undefined
  },
  takes: {
    what: someText('the name of the document; without it, the latest ones', PAPERS_CALLED),
    part: somePart,
    who: somebody('only where they want one of them reminded'),
    group: someGroup,
    those: someForm('only where they say whom, as “everybody who hasn’t read it”', /(?!)/),
  },
  async run(work, { what, part, who, group }) {
    const some = who?.name ?? group?.label
    if (some)
      return {
        text: `I prepared nothing, as this reminds all who haven’t read it, and not only ${who ? some : `those ${some}`}. Tell me whom to write to, such as “tell ${who ? givenName(who.name) : 'my team'} to read the ${what ?? 'policy'}”.`,
      }
    if (part)
      return notInPart(
        part,
        `I remind all who haven't read it. See who they are in ${work.link('Company documents', 'docs.sent')}.`,
      )
    const unread = await unreadDocuments(work, what)
    if (!unread.length && what && !(await sentDocuments(work, what)).length)
      return {
        text: `I reminded nobody, as no “${what}” that you can see was sent to people to read: see ${work.link('Company documents', 'docs.sent')}. If it is a notice, say “Remind people about the notice ${what}”.`,
      }
    if (!unread.length)
      return {
        text: `There is nobody to remind: everybody has read ${what ? `“${what}”` : 'what was sent'}, as far as you can see.`,
      }
    return {
      acts: unread.map(document =>
        act('docs.remind', [document.id], {
          title: `Remind ${plural(document.left, 'person', 'people')} about “${document.title}”`,
          details: [
            { k: 'Document', v: document.title },
            { k: 'Who', v: `${document.left} of ${document.recipients}; nobody twice in twelve hours` },
          ],
          show: { page: 'docs.sent', params: {} },
          weight: 'danger',
        }),
      ),
      isWritten: true,
    }
  },
})

/** Whoever hasn't read it comes first. */
async function readersLeft(work: Work, { id, needsAck }: UnreadDocument) {
  const { items } = await work.ask('docs.detail.people', id, { limit: 100 })
  return items.filter(({ seen, acked, hasLeft }) => !hasLeft && !(needsAck ? acked : seen))
}

/** "Whose probation is over and still no confirmation letter?": whoever is on probation now is none of them */
const NOT_CONFIRMED = writtenSo(
  '^(?=.*(?:probation|trial period|প্রবেশন|শিক্ষানবিশ))(?=.*(?<![\\p{L}\\p{M}])(?:over|ended|finished|done|passed|sh?esh?|শেষ)(?![\\p{L}\\p{M}]))',
  "(?=.*(?:letter|confirm|permanent|chithi|chiti|চিঠি|কনফার্ম|স্থায়ী)).*(?<![\\p{L}\\p{M}])(?:no|not|never|without|n[ao]i|paa?y ?ni|ho[iy]?ni|নাই|নেই|[\\p{L}\\p{M}]*নি|[a-z]+n[’']?t)(?![\\p{L}\\p{M}])",
)

/** "Who is due a letter?", "ok make monir's, effective from 5 january" */
const MAKES_THEIRS =
  /^(?:(?:ok(?:ay)?|then|now|please|pls|so|and)[\s,]+)*(?:make|write|prepare|draft|do|create|issue|open) (?:the (?:letter|one) for )?(?<who>(?!(?:it|that|them|this|the|a|my)(?!\p{L}))\p{L}+(?: \p{L}+)?)(?:(?<=for \p{L}+)|['’]s?)(?: (?:letter|one))?(?=[\s,.!]*$|,? (?:effective|from|dated|now|please)(?!\p{L}))/iu

const lettersDue = skill({
  name: 'letters_due',
  title: 'Look who needs a letter',
  module: 'documents',
  by: 'docs.suggest',
  asked: [
    'Who will soon need a letter?',
    'Which letters are due?',
    'Whose confirmation letter is due?',
    'কাকে শিগগির চিঠি দিতে হবে?',
    'Does anybody need a letter?',
    'কার চিঠি দেওয়া বাকি?',
    'Whose increment letter is due?',
    'Who gets a letter soon?',
  ],
  hearsFirst: true,
  hears: text => (NOT_CONFIRMED.test(text) ? { about: 'confirmation' } : undefined),
  next(text) {
    const who = MAKES_THEIRS.exec(text)?.groups?.who
    return who ? { skill: 'letters_due', values: { written: who } } : undefined
  },
  takes: {
    about: oneOf('only these letters; without it, all', {
      appointment: ['joining letter', 'নিয়োগপত্র'],
      confirmation: ['কনফার্মেশন'],
      increment: ['raise', 'ইনক্রিমেন্ট'],
      promotion: ['প্রমোশন'],
    }),
    written: someForm('only right after this, where they want one of these written: whose', /(?!)/),
  },
  async run(work, { about, written }) {
    const due = await work.ask('docs.suggest')
    const toWrite = written ? work.called(due, ({ person }) => person, written) : []
    if (toWrite.length)
      return {
        text: toWrite
          .map(({ template, templateName, personId, person }) =>
            work.link(`${templateName} for ${person}`, 'docs.sent', { new: template, for: personId }),
          )
          .join(', ')
          .concat(
            ': this opens it with what is on file. Look it over, and issue it there. Nothing was sent yet.',
          ),
      }
    if (about === 'increment' || about === 'promotion')
      return {
        text: `A letter about a raise or a promotion is written as it is approved, so that none is listed as due. What was sent stands in ${work.link('Company documents', 'docs.sent')}.`,
      }
    const meant = due.some(({ template }) => template === about)
    if (!due.length) return { text: 'Nobody is waiting for a letter at the moment, as far as you can see.' }
    return {
      text: [
        about && !meant ? `No ${about} letter is due. These are:` : 'These letters are due:',
        ...pointsOf(
          meant ? due.filter(({ template }) => template === about) : due,
          ({ templateName, personId, person, kind, due: day }) => {
            const name = work.person(personId, person)
            return `${name}: ${templateName}, ${REASONS[kind]} ${longDayText(day)}`
          },
          work.link('Company documents', 'docs.sent'),
        ),
      ].join('\n'),
      found: plural(due.length, 'letter'),
    }
  },
})

const asked = skill({
  name: 'letters_asked',
  title: 'Look who asked for a letter',
  module: 'documents',
  by: 'docs.requests',
  asked: [
    'Who asked for a letter?',
    'Which letters did people ask for?',
    'Who wants a salary certificate?',
    'Show the requests for letters',
    'কে কে চিঠি চেয়েছে?',
    'কে কে সার্টিফিকেটের আবেদন করেছে?',
    'Did {who} ask for a letter?',
    '{who} কি চিঠি চেয়েছে?',
  ],
  next: askedWhen,
  takes: { who: somebody('who asked for it; without it, everybody') },
  async run(work, { who }) {
    const page = work.link('Company documents', 'docs.sent')
    const all = await work.ask('waits.list', 'docs.request', { limit: who ? LONGEST_PAGE : 20 })
    const items = all.items.filter(({ from }) => !who || from?.id === who.id)
    const total = who ? items.length : (all.total ?? 0)
    if (!items.length && who)
      return { text: `No letter that ${who.name} asked for waits for an answer: see ${page}.` }
    if (!items.length) return { text: `Nobody waits for a letter that they asked for: see ${page}.` }
    return {
      text: [
        `${plural(total, 'request')} for a letter ${total === 1 ? 'waits' : 'wait'} for an answer:`,
        ...pointsOf(
          items,
          ({ title, since }) => `${title}, since ${shortDate(since.slice(0, 10))}`,
          page,
          total,
        ),
      ].join('\n'),
      found: plural(total, 'request'),
      isWritten: true,
    }
  },
})

const sent = skill({
  name: 'letters_sent',
  title: 'Look which letters were sent',
  module: 'documents',
  by: 'docs.register',
  asked: [
    'Which letters did we send {when}?',
    'Which letters did we write to {who}?',
    'Did we send {who} a letter?',
    'How many letters went out {when}?',
    '{when} কোন কোন চিঠি পাঠিয়েছি?',
    '{who} কে কী কী চিঠি দেওয়া হয়েছে?',
  ],
  next: askedWhen,
  hears(text) {
    const { who, what } =
      [...WHEN_SENT, ...GIVEN_TO_ONE].map(form => form.exec(text)?.groups).find(Boolean) ?? {}
    return what ? { what, ...(who && { who }) } : undefined
  },
  takes: {
    when: someDays('the days; without it, the latest'),
    who: somebody('to whom; without it, all'),
    what: someText('one kind of letter; without it, all', LETTERS_CALLED),
  },
  async run(work, { when, who, what: called = '' }) {
    const what = ANY_LETTER.test(called) ? '' : called.replace(/^(?:(?:his|her|their|an?|the|any) )+/i, '')
    if (who) return sentTo(work, who, { when, what })
    if (what) return sentCalled(work, what, when)
    const { items, next } = await work.ask('docs.register', { limit: LONGEST_PAGE, ...daysOf(when) })
    const page = work.link('Company documents', 'docs.sent')
    const days = when ? ` ${when.label}` : ''
    if (!items.length) return { text: `No letter that you can see was sent${days}: see ${page}.` }
    return {
      text: [
        `${next ? 'The latest' : plural(items.length, 'document')} sent${days}:`,
        ...pointsOf(
          items,
          ({ title, person, recipients, at }) =>
            `${title}, to ${person ?? plural(recipients, 'person', 'people')}, ${shortDate(at.slice(0, 10))}`,
          page,
        ),
      ].join('\n'),
      found: plural(items.length, 'document'),
      isWritten: true,
    }
  },
})

/** "When was the leave policy sent and by whom?", "leave policy kobe pathano hoise?" */
const SENT_PAPER =
  '(?<what>[\\p{L}\\p{M} ]{0,40}?(?:policy|handbook|manual|code of conduct|niti(?: ?mala)?|পলিসি|নীতিমালা|নীতি|হ্যান্ডবুক))'
const WHEN_SENT = [
  `^when (?:was|were|did|has|have)(?: (?:we|you|hr|they))? (?:(?:send|post) )?(?:the |our )?${SENT_PAPER}(?: (?:been )?(?:sent|posted|go(?:ne)? out|issued?|given|published))?(?: out)?(?: to (?:all|every(?:body|one)|us|people))?(?:,? (?:and )?(?:by whom|who sent it|from whom))?[^\\p{L}]*$`,
  `^who (?:sent|posted|issued|gave us) (?:the |our )?${SENT_PAPER}(?: and when)?[^\\p{L}]*$`,
  `^${SENT_PAPER}(?: ?(?:ta|টা))? (?:ke |কে )?(?:kobe|kokhon|ke|কবে|কখন|কে)(?: (?:ke|কে))? (?:pathan?o|pathais|path[ai]yech?|d[ei]|gese|gechh?e|পাঠা|দে|দি|গেছে)[\\p{L}\\p{M}]*(?: (?:ho|হ)[\\p{L}\\p{M}]+)?[^\\p{L}\\p{M}]*$`,
  // "moriom er employment certificate ta kobe banaichi?", "when did we write Moriom's certificate?"
  "^when did (?:we|i|you|hr) (?:write|make|issue|send|give) (?<who>[\\p{L}]+(?: [\\p{L}]+)?)['’]s (?<what>(?:[\\p{L}]+ ){0,2}(?:letter|certificate))[^\\p{L}]*$",
  '^(?!(?:amar|আমার) )(?<who>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?)(?: (?:er|r|এর)|ের|র) (?<what>(?:[\\p{L}\\p{M}]+ ){0,2}?(?:letter|certificate|লেটার|সার্টিফিকেট))(?: ?(?:ta|টা))? (?:kobe|কবে) (?:bana|d[ei]|patha|likh|বানা|দে|দি|পাঠা|লিখ)[\\p{L}\\p{M}]*(?: (?:ho|হ)[\\p{L}\\p{M}]+)?[^\\p{L}\\p{M}]*$',
].map(form => new RegExp(form.normalize('NFKC'), 'iu'))

const NOBODY_NAMED =
  '(?!(?:i|we|you|he|she|they|hr|my|our|amar|amader|tar|or|আমার|আমাদের|তার|ওর)(?![\\p{L}\\p{M}]))'
const SOME_LETTER = '(?:[\\p{L}\\p{M}]+ ){0,3}?(?:letter|certificate|noc|chithi|চিঠি|সার্টিফিকেট|সনদ|লেটার)'
/** "Has Moriom got her visa letter yet?", "did we give Moriom her certificate?", "মরিয়মের চিঠিটা কি দেওয়া হয়েছে?" */
const GIVEN_TO_ONE = [
  `^(?:has|did|have) ${NOBODY_NAMED}(?<who>\\p{L}+(?: \\p{L}+)?) (?:already )?(?:got|gotten|get|received?|been given) (?:his|her|their|the|an?) (?<what>${SOME_LETTER})(?: yet| already)?[^\\p{L}]*$`,
  `^(?:has|did|have) (?:we|i|you|hr|any(?:one|body)) (?:already )?(?:giv(?:en?)|sen[dt]|issued?|writ(?:e|ten)|made?|make) ${NOBODY_NAMED}(?<who>\\p{L}+(?: \\p{L}+)?) (?:his|her|their|the|an?) (?<what>${SOME_LETTER})(?: yet| already)?[^\\p{L}]*$`,
  `^${NOBODY_NAMED}(?<who>[\\p{L}\\p{M}]+?(?: [\\p{L}\\p{M}]+?)?)(?: (?:er|r|এর)|ের|র) (?<what>${SOME_LETTER})(?: ?(?:ta|টা))?(?: (?:ki|কি))? (?:de[wy]?a|di(?:s|chh?)|pathano|issue|bana|দেওয়া|দেয়া|দিয়ে|পাঠানো|ইস্যু|বানা)[\\p{L}\\p{M}]*(?: (?:ho|হ)[\\p{L}\\p{M}]+)?(?: (?:ki|কি))?[^\\p{L}\\p{M}]*$`,
].map(form => new RegExp(form.normalize('NFKC'), 'iu'))

/** "Letters sent this week" are of every kind. */
const ANY_LETTER = writtenSo(
  '^(?:(?:the|our|all|new|kon|ki|কোন|কী) )*(?:letters?|documents?|papers?|chithi|kagoj|চিঠি|কাগজ)(?: ?(?:gul[ao]|গুল(?:া|ো)))?$',
)

const OF_ITS_KIND = writtenSo(' (?:letters?|documents?|papers?|certificates|chithi|চিঠি)$')

const daysOf = (when: Days | undefined) => when && { from: when.from, to: when.to }

async function sentCalled(work: Work, what: string, when?: Days): Promise<Found> {
  const called = async (days?: Days) => {
    const sent = (q: string) => work.ask('docs.register', { limit: LONGEST_PAGE, q, ...daysOf(days) })
    // “salary increment letters” are called “Salary increment”
    for (const name of [what, what.replace(OF_ITS_KIND, ''), tellingWords(what).join(' ')]) {
      const { items } = await sent(name)
      if (items.length) return items
    }
    return []
  }
  const then = when ? await called(when) : []
  const found = then.length ? then : await called()
  const page = work.link('Company documents', 'docs.sent')
  if (!found.length) return { text: `No “${what}” that you can see was sent: see ${page}.` }
  return {
    text: [
      ...(when && !then.length ? [`None was sent ${when.label}, but at another time:`] : []),
      ...pointsOf(
        found,
        ({ title, person, recipients, at, by }) =>
          `**${title}**: sent on ${shortDate(at.slice(0, 10))} by ${by}, to ${person ?? plural(recipients, 'person', 'people')}`,
        page,
      ),
    ].join('\n'),
    found: plural(found.length, 'document'),
    isWritten: true,
  }
}

type Days = Record<'from' | 'to' | 'label', string>

/** As their profile lists it: the register knows a letter by the name that they had then, and a file by none. */
async function sentTo(
  work: Work,
  { id, name }: { id: string; name: string },
  { when, what }: { when: Days | undefined; what: string | undefined },
): Promise<Found> {
  const sent = await whereOpen(work.ask('docs.person', id, { limit: LONGEST_PAGE }))
  const person = work.person(id, name)
  if (!sent) return { text: `What was sent to ${person} isn't open to you.` }
  const isThen = (day: string) => !when || (when.from <= day && day <= when.to)
  const theirs = sent.items.filter(({ at, revoked }) => !revoked && isThen(dayOfMoment(at)))
  const days = when ? ` ${when.label}` : ''
  const asked = await whereOpen(work.ask('waits.list', 'docs.request', { limit: LONGEST_PAGE }))
  const waits = (asked?.items ?? [])
    .filter(({ from }) => from?.id === id)
    .map(
      ({ title, sub, since }) =>
        `${title}${sub && ` (${quote(sub, 100)})`}, since ${shortDate(since.slice(0, 10))}: that still waits for an answer in ${work.link('Company documents', 'docs.sent', { tab: 'requests' })}.`,
    )
  if (!theirs.length)
    return {
      text: [`No letter to ${person} that you can see was sent${days}.`, ...waits].join('\n'),
      isWritten: true,
    }
  const found = plural(theirs.length, 'document')
  const isThere = !what || theirs.some(({ title }) => isCalled(title, what))
  return {
    text: [
      ...waits,
      ...(isThere || waits.length ? [] : [`No ${what} to ${person} that you can see was sent${days}.`]),
      `${found} sent to ${person}${days}:`,
      ...pointsOf(theirs, ({ title, at }) => `${title}, ${shortDate(dayOfMoment(at))}`, 'their profile'),
    ].join('\n'),
    found,
    isWritten: true,
  }
}

const REASONS = { joining: 'first day', probation: 'probation ends', leaving: 'last day' }

export const readingSkills = [asked, sent, whatIsUnread, remindReaders, lettersDue]
