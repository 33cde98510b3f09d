/*
 * Lists the entries of the books that still lack a paper, or the bank statements that are missing.
 * The run asks for all gaps at once and narrows them here by how their titles begin, then words
 * the list. Questions such as “payments without a bill” are caught by a pattern of their own.
 */
import { monthYear } from '../../../model/dates'
import { plural, pluralWord } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { oneOf, skill, someMonth } from '../../kernel/skill'
import { taka } from './taka'

const PAPER = '(?:bill|receipt|voucher|memo|challan|invoice|বিল|রসিদ|ভাউচার|মেমো|চালান|ইনভয়েস)s?'
/**
 * The ending `s?` stands outside the group, so “entr” with “y” or “ie” covers both “entry” and
 * “entries”.
 */
const ENTRY = '(?:payment|expense|cost|entr(?:y|ie)|khoroch|পেমেন্ট|খরচ)s?'
/** "Bill chara payment kongula", "which payments are without a receipt?" */
const WITHOUT_PAPER = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${PAPER} (?:chh?ara|ছাড়া) (?:\\S+ ){0,2}${ENTRY}|${ENTRY} (?:\\S+ )?without (?:an? |any |the )?${PAPER})(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)

export const missingPapers = skill({
  name: 'money_papers_missing',
  title: 'Look which entries have no paper yet',
  module: 'money',
  by: 'acc.docs.gaps.list',
  asked: [
    'Which payments have no bill?',
    'Which bills are missing?',
    'Which entries have no receipt yet?',
    'Which papers are missing in the books?',
    'কোন খরচের বিল নেই?',
    'কোন সরবরাহকারীর বিলের কাগজ এখনও জমা হয়নি?',
    'Which bank statements are missing?',
    'বিল ছাড়া কোন পেমেন্ট আছে?',
    'Payments without a bill',
  ],
  // else “bill” and “payment” are heard as bills to pay
  hears: text => (WITHOUT_PAPER.test(text) ? {} : undefined),
  takes: {
    sort: oneOf('only papers of one sort', { Statement: ['statement', 'statements', 'স্টেটমেন্ট'] }),
    month: someMonth('the month of a statement; without it, all that are open'),
  },
  async run(work, { sort = '', month }) {
    // The month narrows the list only together with a sort; a month alone is kept for the remark
    // that these are of all months.
    const all = (await work.ask('acc.docs.gaps.list')).items
    // only statements name their month
    const ofMonth = sort && month ? ` of ${monthYear(month)}` : ''
    // The title has to begin exactly like this: for statements of October 2026, “Statement of
    // October 2026”. If the titles were worded differently, or monthYear wrote the month in
    // another way, nothing would fit and the answer would be that none is missing.
    const items = all.filter(({ title }) => title.startsWith(`${sort}${ofMonth}`))
    const page = work.link('Documents', 'documents.hub', { module: 'accounting' })
    if (!items.length)
      return {
        text: `No ${sort ? 'statement' : 'paper'}${ofMonth} is missing that you can see in ${page}.`,
      }
    return {
      text: [
        ...(month && !sort ? ['Only statements are told by month here, so these are of all months.'] : []),
        sort
          ? `**${plural(items.length, 'statement')}** ${pluralWord(items.length, 'is', 'are')} missing:`
          : `**${plural(items.length, 'entry', 'entries')}** of the months that are still open ${pluralWord(items.length, 'lacks', 'lack')} a paper, the newest of each sort:`,
        ...pointsOf(
          items,
          ({ title, amount_p, asked }) =>
            [
              `${title}${amount_p ? `: ${taka(amount_p)}` : ''}`,
              asked.length && `asked of ${asked.map(({ person_name }) => person_name).join(', ')}`,
            ]
              .filter(Boolean)
              .join(', '),
          page,
        ),
      ].join('\n'),
      found: plural(items.length, 'entry', 'entries'),
      isWritten: true,
    }
  },
})
