import { byDue, isTaskOpen, taskName } from '../../model/compliance/task'
import { longDayText, shortDate } from '../../model/dates'
import { dueDateText } from '../../model/due-date-text'
import { formatTaka } from '../../model/money-text'
import { joinNames, plainName } from '../../model/names'
import { percentOf, sumOf } from '../../model/numbers'
import { type BookPerson, OFFICE_ROLE_LABELS, type OfficeRole } from '../../model/secretarial/book'
import { type BookView, bookView } from '../../model/secretarial/book-view'
import { groupIN } from '../../model/secretarial/phrases'
import { lowerFirst, plural } from '../../model/words'
import { writtenSo } from '../assistant'
import { filingLink, filingsOf } from '../compliance'
import { pointsOf } from '../kernel/points'
import { oneOf, skill, someDays, someText, type Work } from '../kernel/skill'
import { whereOpen } from '../kernel/where-open'

const directors = skill({
  name: 'company_directors',
  title: 'Look who the directors are',
  module: 'compliance',
  by: 'cosec.boot',
  asked: [
    'Who are our directors?',
    'Who is on the board?',
    'How many directors do we have?',
    'Who is the chairman?',
    'Who is the managing director?',
    'Who is the company secretary?',
    'When did {name} become a director?',
    'Is {name} a director?',
    'আমাদের পরিচালক কারা?',
    'কোম্পানির চেয়ারম্যান কে?',
    'কোম্পানির এমডি কে?',
    'বোর্ডে কে কে আছে?',
    'Names of the directors',
  ],
  takes: {
    name: someText('one of them; without it, all'),
    office: oneOf('one office, if they name it', {
      secretary: ['secretary', 'সেক্রেটারি'],
      chairman: ['chairman', 'chairperson', 'চেয়ারম্যান'],
      managing_director: ['managing director', 'md', 'এমডি'],
    } satisfies Partial<Record<OfficeRole, string[]>>),
  },
  async run(work, { name: asked, office }) {
    const view = await openBook(work)
    if (!view) return PAPERS_ALONE
    const { directors, secretary, officesOf, holding, issued } = view
    const page = bookLink(work)
    if (!directors.length) return { text: `Nobody is recorded as a director yet. Add them in the ${page}.` }
    const line = (person: BookPerson) => {
      const offices = officesOf(person.id).map(({ role }) => OFFICE_ROLE_LABELS[role])
      const since = officesOf(person.id)
        .map(({ from }) => from)
        .sort()[0]
      const share = holding(person.id) && `${percentOf(holding(person.id), issued)}% of the shares`
      return `- **${person.name}**: ${[offices.join(', '), since && `since ${shortDate(since)}`, share].filter(Boolean).join(', ')}`
    }
    if (office) {
      const people = secretary && !directors.includes(secretary) ? [...directors, secretary] : directors
      const holders = people.filter(({ id }) => officesOf(id).some(({ role }) => role === office))
      return {
        text: holders.length
          ? [`By the ${page}:`, ...holders.map(line)].join('\n')
          : `No ${OFFICE_ROLE_LABELS[office].toLowerCase()} is recorded in the ${page}.`,
        found: joinNames(holders.map(({ name }) => name)),
      }
    }
    const named = directors.filter(({ name }) => asked && isCalled(name, asked))
    const isOther = !named.length && secretary && !directors.includes(secretary)
    return {
      text: [
        `${view.legal} has ${plural(directors.length, 'director')}, by its ${page}:`,
        ...(named.length ? named : directors).map(line),
        ...(isOther ? [line(secretary)] : []),
      ].join('\n'),
      found: plural(directors.length, 'director'),
    }
  },
})

