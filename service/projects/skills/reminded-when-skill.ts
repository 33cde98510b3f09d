/*
 * Answers the question of when reminders come, rather than making a new one. A message that
 * matches the pattern leads to `run`, which fetches the asker's work, keeps the project items due
 * after today and lists the day before each due day under a fixed explanation.
 */
import { byDue } from '../../../model/compliance/task'
import { addDays, shortDay } from '../../../model/dates'
import { pointsOf } from '../../kernel/points'
import { skill } from '../../kernel/skill'

/**
 * Anchored at both ends, so “when will you remind me to call the bank” is not heard: after the
 * question only punctuation or spaces may follow. Pattern and message are both brought to NFKC, or
 * Bangla letters could differ in code points.
 */
const WHEN_REMINDED = new RegExp(
  [
    '^(?:(?:and|so|ok|but|ar|আর)[\\s,]+)*(?:',
    '(?:when|at what time|on which day|what time) (?:will|do|would|are) you (?:going to )?remind me(?: (?:of|about) (?:it|that|this))?',
    '|when (?:will|do) i (?:be|get) reminded(?: (?:of|about) (?:it|that|this))?',
    '|(?:(?:tumi|apni|amake|তুমি|আপনি|আমাকে) )*(?:kobe|kokhon|koytay|কবে|কখন|কয়টায়) (?:(?:amake|আমাকে) )?(?:mone kor(?:iy?e|a[iy]?e?|ay)|মনে করিয়ে) (?:d[ie]?i?b[ae]n?|দ[িে]ব[ো]?ন?)',
    ')[^\\p{L}\\p{N}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

export const remindedWhen = skill({
  name: 'reminded_when',
  title: 'Look when you are reminded of your work',
  module: 'projects',
  by: 'projects.mywork',
  asked: ['When will you remind me?', 'When do I get reminded?', 'তুমি কখন মনে করিয়ে দেবে?'],
  hears: text => (WHEN_REMINDED.test(text.normalize('NFKC')) ? {} : undefined),
  // "remind me" would be heard as the wish for another reminder
  hearsFirst: true,
  takes: {},
  async run(work) {
    const { items } = await work.ask('projects.mywork')
    const ahead = items.filter(({ source, due }) => source === 'projects' && due > work.today).sort(byDue)
    // For an item due tomorrow the day before is today, so the list says that no other notice
    // comes instead of giving a date.
    const tomorrow = addDays(work.today, 1)
    return {
      text: [
        'A notice tells you in the morning of the day before a work item is due. Nothing rings on the day itself.',
        ...pointsOf(
          ahead,
          ({ key, title, due, page, params }) =>
            `${work.link(`${key} ${title}`, page, params)}: ${due === tomorrow ? 'due tomorrow, so no other notice comes before it' : shortDay(addDays(due, -1), true)}`,
          work.link('My work', 'projects.mywork'),
        ),
      ].join('\n'),
      isWritten: true,
    }
  },
})
