import { longDayText } from '../../../model/dates'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import { skill } from '../../kernel/skill'
import { fixTimes } from '../attendance/fixes'
import { whoAnswers } from './who-answers'

export const ownCorrections = skill({
  name: 'attendance_corrections',
  title: 'Look up your time corrections',
  module: 'time',
  by: 'time.fix.mine',
  asked: [
    'Is my time correction approved?',
    'What happened with my check-out correction?',
    'Which time corrections have I asked for?',
    'আমার হাজিরা সংশোধন কি মঞ্জুর হয়েছে?',
  ],
  takes: {},
  async run(work) {
    const page = work.link('Attendance', 'time.attendance')
    const fixes = (await work.ask('time.fix.mine')).toSorted((one, other) => other.day.localeCompare(one.day))
    if (!fixes.length) return { text: `You asked for no corrections: see ${page}.` }
    const waits = fixes.some(({ status }) => status === 'pending')
    return {
      text: [
        'The corrections that you asked for:',
        ...pointsOf(
          fixes,
          one =>
            `${longDayText(one.day)}, ${fixTimes(one)}: ${ANSWERED[one.status]}${one.note && ` (${quote(one.note)})`}`,
          page,
        ),
        ...(waits ? [`The answer comes from ${await whoAnswers(work, work.me.id)}.`] : []),
      ].join('\n'),
      ...(fixes.some(({ note }) => note) && { isWritten: true }),
    }
  },
})

const ANSWERED = {
  pending: 'waits for an answer',
  approved: 'approved',
  rejected: 'declined',
  cancelled: 'withdrawn',
}