const shares = skill({
  name: 'company_shares',
  title: 'Look who holds how many shares',
  module: 'compliance',
  by: 'cosec.boot',
  asked: [
    'How many shares has {holder}?',
    'How many shares does {holder} have?',
    'How many percent of the company does {holder} own?',
    'What percentage does {holder} own?',
    'Who are our shareholders?',
    'Who owns the company?',
    'Who has the most shares?',
    'Who owns the most of the company?',
    '{holder} এর কত শেয়ার আছে?',
    'কোম্পানির মালিক কে?',
    'Who are the owners?',
    'Who are the shareholders?',
    'How many shares does {holder} hold?',
    '{holder} এর কয়টা শেয়ার আছে?',
  ],
  // "Kamal er koto share": a colleague's name is taken for a person elsewhere
  hears(text) {
    const [, holder] = SHARES_OF.exec(text) ?? []
    return holder ? { holder } : undefined
  },
  takes: { holder: someText('the shareholder, by name; without it, all of them') },
  async run(work, { holder: typed = '' }) {
    const view = await openBook(work)
    if (!view) return PAPERS_ALONE
    const { members, holding, issued, byId } = view
    const page = bookLink(work)
    if (!issued) return { text: `No shares are recorded yet. Add them in the ${page}.` }
    const holder = EVERY_HOLDER.test(typed) ? '' : MINE.test(typed) ? work.me.name : typed
    const called = holder ? work.called([...byId.values()], ({ name }) => name, holder) : members
    const named = called.length ? called : members
    const all = `of ${groupIN(issued)} issued`
    const [only, ...others] = named
    if (only && !others.length && holder && called.length)
      return {
        text: holding(only.id)
          ? `${only.name} holds **${groupIN(holding(only.id))} shares** ${all} (${percentOf(holding(only.id), issued)}%), by the ${page}.`
          : `${only.name} holds no shares, by the ${page}.`,
        found: `${groupIN(holding(only.id))} shares`,
      }
    return {
      text: [
        ...(called.length ? [] : [`I can't find “${holder}” in the ${page}.`]),
        `${plural(named.length, 'shareholder')}, by the ${page}, ${all}:`,
        ...pointsOf(named, ({ id, name }) => `**${name}**: ${groupIN(holding(id))}`, page),
      ].join('\n'),
      found: plural(named.length, 'shareholder'),
    }
  },
})

const EVERY_HOLDER = /^(?:each|every|all|kon|প্রতি|কোন)\b|^(?:প্রতি|কোন)/i

const MINE = /^(?:amar|my|i|me|আমার)$/i

