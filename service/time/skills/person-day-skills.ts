import { addDays, longDayText } from '../../../model/dates'
import { spanText, timeText } from '../../../model/time/pattern-words'
import type { ScheduleSpan } from '../../../model/time/schedule'
import { indexSchedule, isPlannedDay, type ScheduleIndex } from '../../../model/time/schedule-index'
import { lowerFirst } from '../../../model/words'
import { skill, somebody, someDay } from '../../kernel/skill'

const personDay = skill({
  name: 'person_day',
  title: 'Look up when somebody works',
  module: 'time',
  by: 'time.schedule',
  asked: [
    'Is {who} in today?',
    'When is {who} back?',
    'Does {who} work {day}?',
    'What are my working hours {day}?',
    'When does my shift start {day}?',
    '{who} কি আজ আছে?',
  ],
  takes: {
    who: somebody('who it is about; without it, they themselves'),
    day: someDay('the day; without it, today'),
  },
  async run(work, { who = work.me, day = work.today }) {
    const days = { from: day, to: addDays(day, AHEAD) }
    const schedule = indexSchedule(
      await work.ask('time.schedule', { ...days, show: `person:${who.id}`, group: 'none', detail: true }),
    )
    const isOwn = who.id === work.me.id
    const name = isOwn ? 'You' : work.link(who.name, 'people.profile', { id: who.id })
    const on = day === work.today ? 'today' : `on ${longDayText(day)}`
    const page = work.link('schedule', 'time.calendar')
    return {
      text: `${dayText(schedule, { name, isOwn, on, isToday: day === work.today })} See the ${page}.`,
    }
  },
})

/** So that the day on which they are back is among them. */
const AHEAD = 60

function dayText(
  schedule: ScheduleIndex,
  { name, isOwn, on, isToday }: { name: string; isOwn: boolean; on: string; isToday: boolean },
) {
  const { days, types } = schedule.data
  const [first] = days
  const cell = schedule.cell(0, 0)
  const leave = schedule.leaveOn(0, first?.d ?? '')
  const is = isOwn ? 'are' : 'is'
  if (cell.k === 'pre') return `${name} ${isOwn ? "haven't" : "hasn't"} started yet ${on}.`
  if (cell.k === 'post') return `${name} ${isOwn ? 'have' : 'has'} left by then.`
  if (leave?.st === 'a' && !leave.h) {
    const kind = types[leave.t]?.name
    const back = days.findIndex(({ d }, day) => isThere(schedule, d, day))
    const until = back > 0 ? `, and back on ${longDayText(days[back]?.d ?? '')}` : ''
    return `${name} ${is} away ${on}${kind ? ` (${lowerFirst(kind)})` : ''}${until}.`
  }
  const [came] = isToday ? (schedule.actualOf(0)?.seg ?? []) : []
  if (came) {
    const left = schedule.actualOf(0)?.seg.at(-1)?.[1]
    return left
      ? `${name} came at ${timeText(came[0])} today and left at ${timeText(left)}.`
      : `${name} ${isOwn ? 'have' : 'has'} been in since ${timeText(came[0])}.`
  }
  if (cell.k === 'hol') return `${name} ${is} off ${on}: it's a holiday${first?.hol ? `, ${first.hol}` : ''}.`
  if (!isPlannedDay(cell)) return `${name} ${isOwn ? "don't" : "doesn't"} work ${on}.`
  const hours = (cell.w ?? '')
    .split(',')
    .filter(Boolean)
    .map(span => {
      const [start = '', end = ''] = span.split('-')
      return spanText({ start, end })
    })
  const half = leave?.st === 'a' && leave.h ? `, but ${is} away in the ${HALVES[leave.h]}` : ''
  return `${name} work${isOwn ? '' : 's'} ${on}${hours.length ? `, ${hours.join(' and ')}` : ', without set hours'}${half}.`
}

const HALVES: Record<NonNullable<ScheduleSpan['h']>, string> = { am: 'morning', pm: 'afternoon' }

/** A day on which they are expected and not away. */
function isThere(schedule: ScheduleIndex, date: string, day: number) {
  const cell = schedule.cell(0, day)
  const leave = schedule.leaveOn(0, date)
  return isPlannedDay(cell) && !(leave?.st === 'a' && !leave.h)
}

export const personDaySkills = [personDay]
