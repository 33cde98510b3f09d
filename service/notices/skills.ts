/*
 * Answers questions about notices and prepares cards that remind people or save a draft. Two of
 * the skills only read: they ask for notices and turn them into lines of text with links. The
 * other two return `acts` with the arguments for the service instead of asking it to do the work
 * in `run`. The unread list and the reminders both get their notices from `liveNotices`, while a
 * holiday draft takes its words from `aboutHoliday`. Constants below a skill are read only once
 * its `run` is called, so they may stand after it.
 */
import { addDays, longDayText, shortDay } from '../../model/dates'
import type { NoticeSave } from '../../model/notices/methods'
import { asksBack, doneCount, type SentNotice } from '../../model/notices/notice'
import { normText, plural, upperFirst } from '../../model/words'
import { pointsOf } from '../kernel/points'
import { act, needed, skill, someDays, someText, Unclear, type Work } from '../kernel/skill'

const ownNotices = skill({
  name: 'notices_mine',
  title: 'Look up your notices',
  module: 'core',
  by: 'notices.mine',
  asked: [
    'Which notices do I still have to read?',
    'Are there new notices for me?',
    'Do I have to acknowledge a notice?',
    'আমার জন্য নতুন নোটিশ আছে?',
  ],
  takes: {},
  async run(work) {
    const [open, latest] = await Promise.all([
      work.ask('notices.mine', 'open'),
      work.ask('notices.list', { limit: LATEST }),
    ])
    // At most `LATEST` listed notices are looked through, so an unopened one beyond them is not
    // counted. The request for open ones passes no such limit, and they come first.
    const unread = latest.items.filter(({ opened }) => !opened)
    const found = [...open, ...unread]
    const page = work.link('Notices', 'notices')
    if (!found.length) return { text: `No notice waits for you. Earlier ones are in ${page}.` }
    return {
      text: [
        `${plural(found.length, 'notice')} for you:`,
        ...pointsOf(
          found,
          ({ id, title, by, ackBy, open }) => {
            // This `open` is the notice's own flag and hides the list of that name above. With an
            // empty `ackBy` the line ends in “(to be answered)”, with a day in “(to be answered by
            // …)”. Where the flag is unset, `|| ''` below keeps its falsy value from being
            // printed.
            const due = open && ` (to be answered${ackBy && ` by ${shortDay(ackBy, true)}`})`
            return `${work.link(title, 'notices', { id })}, from ${by}${due || ''}`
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

const unreadNotices = skill({
  name: 'notices_unread',
  title: 'Look which notices are unread',
  module: 'core',
  by: 'notices.sent',
  asked: [
    "Which notices haven't been read yet?",
    'Has everybody read my notice?',
    'How many people have seen the notice about {what}?',
    'কোন নোটিশ এখনও সবাই পড়েনি?',
  ],
  takes: { what: someText('words of its title; without it, all that show now') },
  async run(work, { what }) {
    const live = await liveNotices(work, what)
    const page = work.link('Notices', 'notices', { tab: 'sent' })
    if (!live.length)
      return {
        text: `No notice ${what ? `about “${what}” ` : ''}of yours shows at the moment. Earlier ones are in ${page}.`,
      }
    // Read means that `opened` has reached `total`, so 0 of 0 is not unread. If none is left, all
    // of `live` is listed under the other heading.
    const unread = live.filter(({ opened, total }) => opened < total)
    const lineOf = (notice: SentNotice) => {
      const { id, title, opened, total } = notice
      // Opening and answering are counted apart: with `total` 12, `opened` 10 and a `doneCount` of
      // 9, the line says “opened by 10 of 12, 3 still to answer it”.
      const behind = total - doneCount(notice)
      const answer = asksBack(notice) && behind ? `, ${behind} still to answer it` : ''
      return `${work.link(title, 'notices', { sent: id })}: opened by ${opened} of ${total}${answer}`
    }
    return {
      text: [
        unread.length ? 'Not everybody has read these yet:' : 'Everybody has opened what shows now:',
        ...pointsOf(unread.length ? unread : live, lineOf, page),
      ].join('\n'),
      found: `${unread.length} unread`,
      isWritten: true,
    }
  },
})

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
  ],
  takes: { what: someText('words of its title; without it, all that ask for an answer') },
  async run(work, { what }) {
    // A notice that asks for no answer gets no card, however few have opened it. Each one left
    // becomes an act of its own below, with its own id.
    const behind = (await liveNotices(work, what)).filter(
      notice => asksBack(notice) && doneCount(notice) < notice.total,
    )
    if (!behind.length)
      return { text: 'Nobody has to be reminded: no notice of yours still waits for an answer.' }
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
    }
  },
})

async function liveNotices(work: Work, what = ''): Promise<SentNotice[]> {
  // The list is cut to `LATEST` before titles are compared, so a notice beyond that isn't found
  // even by its full title. Part of a title is enough.
  const { items } = await work.ask('notices.sent', { show: 'live', limit: LATEST })
  return items.filter(({ title }) => normText(title).includes(normText(what)))
}

const draftNotice = skill({
  name: 'notice_draft',
  title: 'Draft a notice',
  module: 'core',
  by: 'notices.save',
  asked: [
    "Draft a notice about next week's holiday",
    'Draft a notice about {about}',
    'Write a notice that {text}',
    '{about} নিয়ে একটা নোটিশ লেখো',
  ],
  hears(text) {
    // “about next week's holiday” gives `when` “next week”; “about the holiday” leaves it empty,
    // and it is then left out of the result. Without a match `holiday` is undefined, and so is the
    // result.
    const [holiday, when = ''] =
      /\babout ((?:this|next) (?:week|month)|tomorrow)?(?:'s)? ?(?:the )?holiday\b/i.exec(text) ?? []
    return holiday ? { about: 'holiday', ...(when && { when }) } : undefined
  },
  takes: {
    about: needed(someText('what it is about: its title'), 'What is it about?'),
    text: someText('what it says; for a holiday of the company it can be left out'),
    when: someDays('the days of the holiday that it is about'),
  },
  async run(work, { about, text, when }) {
    // Text that was given wins, even where the title speaks of a holiday; the calendar is asked
    // only without it.
    const notice = text
      ? { title: upperFirst(about), body: text }
      : /holiday|day off|closed|ছুটি|বন্ধ/i.test(about)
        ? await aboutHoliday(work, about, when)
        : undefined
    // A string is the reason why there is no holiday to write about, and is the whole answer.
    // `undefined` means neither text nor a word for a holiday, so the text is asked for. Only an
    // object goes on to the card.
    if (typeof notice === 'string') return { text: notice }
    if (!notice) throw new Unclear('text', { question: 'What should it say?', options: [] })
    const { title, body } = notice
    // Counted from this very moment: drafted on Monday at 10:00, it ends the next Monday at 10:00
    // UTC. In the act, `notice` is spread after `BLANK`, so that a holiday's `kind` and
    // `holidayDay` replace the defaults.
    const endsAt = new Date(work.now.getTime() + SHOWN).toISOString()
    return {
      acts: [
        act('notices.save', [{ ...BLANK, ...notice, endsAt, draft: true }], {
          title: `Draft a notice: ${title}`,
          details: [
            { k: 'Title', v: title },
            { k: 'Text', v: body },
            { k: 'Who sees it', v: 'Only you, until you choose whom it is for and post it' },
          ],
          show: { page: 'notices', params: { tab: 'sent' } },
        }),
      ],
    }
  },
})

const SHOWN = 7 * 86_400_000

/**
 * The type leaves out the three fields that have no sensible default, so whoever spreads this has
 * to add them.
 */
const BLANK: Omit<NoticeSave, 'title' | 'body' | 'endsAt'> = {
  ...{ kind: 'general', level: 'info', audience: {}, startsAt: '', ackBy: '' },
  ...{ needsSign: false, sendEmail: false, pinned: false, eventAt: '', eventPlace: '', holidayDay: '' },
}

/** The next one on the company's calendar, or why there is none to write about. */
async function aboutHoliday(
  work: Work,
  about: string,
  when = { from: work.today, to: addDays(work.today, 30), label: 'in the next 30 days' },
) {
  // Holidays are asked for by year. From 20 December to 19 January takes two lists; within one
  // year the `Set` leaves one.
  const years = [...new Set([when.from, when.to].map(day => Number(day.slice(0, 4))))]
  const lists = await Promise.all(years.map(year => work.ask('time.holidays.list', year)))
  const days = lists
    .flat()
    .filter(({ day, kind }) => kind !== 'optional' && when.from <= day && day <= when.to)
  // The calendar's name has to stand within `about`, not the other way round. If none does, as
  // with a bare “holiday”, the first day in the span is taken.
  const first = days.find(({ name }) => normText(about).includes(normText(name))) ?? days[0]
  if (!first)
    return `No holiday ${when.label} is on the ${work.link('calendar', 'time.holidays')}. Add it there first.`
  // Days of one name make one span, so three of them read “from … to …”. This relies on the lists
  // giving days in order.
  const same = days.filter(({ name }) => name === first.name)
  const last = same.at(-1) ?? first
  const on =
    last === first
      ? `on ${longDayText(first.day)}`
      : `from ${longDayText(first.day)} to ${longDayText(last.day)}`
  return {
    title: `Holiday: ${first.name}`,
    body: `We are closed ${on} for ${first.name}.`,
    kind: 'holiday' as const,
    holidayDay: first.day,
  }
}

export const skills = [ownNotices, unreadNotices, remindAbout, draftNotice]