const SHARES_OF =
  /^([\p{L}\p{M}. ]+?)(?: er|'s)? koto(?: ?ta| ?gulo)? shares?(?: ache| ase)?[^\p{L}\p{N}]*$/iu

const banks = skill({
  name: 'company_banks',
  title: 'Look who signs at the bank',
  module: 'compliance',
  by: 'cosec.boot',
  asked: [
    'Who signs at the bank?',
    'Who can sign cheques?',
    'Which bank do we use?',
    'Who are the signatories of our bank account?',
    'ব্যাংকে কে সই করে?',
    'Whose signature does the bank need?',
    'চেকে কে সই করতে পারে?',
    'Which banks do we have accounts with?',
  ],
  takes: {},
  async run(work) {
    const book = await openBook(work)
    if (!book) return PAPERS_ALONE
    const open = book.s.banks.filter(({ closed }) => !closed)
    const page = bookLink(work)
    if (!open.length) return { text: `No bank account is in the ${page} yet.` }
    return {
      text: [
        `By the ${page}:`,
        ...open.map(({ bank, branch, mode, signatories }) => {
          const names = signatories.flatMap(id => book.byId.get(id)?.name ?? [])
          const who = joinNames(names) || 'nobody is recorded'
          return `- **${[bank, branch].filter(Boolean).join(', ')}**: ${who}${mode && ` (${lowerFirst(mode)})`}`
        }),
      ].join('\n'),
      found: plural(open.length, 'account'),
    }
  },
})

const meetings = skill({
  name: 'company_decisions',
  title: 'Look what the company decided last',
  module: 'compliance',
  by: 'cosec.boot',
  asked: [
    'When was our last board meeting?',
    'What did the board decide last?',
    'What did the board approve {when}?',
    'When was the last AGM?',
    'What was decided at the {meeting} board meeting?',
    'শেষ বোর্ড মিটিং কবে হয়েছিল?',
    'What was the last board decision?',
    'What did the board decide {when}?',
    'বোর্ডের শেষ সিদ্ধান্ত কী?',
    'When did the board last meet?',
    'When did we last hold a board meeting?',
    'What did the board decide about the {about}?',
    'বোর্ড {about} নিয়ে কী সিদ্ধান্ত নিয়েছে?',
  ],
  takes: {
    about: someText('what was decided on, such as “lease”; without it, anything'),
    meeting: someText('one meeting, by its number, such as “42nd”; without it, the last ones'),
    when: someDays('the days of the meeting; without it, the last ones'),
    kind: oneOf('where they ask for one kind', { agm: ['AGM', 'annual general meeting'], board: ['board'] }),
  },
  async run(work, { about: typed = '', meeting = '', when, kind: wanted }) {
    const book = await openBook(work)
    if (!book) return PAPERS_ALONE
    const all = book.b.events.filter(
      ({ kind, status }) =>
        (wanted ? kind === wanted : kind !== 'letter') && ['held', 'signed', 'issued'].includes(status),
    )
    const number = /\d+/.exec(meeting)?.[0]
    const held = all.filter(
      ({ no, date }) =>
        (!number || String(no) === number) && (!when || (date >= when.from && date <= when.to)),
    )
    const page = bookLink(work)
    if (!held.length)
      return {
        text: `No ${wanted === 'agm' ? 'annual general ' : number ? `${meeting} ` : ''}meeting${when ? ` ${when.label}` : ''} is in the ${page}${when ? '' : ' yet'}.`,
      }
    const passed = held.flatMap(({ title: at, date, data }) =>
      data.items.filter(({ passed }) => passed !== false).map(({ title }) => ({ title, at, date })),
    )
    const about = typed.replace(ABOUT_MEETING, '')
    const named = about ? work.called(passed, ({ title }) => title, about) : []
    if (named.length)
      return {
        text: [
          `By the ${page}:`,
          ...pointsOf(named, ({ title, at, date }) => `${title}: ${at}, ${shortDate(date)}`, page),
        ].join('\n'),
        found: plural(named.length, 'decision'),
        isWritten: true,
      }
    return {
      text: [
        ...(about ? [`I find no decision about “${about}”.`] : []),
        number ? `By the ${page}:` : `The last ones in the ${page}:`,
        ...held
          .slice(0, 3)
          .flatMap(({ title, date, data }) => [
            `**${title}**, ${shortDate(date)}`,
            ...data.items.filter(({ passed }) => passed !== false).map(({ title }) => `- ${title}`),
          ]),
      ].join('\n'),
      found: shortDate(held[0]?.date),
      isWritten: true,
    }
  },
})

/** What isn't the subject of a decision: "minutes", "the last meeting", "board say about the". */
const ABOUT_MEETING =
  /^(?:the )?(?:minutes|(?:last|latest)(?: (?:board )?meeting)?)$|^(?:the )?board(?: (?:say|pass|approve|decide)(?: about)?(?: the)?)?(?: |$)/i

const nextMeeting = skill({
  name: 'company_next_meeting',
  title: 'Look when the next meeting is',
  module: 'compliance',
  by: 'cosec.boot',
  asked: [
    'When is the next board meeting?',
    'When is the AGM?',
    'Is there an AGM this year?',
    'Do we need to hold an AGM?',
    'What is on the agenda of the next meeting?',
    'Is a board meeting called?',
    'পরের বোর্ড মিটিং কবে?',
    'Is there a board meeting soon?',
    'সামনে কোনো বোর্ড মিটিং আছে?',
    'Next board meeting',
    'When does the board meet?',
    'এজিএম কবে?',
  ],
  // its agenda stands there, and who comes to a board meeting is known
  next: (text, { kind }) =>
    ON_AGENDA.test(text)
      ? { skill: 'company_next_meeting', values: { kind } }
      : WHO_COMES.test(text) && !kind
        ? { skill: 'company_directors', values: {} }
        : undefined,
  takes: {
    kind: oneOf('where they ask for one kind', { agm: ['AGM', 'annual general meeting', 'এজিএম'] }),
  },
  async run(work, { kind: wanted }) {
    const book = await openBook(work)
    if (!book) return PAPERS_ALONE
    const called = book.b.events.filter(
      ({ status, date, kind }) => status === 'called' && date >= work.today && (!wanted || kind === wanted),
    )
    const page = bookLink(work)
    const filings = await whereOpen(filingsOf(work))
    const due = (filings?.tasks ?? [])
      .filter(task => isTaskOpen(task) && (wanted ? GENERAL : MEETING).test(taskName(task.t)))
      .sort(byDue)
    const next = [...new Map(due.toReversed().map(task => [task.rid, task])).values()].sort(byDue)
    return {
      text: [
        called.length
          ? `Called, by the ${page}:`
          : `No ${wanted ? 'annual general ' : ''}meeting is called, by the ${page}.`,
        ...called
          .toSorted((one, other) => one.date.localeCompare(other.date))
          .flatMap(({ title, date, data }) => [
            `**${title}**: ${longDayText(date)}`,
            ...data.items.map(({ title }) => `- ${title}`),
          ]),
        ...(next.length ? ['To be held by law:'] : []),
        ...next.map(task => `- ${filingLink(work, task)}: by ${dueDateText(task.due, work.today)}`),
      ].join('\n'),
      found: called.length ? shortDate(called[0]?.date) : 'none called',
      isWritten: true,
    }
  },
})

const ON_AGENDA = writtenSo(
  "^(?:(?:and|so|ar|আর) )?(?:what(?:['’]?s| is| will be)? (?:it |that )?(?:on the agenda|the agenda|discussed|about|decided)(?: there)?|(?:agenda|এজেন্ডা)(?: ?(?:ta|টা))?(?: (?:ki|কি|কী))?|(?:(?:ki|kon|কি|কী|কোন) )+(?:(?:niye|নিয়ে) )?(?:alochona|kotha|আলোচনা|কথা) (?:hobe|হবে))[^\\p{L}\\p{M}]*$",
)
const WHO_COMES = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:who(?: all)?(?: (?:is|are|will|has to|must))? (?:invited|coming|come|comes|attend|attends|attending|be there|there)|(?:(?:ke|kara|কে|কারা) )+(?:thakbe|ashbe|asbe|থাকবে|আসবে)n?)[^\\p{L}\\p{M}]*$',
)

