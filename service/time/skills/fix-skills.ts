import { latinDigits } from '../../../model/bangla-digits'
import { longDayText } from '../../../model/dates'
import { indexSchedule } from '../../../model/time/schedule-index'
import {
  act,
  MADE,
  needed,
  oneOf,
  skill,
  someDay,
  someForm,
  Unclear,
  undoBy,
  type Work,
} from '../../kernel/skill'

const MORNINGS = 'sh?okal(?:e)?|সকাল(?:ে)?'
const LATER = 'bikal(?:e)?|sh?ond[hy]a(?:y)?|dupur(?:e)?|বিকাল(?:ে)?|বিকেল(?:ে)?|সন্ধ্যা(?:য়)?|দুপুর(?:ে)?'

const COMING = ['ঢোকার', 'আসার', 'dhokar', 'dhukar', 'asar', 'ashar', 'coming in', 'when i came']
const GOING = ['বের', 'বেরোনোর', 'যাওয়ার', 'ber', 'beronor', 'jawar', 'jaoyar', 'going home', 'leaving']

/** "At 5:30", "17:30", "5 pm", "6tay", "সকাল ৮টায়" */
const TIME_OF_DAY = new RegExp(
  `(?:(?:${MORNINGS}|${LATER})\\s+)?(?<![\\p{L}\\p{N}:.])(?:[\\d০-৯]{1,2}[:.][\\d০-৯]{2}(?:\\s*[ap]\\.?m)?|[\\d০-৯]{1,2}\\s*(?:[ap]\\.?m|o'?clock|t[ae](?:y|r|e)?|টায়|টার|টা))(?![\\p{L}\\p{M}\\p{N}])`.normalize(
    'NFKC',
  ),
  'iu',
)

const correctDay = skill({
  name: 'attendance_correct',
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
  takes: {
    day: needed(someDay('the day to correct'), 'Which day?'),
    which: needed(
      oneOf('what they forgot', {
        in: ['check in', 'clock in', 'check-in', 'came', 'ইন', ...COMING],
        out: ['check out', 'clock out', 'check-out', 'left', 'আউট', ...GOING],
      }),
      'What did you forget?',
    ),
    at: needed(
      someForm('the time of day, such as "17:30" or "5:30 pm"', TIME_OF_DAY),
      'At what time was it?',
    ),
  },
  async run(work, { day, which, at }) {
    const time = timeIn(at, await plannedAt(work, day, which))
    const [came, left] = which === 'in' ? [time, ''] : ['', time]
    const reason = `Forgot to check ${which}`
    return {
      acts: [
        act('time.fix.request', [day, came, left, reason], {
          title: `Ask to correct your check-${which}`,
          details: [
            { k: 'Day', v: longDayText(day) },
            { k: which === 'in' ? 'Came' : 'Left', v: time },
            { k: 'Reason', v: reason },
          ],
          show: { page: 'time.attendance', params: {} },
          weight: 'danger',
          undo: undoBy('time.fix.withdraw', [MADE]),
        }),
      ],
    }
  },
})

/** When their work was to begin or end on that day, as far as it was planned. */
async function plannedAt(work: Work, day: string, which: 'in' | 'out') {
  const days = { from: day, to: day, show: `person:${work.me.id}`, group: 'none', detail: true } as const
  const { w = '' } = indexSchedule(await work.ask('time.schedule', days)).cell(0, 0)
  return w.split(/[-,]/).at(which === 'in' ? 0 : -1)
}

/** "5:30 pm", "17.30", "08:00"; "6" may be in the morning or the evening, whichever is nearer to what was planned. */
function timeIn(text: string, planned = '') {
  const [, typed = '', minutes = '00', told = ''] =
    /(?<!\d)(\d{1,2})(?:[:.](\d\d))?(?!\d)\s*([ap](?=\.?m))?/i.exec(latinDigits(text)) ?? []
  const hour = Number(typed)
  const isEitherHalf = hour > 0 && hour <= 12 && !typed.startsWith('0')
  const half =
    told ||
    (MORNING.test(text) ? 'a' : EVENING.test(text) ? 'p' : isEitherHalf && planned && halfNear(planned, hour))
  if (!typed || hour > 23 || Number(minutes) > 59 || (half && (hour < 1 || hour > 12)))
    throw new Unclear('at', { question: 'At what time was it, such as 17:30?', options: [] })
  if (!half && isEitherHalf)
    throw new Unclear('at', {
      question: 'In the morning or later?',
      options: ['am', 'pm'].map(part => ({ label: `${hour}:${minutes} ${part}` })),
    })
  const hours = half ? (hour % 12) + (half.toLowerCase() === 'p' ? 12 : 0) : hour
  return `${String(hours).padStart(2, '0')}:${minutes}`
}

/** Around the clock: a night's shift may end a little after midnight. */
function halfNear(planned: string, hour: number) {
  const away = (at: number) => {
    const hours = Math.abs(at - Number(planned.slice(0, 2)))
    return Math.min(hours, 24 - hours)
  }
  return away(hour % 12) < away((hour % 12) + 12) ? 'a' : 'p'
}

const MORNING = new RegExp(MORNINGS.normalize('NFKC'), 'i')
const EVENING = new RegExp(LATER.normalize('NFKC'), 'i')

const workElsewhere = skill({
  name: 'attendance_away',
  title: 'Say how you check in elsewhere',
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
  takes: {},
  async run(work) {
    const { me, settings } = await work.ask('time.boot')
    if (!me.punch) return { text: 'No attendance is recorded for you, wherever you work.' }
    return {
      text: [
        `Check in and out on your phone in ${work.link('Time', 'time.home')} as always, wherever you are.`,
        ...(settings.locationOn ? ['Where you are is noted with it, so tell your manager before.'] : []),
        'If you forget, tell me, such as “I forgot to check in yesterday, I came at 9:00”, and I ask to have it corrected.',
      ].join(' '),
    }
  },
})

export const fixSkills = [correctDay, workElsewhere]
