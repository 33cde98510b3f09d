/*
 * Tells which warnings one person has, and which were given to everybody the asker can see. The
 * first skill joins two sources, warnings on record and warning letters among the documents, and
 * words its answer by whether the asker sees all of them. The second reads the documents alone,
 * one page of them.
 */
import { dayOfMoment, shortDay } from '../../../model/dates'
import { WARNING_LEVELS, WARNING_TOPICS } from '../../../model/time/warnings'
import { lowerFirst, plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import { skill, somebody, someDays, someNot } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

const warnings = skill({
  name: 'person_warnings',
  title: 'Look which warnings somebody got',
  module: 'people',
  by: 'warnings.list',
  asked: [
    'Do I have a warning?',
    'Does {who} have any warnings?',
    'How many warnings did {who} get?',
    'Why did I get a warning?',
    'Was {who} warned before?',
    'আমার কি কোনো ওয়ার্নিং আছে?',
    '{who} কয়টা সতর্কতা পেয়েছে?',
  ],
  takes: { who: somebody('whose; without it, their own') },
  async run(work, { who = work.me }) {
    const isOwn = who.id === work.me.id
    // Nothing here means that the warnings are closed to the asker, and the answer ends there. An
    // empty list is another case and is told further down as having no warning.
    const found = await whereOpen(work.ask('warnings.list', who.id))
    const name = isOwn ? 'You' : work.person(who.id, who.name)
    if (!found) return { text: `Warnings of ${name} are open to their manager and People admins.` }
    // Letters that are closed don't end the answer: it goes on with the warnings on record, and
    // the wording admits that there may be more.
    const letters = await whereOpen(work.ask('documents.list', { person: who.id, type: 'warning' }))
    // letters may be open to People admins alone
    const seesAll = isOwn || (await whereOpen(work.ask('records.boot', who.id)))?.can.folders
    const seen = seesAll ? '' : ' that you can see'
    // Withdrawn warnings are left out. So are letters filed by Time, which would count a warning
    // twice: 2 on record and 3 letters, 2 of them from Time, make 3 lines.
    const lines = [
      ...found.items
        .filter(({ withdrawnAt }) => !withdrawnAt)
        .map(
          ({ level, topic, reason, at, by }) =>
            `${WARNING_LEVELS[level].title} about ${lowerFirst(WARNING_TOPICS[topic])}, ${shortDay(dayOfMoment(at), true)}, from ${by}: ${quote(reason)}`,
        ),
      // those above are filed as well; others came as letters, or on paper
      ...(letters?.items ?? [])
        .filter(({ module }) => module !== 'time')
        .map(({ title, issued, at }) => `${title}, ${shortDay(issued || dayOfMoment(at), true)}`),
    ]
    // “No warning” is said flatly only to the person themselves or to somebody who may see the
    // folders; others are told whom to ask.
    if (!lines.length)
      return {
        text: `${name} ${isOwn ? 'have' : 'has'} no warning${seen}.${seesAll ? '' : ' Ask a People admin to be sure: some papers are open to them alone.'}`,
      }
    return {
      text: [
        `${name} ${isOwn ? 'have' : 'has'} ${plural(lines.length, 'warning')}${seen}:`,
        ...pointsOf(lines, line => line, isOwn ? work.link('My profile', 'people.me') : 'their profile'),
      ].join('\n'),
      found: plural(lines.length, 'warning'),
      isWritten: true,
    }
  },
})

/**
 * Counts warnings and not people, so somebody with two letters is listed twice.
 */
const given = skill({
  name: 'warnings_given',
  title: 'Look who was warned',
  module: 'people',
  by: 'documents.list',
  asked: [
    'Who got a warning {when}?',
    'How many warnings did we give {when}?',
    'How many people have a warning?',
    'Who has a warning letter?',
    'Show all warnings',
    'কাদের ওয়ার্নিং দেওয়া হয়েছে {when}?',
  ],
  othersAsked: someNot,
  takes: { when: someDays('when they got it; without it, ever') },
  async run(work, { when }) {
    // Without days no bounds are sent at all, which makes it “ever”.
    const { items, next } = await work.ask('documents.list', {
      ...{ type: 'warning', sort: 'added' },
      ...(when && { from: when.from, to: when.to }),
    })
    const page = work.link('Documents', 'documents.hub')
    const days = when ? ` ${when.label}` : ''
    if (!items.length) return { text: `Nobody was warned${days}, as far as you can see in ${page}.` }
    // Only this page is counted. Where `next` says that there are more, “The latest” keeps the
    // number from passing for the total.
    return {
      text: [
        `${next ? 'The latest ' : ''}**${plural(items.length, 'warning')}**${days} that you can see:`,
        ...pointsOf(
          items,
          ({ title, personId, personName, at }) =>
            `${personId ? work.person(personId, personName) : 'Nobody in particular'}, ${shortDay(dayOfMoment(at), true)}: ${title}`,
          page,
        ),
      ].join('\n'),
      found: plural(items.length, 'warning'),
      isWritten: true,
    }
  },
})

export const warningSkills = [warnings, given]
