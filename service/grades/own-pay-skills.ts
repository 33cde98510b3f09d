import { shortDate } from '../../model/dates'
import type { GradeEntry, GradeReason } from '../../model/grades/person-grade'
import { formatTaka } from '../../model/money-text'
import { lowerFirst, plural } from '../../model/words'
import { skill, type Work } from '../kernel/skill'
import { whereOpen } from '../kernel/where-open'

const ownGrade = (work: Work) => whereOpen(work.ask('grades.person.get', work.me.id))

const ownRaise = skill({
  name: 'own_raise',
  title: 'Look up your raises and promotions',
  module: 'people',
  by: 'grades.person.get',
  asked: [
    'What was my last salary increase?',
    'When did I last get a raise?',
    'When was I promoted?',
    'What happened with my promotion?',
    'Is my promotion approved?',
    'আমার বেতন শেষ কবে বেড়েছে?',
    'আমার প্রমোশনের কী হলো?',
    'আমার ইনক্রিমেন্ট কবে হয়েছে?',
  ],
  takes: {},
  async run(work) {
    const grade = await ownGrade(work)
    const page = work.link('My profile', 'people.me')
    if (!grade) return { text: `Your pay and grade aren't kept here: ask a People admin.` }
    const { history, pending } = grade
    const raises = history.filter(({ reason, isReplaced }) => RAISES.has(reason) && !isReplaced)
    const last = raises.find(({ upcoming }) => !upcoming)
    const next = raises.findLast(({ upcoming }) => upcoming)
    const textOf = (raise: GradeEntry) =>
      raiseText(
        raise,
        history.find(({ effective }) => effective < raise.effective),
      )
    return {
      text: [
        pending && `${pending.kindLabel} to ${pending.to.level} is proposed, and waits for approval.`,
        next && `The next is decided, and counts from ${textOf(next)}`,
        last && `The last was on ${textOf(last)}`,
        last || next ? `See ${page}.` : `No raise or promotion of yours is recorded yet: see ${page}.`,
      ]
        .filter(Boolean)
        .join('\n'),
    }
  },
})

/** Other entries correct something, or take pay back. */
const RAISES: ReadonlySet<GradeReason> = new Set(['promotion', 'increment', 'wage_board'])

function raiseText({ reasonLabel, level, effective, gross }: GradeEntry, before?: GradeEntry) {
  const from = before?.gross ? `from ${formatTaka(before.gross)} ` : ''
  const pay = gross ? `: ${from}to **${formatTaka(gross)}** gross a month` : ''
  return `${shortDate(effective)}: ${lowerFirst(reasonLabel)}, ${level}${pay}.`
}

const ownPayParts = skill({
  name: 'own_pay_parts',
  title: 'Look what your pay is made of',
  module: 'people',
  by: 'grades.person.get',
  asked: [
    'How much of my pay is house rent?',
    'What is my basic salary?',
    'What is my gross pay?',
    'What is my salary made up of?',
    'How much is my medical allowance?',
    'আমার বেতনে বাড়ি ভাড়া কত?',
    'আমার মূল বেতন কত?',
    'আমার বেতনের ভাগগুলো কী কী?',
  ],
  takes: {},
  async run(work) {
    const split = (await ownGrade(work))?.money?.split
    if (!split?.gross)
      return {
        text: `The parts of your pay stand on your pay slips: see ${work.link('My pay slips', 'people.payslips')}.`,
      }
    return {
      text: [
        `Your pay is **${formatTaka(split.gross)}** gross a month:`,
        ...split.lines.map(({ label, amount }) => `- ${label}: ${formatTaka(amount)}`),
      ].join('\n'),
      found: plural(split.lines.length, 'part'),
    }
  },
})

export const ownPaySkills = [ownRaise, ownPayParts]
