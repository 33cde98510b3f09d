import { longDayText } from '../../../model/dates'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { fromWhom, needed, skill, somebody } from '../../kernel/skill'
import { peopleStaff } from './whom-to-ask-skill'

const leaver = skill({
  name: 'person_leaving',
  title: 'Look why and when somebody leaves',
  module: 'people',
  by: 'people.offboard',
  asked: [
    'Why did {who} leave?',
    "When is {who}'s last day?",
    'Why is {who} leaving?',
    'What is left to do before {who} leaves?',
    '{who} কেন চাকরি ছেড়েছে?',
    '{who} এর শেষ দিন কবে?',
  ],
  takes: { who: needed(somebody('who left or leaves'), 'Who?') },
  async run(work, { who }) {
    const { name, status, lastDay, reason, items } = await work.ask('people.offboard', who.id)
    const person = work.person(who.id, name)
    if (!lastDay)
      return {
        text:
          status === 'Left'
            ? `${person} has left. The reason isn't on file.`
            : `Nothing on file says that ${person} is leaving.`,
      }
    const open = status === 'Left' ? [] : items.filter(({ done }) => !done)
    return {
      text: [
        `${person}'s last day ${lastDay < work.today ? 'was' : 'is'} **${longDayText(lastDay)}**. Reason: ${reason || 'none on file'}.`,
        ...(open.length ? [`${plural(open.length, 'thing')} left to do:`] : []),
        ...pointsOf(open, ({ label }) => label, person),
      ].join('\n'),
      isWritten: true,
    }
  },
})

const letGo = skill({
  name: 'person_let_go',
  title: "Find where somebody's leaving begins",
  module: 'people',
  by: 'people.dir',
  guides: true,
  asked: [
    '{who} has resigned, what do I have to do?',
    'Start the leaving checklist of {who}',
    'Take {who} off the staff',
    '{who} চাকরি ছেড়ে দিয়েছে, এখন কী করব?',
    '{who} রিজাইন দিয়েছে, কী করতে হবে?',
  ],
  takes: { who: somebody('who leaves') },
  async run(work, { who }) {
    const { isAdmin } = await work.ask('people.boot')
    const person = who ? work.person(who.id, who.name) : 'whoever leaves'
    const holds =
      'It takes their last day, and lists what has to be handed over and what they are still owed.'
    return {
      text: isAdmin
        ? `Open the profile of ${person}, and choose “Start leaving checklist” in its menu. ${holds}`
        : `A People admin starts the leaving checklist of ${person}: tell ${await peopleStaff(work)}. ${holds}`,
    }
  },
})

const changeManager = skill({
  name: 'manager_change',
  title: "Find where somebody's manager or department is changed",
  module: 'people',
  by: 'people.get',
  guides: true,
  asked: [
    'Make {boss} the manager of {who}',
    'Make {who} her manager',
    'Make {who} his manager',
    '{who} should report to {boss}',
    'Move {who} under {boss}',
    'Move {who} to {boss}',
    "Change {who}'s manager",
    'Move {who} to another department',
    '{who} কে {boss} এর অধীনে দাও',
    '{who} কে অন্য বিভাগে বদলি করো',
  ],
  takes: {
    who: needed(somebody('who gets another manager or department'), 'Who is it about?'),
    boss: somebody('their new manager'),
    from: fromWhom,
  },
  async run(work, { who, boss }) {
    const { isAdmin } = await work.ask('people.boot')
    if (!isAdmin)
      return { text: 'Whom people report to, and in which department they are, a People admin changes.' }
    const either = [who, ...(boss ? [boss] : [])].map(({ id, name }) => work.person(id, name)).join(' or ')
    return {
      text: `Open the profile of ${boss ? `whoever gets the new manager, ${either}` : either}: “Reports to” and “Departments” are changed there, under Work.`,
    }
  },
})

export const leaverSkills = [leaver, letGo, changeManager]
