import { addDays, rangeWithYear, shortDate } from '../../../model/dates'
import { LEAVE_STATUSES, type LeaveRequest } from '../../../model/time/leave-request'
import { lowerFirst, plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import { oneOf, skill, someCorrection, someDays, someText, someWhole, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { worksAtHome } from '../../kernel/works-at-home'
import { comingAfterAll } from './coming-after-all'
import { HOW_MUCH, howMuchIn, leaveDays } from './days-off'
import { illAndOff } from './ill-and-off'
import { askForLeave, justAskedFor } from './leave-skills'
import { toOtherDays } from './move-leave-skill'
import { daysKept, isOn, leaveStands, oneLeave, whenOfThose, yearLater } from './one-leave'
import { nextDayOff } from './person-day-skills'
import { plannedThen } from './planned-then'
import {
  dayBeside,
  NAMES_DAYS,
  NEXT_CLAUSE,
  NOT_COMING,
  reasonBehind,
  reasonIn,
  WAS,
  withoutToday,
} from './reasons'
import { KINDS_IN_SHORT, kindIn, USUAL_KINDS } from './usual-kinds'
import { whoAnswers } from './who-answers'
import { withdrawalOf } from './withdrawal'

export const ownLeave = skill({
  name: 'leave_mine',
  ofOther: 'leave_taken',
  title: 'Look up your leave',
  module: 'time',
  by: 'time.boot',
  asked: [
    'Is my leave approved?',
    'When is my next leave?',
    'Which leave have I asked for?',
    'What leave do I have?',
    'আমার কোন ছুটি আছে?',
    'My upcoming leave',
    'আমার আগামী ছুটিগুলো দেখাও',
    'আমার ছুটি কি মঞ্জুর হয়েছে?',
    'আমার ছুটি কি পাশ হয়েছে?',
    'আমার ছুটির কী খবর?',
    'আমার ছুটির আবেদনের কী হলো?',
    'Did they approve my leave?',
    'Was my leave accepted?',
    'আমার ছুটি অনুমোদন হয়েছে?',
    'What happened with my leave request?',
    'Is my day off okay?',
    'আমার ছুটি কি দিয়েছে?',
    'Did my boss approve my leave?',
    'Has my leave request been approved?',
    'স্যার কি আমার ছুটি মঞ্জুর করেছে?',
  ],
  hears(text) {
    const said = DID_THEY_APPROVE.exec(text)
    const { when } = said?.groups ?? {}
    return said ? { ...(when && { when }) } : undefined
  },
  cancelledBy: 'leave_withdraw',
  takes: { when: someDays('only leave on these days; without it, all from today on') },
  async run(work, { when }) {
    // what was asked for late may still wait
    const from = when && when.from < work.today ? when.from : addDays(work.today, -LATE_REQUESTS)
    const asked = { scope: 'mine', status: '', typeId: '', from } as const
    const { items } = await work.ask('time.leave.list', asked)
    const all = items
      .filter(({ end, status }) => status === 'pending' || (end >= work.today && status !== 'cancelled'))
      .sort(byStart)
    const isIn = ({ start, end }: (typeof all)[number], { from, to }: { from: string; to: string }) =>
      start <= to && from <= end
    // "did my leave for 4 jan get approved" is said of the next one
    const next = when && { from: yearLater(when.from), to: yearLater(when.to) }
    // "amar chuti robibar approve hoise?": only the answer is over, so that it may be next Sunday's
    const isWeekday =
      when && when.from === when.to && when.to < work.today && when.to >= addDays(work.today, -7)
    const weekday = isWeekday ? { from: addDays(when.from, 7), to: addDays(when.to, 7) } : undefined
    const on = items.filter(leave => when && leave.status !== 'cancelled' && isIn(leave, when))
    const ahead = all.filter(leave => [next, weekday].some(days => days && isIn(leave, days)))
    const then = (on.length ? on : ahead).sort(byStart)
    const coming = then.length ? then : all
    const page = work.link('your leave', 'time.leave')
    const wasNone = when && when.to < work.today && !then.length ? [`You had no leave ${when.label}.`] : []
    if (wasNone.length && !coming.length) return { text: `${wasNone[0]} What you took is in ${page}.` }
    if (!coming.length) {
      const free = await whereOpen(nextDayOff.run(work, {}))
      const next = free && 'text' in free ? ` ${free.text}` : ''
      return {
        text: `You have no leave ahead, and no request of yours waits for an answer. What you took is in ${page}.${next}`,
      }
    }
    const lineOf = ({ id, start, end, typeName, status, decidedBy, note, wasApproved }: LeaveRequest) => {
      const days = work.link(rangeWithYear(start, end, work.today), 'time.leave', { id })
      const decided = `${lowerFirst(LEAVE_STATUSES[status].word)}${decidedBy && ` by ${decidedBy}`}${note && `: ${quote(note)}`}`
      const untilThen = wasApproved
        ? ` (until then, ${rangeWithYear(wasApproved.start, wasApproved.end, work.today)} stays approved)`
        : ''
      return `${days}: ${lowerFirst(typeName)}, ${status === 'pending' ? `waits for an answer${untilThen}` : decided}`
    }
    const waits = coming.some(({ status }) => status === 'pending')
    return {
      text: [
        ...wasNone,
        ...(when && !then.length && !wasNone.length
          ? [`You have no leave ahead ${when.label}.${await plannedThen(work, work.me.id, when)}`]
          : []),
        then.length
          ? 'Your leave then:'
          : coming.every(({ end }) => end >= work.today)
            ? 'Your leave from today on:'
            : 'Your leave from today on, and what still waits:',
        ...pointsOf(coming, lineOf, page),
        ...(waits ? [`The answer comes from ${await whoAnswers(work, work.me.id)}.`] : []),
      ].join('\n'),
      found: plural(coming.length, 'time'),
      stands: leaveStands(coming, work.asked),
      ...(coming.some(({ note }) => note) && { isWritten: true }),
    }
  },
})

const LATE_REQUESTS = 60

/** "Did Imran approve my leave yet?", "nusrat apa amar chuti pass korse": whoever decides on it is named */
const DID_THEY_APPROVE = new RegExp(
  [
    '^(?:(?:did|has) .{2,40}? (?:approved?|accept(?:ed)?|signed?|seen?|reject(?:ed)?|declined?|agreed? (?:to|with)|answer(?:ed)?|replied|repl(?:y|ied) to|decided? (?:on|about)|(?:say|said) (?:yes|ok) to|(?:say|said) (?:any|some)thing (?:on|about|to))',
    " my (?:(?:\\w+ )?(?:leave|day off)(?: requests?| application)?|(?:sick|free|dentist|dental|doctor|hospital|checkup|exam|wedding)(?:[’']?s)? (?:day|appointment|visit))(?: (?:of|for|on|from) (?<when>(?:the )?\\d{1,2}(?:st|nd|rd|th)?(?: (?!yet|already)[a-z]{3,9})?|[a-z]{3,9} \\d{1,2}|[a-z]{3,6}day|tomorrow))?",
    '|(?:was|is|has) my (?:\\w+ )?(?:leave|day off)(?: requests?| application)?(?: been)? (?:approved|accepted|signed|seen|rejected|declined|answered) by .{2,40}?',
    '|.{2,40}? (?:ki |কি )?(?:amar|আমার) (?:chuti|ছুটি)(?: ?ta|টা)? (?:ki |কি )?',
    '(?:(?:approve|pass|monjur|মঞ্জুর|পাস|অনুমোদন) )?(?:(?:kor|di|diye)(?:ch?h?|s)en?|(?:কর|দি)(?:য়ে|ে)?[ছস]েন?))',
    '(?: (?:yet|already|naki|ki|নাকি|কি))?[^\\p{L}\\p{N}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

const byStart = (one: LeaveRequest, other: LeaveRequest) => one.start.localeCompare(other.start)

/** Of whoever says so: "my mother is sick" is no sick leave. */
const ILLNESS = [
  'fever',
  "i'm sick",
  'i am sick',
  "i'm ill",
  'jor',
  'jwor',
  'জ্বর',
  'অসুস্থ',
  'osustho',
  'oshustho',
]

/** "Cancel my answer for the lunch, I can't come" is no day away from work. */
const OF_INVITATION =
  /(?<!\p{L})(?:to|for|about) (?:the|your|our) (?:\p{L}+ )?(?:lunch|dinner|party|picnic|iftar|invitation)(?!\p{L})/iu

/** It may be sickness or a free day: where they don't say so, they are asked. */
const cannotCome = skill({
  name: 'leave_how',
  title: 'Help with your leave',
  module: 'time',
  by: 'time.boot',
  guides: true,
  asked: [
    "I can't come to work {when}",
    'How do I ask for leave?',
    'How do I apply for leave?',
    'Where do I ask for leave?',
    'ছুটি কীভাবে নেব?',
    "I'm sick and can't come {when}",
    'আমি {when} কাজে আসতে পারছি না',
    'ছুটির দরখাস্ত কোথায় করব?',
    "I can't come {when}, I have a fever",
    'আমি {when} আসতে পারব না',
    '{when} আসতে পারব না',
    'আমার জ্বর, আসতে পারব না',
    "I won't be able to come {when}",
    'শরীর খারাপ, কাজে আসব না',
  ],
  hears(said) {
    if (comingAfterAll(said) || worksAtHome(said) || OF_INVITATION.test(said)) return undefined
    const text = said.replace(THEN_TOO, '$1').replace(NEXT_CLAUSE, ', ')
    const home = (GOES_HOME.exec(text) ?? GOES_HOME_IN_BANGLA.exec(text))?.groups
    if (home?.away && home.why && NAMES_DAYS.test(home.away)) {
      const usual = kindIn(text)
      return { when: home.away, reason: home.why, ...(usual && { usual }) }
    }
    const { on, first, before, after, then } = CANNOT_COME.exec(text)?.groups ?? {}
    // "kal jor chilo, aste parbo na" is about today
    const isThen = on && first && !WAS.test(first) && !NAMES_DAYS.test(first)
    const when = before ?? after ?? (isThen ? on : undefined) ?? dayBeside(first ?? then)
    const [, day, until = day] = LEAVE_UNTIL.exec(text) ?? []
    // "I can't come to the meeting", "aste parbo na, kal porikkha"
    const isOther = when
      ? !NAMES_DAYS.test(when)
      : !until && NAMES_DAYS.test(withoutToday(first ?? then ?? ''))
    if (!CANNOT_COME.test(text) || isOther) return illAndOff(text)
    if (TOLD_TO_OTHERS.test(first ?? '')) return undefined
    const reason = reasonIn(isThen ? text.slice(text.indexOf(first)) : text)
    const usual = kindIn(text)
    return {
      when: [when ?? 'today', until].filter(Boolean).join(' until '),
      ...(reason && { reason }),
      ...(usual ? { usual } : IS_ILL.test(text) && !OF_FAMILY.test(text) && { kind: 'sick' }),
      ...howMuchIn(text.replace(reason ?? '', '')),
    }
  },
  cancelledBy: 'leave_withdraw',
  takes: {
    when: { ...someDays('the days on which they stay away'), orOver: true, isWanted: true },
    kind: someText('the kind of leave, as the company calls it'),
    usual: oneOf('the kind, where they say it or why', {
      ...KINDS_IN_SHORT,
      'sick leave': [...USUAL_KINDS['sick leave'], ...ILLNESS],
    }),
    reason: { ...someText('why'), aside: reasonBehind },
    ...HOW_MUCH,
    corrects: someCorrection,
  },
  run: async (work, { usual, ...values }) =>
    values.when
      ? askForLeave.run(work, {
          ...values,
          ...(usual && !(usual === 'sick leave' && OF_FAMILY.test(values.reason ?? '')) && { usual }),
        })
      : {
          text: `Your leave is approved by ${await whoAnswers(work, work.me.id)}. Tell me when and which leave it is, such as “I need casual leave tomorrow”, and I ask for it. Or ask in ${work.link('your leave', 'time.leave')}.`,
        },
})

/** "Ami kal o ashte parbo na", "আজও আসব না", but not “kal o porshu” */
const THEN_TOO = new RegExp(
  '(?<![\\p{L}\\p{M}])((?:aa?j|kal|আজ|কাল)(?:ke|কে)?|porshu|পরশু) ?(?:o|ও)(?= (?!(?:kal|porshu|কাল|পরশু)))'.normalize(
    'NFKC',
  ),
  'giu',
)

/** "I'm going home from the 10th to the 12th, earned leave" */
const GOES_HOME =
  /^(?:i(?:'m| am|'ll| will)? )?(?<why>(?:be )?(?:go(?:ing)?|travell?(?:ing)?) (?:home|to (?:my|the|our) (?:village|home ?town|family|parents))) (?<away>(?:from|until|till) [^,;?]{3,50}?)(?:[,;.!][^?]*)?$/i
/** "Ami 10 tarikh theke 12 tarikh bari jabo"; today, or at an hour, they may only leave early. */
const GOES_HOME_IN_BANGLA = new RegExp(
  [
    '^(?:(?:sir|apa|bhai|vai|স্যার|আপা|ভাই)[\\s,]+)?(?:(?:ami|amra|আমি|আমরা) )?',
    '(?!(?:aa?j|আজ)(?:ke|কে)? |ami |আমি |[^,]* (?:tay?|টায়?|baje|বাজে|chh?uti|ছুটি|leave|লিভ) )(?<away>[^,;।?]{3,50}?) ',
    '(?<why>(?:(?:amar|amader|আমার|আমাদের) )?(?:(?:gram|desh)(?:er)? |(?:গ্রাম|দেশ)(?:ের)? )?(?:bari|basha|basay|বাড়ি|বাসায়?)(?:te|তে)? (?:ja[bcs]\\w*|thakb\\w*|যাব\\S*|যাচ্ছি|থাকব\\S*))',
    '(?:[\\s,;।.!][^?]*)?$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Tell Nusrat I'm sick, can't come", "nusrat apa ke bolen, ami kal asbo na": what she is to read */
const TOLD_TO_OTHERS =
  /^(?:(?:please|pls|plz) )?(?:tell|inform|message|text|let|ask|write) |(?:ke|re|কে|রে) (?:bol|jana|likh|বল|জানা|লিখ)[\p{L}\p{M}]*/iu

const IS_ILL = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${ILLNESS.join('|')})(?![\\p{L}\\p{M}])`.normalize('NFKC'),
  'iu',
)

/** "My son is ill": whoever stays with him isn't ill themselves. */
export const FAMILY = [
  'sons?|daughters?|child|children|kids?|baby|wife|husband|mother|father|mom|mum|dad|parents?|brother|sister',
  '(?:chh?ele|me[yi]e|bac?cha|bou|stri|sh?ami|ma|amm[au]|abb[au]|baba|bon)(?:r|er|ke|ta)?',
  '(?:ছেলে|মেয়ে|বাচ্চা|বউ|স্ত্রী|স্বামী|মা|আম্মা|আম্মু|আব্বা|আব্বু|বাবা|বোন)(?:র|ের|য়ের|কে|টা)?',
].join('|')
const OF_FAMILY = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${FAMILY}|bh?ai(?:r|er|ke)?|ভাই(?:র|ের|য়ের|কে|টা)?)(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Kal theke 2 din", "ei soptahe", "রবিবার পর্যন্ত" */
const DAY_WORD = `(?:${[
  '(?:aa?j|(?:agami)?kal|আজ|(?:আগামী)?কাল)(?:ke|কে)?|porshu|পরশু|\\S+(?:bar|বার)(?:e|ে)?|[\\d০-৯]{1,2}',
  'ei|agami|এই|আগামী|sh?optah?o?e?|সপ্তাহে?|mash?e?|মাসে?|theke|থেকে|porjonto|পর্যন্ত|ar|o|আর|ও',
  '(?:tarikh|তারিখ)(?:e|ে)?|(?:\\S{1,4} )?(?:din|দিন)',
].join('|')})`

/** "Kal asbo na, robibar porjonto chuti den", "I can't come tomorrow, I need leave until Sunday" */
const LEAVE_UNTIL =
  /[,.।](?=[^,.।]*(?:leave|off|chuti|ছুটি))[^,.।]*?(?:\s(?:until|till) ([^,.।]{3,20}?)|\s((?:[\d০-৯]{1,2} )?[^\s,.।]+) (?:porjonto|পর্যন্ত))(?![\p{L}\p{M}])/iu

/** "I can't come on Monday, my son is ill", "ছেলে অসুস্থ, কাল আসতে পারব না" */
const CANNOT_COME = new RegExp(
  [
    '^(?:(?:sorry|sir|madam|vexo|boss|apa|apu|bh?ai|vai|স্যার|ম্যাডাম|আপা|আপু|ভাই)[\\s,.]+)*(?:(?:(?<on>(?:aa?j|(?:agami ?)?kal|আজ|(?:আগামী ?)?কাল)(?:ke|কে)?|porshu|পরশু) (?!theke |থেকে ))?(?<first>[^,.?!।]{3,80})[,.।]\\s*)?(?:ami |আমি )?',
    `(?:(?<before>${DAY_WORD}(?: ${DAY_WORD}){0,6}) )?(?:ami |আমি )?(?:(?:kaj|office|কাজ|অফিস) ?(?:e|ে) )?`,
    // "Hasina is sick, can't come tomorrow" is said of her
    "(?:(?:i |(?<! (?:is|are|was|has|had) .*))(?:can'?t|cannot|won'?t|will not) (?:come|make it)(?: to (?:work|the office|office))?",
    `|${NOT_COMING})`,
    '(?: (?!(?:because|as|to|karon|কারণ) )(?<after>[^,.?!।]{2,60}?))?',
    '(?:(?:[,.।]\\s*| (?=because |as |karon |কারণ ))(?:because |as |karon |কারণ )?(?<then>[^,.?!।]{2,80})(?:[,.!।][^?]*)?|[\\s,.!।]*|[,.!।].*)$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

const withdrawLeave = skill({
  name: 'leave_withdraw',
  ofOther: 'leave_decline',
  title: 'Withdraw your leave',
  module: 'time',
  by: 'time.leave.cancel',
  asked: [
    'Withdraw my leave {when}',
    'Cancel my leave {when}',
    "I don't need my days off any more",
    'আমার ছুটি বাতিল করো',
    'আমি ছুটি বাতিল করতে চাই',
  ],
  hears: comingAfterAll,
  takes: {
    when: leaveDays('on which days the leave is, where they have several'),
    reason: someText('why'),
    whole: someWhole,
  },
  async run(work, { when: named, reason = '', whole }) {
    const open = await ownLeaveFrom(work, named && named.from < work.today ? named.from : work.today)
    const when = whenOfThose(open, named)
    // of approved leave whose change waits, the change goes first
    const changed =
      when && !open.some(isOn(when)) && open.find(one => one.wasApproved && isOn(when)(one.wasApproved))
    if (changed && changed.status === 'pending') return { acts: [withdrawalOf(work, changed, reason)] }
    const began = whole ? undefined : await leaveBegun(work, when)
    if (began && !(when && open.some(isOn(when))))
      return {
        text: `Your leave of ${rangeWithYear(began.start, began.end, work.today)} is approved and has begun, so you can’t withdraw it yourself: ask ${await whoAnswers(work, work.me.id)}.${open.length ? ' To withdraw another one, say its days.' : ''}`,
      }
    const leave =
      oneLeave(work, open, when, 'Which leave do you want to withdraw?') ??
      (whole && (await justAskedFor(work)))
    if (!leave) return { text: `You have no leave ${when ? `${when.label} ` : ''}that could be withdrawn.` }
    const request = await work.ask('time.leave.get', leave.id)
    const { start, end } = request
    const span = rangeWithYear(start, end, work.today)
    const kept = when && !whole ? await daysKept(work, request, when) : []
    const [rest, ...others] = kept
    const all = `say “cancel my leave from ${shortDate(start)} to ${shortDate(end)}” to withdraw all of it`
    if (rest && others.length)
      return {
        text: `Your leave is ${span}, and I can't take days out of its middle: ${all}, and ask anew for the days you still need.`,
      }
    if (rest)
      return {
        text: `Your leave is ${span}. This keeps ${rangeWithYear(rest.from, rest.to, work.today)}; ${all}.`,
        acts: [await toOtherDays(work, request, rest, 'Shorten your leave')],
      }
    return {
      acts: [withdrawalOf(work, request, reason)],
    }
  },
})

/** What can still be withdrawn, which may be over where nobody answered yet. */
async function ownLeaveFrom(work: Work, from: string) {
  const { items } = await work.ask('time.leave.list', { scope: 'mine', status: '', typeId: '', from })
  return items.filter(({ canCancel }) => canCancel).sort(byStart)
}

/** Whoever names no day while they are on leave may mean just that. */
async function leaveBegun(work: Work, when = { from: work.today, to: work.today }) {
  const query = { scope: 'mine', status: 'approved', typeId: '', from: when.from } as const
  const { items } = await work.ask('time.leave.list', query)
  return items.find(leave => leave.started && !leave.canCancel && isOn(when)(leave))
}

export const ownLeaveSkills = [ownLeave, cannotCome, withdrawLeave]
