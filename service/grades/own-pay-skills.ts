/*
 * Answers what people ask about their own pay: when it last rose and what comes next, what it was
 * when they began, and what it is made of. Both skills fetch the asker's grade through ownGrade
 * and turn it into sentences, with amounts and days formatted on the way. The helpers for raises
 * count on a history that runs from the newest entry to the oldest. Where no grade or pay comes
 * back, the answer points to a People admin or to the pay slips instead of naming an amount.
 */
import { shortDate } from '../../model/dates'
import type { LinkedPay } from '../../model/grades/linked-pay'
import { type GradeEntry, isRaise } from '../../model/grades/person-grade'
import { formatTaka } from '../../model/money-text'
import { lowerFirst, plural } from '../../model/words'
import { oneOf, skill, someForm, type Work, wordOf } from '../kernel/skill'
import { whereOpen } from '../kernel/where-open'
import { gratuityTold, servedBy } from './gratuity-told'

/**
 * Asks with the id of whoever is speaking, never with one taken from the text, so these skills
 * can't be led to somebody else's pay. The result can be empty, and both callers have an answer
 * for that.
 */
const ownGrade = (work: Work) => whereOpen(work.ask('grades.person.get', work.me.id))

/**
 * The ends of a word are checked with letters and marks, because \b knows only Latin word
 * characters and would fail around Bangla ones. NFKC gives letters such as য়, which can be
 * encoded in two ways, one spelling; the text has to be in that form too. Leave out the g flag:
 * test and exec would then remember a position between calls.
 */
const WHEN_THEY_BEGAN = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:when i (?:first )?(?:joined|started|came)|(?:first|starting) (?:salary|pay|wages?)|prothom (?:beton|salary)|shurute|join korar|প্রথম বেতন|শুরুতে|জয়েন করার)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Amar prothom beton koto chilo": not what it is now */
const ASKS_HOW_MUCH_I_GOT = new RegExp(
  `^(?=.*${wordOf('my', 'i', 'amar', 'ami', 'আমার', 'আমি')})(?=.*${wordOf('salary', 'pay', 'wages?', 'beton', 'বেতন')}).*${wordOf('what', 'how much', 'koto', 'কত')}`.normalize(
    'NFKC',
  ),
  'iu',
)

const ownRaise = skill({
  name: 'own_raise',
  ofOther: 'grade_changes',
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
    'What was my previous salary?',
    'What was my salary before?',
    'আমার আগের বেতন কত ছিল?',
    'আমার বেতন আগে কত ছিল?',
    'What was my salary when I joined?',
    'What was my first salary?',
    'আমার প্রথম বেতন কত ছিল?',
    'জয়েন করার সময় আমার বেতন কত ছিল?',
  ],
  hears(text) {
    const [first] = (ASKS_HOW_MUCH_I_GOT.test(text) && WHEN_THEY_BEGAN.exec(text)) || []
    return first ? { first } : undefined
  },
  takes: {
    first: someForm('where they ask what they earned when they began', WHEN_THEY_BEGAN),
    promotion: oneOf('only where they ask for a promotion', { promotion: ['promoted', 'প্রমোশন'] }),
  },
  async run(work, { first, promotion }) {
    const grade = await ownGrade(work)
    const page = work.link('My profile', 'people.me')
    if (!grade) return { text: `Your pay and grade aren't kept here: ask a People admin.` }
    const { history, pending } = grade
    // The oldest entry that has pay and wasn't replaced, since the history runs newest first. An
    // entry that only put down a level is passed over. If none is left, the answer goes on to the
    // raises below.
    const began = first && history.findLast(({ gross, isReplaced }) => gross && !isReplaced)
    if (began)
      return {
        text: `The first pay of yours that is recorded is **${formatTaka(began.gross ?? 0)}** gross a month, from ${shortDate(began.effective)}. See ${page}.`,
      }
    // Asked about a promotion, only promotions count, so last and next below are about those too;
    // otherwise every raise does.
    const isAsked = ({ reason }: GradeEntry) => !promotion || reason === 'promotion'
    const raises = raisesIn(history).filter(isAsked)
    // With raises from July 2027, January 2027 and January 2026, the first two still upcoming,
    // find gives January 2026 as the last one, and findLast gives January 2027 as the next: the
    // nearest of those to come.
    const last = raises.find(({ upcoming }) => !upcoming)
    const next = raises.findLast(({ upcoming }) => upcoming)
    // Gets the whole history and not just the raises, because the pay before a first raise stands
    // in an entry that is no raise, such as the one for being hired.
    const textOf = (raise: GradeEntry) => raiseText(raise, history)
    return {
      text: [
        promotion &&
          !raises.length &&
          `No promotion of yours is recorded with your pay. A letter about one lies in ${work.link('your records', 'people.records')}, if there is one.`,
        pending && `${pending.kindLabel} to ${pending.to.level} is proposed, and waits for approval.`,
        next && `The next is decided, and counts from ${textOf(next)}`,
        last && `The last was on ${textOf(last)}`,
        last && !next && !pending && 'No next one is decided yet.',
        last || next || promotion
          ? `See ${page}.`
          : `No raise or promotion of yours is recorded yet: see ${page}.`,
      ]
        .filter(Boolean)
        .join('\n'),
    }
  },
})

