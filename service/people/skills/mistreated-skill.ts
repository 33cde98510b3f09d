import { pointsOf } from '../../kernel/points'
import { oneOf, skill, somebody } from '../../kernel/skill'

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

export const mistreated = skill({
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
