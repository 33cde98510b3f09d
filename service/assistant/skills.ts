/*
 * Holds the skills that belong to no single module: searching, leading to pages, telling of the
 * open record, the date, signing in, and undoing. A skill lists sample questions and what it
 * takes; some also have a `hears` that reads the sentence by pattern and returns the values, or
 * undefined if it isn't meant. `run` then gets those values and returns a text, or acts that are
 * proposed to the person. Two paths are shared: `recordsWith` serves both the search and a
 * selected text, and `wayTo` serves both skills that lead to a page.
 */
import type { JustDone } from '../../model/assistant/methods'
import { pageOfRecord } from '../../model/assistant/record-on-page'
import { clockText, daysBetween, dueWords, longDayText, wallTimeOf } from '../../model/dates'
import type { MethodName } from '../../model/rpc'
import { totalText } from '../../model/shell/search'
import { lowerFirst, pluralWord } from '../../model/words'
import { isAsSeen } from '../kernel/as-seen'
import {
  type Found,
  needed,
  oneOf,
  type ProposedAct,
  skill,
  someCorrection,
  someDay,
  someForm,
  someRecord,
  someText,
  type Work,
} from '../kernel/skill'
import { ableNamed } from '../people'
import { deedsNamed, isOfThisOne } from './deeds-named'
import { comparable } from './engine/reading/read-words'
import { writtenSo } from './engine/reading/written-so'
import { lackOfPage, type NamedPage, PAGES } from './pages'
import { standsNow } from './stands-now'
import { wayToDo } from './way-skill'
import { DONE_ON, ON_NO_PAGE } from './where-done'

const FEW = 5

const findAnything = skill({
  name: 'find',
  title: 'Search everything',
  module: 'core',
  by: 'search.all',
  asked: ['Find {words}', 'Search for {words}', 'Look up {words}', '{words} খুঁজে দাও'],
  // Heard here only if the words are quoted: Find “red polo” gives `red polo`. Without quotes the
  // pattern doesn't fit and this returns undefined.
  hears(text) {
    const words = QUOTED.exec(text)?.[1]
    return words ? { words } : undefined
  },
  takes: {
    words: needed(someText('words of a name, title or text, all in one record'), 'What shall I look for?'),
  },
  run: async (work, { words }) =>
    (await recordsWith(work, words)) ?? { text: `I found nothing that holds “${words}”.` },
})

