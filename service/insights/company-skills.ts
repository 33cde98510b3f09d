import type { Counted } from '../../model/insights/people-insights'
import { plural } from '../../model/words'
import { skill, someDays } from '../kernel/skill'

const peopleMix = skill({
  name: 'people_mix',
  title: 'Count who works here',
  module: 'insights',
  by: 'insights.people',
  asked: [
    'How many women work here?',
    'How many men and women do we have?',
    'What is our headcount?',
    'Headcount by department',
    'How long do people stay with us?',
    'আমাদের কতজন নারী কর্মী আছেন?',
    'How many women do we employ?',
    'কত জন মহিলা কাজ করে?',
    'How many men work here?',
    'নারী পুরুষ কতজন?',
    'How long do people usually stay?',
  ],
  takes: {},
  async run(work) {
    const { scope, kpis, byGender, byTeam, tenure } = await work.ask('insights.people', {
      months: 1,
      brief: true,
      heads: true,
    })
    const { headcount, avgTenure } = kpis
    const listOf = (counted: Counted[]) =>
      counted
        .filter(({ count }) => count)
        .map(({ label, count }) => `${label} ${count}`)
        .join(', ')
    return {
      text: [
        `**${plural(headcount, 'person', 'people')}** ${scope === 'company' ? 'in the company' : 'in your team'}, by ${work.link('People insights', 'insights')}:`,
        `- ${listOf(byGender)}`,
        `- By team: ${listOf(byTeam)}`,
        ...(listOf(tenure)
          ? [`- Here for ${plural(avgTenure, 'year')} on average: ${listOf(tenure).toLowerCase()}`]
          : []),
      ].join('\n'),
      found: plural(headcount, 'person', 'people'),
    }
  },
})

const attendance = skill({
  name: 'attendance_rate',
  title: 'Look how well people attend',
  module: 'insights',
  by: 'insights.people',
  asked: [
    'What is our attendance rate {when}?',
    'How high is absenteeism {when}?',
    'How high is absence {when}?',
    '{when} উপস্থিতির হার কত?',
    'How many percent came to work {when}?',
    'অনুপস্থিতির হার কত {when}?',
  ],
  takes: { when: someDays('the days to count; without it, the last 30') },
  async run(work, { when }) {
    const att = when && { from: when.from, to: when.to < work.today ? when.to : work.today }
    const { attendance } = await work.ask('insights.people', { months: 1, brief: true, ...(att && { att }) })
    const page = work.link('People insights', 'insights')
    if (!attendance) return { text: `No attendance is recorded yet: see ${page}.` }
    const { rates, overtimeByTeam } = attendance
    const days = when?.label ?? 'in the last 30 days'
    if (rates.attendance === null) return { text: `No attendance is recorded ${days}: see ${page}.` }
    const rate = (share: number | null, what: string) => (share === null ? [] : [`- ${share}% ${what}`])
    const overtime = overtimeByTeam.filter(({ hours }) => hours)
    return {
      text: [
        `Attendance ${days}, by ${page}:`,
        ...rate(rates.attendance, 'of the days people were to work, they came'),
        ...rate(rates.onTime, 'came on time'),
        ...(overtime.length
          ? [`- Overtime: ${overtime.map(({ team, hours }) => `${team} ${hoursText(hours)}`).join(', ')}`]
          : []),
      ].join('\n'),
      found: `${rates.attendance}%`,
    }
  },
})

const hoursText = (hours: number) => plural(Math.round(hours * 10) / 10, 'hour')

export const companySkills = [peopleMix, attendance]
