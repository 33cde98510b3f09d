/*
 * Answers how somebody would leave: the notice period from the profile and, where they also ask
 * what they would get, the gratuity worked out from their grade. A question about another person
 * takes a short branch that tells the notice period alone, whatever was asked about pay. The
 * exported list joins this skill with the one for mistreatment.
 */
import { gratuityTold, servedBy } from '../../grades'
import { skill, somebody, someForm } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { mistreated } from './mistreated-skill'
import { peopleStaff } from './whom-to-ask-skill'

/** "I want to resign, what will I get?", "chakri charle koto pabo" */
const WHAT_THEY_GET =
  /(?<!\p{L})(?:what|how much)(?: money)? (?:will|do|would|can) i (?:get|receive|be paid)(?!\p{L})|(?:koto|ki|কত|কী|কি) (?:taka |টাকা )?(?:pabo|paibo|পাব)/iu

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
  takes: {
    who: somebody('whose; without it, their own'),
    pay: someForm('only where they also ask what they get then, in their words', WHAT_THEY_GET),
  },
  async run(work, { who = work.me, pay }) {
    if (who.id !== work.me.id) {
      // Undefined means that the asker may not see the field, and an empty value that it is open
      // but not filled in. The two get different answers, so they must not be folded into one
      // test.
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
    // The grade is asked for only when pay is set. Where it yields nothing, served stays without a
    // value too, and the answer is the notice alone.
    const grade = pay ? await whereOpen(work.ask('grades.person.get', work.me.id)) : undefined
    const served = grade && servedBy(grade, work.today)
    const notice = noticePeriod
      ? `Your notice period is **${noticePeriod}**.`
      : `How many days of notice you have to give isn’t on file. It stands in your contract: ask ${await peopleStaff(work)}.`
    return {
      text: [
        ...(served
          ? [`${gratuityTold(served)} Your pay until the last day and your unused leave are settled as well.`]
          : []),
        `${notice} I resign for nobody: when you are sure, give it to your manager or a People admin in writing, with your last day.`,
      ].join('\n'),
    }
  },
})

export const ownWorkSkills = [noticePeriod, mistreated]
