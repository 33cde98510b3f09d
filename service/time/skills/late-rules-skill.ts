/*
 * Tells what an absence, lateness or a forgotten check-in or check-out costs in pay. The hears
 * step recognises questions about forgotten checks and absences by pattern, and run answers the
 * first case that applies, with the rule on lates as its last resort. Amounts start from the
 * monthly basic pay, which for somebody else may also come from the payroll; where none is found,
 * only the general rule is told.
 */
import { latinDigits } from '../../../model/bangla-digits'
import { formatTaka } from '../../../model/money-text'
import { DAYS_A_MONTH } from '../../../model/payroll/days-a-month'
import { typedTaka } from '../../../model/payroll/salary-line'
import { inWords } from '../../../model/payroll/short-names'
import { pastDays, skill, somebody, someForm, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { latenessIn } from './hours-skills'

const AWAY =
  'absent|absence|away|unpaid leave|আনপেইড ছুটি|miss a day|(?:do(?:es)? not|do(?:es)?n.?t|can.?t) come|takes? (?:a day off|leave)|chh?uti nile|ছুটি নিলে|onuposthit|kamai|na (?:ash?le|ele)|অ্যাবসেন্ট|এবসেন্ট|অনুপস্থিত|কামাই|না (?:আসলে|এলে)|ash?e ?n(?:a?i)|আসে ?না?ি|আসে নাই'
/**
 * Only the start of the word is guarded, so endings may follow, as in “absents”.
 */
const IS_AWAY = new RegExp(`(?<![\\p{L}\\p{M}])(?:${AWAY})`.normalize('NFKC'), 'iu')
/**
 * The lookahead keeps “days” out of the match, leaving bare digits that can be turned into a
 * number.
 */
const SOME_DAYS = /[\d০-৯]+(?= ?(?:days?|din|দিন)(?![\p{L}\p{M}]))/iu
/** "Absent dile koto taka katbe", "how much is cut if I am absent?": whose pay was cut is asked elsewhere. */
const COST_OF_AWAY = new RegExp(
  [
    // how many days somebody was away is no rule, and a bonus may be lost by leave that costs no pay
    '^(?!.*(?:bonus|বোনাস))(?!.*(?:how many days|(?:ko[iy]|koto) ?din|(?:কয়|কত) ?দিন).*(?<![\\p{L}\\p{M}])(?:was|were|chh?il|sil|ছিল))',
    `(?!.*(?<![\\p{L}\\p{M}])(?:who|whose|kar|ke|কার|কে)(?![\\p{L}\\p{M}]))(?=.*(?<![\\p{L}\\p{M}])(?:${AWAY}))`,
    '(?=.*(?<![\\p{L}\\p{M}])(?:if|when|for (?:a|one|each|every) day|(?:dil|ho[iy]?l|thakl|korl|nil|ash?l|el)e|(?:দিল|হ(?:ই)?ল|থাকল|করল|নিল|আসল|এল)ে|katbe|kata jabe|কাটবে|কাটা যাবে)(?![\\p{L}\\p{M}]))',
    '(?=.*(?<![\\p{L}\\p{M}])(?:cut|deduct|lose|taken off|kat(?!h)|kete|কাট|কেটে)).{0,100}$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

const CUTS = 'cut|costs?|lose|deduct|kata?|kate|katbe|komb?e|কাট\\S*|কমবে?'
/**
 * “Day” counts as pay too, so “does forgetting to check out cost me a day?” is heard.
 */
const PAY = 'pay|paid|salary|money|wages?|day|taka|beton|টাকা|বেতন'
/** "Does forgetting to check out cost pay?", "check out korte bhule gele ki taka kate" */
const COST_OF_FORGOTTEN = new RegExp(
  [
    '^(?=.*(?:^(?:do|does|will|is|what|how) |(?<![\\p{L}\\p{M}])(?:if|when|gele|korle|ki|গেলে|করলে|কি)(?![\\p{L}\\p{M}])))',
    '(?=.*(?:forg[eo]t|bhul|vul|ভুল))(?=.*(?:check|punch|clock|চেক|পাঞ্চ))',
    `(?=.*(?<![\\p{L}\\p{M}])(?:${CUTS})(?![\\p{L}\\p{M}]))(?=.*(?<![\\p{L}\\p{M}])(?:${PAY})(?![\\p{L}\\p{M}])).{0,120}$`,
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)
const FROM_WHICH_MINUTE = /(?:how many|koto|koy|কত|কয়) ?(?:minutes?|min|মিনিট)/iu

/** "Was I late too often last month, and will they cut my pay?": right after how often, only what that costs is left to tell */
const CAME_LATE = /(?<![\p{L}\p{M}])(?:late|deri|দেরি|লেট)/iu

const lateRules = skill({
  name: 'late_rules',
  title: 'Say what being late or absent costs',
  module: 'time',
  by: 'time.boot',
  guides: true,
  asked: [
    'What happens if I am late?',
    'How many lates cost a day of pay?',
    'Is my pay cut when I come late?',
    'কয়দিন দেরি হলে বেতন কাটে?',
    'দেরি করলে কি বেতন কাটা হয়?',
    'How much is cut from my pay if I am absent?',
    'How much does {who} lose for 2 days of absence?',
    '{who} 2 দিন না আসলে কত টাকা কাটবে?',
  ],
  // Forgotten checks go first: a text that fits both patterns is answered as one of those.
  // Lateness alone returns undefined here.
  hears(text) {
    if (COST_OF_FORGOTTEN.test(text)) return { forgotten: text }
    const [away] = COST_OF_AWAY.test(text) ? (IS_AWAY.exec(text) ?? []) : []
    const [days] = SOME_DAYS.exec(text) ?? []
    return away ? { away, ...(days && { days }) } : undefined
  },
  takes: {
    away: someForm('where they ask about a day on which they don’t come', IS_AWAY),
    who: somebody('whose pay it costs; without it, their own'),
    when: pastDays('the time in which they came late, where they ask what that cost'),
    came: someForm('where they say that they were late, and not only ask what it costs', CAME_LATE),
    days: someForm('how many days that is', SOME_DAYS),
    forgotten: someForm('where they ask what a forgotten check-in or check-out costs', COST_OF_FORGOTTEN),
    minute: someForm('where they ask from how many minutes on somebody is late', FROM_WHICH_MINUTE),
  },
  async run(work, { away, who, when, came, days, forgotten, minute }) {
    const { attendanceOn, latesPerDay } = (await work.ask('time.boot')).settings
    const page = work.link('Attendance', 'time.attendance')
    // Has to come before the other answers, which all presume that check-ins are recorded.
    if (!attendanceOn)
      return { text: `Nobody’s check-ins are recorded here, so nobody is late${away ? ' or absent' : ''}.` }
    if (forgotten)
      return {
        text: `Who forgot to check out still came that day, so it costs no pay; its hours aren’t counted until it is corrected. A day without a check-in counts as absent until then. Yours are in ${page}.`,
      }
    if (minute)
      return {
        text: 'From how many minutes on somebody is late, their work pattern says. Ask your manager for yours.',
      }
    // Askers who name themselves fall through to their own answer below. Without a number, one day
    // is meant, and Bangla digits are converted before Number reads them.
    if (away && who && who.id !== work.me.id)
      return { text: await costOfTheirDays(work, who, Number(latinDigits(days ?? '1'))) }
    if (away) return { text: `${await costOfDay(work)} Yours are in ${page}.` }
    // Past lateness is told only for a range of more than one day that began before today;
    // otherwise this stays empty and the rule stands alone.
    const times =
      came && when && when.from < when.to && when.from < work.today
        ? await latenessIn(work, who ?? work.me, when)
        : ''
    // Zero or no value in latesPerDay means that lates cost nothing; with 3, every 3 lates in a
    // month cost a day.
    return {
      text: latesPerDay
        ? `${times}**Every ${latesPerDay} lates** in a month cost a day's basic pay. ${ABSENT} Yours are in ${page}.`
        : `${times}Being late costs no pay here, and neither does a forgotten check-out. ${ABSENT} Your manager sees it, as you do, in ${page}.`,
    }
  },
})

const ABSENT = 'A day away without paid leave does.'

async function costOfDay(work: Work) {
  // Without a known basic pay the answer still gives the rule, just no amount.
  const basic = await basicOf(work, work.me.id)
  const own = basic ? `: **${costOf(1, basic)}** of your ${formatTaka(basic)}` : ''
  return `${costsThirtieth(own)} ${COSTS_NOTHING}`
}

async function costOfTheirDays(work: Work, who: { id: string; name: string }, days: number) {
  // The payroll is asked only if the first source gives null or undefined. A basic of 0 stays, and
  // ends in the answer without amounts.
  const basic = (await basicOf(work, who.id)) ?? (await basicOnPayroll(work, who.id))
  if (!basic) return `${costsThirtieth()} ${COSTS_NOTHING} What ${who.name} earns isn’t open to you.`
  const each = days > 1 ? `**${costOf(days, basic)}** for ${days} days, ${costOf(1, basic)} for each` : ''
  return `${costsThirtieth()} Of the ${formatTaka(basic)} of ${who.name}, that is ${each || `**${costOf(1, basic)}** a day`}. ${COSTS_NOTHING}`
}

/**
 * Rounds once, after multiplying: at 30 days a month, 2 days of 10,000 cost 667, not twice the
 * rounded 333. The cut never exceeds the month's basic, so 40 days cost 10,000.
 */
const costOf = (days: number, basic: number) =>
  formatTaka(Math.min(basic, Math.round((basic / DAYS_A_MONTH) * days)))

/**
 * What is passed in lands before the full stop, so it has to bring its own colon or other joining
 * mark.
 */
const costsThirtieth = (own = '') =>
  `Each day away without paid leave costs a thirtieth of a month’s basic pay${own}.`
const COSTS_NOTHING = 'Approved paid leave costs nothing.'

async function basicOf(work: Work, id: string) {
  const money = (await whereOpen(work.ask('grades.person.get', id)))?.money
  // Gives undefined where the money or the basic line is missing, which callers take as not known.
  return money?.split.lines.find(({ code }) => code === 'basic')?.amount
}

/** Whoever runs the payroll may see pay there alone. */
async function basicOnPayroll(work: Work, id: string) {
  // The first seven characters of the date are its year and month, so this loads the current
  // month's payroll and then picks the one person from it.
  const { emps = [] } = (await whereOpen(work.ask('legacy:apiPayLoad', work.today.slice(0, 7)))) ?? {}
  const profile = emps.find(({ person }) => person === id)
  return profile && typedTaka(inWords(profile).amounts.basic)
}

export const lateRulesSkills = [lateRules]