export const raisesIn = (history: GradeEntry[]) =>
  history.filter(entry => isRaise(entry) && !entry.isReplaced)

/**
 * payAfter brings its own colon or is empty, so the sentence ends well with and without pay.
 */
export const raiseText = (raise: GradeEntry, history: GradeEntry[]) =>
  `${shortDate(raise.effective)}: ${lowerFirst(raise.reasonLabel)}, ${raise.level}${payAfter(raise, history)}.`

/** ": from ৳42,000 to **৳46,000** gross a month", where the reader sees pay */
export function payAfter(
  { effective, gross }: { effective: string; gross?: number | null | undefined },
  history: GradeEntry[],
) {
  // Takes the nearest earlier entry, given that the newest comes first. Another entry of the same
  // day doesn't count as before. Days written as 2026-11-01 sort rightly as text.
  const before = history.find(entry => entry.effective < effective)
  // Where that entry has no pay, the text begins at "to" and doesn't search further back for an
  // older amount.
  const from = before?.gross ? `from ${formatTaka(before.gross)} ` : ''
  return gross ? `: ${from}to **${formatTaka(gross)}** gross a month` : ''
}

const ownPayParts = skill({
  name: 'own_pay_parts',
  ofOther: 'salary_person',
  title: 'Look what your pay is made of',
  ofEverybody: 'salary_kept_back',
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
    'How much is in my provident fund?',
    'How much provident fund is cut from my salary?',
    'How much gratuity do I get?',
    'What is my final settlement?',
    'What do I get for an hour of overtime?',
    'What is my overtime rate?',
    'আমার প্রভিডেন্ট ফান্ডে কত জমা হয়েছে?',
    'আমি কত গ্র্যাচুইটি পাব?',
    'এক ঘণ্টা ওভারটাইমে কত টাকা পাই?',
  ],
  takes: {
    part: oneOf('what goes by their basic, if they name it', {
      fund: ['provident fund', 'provident', 'pf', 'প্রভিডেন্ট ফান্ড', 'প্রভিডেন্ট', 'পিএফ'],
      gratuity: [
        'final settlement',
        'resign',
        'charle',
        'গ্র্যাচুইটি',
        'গ্রাচুইটি',
        'সেটেলমেন্ট',
        'ছাড়লে',
        'leave',
        'left',
        'quit',
        'chere dile',
        'ছেড়ে দিলে',
      ],
      overtime: ['overtime', 'ot', 'ওভারটাইম'],
      words: ['gross mean', 'net mean', 'understand', 'gross mane', 'net mane'],
    }),
  },
  async run(work, { part }) {
    const grade = await ownGrade(work)
    const money = grade?.money
    if (money && part === 'gratuity')
      return {
        text: `${gratuityTold(servedBy(grade, work.today))} Your pay until the last day and your unused leave are settled as well, within 30 working days.`,
      }
    // Has to come before byBasic is used, which would otherwise tell of ৳0 going into a fund each
    // month. A percentage in the grade with nothing kept back gets an extra hint.
    if (money && part === 'fund' && !money.linked.pfEmployee)
      return {
        text: `Nothing is kept back from your pay for a provident fund${money.linked.pfPct ? ', though one goes with your grade: ask whoever does the salaries' : ''}. What was taken off it for one before stands on ${work.link('your pay slips', 'people.payslips')}.`,
      }
    // Stands before the hourly rate is told, so that nobody hears a rate where overtime is off.
    // The settings are fetched only for this question.
    if (part === 'overtime' && !(await work.ask('time.boot')).settings.overtimeOn)
      return { text: 'Overtime isn’t counted here, so none is paid by the hour.' }
    if (money && (part === 'fund' || part === 'overtime')) return { text: byBasic(money.linked)[part] }
    const split = money?.split
    // Reached without a grade, without money and with a gross of 0 alike, also by a question about
    // gratuity or the fund that had no money to go by.
    if (!split?.gross)
      return {
        text: `The parts of your pay stand on your pay slips: see ${work.link('My pay slips', 'people.payslips')}.`,
      }
    return {
      text: [
        ...(part === 'words'
          ? ['Gross is your whole pay. Net is what reaches you, after tax and whatever else is kept back.']
          : []),
        `Your pay is **${formatTaka(split.gross)}** gross a month:`,
        ...split.lines.map(({ label, amount }) => `- ${label}: ${formatTaka(amount)}`),
      ].join('\n'),
      found: plural(split.lines.length, 'part'),
    }
  },
})

/**
 * Both sentences are made and the caller picks one. The company's share falls back to the
 * employee's only where it is undefined: with 2,000 from the employee, undefined gives "as much",
 * 1,500 gives that amount and 0 gives "nothing". overtimeHourly is told as it comes, so it must
 * hold the doubled rate already.
 */
const byBasic = ({ pfEmployee, pfCompany = pfEmployee, overtimeHourly }: LinkedPay) => ({
  fund: `**${formatTaka(pfEmployee)}** a month goes from your pay into your provident fund, and the company adds ${pfCompany === pfEmployee ? 'as much' : pfCompany ? formatTaka(pfCompany) : 'nothing'}. What is in it by now isn’t kept here: ask whoever does the salaries.`,
  overtime: `An hour of your overtime brings **${formatTaka(overtimeHourly)}**: twice the basic of an hour.`,
})

export const ownPaySkills = [ownRaise, ownPayParts]