const GENERAL = /general meeting/i
const MEETING = /general meeting|board meeting/i

const capital = skill({
  name: 'company_capital',
  title: 'Look up the share capital',
  module: 'compliance',
  by: 'cosec.boot',
  asked: [
    'What is our paid-up capital?',
    'What is our authorised capital?',
    'How much share capital do we have?',
    'What is the nominal value of a share?',
    'আমাদের পরিশোধিত মূলধন কত?',
    'What is the share capital?',
    'অনুমোদিত মূলধন কত?',
  ],
  takes: {},
  async run(work) {
    const book = await openBook(work)
    if (!book) return PAPERS_ALONE
    const { s, issued, standing } = book
    if (!issued) return { text: `No shares are recorded yet. Add them in the ${bookLink(work)}.` }
    const paid = sumOf(standing, ({ shares, paid }) => shares * paid)
    return {
      text: [
        `By the ${bookLink(work)}:`,
        `- Authorised: ${formatTaka(s.authorised)}`,
        `- Issued: ${groupIN(issued)} shares of ${formatTaka(s.nominal)} each`,
        `- Paid up: **${formatTaka(paid)}**`,
      ].join('\n'),
      found: formatTaka(paid),
    }
  },
})

/** Nothing for who only looks up its papers. */
async function openBook(work: Work): Promise<BookView | undefined> {
  const book = await work.ask('cosec.boot')
  return book.can.edit ? bookView(book, work.today) : undefined
}

const PAPERS_ALONE = {
  text: 'You can look up the company’s papers, not who is in its book. An owner can give you “Company secretarial”.',
}

const isCalled = (name: string, asked: string) => ` ${plainName(name)}`.includes(` ${plainName(asked)}`)

const bookLink = (work: Work) => work.link('company book', 'compliance.secretarial')

export const skills = [directors, shares, banks, capital, meetings, nextMeeting]
