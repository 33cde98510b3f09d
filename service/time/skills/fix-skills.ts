/*
 * Turns what somebody says about a missing or wrong check-in into a proposed correction, and tells
 * people how to check in when they work elsewhere. The patterns in the upper half pull times, the
 * forgotten side and a reason out of English, Bangla and Bangla in Latin letters. Both corrections
 * then settle the day, which of in and out is meant, the times and the reason, in that order, as
 * each step builds on the one before. Where a step lacks something it throws Unclear with the
 * question to ask. One's own correction ends in a request, somebody else's in an edit of their
 * attendance.
 */
import { addDays, longDayText, shortDay } from '../../../model/dates'
import type { DayStatus } from '../../../model/time/judged-day'
import type { PersonDay } from '../../../model/time/schedule'
import { indexSchedule } from '../../../model/time/schedule-index'
import { leftIn, seenIn } from '../../kernel/as-seen'
import {
  act,
  MADE,
  needed,
  oneOf,
  pastDay,
  skill,
  somebody,
  someForm,
  someText,
  Unclear,
  undoBy,
  type Work,
  wordOf,
} from '../../kernel/skill'
import { TIME_OF_DAY, timeOfDay } from '../../kernel/time-of-day'
import { fixTimes, insteadOf, replacing } from '../attendance/fixes'
import {
  correctionSaid,
  isOwnCorrection,
  NOTED_WRONG,
  whoseCorrection,
  withoutWishBehind,
} from './correction-said'
import { forgotWhatNow } from './forgot-what-now'
import { ownCorrections } from './own-corrections-skill'
import { answersForLeave, whoAnswers } from './who-answers'

const COMING = ['ঢোকার', 'আসার', 'dhokar', 'dhukar', 'asar', 'ashar', 'coming in', 'when i came']
/** "It shows me late, I was on time" */
const IN_TIME = [
  'late',
  'on time',
  'in time',
  'deri',
  'time moto',
  'somoy moto',
  'shomoy moto',
  'লেট',
  'দেরি',
  'সময়মতো',
]
const GOING = ['বের', 'বেরোনোর', 'যাওয়ার', 'ber', 'beronor', 'jawar', 'jaoyar', 'going home', 'leaving']
const STAYED_ON = ['stayed', 'stayed late', 'porjonto', 'prjnto', 'পর্যন্ত']

/**
 * Group 1 is the time. No digit may stand between the verb and it, so in “came at 9:00 and left at
 * 17:30” the first form finds 9:00 and the second 17:30, and neither reaches over the other's
 * time.
 */
const SAID = {
  in: /(?:came|arrived|reached)\D{0,15}(\d[\d:.]*(?:\s*[ap]\.?m)?)/i,
  out: /(?:left|went)\D{0,15}(\d[\d:.]*(?:\s*[ap]\.?m)?)/i,
}

/** Between the time that was noted and the one that it was */
const THEN = '\\s{1,3}(?:to|theke|থেকে)\\s{1,3}'.normalize('NFKC')

/** "8 theke 5", "8:00 - 17:00" */
const HOUR = '([\\d০-৯]{1,2}(?:[:.][\\d০-৯]{2})?(?: ?[ap]m)?)(?: ?(?:ta|টা))?'
/**
 * Anchored at both ends: only a text that is nothing but a range counts, not one within a longer
 * sentence. Used alone, its groups 1 and 2 are the begin and the end; timesSaid relies on that and
 * therefore compiles it once more instead of reading the groups of CAME_OR_LEFT.
 */
const FROM_TO = `^(?:from )?${HOUR}(?:${THEN}|\\s?[–-]\\s?)${HOUR}[\\s.!।]*$`.normalize('NFKC')

const BUT = '[,;।]|(?<![\\p{L}\\p{M}])(?:but|though|actually|kintu|asole|কিন্তু|আসলে)(?![\\p{L}\\p{M}])'
/** "It says 9:15, but I came at 8", "5:10 dekhay": what was noted is the one time that isn't right. */
const NOT_NOTED = {
  // "before 8", "8 tar agei": no time that could be entered
  before: `(?<!(?<!\\p{L})before )(?<!(?<![\\p{L}\\p{M}])(?:says?|said|shows?|showed|showing|has|recorded|marked|noted|dekha(?:y|cch?e|itese|ise)|দেখা(?:য়|চ্ছে|ইতেছে))(?![\\p{L}\\p{M}])(?:(?!${BUT}).){0,50})`,
  after:
    '(?!\\s+(?:ag|আগ))(?!(?:\\s+(?!kintu|কিন্তু)[\\p{L}\\p{M}]+)?\\s+(?:dekha|show|lekha|likha|uth[ec]|is what it|দেখা|শো |লেখা|উঠ[েছ]))',
}
const STAYED =
  "(?:worked|stayed|(?:was|been|is|am|are|['’]s|['’]m) (?:in|out|here|there|at work|working)|put (?:him|her|them|me) (?:in|down))"

