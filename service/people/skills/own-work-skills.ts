import { gratuityTold } from '../../grades'
import { pointsOf } from '../../kernel/points'
import { oneOf, skill, somebody, someForm } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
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
    const { noticePeriod, startDate = '' } = await work.ask('people.get', work.me.id)
    const basic = pay && (await whereOpen(work.ask('grades.person.get', work.me.id)))?.money?.split.basic
    const notice = noticePeriod
      ? `Your notice period is **${noticePeriod}**.`
      : `How many days of notice you have to give isn’t on file. It stands in your contract: ask ${await peopleStaff(work)}.`
    return {
      text: [
        ...(basic
          ? [
              `${gratuityTold({ basic, start: startDate, today: work.today })} Your pay until the last day and your unused leave are settled as well.`,
            ]
          : []),
        `${notice} I resign for nobody: when you are sure, give it to your manager or a People admin in writing, with your last day.`,
      ].join('\n'),
    }
  },
})

const MOST_NAMED = 5

/** "Any new complaints?", as whoever hears them asks */
const RECEIVED = [
  ...[
    'new complaints',
    'any complaints',
    'there complaints',
    'complaints came',
    'complaints did',
    'complained',
  ],
  ...[
    'notun ovijog',
    'ovijog asche',
    'ovijog ashche',
    'koyta ovijog',
    'ke ovijog',
    'kono ovijog',
    'kono obhijog',
  ],
  ...['নতুন কোনো অভিযোগ', 'কোনো অভিযোগ'],
  ...['নতুন অভিযোগ', 'অভিযোগ আসছে', 'অভিযোগ এসেছে', 'কয়টা অভিযোগ', 'কে অভিযোগ'],
]

const mistreated = skill({
  name: 'mistreated',
  title: 'Look whom you can turn to in confidence',
  module: 'people',
  by: 'people.confidants',
  guides: true,
  asked: [
    'Whom can I tell that somebody treats me badly?',
    'My supervisor insults me',
    'I want to complain about {who}',
    'Where do I report harassment?',
    '{who} shouts at me',
    'My manager shouts at me, whom do I talk to?',
    'সুপারভাইজার আমাকে গালি দেয়',
    'আমি অভিযোগ করতে চাই',
    'খারাপ ব্যবহারের কথা কাকে বলব?',
  ],
  takes: {
    who: somebody('whom it is about'),
    about: oneOf('where they ask which complaints others made', { received: RECEIVED }),
  },
  async run(work, { who, about }) {
    const others = (await work.ask('people.confidants')).filter(({ id }) => id !== who?.id)
    if (about) {
      const { isAdmin } = await work.ask('people.boot')
      return {
        text: [
          `No complaints are kept here: people tell them in person. These hear them${isAdmin ? ', as you do' : ''}:`,
          ...pointsOf(
            others.slice(0, MOST_NAMED),
            ({ id, name, jobTitle }) => [work.person(id, name), jobTitle].filter(Boolean).join(', '),
            work.link('Directory', 'people.directory'),
          ),
        ].join('\n'),
      }
    }
    if (!others.length)
      return {
        text: "I'm sorry. Nobody else here answers for People but whoever leads you or whom this is about. Turn to somebody you trust, or to the company's complaint committee.",
      }
    const { company } = await work.ask('boot')
    const inWriting = company.plan.modules.includes('chat')
      ? `, or write to them alone in ${work.link('Chat', 'chat')}, where only the two of you can read it`
      : ''
    return {
      text: [
        "I'm sorry. Nobody has to put up with that. You can turn to any of these whom it isn't about:",
        ...pointsOf(
          others.slice(0, MOST_NAMED),
          ({ id, name, jobTitle }) => [work.person(id, name), jobTitle].filter(Boolean).join(', '),
          work.link('Directory', 'people.directory'),
        ),
        `Ask one of them to talk in person${inWriting}. I tell nobody that you asked.`,
      ].join('\n'),
    }
  },
})

export const ownWorkSkills = [noticePeriod, mistreated]