/** Whatever stands in quotes is looked for as it is, also where it sounds like something else. */
const QUOTED = /^(?:find|search(?: for)?|look up) [“"]([^“”"]+)[”"]\W*$/i

/**
 * Undefined if nothing is found, so that each caller can put its own answer in place: the search
 * says so, and a selected text gets the reply that it can't be explained.
 */
async function recordsWith(work: Work, words: string): Promise<Found | undefined> {
  // A selected text or a long question may be of any length, so it is cut to 200 characters.
  const { groups } = await work.ask('search.all', words.slice(0, 200), { limit: FEW })
  const lines = groups.flatMap(({ label, total, items }) => [
    `**${label}**${total > items.length ? ` (the first ${items.length} of ${totalText(total)})` : ''}`,
    ...items.map(({ title, key, sub, page, params }) => {
      // Either may be missing; the link is then named by the other alone.
      const name = [key, title].filter(Boolean).join(' ')
      return `- ${work.link(name, page, params)}${sub ? `: ${sub}` : ''}`
    }),
  ])
  if (!lines.length) return undefined
  // Counts all that was found, not just the lines shown: a group with 12 records of which 5 are
  // listed adds 12.
  const total = groups.reduce((sum, group) => sum + group.total, 0)
  return {
    text: lines.join('\n'),
    found: `${totalText(total)} ${pluralWord(total, 'record')}`,
    isWritten: true,
  }
}

const openPage = skill({
  name: 'open_page',
  title: 'Open a page',
  module: 'core',
  by: 'boot',
  guides: true,
  asked: [
    'Open {page}',
    'Go to {page}',
    'Take me to {page}',
    'Where do I find the page {page}?',
    '{page} পাতাটা খোলো',
  ],
  // each begins with its own questions
  hears(text) {
    const called = SET_UP.exec(text)?.[1]?.toLowerCase()
    const isCalled = ({ names }: NamedPage) => names.some(name => name.toLowerCase() === called)
    const page = Object.keys(PAGES).find(key => isCalled(PAGES[key] as NamedPage))
    return page ? { page } : undefined
  },
  takes: {
    page: needed(
      oneOf('the page', Object.fromEntries(Object.entries(PAGES).map(([key, { names }]) => [key, names]))),
      'Which page?',
    ),
  },
  run: (work, { page }) => wayTo(work, page, name => `Here it is: ${name}`),
})

const whereDone = skill({
  name: 'where_done',
  title: 'Say on which page something is',
  module: 'core',
  by: 'boot',
  guides: true,
  asked: [
    'Where do I change the {thing}?',
    'Where can I see the {thing}?',
    'Where is the {thing}?',
    'On which page do I find the {thing}?',
    'Where do I set up the {thing}?',
    '{thing} কোথায় দেখব?',
    '{thing} কোথায় বদলাব?',
    '{thing} কোথায় লিখব?',
    '{thing} কোন পাতায়?',
  ],
  takes: {
    thing: needed(
      oneOf('what they look for, by its page', {
        ...(DONE_ON as Record<string, string[]>),
        ...Object.fromEntries(Object.entries(ON_NO_PAGE).map(([key, { names }]) => [key, names])),
      }),
      'I know no page for that by these words. What do you look for, in a word or two?',
    ),
    // "the budget of our projects" isn't on their page
    budget: someForm('only where they look for a budget: that word', /(?<!\p{L})budgets?(?!\p{L})|বাজেট/iu),
  },
  async run(work, { thing: said, budget }) {
    // The word budget outweighs whatever else was recognised, since the thing would lead to a page
    // that has none.
    const thing = budget ? 'budget' : said
    return thing in ON_NO_PAGE
      ? { text: ON_NO_PAGE[thing as keyof typeof ON_NO_PAGE].text }
      : wayTo(work, thing, name => `That is on the page ${name}.`)
  },
})

/**
 * Leads to a page or says why not, in this order: the company doesn't use its module, the page is
 * open to them, they have one of their own instead, or somebody else has to give access.
 */
async function wayTo(work: Work, page: string, say: (name: string) => string) {
  // The first of a page's names is the one people are shown; the others serve to recognise it.
  const name = (PAGES[page] as NamedPage).names[0] as string
  const lack = lackOfPage(page, await work.ask('boot'))
  if (lack === 'module') return { text: `Your company doesn't use ${name}. An owner can switch it on.` }
  if (!lack) return { text: say(work.link(name, page)) }
  // Checked for access as well, so that nobody is sent from one closed page to another.
  const own = OWN_PAGE[page]
  if (own && !lackOfPage(own, await work.ask('boot')))
    return {
      text: `What is yours stands on the page ${work.link((PAGES[own] as NamedPage).names[0] as string, own)}.`,
    }
  // The first pattern that fits decides, so `compliance.salary` must stand before the wider
  // `compliance.` in the list. A page that fits none has nobody to name, and the answer falls back
  // to an owner.
  const [, by] = WORKED_ON_BY.find(([pages]) => pages.test(page)) ?? []
  const others = by && (await ableNamed(work, by))
  return { text: `You don't have access to ${name}. Ask ${others || 'an owner'} if you need it.` }
}

/** Where somebody who may not open a page finds their own of the same */
const OWN_PAGE: Record<string, string> = { 'training.courses': 'training.home' }

/** Those who can do what is done on a page may do this as well. */
const WORKED_ON_BY: [pages: RegExp, by: MethodName][] = [
  [/^hiring\./, 'hiring.careers.save'],
  [/^compliance\.salary$/, 'payroll.approve'],
  [/^compliance\./, 'legacy:apiKxBoot'],
  [/^money\./, 'acc.entry.delete'],
  [/^time\./, 'time.holidays.save'],
  [/^people\./, 'people.rename'],
  [/^training\./, 'training.course.save'],
]

/**
 * Takes 2 to 40 letters, digits or spaces after the verb and drops “the” or “our” before them and
 * any punctuation at the end.
 */
const SET_UP =
  /^(?:please )?(?:(?:how|where) (?:do|can) (?:i|we) )?(?:set ?up|set|change|add) (?:the |our )?([\w ]{2,40}?)[^\p{L}\p{N}]*$/iu

const aboutRecord = skill({
  name: 'about_record',
  title: 'Look at what is open',
  module: 'core',
  by: 'boot',
  asked: [
    'What should I know or do about this?',
    'Help me get this done',
    'What is this?',
    'Tell me about this',
  ],
  takes: {
    record: needed(someRecord('what they ask about'), 'What is it about? Open it, or type @ to bring it in.'),
  },
  async run(work, { record }) {
    // `text` is there when something on the screen was selected and not a record opened.
    const { title, what, due, status, text } = record
    // a name or a title that somebody selected leads to its record
    if (text) return (text.length <= LONGEST_NAME && (await recordsWith(work, text))) || EXPLAINS_NO_TEXT
    const page = pageOfRecord(record)
    // A record without a page of its own is named in bold and not linked.
    const name = page ? work.link(title, page.page, page.params) : `**${title}**`
    // Either fact may be missing. With both it reads “it is in progress, due Thu 3 Dec 2026 (in 2
    // days)”; with neither, the answer points to the page.
    const facts = [
      status && `it is ${lowerFirst(status)}`,
      due && `due ${longDayText(due)} (${lowerFirst(dueWords(daysBetween(work.today, due)))})`,
    ].filter(Boolean)
    return {
      isWritten: true,
      text: facts.length
        ? `${name}: ${facts.join(', ')}.`
        : `All I know of ${name} stands on its page. Ask me something about ${what ? `the ${what}` : 'it'} in a few words.`,
    }
  },
})

const whatDay = skill({
  name: 'what_day',
  title: 'Look at the calendar',
  module: 'core',
  by: 'boot',
  asked: [
    'What day is it {day}?',
    'What is the date {day}?',
    'What time is it?',
    'আজ কত তারিখ?',
    'আজ কী বার?',
    'কয়টা বাজে?',
  ],
  takes: { day: someDay('the day, when it is not today') },
  // Without a day it is today, and only then is the time told, as it would mean nothing for
  // another day.
  async run({ today, now }, { day = today }) {
    if (day !== today) return { text: `That is ${longDayText(day)}.` }
    return { text: `It is ${longDayText(today)}, ${clockText(wallTimeOf(now))} in Dhaka.` }
  },
})

const signIn = skill({
  name: 'sign_in',
  title: 'Look how you sign in and out',
  module: 'core',
  by: 'boot',
  guides: true,
  asked: [
    'How do I change my password?',
    'I forgot my password',
    'How do I sign out?',
    'How do I sign in on another phone?',
    'আমার পাসওয়ার্ড ভুলে গেছি',
    'পাসওয়ার্ড বদলাব কীভাবে?',
  ],
  takes: {},
  async run(work) {
    // The address is the one they are signed in with, so they see which mailbox the code goes to.
    const { me } = await work.ask('boot')
    return {
      text: `VexoKX has no passwords. You sign in with your e-mail address, ${me.email}, and a six-digit code that is mailed to you each time. You sign out in ${work.link('My account', 'settings.account')}.`,
    }
  },
})

/**
 * In characters. A longer selection is taken for a passage and isn't searched for.
 */
const LONGEST_NAME = 80
const EXPLAINS_NO_TEXT: Found = {
  text: "I can't explain a text that you selected yet. Tell me what you want to know, and I look it up.",
}

/** "Undo the one to Mizan", "undo Shirin's", "take back rokeyas", "withdraw the approval", "mizan er ta undo koro" */
const WHICH_TO_UNDO =
  /(?<=^(?:(?:please|no|oops|sorry|wait|and|ok)[\s,]+)*(?:undo|take back(?= (?:(?:the|my|that) (?:one|message|msg|task|item|note|leave)(?!\p{L})|\p{L}{2,}['’]?s(?: (?:one|message|msg|task|item|note|leave))?[\s.!]*$))) )[^,:?]{2,60}?(?=[\s.!]*$)|^[^,:?]{2,60}?(?= (?:undo|আনডু) (?:kor|কর)\S*(?: (?:d|দ)\S+)?[\s.!।]*$)|(?<=^(?:(?:please|no|oops|sorry|wait|and|ok)[\s,]+)*take )(?:\p{L}{2,}['’]?s|both(?: of them)?|it all|all of (?:it|them)|everything)(?= back[\s.!]*$)|(?<=^(?:(?:please|no|oops|sorry|wait|and|ok)[\s,]+)*(?:take back|withdraw|revoke|reverse|cancel) )(?:(?:the|my|that|\p{L}{2,}['’]s) )?approval(?: (?:of|for) [^,:?]{2,40}?)?(?=[\s.!]*$)|^[^,:?]{2,60}?(?= ?(?:er|r|ের|র) ?(?:ta|টা) (?:ferot|pherot|ফেরত) (?:na|ne|ni|না|নে|নি)\S*[\s.!।]*$)/iu

/** "No, give them back to Fahim", "ogula Fahim ke ferot dao" */
const GIVEN_BACK = writtenSo(
  '^(?:(?:please|pls|no|oops|sorry|wait|and|ok|(?:can|could) you|na|না)[\\s,]+)*(?:',
  '(?:(?:give|hand|assign|pass|move) (?:it|(?:all of )?them|those|these|that|the (?:leads?|tasks?|items?))(?: all)? back|return (?:it|them|those|these))(?: to (?<whom>[\\p{L}.]+(?: [\\p{L}.]+)?))?',
  '|(?:(?:eta|ota|oita|(?:e|o|oi)gul[aoi]|এটা|ওটা|এগুল[াো]|ওগুল[াো]) )?(?:(?:abar|আবার) )?(?:(?<ke>[\\p{L}\\p{M}]+) ?(?:ke|কে) )?(?:(?:abar|আবার) )?(?:ferot|pherot|ফেরত) (?:(?:diye|দিয়ে) )?(?:d(?:ao|en|in)|দ(?:াও|েন|িন))',
  ')(?: (?:please|pls|again|then|now))*[^\\p{L}\\p{N}]*$',
)

const undoLast = skill({
  name: 'undo_last',
  title: 'Take back what was just done',
  module: 'core',
  by: 'vexo.done',
  guides: true,
  asked: [
    'Undo that',
    'Undo what you just did',
    'Take that back',
    'Reverse that',
    'এইমাত্র যা করেছ তা বাতিল করো',
    'আগের মতো করে দাও',
  ],
  hears(text) {
    // “Undo that” fits this pattern as well, with `that` as the thing named. Hence the plain form
    // is tested before `which` is used below, or the last change would be looked for under the
    // name “that”.
    const [which] = WHICH_TO_UNDO.exec(text) ?? []
    // The whole sentence is handed on, as whom it goes back to is read from it later.
    if (GIVEN_BACK.test(text)) return { back: text }
    return UNDO.test(text) ? {} : which ? { which } : undefined
  },
  takes: {
    instead: someCorrection,
    which: someForm(
      'only where they say which, in their words, such as “the message to Mizan”',
      WHICH_TO_UNDO,
    ),
    back: someForm(
      'only where what was handed over goes back, such as “give them back to Fahim”',
      GIVEN_BACK,
    ),
  },
  async run(work, { instead, which = '', back }) {
    // Undefined and an empty list differ: undefined means that nothing in particular was named, so
    // the last changes are meant. An empty list means that something was named and not found, and
    // then nothing is touched, as undoing something else would be worse.
    const named = await (back ? handedOverLast(work, back) : deedsNamed(work, which))
    if (named && !named.length)
      return {
        text: `I can't find that among what I changed for you ${work.thread && isOfThisOne(which) ? 'in this conversation' : 'in the last hour'}, so I left all as it is. To take back only the last of it, say “undo that”.`,
      }
    // What was done in one go shares its `use`, so a single “undo that” can cover several changes.
    const all = named ?? (await work.ask('vexo.done', work.thread))
    // whoever corrects the last of several things keeps the others
    const done = instead ? all.filter(({ use }) => use === all[0]?.use) : all
    if (!done.length)
      return {
        text: `Of what I changed for you ${work.thread ? 'in this conversation' : 'in the last hour'} there is nothing to undo.`,
      }
    // Compares what each change left behind with how it stands today. Without this an undo could
    // wipe out what somebody did since. The answers are kept by place, and the steps below look
    // them up by the same place in `done`.
    const isLeft = await Promise.all(done.map(({ undo }) => isAsSeen(work.ask, undo?.seen)))
    // Asked only for what has changed since, to tell how it stands now.
    const now = await Promise.all(
      done.map(({ undo }, place) => (isLeft[place] ? '' : standsNow(work, undo?.seen))),
    )
    // Every change ends up either here or in `acts`, never in both: here if it can't be undone or
    // has moved on, there if it can be undone and is as it was left.
    const stays = done.flatMap(({ fn, title, show, undo }, place) => {
      if (undo && isLeft[place]) return []
      if (now[place]) return `${title}: this has moved on since, so I leave it as it is now. ${now[place]}`
      // No link after a deletion, as there is nothing left to open.
      const where = show && !DELETES.test(fn) && work.link('Look at it', show.page, show.params)
      const why = undo
        ? 'this has moved on since, so I leave it as it is now.'
        : "that stays done, as I can't take it back."
      return `${title}: ${why}${where ? ` ${where}.` : ''}`
    })
    // Nothing is undone here: each act is a proposal with the method and arguments that were noted
    // when the change was made. `seen` goes along so that the state can be compared again later,
    // and `takesBack` ties the act to the change it reverses.
    const acts = done.flatMap(({ id, title, details, undo, show }, place): ProposedAct[] =>
      undo && isLeft[place]
        ? [
            {
              ...{ fn: undo.fn as MethodName, args: undo.args, title: `Undo: ${title}` },
              details: [
                { k: 'Takes back', v: details.map(({ k, v }) => `${k}: ${v}`).join(' · ') || title },
                ...(undo.then ? [{ k: 'Then', v: undo.then }] : []),
              ],
              show: show ?? { page: 'home', params: {} },
              ...(undo.seen && { seen: undo.seen }),
              takesBack: id,
            },
          ]
        : [],
    )
    // A text comes only if something stays as it is; otherwise the proposals speak for themselves.
    return { ...(stays.length && { text: stays.join('\n') }), acts, isWritten: true }
  },
})

/** What somebody was given last; by whom it goes back to, only what they had before. */
async function handedOverLast(work: Work, back: string) {
  // The name stands in `whom` in an English sentence and in `ke` in a Bangla one. “Give them back”
  // has neither, and `name` is then undefined, which means no one in particular.
  const { whom, ke: name = whom } = GIVEN_BACK.exec(comparable(back).trim())?.groups ?? {}
  // “Me” is no name in the directory, so it is taken for the person who asks.
  const people = ME.test(name ?? '')
    ? [work.me]
    : work.called(await work.ask('people.dir'), one => one.name, name ?? '')
  // The arguments of the undo hold the ids of those who had it before, at any depth, so their JSON
  // is searched. The quotes around the id keep it from matching as part of a longer one.
  const isTheirs = ({ undo }: JustDone) =>
    people.some(({ id }) => JSON.stringify(undo?.args ?? []).includes(`"${id}"`))
  // Only changes whose title reads like “Give … to …” are handovers. If a name was said, the undo
  // has to lead back to that person too.
  const given = (await work.ask('vexo.done', work.thread, true)).filter(
    deed => /^Give .+ to /.test(deed.title) && (!name || isTheirs(deed)),
  )
  // Narrowed to what was handed over in the same go as the first. If nothing fits, the list is
  // empty, and the caller says that it can't find it.
  return given.filter(({ use }) => use === given[0]?.use)
}

/**
 * In “amake ferot dao” the ending `ke` is split off before this is tested, so what remains is
 * `ama`.
 */
const ME = writtenSo('^(?:me|ama|আমা)$')

/** What is gone can't be looked at. */
const DELETES = /\.(?:delete|remove)$/

/**
 * Has to fit the whole sentence: “undo that” does, “undo the message to Mizan” doesn't and is left
 * to the pattern that reads which one is meant.
 */
const UNDO =
  /^(?:(?:please|no|oops|sorry|wait)[\s,]+)*(?:(?:undo|revert|reverse)(?: (?:it|this|that|(?:the|your) last(?: one| change)?|what you (?:just )?did|koro|kore dao))?|take (?:it|this|that) back)[\s.!]*$/i

export const skills = [wayToDo, findAnything, openPage, whereDone, aboutRecord, whatDay, signIn, undoLast]
