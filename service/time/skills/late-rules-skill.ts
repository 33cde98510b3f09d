import { skill } from '../../kernel/skill'

const lateRules = skill({
  name: 'late_rules',
  title: 'Say what being late costs',
  module: 'time',
  by: 'time.boot',
  guides: true,
  asked: [
    'What happens if I am late?',
    'How many lates cost a day of pay?',
    'Is my pay cut when I come late?',
    'কয়দিন দেরি হলে বেতন কাটে?',
    'দেরি করলে কি বেতন কাটা হয়?',
  ],
  takes: {},
  async run(work) {
    const { attendanceOn, latesPerDay } = (await work.ask('time.boot')).settings
    const page = work.link('Attendance', 'time.attendance')
    if (!attendanceOn) return { text: 'Nobody’s check-ins are recorded here, so nobody is late.' }
    return {
      text: latesPerDay
        ? `**Every ${latesPerDay} lates** in a month cost a day's basic pay. ${ABSENT} Yours are in ${page}.`
        : `Being late costs no pay here. ${ABSENT} Your manager sees it, as you do, in ${page}.`,
    }
  },
})

const ABSENT = 'A day away without paid leave does.'

export const lateRulesSkills = [lateRules]
