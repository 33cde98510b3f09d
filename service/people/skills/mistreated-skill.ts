/*
 * Tells somebody who is treated badly whom they can talk to, and tells whoever asks about received
 * complaints that none are kept. Both answers draw on the same list of confidants, without the
 * person the matter is about. RECEIVED decides between them by the wording, and nothing is stored
 * or sent here.
 */
import { pointsOf } from '../../kernel/points'
import { skill, somebody, someForm, wordOf } from '../../kernel/skill'

/**
 * Holds for both answers; the link to the directory goes along for the rest.
 */
const MOST_NAMED = 5

/** "Any new complaints?", as whoever hears them asks; "I want to complain" isn't that */
const RECEIVED = new RegExp(
  wordOf(
    '(?:new|any|there|many) complaints?|complaints (?:came|did)|(?:who|has anybody|did anybody) (?:has )?complain(?:ed)?',
    '(?:notun|koyta|ke|kono) (?:ovijog|obhijog)|ovijog ash?che',
    '(?:নতুন|কয়টা|কে|কোনো) (?:কোনো )?অভিযোগ|অভিযোগ (?:আসছে|এসেছে)',
  ).normalize('NFKC'),
  'iu',
)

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
    about: someForm('where they ask which complaints others made, in their words', RECEIVED),
  },
  async run(work, { who, about }) {
    // Must come before both answers, so that nobody is sent to the very person they complain
    // about. Where no name was given, nothing equals undefined and the whole list stays.
    const others = (await work.ask('people.confidants')).filter(({ id }) => id !== who?.id)
    // A question about the complaints of others gets a plain answer, without the words of comfort
    // below.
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
    // After leaving out that person the list can be empty, and an empty list of names would be no
    // help, so other ways are given.
    if (!others.length)
      return {
        text: "I'm sorry. Nobody else here answers for People but whoever leads you or whom this is about. Turn to somebody you trust, or to the company's complaint committee.",
      }
    const { company } = await work.ask('boot')
    // Chat is offered only where the plan of the company has it; otherwise the sentence ends with
    // talking in person.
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
