import { skill, somebody } from '../../kernel/skill'
import { mistreated } from './mistreated-skill'
import { peopleStaff } from './whom-to-ask-skill'

const noticePeriod = skill({
  name: 'notice_period',
  title: 'Look up how you would leave',
  module: 'people',
  by: 'people.get',
  guides: true,
  asked: [
    'What is my notice period?',
    'How do I resign?',
    'I want to resign',
    'How many days before leaving do I have to tell?',
    'আমি চাকরি ছাড়তে চাই',
    'চাকরি ছাড়তে হলে কত দিন আগে জানাতে হবে?',
    "What is {who}'s notice period?",
    'How many days of notice must {who} give?',
  ],
  takes: { who: somebody('whose; without it, their own') },
  async run(work, { who = work.me }) {
    if (who.id !== work.me.id) {
      const { noticePeriod } = await work.ask('people.get', who.id)
      const person = work.person(who.id, who.name)
      if (noticePeriod === undefined)
        return { text: `${person}'s notice period is for People admins to see.` }
      return {
        text: noticePeriod
          ? `${person}'s notice period is **${noticePeriod}**.`
          : `${person}'s profile names no notice period: it stands in their contract.`,
      }
    }
    const { noticePeriod } = await work.ask('people.get', work.me.id)
    return {
      text: [
        noticePeriod
          ? `Your notice period is **${noticePeriod}**.`
          : `How many days of notice you have to give isn’t on file. It stands in your contract: ask ${await peopleStaff(work)}.`,
        'I resign for nobody: when you are sure, give it to your manager or a People admin in writing, with your last day.',
      ].join(' '),
    }
  },
})

export const ownWorkSkills = [noticePeriod, mistreated]
