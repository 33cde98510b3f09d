import { formatTaka } from '../../../model/money-text'
import { DAYS_A_MONTH } from '../../../model/payroll/days-a-month'
import { skill, someForm, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

const AWAY =
  'absent|absence|away|miss a day|(?:do not|don.?t|can.?t) come|takes? (?:a day off|leave)|chh?uti nile|ছুটি নিলে|onuposthit|kamai|na (?:ash?le|ele)|অ্যাবসেন্ট|এবসেন্ট|অনুপস্থিত|কামাই|না (?:আসলে|এলে)'
const IS_AWAY = new RegExp(`(?<![\\p{L}\\p{M}])(?:${AWAY})`.normalize('NFKC'), 'iu')
/** "Absent dile koto taka katbe", "how much is cut if I am absent?": whose pay was cut is asked elsewhere. */
const COST_OF_AWAY = new RegExp(
  [
    `^(?!.*(?<![\\p{L}\\p{M}])(?:who|whose|kar|ke|কার|কে)(?![\\p{L}\\p{M}]))(?=.*(?<![\\p{L}\\p{M}])(?:${AWAY}))`,
    '(?=.*(?<![\\p{L}\\p{M}])(?:if|when|for (?:a|one|each|every) day|(?:dil|ho[iy]?l|thakl|korl|nil|ash?l|el)e|(?:দিল|হ(?:ই)?ল|থাকল|করল|নিল|আসল|এল)ে)(?![\\p{L}\\p{M}]))',
    '(?=.*(?<![\\p{L}\\p{M}])(?:cut|deduct|lose|taken off|kat(?!h)|kete|কাট|কেটে)).{0,100}$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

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
  ],
  hears(text) {
    const [away] = COST_OF_AWAY.test(text) ? (IS_AWAY.exec(text) ?? []) : []
    return away ? { away } : undefined
  },
  takes: { away: someForm('where they ask about a day on which they don’t come', IS_AWAY) },
  async run(work, { away }) {
    const { attendanceOn, latesPerDay } = (await work.ask('time.boot')).settings
    const page = work.link('Attendance', 'time.attendance')
    if (!attendanceOn)
      return { text: `Nobody’s check-ins are recorded here, so nobody is late${away ? ' or absent' : ''}.` }
    if (away) return { text: `${await costOfDay(work)} Yours are in ${page}.` }
    return {
      text: latesPerDay
        ? `**Every ${latesPerDay} lates** in a month cost a day's basic pay. ${ABSENT} Yours are in ${page}.`
        : `Being late costs no pay here. ${ABSENT} Your manager sees it, as you do, in ${page}.`,
    }
  },
})

const ABSENT = 'A day away without paid leave does.'

async function costOfDay(work: Work) {
  const money = (await whereOpen(work.ask('grades.person.get', work.me.id)))?.money
  const { amount: basic } = money?.split.lines.find(({ code }) => code === 'basic') ?? {}
  const own = basic
    ? `: **${formatTaka(Math.round(basic / DAYS_A_MONTH))}** of your ${formatTaka(basic)}`
    : ''
  return `Each day away without paid leave costs a thirtieth of a month’s basic pay${own}. Approved paid leave costs nothing.`
}

export const lateRulesSkills = [lateRules]
