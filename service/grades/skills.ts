import { shortDate } from '../../model/dates'
import { skill, somebody } from '../kernel/skill'

const gradeOf = skill({
  name: 'person_grade',
  title: "Look up somebody's grade",
  module: 'people',
  by: 'grades.person.get',
  asked: ['What is my grade?', "What is {who}'s grade?", 'Which level is {who} on?', 'আমার গ্রেড কত?'],
  takes: { who: somebody('whose grade; without it, their own') },
  async run(work, { who = work.me }) {
    const grade = await work.ask('grades.person.get', who.id).catch(error => {
      if (error.code !== 'notfound') throw error
    })
    if (!grade) return { text: `${who.name}'s grade is for them, their managers and People admins to see.` }
    const { person, current, level, pending } = grade
    const isOwn = who.id === work.me.id
    const name = isOwn ? 'You' : work.link(person.name, 'people.profile', { id: who.id })
    if (!current) return { text: `${name} ${isOwn ? 'have' : 'has'} no grade yet.` }
    const { title, effective } = current
    const place = level ? `, level ${level.rank} of ${level.of} in ${level.track}` : ''
    return {
      text: [
        `${name} ${isOwn ? 'are' : 'is'} on **${current.level}**${title && ` (${title})`}${place}, since ${shortDate(effective)}.`,
        ...(pending ? [`${pending.kindLabel} to ${pending.to.level} waits for approval.`] : []),
      ].join('\n'),
    }
  },
})

export const skills = [gradeOf]