/** "I came at 9 and left at 6" as a whole: which of both is meant depends on what they forgot. */
const CAME_OR_LEFT = new RegExp(
  [
    `${SAID.in.source}\\D{1,20}${SAID.out.source}`,
    `${SAID.out.source}\\D{1,20}${SAID.in.source}`,
    FROM_TO,
    `${NOT_NOTED.before}${TIME_OF_DAY.source}(?!${THEN}[\\d০-৯])${NOT_NOTED.after}`,
    `${STAYED}(?: only| up)? (?:at|from|since|until|till?|to) \\d{1,2}(?![\\p{L}\\p{N}:]|\\.\\d)`,
    // "left at 6", but not "left 6 January"
    `${NOT_NOTED.before}(?:came|arrived|reached|left|went)(?: home| out| in)? (?:at|around) \\d{1,2}(?![\\p{L}\\p{N}:.]| (?:jan|feb|mar|apr|may|june?|july?|aug|sep|oct|nov|dec))`,
    `${NOT_NOTED.before}(?:came|arrived|reached|left|went)(?: home| out| in)?(?: at| around)? \\d{1,2}(?![\\p{L}\\p{N}:.]| days?| [a-z]{3,9}\\b)`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/**
 * A whole word in either script. \b knows only Latin letters, digits and the underscore, so it
 * finds no edge beside a Bangla letter; \p{M} is there for vowel signs, which are marks and not
 * letters. What is built with this needs the u flag.
 */
const word = (such: string) => `(?<![\\p{L}\\p{M}])(?:${such})(?![\\p{L}\\p{M}])`
const CAME = word('came|arrived|reached|(?:check|clock|punch)(?:ed)?[- ]?in|(?:চেক|পাঞ্চ)[- ]?ইন')
const LEFT = word('left|went|(?:check|clock|punch)(?:ed)?[- ]?out|(?:চেক|পাঞ্চ)[- ]?আউট')
const [CAME_IN_BANGLA, LEFT_IN_BANGLA] = [
  word(
    'dh?uk\\p{L}*|ঢুক[\\p{L}\\p{M}]*|(?:ash?|esh?e?)(?:chh?(?:i|en?)|s(?:i|en?)|lam|lo|chh?il(?:am|o|en)|sil(?:am|o|en))|(?:এসে|আস)(?:ছি|ছেন?|ছিল(?:াম|ো|েন)?|লাম|লো?)|এলাম|এলো?',
  ),
  word(
    'ber|বের|(?:chole )?g(?:e|iye)?(?:chh?(?:i|en?)|s(?:i|en?)|lam|lo|chh?il(?:am|o|en)|sil(?:am|o|en))|(?:চলে )?(?:গিয়ে|গে)(?:ছি|ছেন?|ছিল(?:াম|ো|েন)?|লাম|লো?)',
  ),
]

/** "Check-in to 8:05 and check-out to 6pm", "8:05 e dhukechi, 18:00 tay ber hoyechi"; of "from 17:21 to 18:00" the last. */
function timeBeside(said: string, other: string, saidAfter: string) {
  const time = TIME_OF_DAY.source
  // Everything but the time stands in lookarounds, so match 0 is the bare time. Between the verb
  // and the time there may be up to 40 characters, but neither another time nor the other verb: in
  // “check-in to 8:05 and check-out to 6pm” 6pm can't be taken for the check-in. The optional end
  // steps over the first time of “from 17:21 to 18:00”. The second alternative is for Bangla,
  // where the verb follows the time, with at most one word between.
  const before = `(?<!${other}\\s+(?:and|ar|o|ও|আর)\\s+)${said}(?:(?!${time}|${other}).){0,40}(?:${time}${THEN})?`
  return new RegExp(
    `(?<=${before})${NOT_NOTED.before}${time}(?!${THEN}[\\d০-৯])${NOT_NOTED.after}|${NOT_NOTED.before}${time}(?!\\s+(?:ag|আগ))(?=\\s+(?:[\\p{L}\\p{M}]+\\s+)?${saidAfter})`.normalize(
      'NFKC',
    ),
    'iu',
  )
}

/**
 * Adds an alternative to a finished form. NFKC gives Bangla letters that can be written in two
 * ways, such as য়, a single one; pattern and text match only where both were normalized alike.
 */
const orSo = (form: RegExp, more: string) => new RegExp(`${form.source}|${more}`.normalize('NFKC'), 'iu')
/** "Put her in as present from 9 to 6" */
const [SINCE, UNTIL] = [`${word('present|in|here|there|working|worked|on duty')} from`, '(?:to|till?|until)']

const CAME_AT = orSo(timeBeside(CAME, LEFT, CAME_IN_BANGLA), `(?<=${SINCE} )${HOUR}(?= ${UNTIL} \\d)`)
/**
 * The mirror of CAME_AT: of “present from 9 to 6” that one takes the 9, as an end follows it, and
 * this one the 6, as a begin stands before it. The last lookahead keeps it from stopping in the
 * middle of a longer number or word.
 */
const LEFT_AT = orSo(
  timeBeside(LEFT, CAME, LEFT_IN_BANGLA),
  `(?<=${SINCE} ${HOUR} ${UNTIL} )${HOUR}(?![\\p{L}\\p{N}])`,
)

/**
 * Shared by both corrections, so that one can hand its values to the other. A time beside its verb
 * goes to came or left; at holds the wording as a whole, which timesSaid takes apart once it is
 * known what was forgotten.
 */
const FORGOTTEN = {
  day: pastDay('the day to correct; none for the last on which that is missing'),
  which: oneOf('what was forgotten', {
    both: [
      'check in and out',
      'check-in and check-out',
      'check in or out',
      'clock in and out',
      'check in out',
      'in out',
    ],
    in: ['check in', 'clock in', 'check-in', 'came', 'ইন', ...COMING, ...IN_TIME],
    out: ['check out', 'clock out', 'check-out', 'left', 'আউট', ...GOING, ...STAYED_ON],
  }),
  came: someForm('when they came, such as "9:00"', CAME_AT),
  left: someForm('when they left, such as "17:30"', LEFT_AT),
  at: someForm(
    'the time of day, such as "17:30", or "came at 9:00 and left at 17:30" for both',
    CAME_OR_LEFT,
  ),
  noted: {
    ...someText('only where a wrong time is noted, such as "it says 9:05"'),
    aside: (text: string) => NOTED_WRONG.exec(text)?.[0],
  },
}

/** "The machine didn't take it", "machine e uthe nai" */
const MACHINE_FAILED =
  /(?<![\p{L}\p{M}])(?:the )?(?:(?:card|id|face|finger|time|কার্ড|আইডি) )?(?:machine|device|punch|finger ?print|মেশিন|পাঞ্চ|ফিঙ্গার)[^,.;।]{0,40}?(?:(?:did|was|could)(?: not|n'?t)|not|broken|down|nai|ni|nosto|নাই|নি|নষ্ট)(?![\p{L}\p{M}])[^,.;।]*/iu

/** "…, she forgot her card", "… because the gate was closed": neither a time nor the wish once more */
const WHY_BEHIND = new RegExp(
  `(?:[,;।–]\\s*|\\s(?:because|bcoz|coz|cuz|karon|কারণ)\\s+)(?:because |karon |কারণ )?(?!(?:and|but|also|so|ar|r|kintu|tai|আর|কিন্তু|তাই|from|not|na|না)\\s)(?<why>(?!.*${word(
    [
      'please|pls|plz|correct|fix|change|update|edit|make|put|set|help|tell|ask|let|see|what|how|when|where|who|can|could',
      'check\\p{L}*|clock\\p{L}*|punch\\p{L}*|attendance|came|arrived|reached|left|yesterday|today|morning|evening',
      'hajira|thik|ki|kivabe|dekh\\p{L}*|kor(?:o|en|un|be|ben|bo)|d(?:ao|en|in|iyen)|bol\\p{L}*|ber|aa?j(?:ke)?|kal(?:ke)?|gotokal',
      'হাজিরা|চেক|পাঞ্চ|ঠিক|কি|কী|কীভাবে|দেখ[\\p{L}\\p{M}]*|কর(?:ো|েন|ুন|বে|বেন|বো|ব)|দাও|দেন|দিন|বল[\\p{L}\\p{M}]*|বের|আজ(?:কে)?|কাল(?:কে)?|গতকাল',
    ].join('|'),
  )})[^\\s,;।?\\d০-৯]+(?: [^\\s,;।?\\d০-৯]+){1,15})$`.normalize('NFKC'),
  'iu',
)

const WHY = {
  ...someText('why, where a time that they checked in or out at is replaced'),
  // A failing machine is looked for first, anywhere in the text. Otherwise the end of the text
  // counts: “…, she forgot her card” gives “she forgot her card”. Such an ending needs 2 to 16
  // words without a digit and without a word that asks for something or speaks of attendance, or
  // the wish itself would be kept as the reason.
  aside: (text: string) => MACHINE_FAILED.exec(text)?.[0] ?? WHY_BEHIND.exec(text)?.groups?.why,
}

const whySaid = (text: string) => {
  // WHY_BEHIND holds only at the very end of the text, so a wish that follows the reason has to go
  // first. Without a reason the result is empty rather than holding an undefined why, so spreading
  // it adds no key.
  const why = WHY.aside(withoutWishBehind(text))
  return why ? { why } : {}
}

/** "Ha, the machine was off": whether they still want it was asked with it. */
const YES_FIRST =
  /^(?:(?:yes|yeah|yep|ok|okay|ha+|h[ay]+e?|hy?an|ji+|jee|হ্যাঁ|হ্যা|হা|জি|জ্বি|জী)(?:[\s,.!।]+|$))+/iu

/**
 * Ends in one of three ways: a text where there is nothing to correct, a question thrown as
 * Unclear by one of the helpers, or an act that carries the request. Its run is also called by
 * correctTheirs, when the person named there turns out to be the one who asks.
 */
const correctDay = skill({
  name: 'attendance_correct',
  ofOther: 'attendance_correct_theirs',
  title: 'Correct a forgotten check-in',
  module: 'time',
  by: 'time.fix.request',
  asked: [
    'I forgot to check out yesterday',
    'I forgot to check out {day}, I left at {at}',
    'I forgot to clock in {day}, I came at {at}',
    'I forgot to check in {day}',
    'Correct my check-out {day}',
    'আমি {day} চেক আউট করতে ভুলে গেছি',
    'আমি {day} চেক ইন করতে ভুলে গেছি',
    'I forgot to punch out {day}',
    'I forgot to punch in {day}',
    'আমার {day} হাজিরা ভুল আছে, ঠিক করে দাও',
    'My check-in of {day} is missing',
    'I came at {at} {day} but forgot to check in',
    '{day} এর হাজিরা ঠিক করতে হবে',
    '{day} আউট পাঞ্চ দিতে ভুলে গেছি',
  ],
  hearsFirst: true,
  hears(text) {
    // Only a text about one's own attendance gives values here. Everything else goes on to
    // forgotWhatNow, also a correction of somebody else's, which correctTheirs hears for itself.
    const right = isOwnCorrection(text) ? correctionSaid(text) : undefined
    return right ? { ...right, ...whySaid(text) } : forgotWhatNow(text)
  },
  takes: { ...FORGOTTEN, why: WHY },
  async run(work, { day: told, why, ...asked }) {
    const times = { ...asked, ...(why && timesInReason(why)) }
    const day = told ?? (await dayMissed(work, work.me.id, times))
    const cell = await work.ask('time.schedule.cell', work.me.id, day)
    // nobody who is still at work has checked out
    const likely = day === work.today && !cell.actual?.out ? 'in' : undefined
    // Has to come before whichIn and timesSaid. Those would ask what was forgotten, or at what
    // time, without saying that a check-in is already noted.
    saysWhatIsThere('You', { ...times, day, which: times.which ?? likely }, cell.actual)
    const which = whichIn(times, likely)
    const none = which === 'out' && withoutCheckIn(day, cell)
    if (none) return { text: none }
    const said = await timesSaid(work, work.me.id, { ...times, day, which })
    const isWhatTheySay = isThereAlready(said, cell.actual)
    // Two cases end here: the times told are the very ones noted, or the machine is blamed
    // although it has times that cover those told. Any other difference goes on as a correction.
    // This stands ahead of the reason, so that nobody is asked for one where nothing changes.
    const there = (isWhatTheySay || (why && MACHINE_FAILED.test(why))) && notedAnyway(said, cell.actual)
    if (there)
      return {
        text: `Nothing is missing on ${longDayText(day)}: you are checked ${there}. If that is wrong, have it corrected in ${work.link('Attendance', 'time.attendance')}.`,
      }
    // “Ha, the machine was off” leaves “the machine was off”. A bare “yes” leaves nothing, which
    // counts as no reason: whyForgotten then supplies one for a time that was missing, or asks for
    // it where a noted time would be replaced.
    const reason = why?.replace(YES_FIRST, '') || whyForgotten('You', said, { day, ...cell.actual })
    const waiting = (await work.ask('time.fix.mine')).filter(
      one => one.day === day && one.status === 'pending',
    )
    // From here on came and left are what replacing makes of the new times and the requests still
    // pending for that day. The title, the details and the request use these, while the note on
    // replaced times keeps to what was said just now.
    const { replaced, in: came, out: left } = replacing(waiting, { in: said.came, out: said.left })
    const what = whatOf(came, left)
    // what an owner asks for counts at once
    const isDecided = work.me.role === 'owner'
    return {
      ...noteOfReplaced('You', said, cell.actual),
      acts: [
        act('time.fix.request', [day, came, left, reason], {
          title: `${isDecided ? 'Correct' : 'Ask to correct'} your check-${what}`,
          details: [
            { k: 'Day', v: longDayText(day) },
            ...(came ? [{ k: 'Came', v: insteadOf(came, cell.actual?.in) }] : []),
            ...(left ? [{ k: 'Left', v: insteadOf(left, cell.actual?.out) }] : []),
            { k: 'Reason', v: reason },
            ...replaced.map(one => ({ k: 'Replaces', v: `${fixTimes(one)}, asked for before` })),
          ],
          show: { page: 'time.attendance', params: {} },
          weight: 'danger',
          ...(isDecided
            ? putBack(work, { day, came, left }, cell.actual)
            : {
                undo: {
                  ...undoBy('time.fix.withdraw', [MADE, { undo: true }]),
                  seen: seenIn('time.fix.mine', [], [{ id: MADE, status: 'pending' }]),
                },
              }),
        }),
      ],
    }
  },
})

/** Asked why, "correct it, I came at 7:50": that time is the right one, also where they told another before. */
function timesInReason(why: string) {
  const said = why.split(/[,;।]\s*|\.\s+/u).find(part => I_FIRST.test(part)) ?? ''
  const [came, left] = [CAME_AT, LEFT_AT].map(form => form.exec(said)?.[0])
  return { ...(came && { came }), ...(left && { left }) }
}
const I_FIRST = /^(?:(?:and|so|as|but|because|ar|karon|আর|কারণ) )?(?:i|ami|আমি) /iu

/** What counts already is taken back by the times before it, where each had one. */
function putBack(
  { me }: Work,
  { day, came, left }: Record<'day' | 'came' | 'left', string>,
  before: { in?: string; out?: string } = {},
) {
  const [wasIn = '', wasOut = ''] = [came && before.in, left && before.out]
  // Somebody who corrects 9:05 to 9:00 can go back, since 9:05 is there to be sent again. Where a
  // missing check-out was filled in there is no earlier time to send, so no undo is offered at
  // all, even if the other side had one.
  if ((came && !wasIn) || (left && !wasOut)) return {}
  const why = `Took back the correction to ${[came, left].filter(Boolean).join(' and ')}`
  return {
    undo: {
      ...undoBy('time.fix.request', [day, wasIn, wasOut, why]),
      asLeft: leftIn('time.schedule.cell', [me.id, day], ['actual']),
    },
  }
}

/** "My card doesn't work, I'm here since 8", "forgot to check out": the last day of a week on which just that is missing. */
async function dayMissed(work: Work, person: string, { which, came, left, at, noted }: Partial<Forgotten>) {
  // A noted time that is wrong isn't a missing one, so the search below would land on some other
  // day. With a right time told but no day, the day is asked for at once.
  if (noted && (came || left || at)) throw new Unclear('day', { question: 'Which day?', options: [] })
  const isOut = which === 'out' || (!which && left && !came)
  // Goes back from today to six days ago, one question per day, and stops at the first that fits.
  // For a check-out, today never fits, because ago is 0 there; the day needs a check-in without an
  // out. For a check-in, or for both, it needs a row without one whose status isn't in AWAY.
  for (let ago = 0; ago < 7; ago++) {
    const day = addDays(work.today, -ago)
    const { rows } = await work.ask('time.attendance.day', day)
    const row = rows.find(({ personId }) => personId === person)
    // nobody who is still at work has checked out
    const isMissing = isOut ? ago && row?.in && !row.out : row && !row.in && !AWAY.has(row.status)
    if (isMissing) return day
  }
  const none = `No check-${isOut ? 'out' : 'in'} is missing in the last 7 days`
  throw new Unclear('day', { question: `Which day? ${none}.`, options: [] })
}
/**
 * On these days a missing check-in is to be expected, so they don't count as forgotten.
 */
const AWAY = new Set<DayStatus>(['off', 'holiday', 'leave'])

interface Forgotten {
  day: string
  which: 'in' | 'out' | 'both'
  came?: string | undefined
  left?: string | undefined
  at?: string | undefined
  noted?: string | undefined
}

/** "Gotokal 8 tay ashchi, machine e uthe nai": whichever time they tell was missed. */
function whichIn({ which, came, left }: Partial<Forgotten>, likely?: 'in'): Forgotten['which'] {
  const told = came && left ? 'both' : came ? 'in' : left ? 'out' : likely
  if (which || told) return which || (told as Forgotten['which'])
  throw new Unclear('which', {
    question: 'What was forgotten?',
    options: ['Check in and out', 'Check in', 'Check out'].map(label => ({ label })),
  })
}

/** "Punch hoy nai", where it did: they hear when it was before they are asked for a time, and may still correct it. */
function saysWhatIsThere(
  who: string,
  { day, which, came, left, at }: Partial<Forgotten> & { day: string },
  before: { in?: string; out?: string } = {},
) {
  if (came || left || at || !before.in) return
  // "my attendance of yesterday is missing": nobody has to say which of both was forgotten where none was
  if (!which && before.out)
    throw new Unclear('which', {
      question: `${who} did check in at ${before.in} on ${shortDay(day)}, and out at ${before.out}, so nothing is missing. If that is wrong, which is?`,
      options: ['Check in and out', 'Check in', 'Check out'].map(label => ({ label })),
    })
  // Both sides forgotten gives nothing here, so that case passes without a question.
  const there = which === 'in' || which === 'out' ? before[which] : undefined
  if (there)
    throw new Unclear('at', {
      question: `${who} did check ${which} on ${shortDay(day)}, at ${there}, so nothing is missing. If that is wrong, what time was it?`,
      options: [],
    })
}

/**
 * Expects at least one of the two: with both empty it would say “out”.
 */
const whatOf = (came: string, left: string) => (came && left ? 'in and out' : came ? 'in' : 'out')

/** Nobody forgot to check out who did: they hear that nothing is missing, and only they know why it should change all the same. */
function whyForgotten(
  who: string,
  { came, left }: Record<'came' | 'left', string>,
  before: { day: string; in?: string; out?: string },
) {
  // The noted time that would be lost. Came 8:00 where 9:05 is noted gives 9:05, and the question
  // names both; came 8:00 where no check-in is noted gives nothing, and the reason is “Forgot to
  // check in”. If both sides would be replaced, only the check-in is asked about.
  const replaced = (came && before.in) || (left && before.out)
  if (!replaced) return `Forgot to check ${whatOf(came, left)}`
  const which = came && before.in ? 'in' : 'out'
  throw new Unclear('why', {
    question: `${who} did check ${which} on ${shortDay(before.day)}, at ${replaced}. To have that changed to ${which === 'in' ? came : left}, tell me why: it is kept in the history.`,
    options: [],
  })
}

/** "It says 9, but I came at 8", where it says 8 */
const isThereAlready = (
  { came, left }: Record<'came' | 'left', string>,
  before: { in?: string; out?: string } = {},
) => (!came || came === before.in) && (!left || left === before.out)

/** "I came at 8, the machine didn't take it", where it has 7:47: a card would only take time away from them. */
function notedAnyway(
  { came, left }: Record<'came' | 'left', string>,
  before: { in?: string; out?: string } = {},
) {
  // The times are compared as text, which follows the clock only while both are written alike,
  // with two digits for the hour. With 07:47 noted and 08:00 told, the noted one is earlier and
  // stands. A check-out is covered the other way round, by one at the same time or later. A side
  // that wasn't told doesn't matter.
  const isThere = (!came || (before.in && before.in <= came)) && (!left || (before.out && before.out >= left))
  return isThere
    ? [came && `in at ${before.in}`, left && `out at ${before.out}`].filter(Boolean).join(' and ')
    : ''
}

/** "The machine didn't take it", where it did: what they told takes the place of that. */
function noteOfReplaced(
  who: string,
  said: Record<'came' | 'left', string>,
  before: { in?: string; out?: string } = {},
) {
  const notes = [
    said.came && before.in && `${who} did check in, at ${before.in}: ${said.came} takes its place`,
    said.left && before.out && `${who} did check out, at ${before.out}: ${said.left} takes its place`,
  ]
  const told = notes.filter(Boolean).join('. ')
  return told ? { text: `${told}.` } : {}
}

/** When somebody came and left, each empty where it is neither told nor what was forgotten. */
async function timesSaid(work: Work, person: string, { day, which, at = '', ...told }: Forgotten) {
  const [, from, to] = (which === 'both' && new RegExp(FROM_TO, 'iu').exec(at)) || []
  const timeOf = async (one: 'in' | 'out') => {
    // In order: the time beside its verb, then the verb within at, then the range. With both
    // forgotten, “8 theke 5” has no verb, so in gets 8 and out gets 5.
    const said = told[one === 'in' ? 'came' : 'left'] ?? SAID[one].exec(at)?.[1] ?? (one === 'in' ? from : to)
    if (!said && which !== one && which !== 'both') return ''
    if (!said && which === 'both')
      throw new Unclear('at', {
        question: 'When was it in, and when out, such as “came at 9:00 and left at 17:30”?',
        options: [],
      })
    // "I forgot to check out, I came at 9" says nothing of when they left
    if (!said && (!at || SAID[one === 'in' ? 'out' : 'in'].test(at)))
      throw new Unclear('at', { question: 'At what time was it?', options: [] })
    // A bare time such as “5:30” in at belongs to the side that was forgotten, as the checks above
    // have ruled out that it was told for the other. The planned begin or end of that side goes
    // along for reading it.
    return timeOfDay('at', said ?? at, await plannedAt(work, person, day, one))
  }
  return { came: await timeOf('in'), left: await timeOf('out') }
}

/** Nobody left on a day on which they never came, such as a Friday that they take for a working day. */
function withoutCheckIn(day: string, { actual, off, holiday }: PersonDay) {
  // Speaks up only where there is a record of the day without a check-in. With no record at all it
  // has no objection, and the correction goes on.
  if (!actual || actual.in) return ''
  const why = holiday ? `, a holiday (${holiday})` : off ? ', a day off' : ''
  return `There is no check-out to correct: you have no check-in on ${longDayText(day)}${why}. If you worked then, tell me both, such as “I forgot to check in and out on ${shortDay(day)}, I came at 9:00 and left at 18:00”.`
}

/** When their work was to begin or end on that day, as far as it was planned. */
async function plannedAt(work: Work, person: string, day: string, which: 'in' | 'out') {
  const days = { from: day, to: day, show: `person:${person}` as const, group: 'none', detail: true } as const
  // The schedule is asked for one person and one day, so its single cell is the first. A day
  // written as 09:00-13:00,14:00-18:00 gives 09:00 for in and 18:00 for out. An unplanned day
  // gives an empty text.
  const { w = '' } = indexSchedule(await work.ask('time.schedule', days)).cell(0, 0)
  return w.split(/[-,]/).at(which === 'in' ? 0 : -1)
}

/** "Mark Jahanara as absent today", "jahanara ke absent kore dao" */
const SHOWN_ABSENT = new RegExp(
  [
    '(?:^|[,;.] )(?:(?:so|and|please|pls) )*(?:mark|show|put|set|enter|record)(?= (?:[^\\s,;]+ ){1,4}?(?:as )?(?:absent|absence)(?!\\p{L}))',
    '|(?:absent|onupost?hit|অনুপস্থিত|অ্যাবসেন্ট|এবসেন্ট) (?:(?:mark|মার্ক) )?(?:kor|likh|dekha|d(?:ao|en|in)|কর|লিখ|দেখা|দ(?:াও|েন|িন))(?!c|s|চ)',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/**
 * Unlike one's own correction, this changes the attendance itself and doesn't wait for a decision.
 * It starts from the row of that day in time.attendance.day, and somebody whose row isn't there,
 * or who isn't among time.people, can't be corrected from here.
 */
const correctTheirs = skill({
  name: 'attendance_correct_theirs',
  title: "Correct somebody's check-in",
  module: 'time',
  by: 'time.attendance.day',
  changes: true,
  asked: [
    '{who} forgot to check out {day}, they left at {at}',
    '{who} forgot to check in {day}',
    "Correct {who}'s check-out {day}",
    "Fix {who}'s attendance {day}",
    '{who} {day} চেক আউট করতে ভুলে গেছে',
    '{who} {day} পাঞ্চ দিতে ভুলে গেছে',
    '{who} এর {day} হাজিরা ঠিক করে দাও',
    '{who} {day} {at} এসেছে কিন্তু হাজিরা ওঠেনি, ঠিক করে দাও',
    'Mark {who} present {day}',
    '{who} কে {day} উপস্থিত করে দাও',
  ],
  hearsFirst: true,
  hears(text) {
    const who = isOwnCorrection(text) ? undefined : whoseCorrection(text)
    const right = who ? correctionSaid(text) : undefined
    return right && { who, ...right, ...whySaid(text) }
  },
  takes: {
    who: needed(somebody('whose attendance; not their own'), 'Whose attendance?'),
    ...FORGOTTEN,
    why: WHY,
    absent: someForm('only where they want somebody shown as absent', SHOWN_ABSENT),
  },
  async run(work, { who, why, absent, ...told }) {
    if (absent)
      return {
        text: `Nobody has to be marked absent: whoever doesn’t check in, and isn’t on leave, counts as absent once the day is over. See ${work.link('Attendance', 'time.attendance')}.`,
      }
    if (who.id === work.me.id) return correctDay.run(work, { ...told, why })
    const day = told.day ?? (await dayMissed(work, who.id, told))
    const { rows } = await work.ask('time.attendance.day', day)
    const before = rows.find(({ personId }) => personId === who.id)
    // Whoever answers for this person's leave hears that the day has no attendance. This has to
    // come first, or the next check would send them to whoever answers for it.
    if (!before && (await answersForLeave(work, who.id)))
      return { text: `There is no attendance of ${who.name} on ${longDayText(day)} that could be corrected.` }
    if (!before || !(await work.ask('time.people')).some(({ id }) => id === who.id))
      return { text: `${who.name}'s attendance is corrected by ${await whoAnswers(work, who.id)}.` }
    // "mark her present": the day still goes on
    const likely = day === work.today && !before.out ? 'in' : undefined
    saysWhatIsThere(who.name, { ...told, day, which: told.which ?? likely }, before)
    const which = whichIn(told, likely)
    const forgotten = { ...told, day, which }
    if (which === 'out' && !before.in)
      return {
        text: `${who.name} has no check-in on ${longDayText(day)} either. Tell me both, such as “came at 9:00 and left at 18:00”.`,
      }
    const said = await timesSaid(work, who.id, forgotten)
    if (isThereAlready(said, before))
      return {
        text: `Nothing has to change on ${longDayText(day)}: ${who.name} is checked ${notedAnyway(said, before)}.`,
      }
    const reason = why?.replace(YES_FIRST, '') || whyForgotten(who.name, said, { day, ...before })
    const seen = { in: before.in, out: before.out }
    // The edit carries both sides, so the one that wasn't told is filled from the row: with 09:00
    // noted and “left at 18:00” said, it sends 09:00 and 18:00. The noted times also go along as
    // seen. Without any check-out, left stays undefined and the details say so.
    const [came, left] = [said.came || before.in, said.left || before.out]
    return {
      ...noteOfReplaced(who.name, said, before),
      acts: [
        act('time.attendance.edit', [who.id, day, came, left, reason, seen], {
          title: `Correct ${who.name}'s attendance`,
          details: [
            { k: 'Day', v: longDayText(day) },
            { k: 'Came', v: insteadOf(came, before.in) },
            { k: 'Left', v: insteadOf(left, before.out) || 'No check-out' },
            { k: 'Reason', v: reason },
          ],
          show: { page: 'time.attendance', params: {} },
          // their pay follows from it
          weight: 'danger',
        }),
      ],
    }
  },
})

/**
 * Begins with a comma because “If you forget” stands before it in both answers that use it.
 */
const IF_FORGOTTEN =
  ', tell me, such as “I forgot to check in yesterday, I came at 9:00”, and I ask to have it corrected.'
const ELSEWHERE = new RegExp(
  wordOf(
    'elsewhere|outside|home|where(?:ver)?|another|different|customers?|clients?|buyers?|visit(?:ing)?|trip|site',
    '(?:baire|bahire|bari|basa|basha|onno|kothay|বাইরে|বাড়ি|বাসা|অন্য|কোথায়)(?:t?e|তে|র)?',
  ).normalize('NFKC'),
  'iu',
)

const workElsewhere = skill({
  name: 'attendance_away',
  title: 'Say how you check in',
  module: 'time',
  by: 'time.boot',
  guides: true,
  asked: [
    'How do I check in when I work somewhere else?',
    'How do I check in from outside the office?',
    'Can I check in from home?',
    'I visit a customer tomorrow, how do I give attendance?',
    'বাইরে কাজ থাকলে হাজিরা দেব কীভাবে?',
    'অফিসের বাইরে থেকে হাজিরা কীভাবে দেব?',
  ],
  takes: {
    elsewhere: someForm('only where they ask about being somewhere else, in their words', ELSEWHERE),
    forgot: someForm('only where they ask what to do if they forget it: that word', /forg[eo]t|bhul|ভুল/iu),
  },
  async run(work, { elsewhere, forgot }) {
    const { me, settings } = await work.ask('time.boot')
    // Comes first: for somebody without recorded attendance, neither the way to check in nor what
    // to do after forgetting it applies. A question about forgetting then gets just that answer,
    // and the rest hear all of it.
    if (!me.punch) return { text: 'No attendance is recorded for you, wherever you work.' }
    if (forgot) return { text: `If you forget${IF_FORGOTTEN}` }
    return {
      text: [
        `Open ${work.link('Time', 'time.home')} on your phone and press “Check in”, and “Check out” when you leave.${elsewhere ? ' That works wherever you are.' : ''}`,
        ...(settings.locationOn
          ? [`Where you are is noted with it${elsewhere ? ': tell your manager before' : ''}.`]
          : []),
        `If you forget${IF_FORGOTTEN}`,
      ].join(' '),
    }
  },
})

export const fixSkills = [correctDay, correctTheirs, workElsewhere, ownCorrections]
