/*
 * Builds the clauses that can be put into a contract, grouped by topic, each as a rich document
 * and as plain words. A clause is written as a tuple of id, title and content; titled joins title
 * and content, wording makes the document of them, and topic derives the words from that. Some
 * texts come from the parts in texts/parts, so a change there changes these clauses as well.
 * Fields such as {{job.reportsTo}} stay in the text as they are, to be filled in once a contract
 * has its values.
 */
import type { ContractClause } from '../../../model/hiring/contracts'
import { richDocToText } from '../../../model/rich/rich-doc-text'
import { heading, points, wording } from '../../letters'
import { payRows, personRows, SAID } from './texts/parts'

/**
 * Follows what wording accepts, so a kind of content that is added there can be used in clauses
 * without a change here.
 */
type Content = Parameters<typeof wording>
/**
 * The content may have several parts: the clause on giving things back has a sentence and then a
 * list of points.
 */
type Written = [id: string, title: string, ...content: Content]

/**
 * Makes the clauses of one topic, in the order in which they are written. The document keeps
 * everything, title included, while the markdown holds only the running words.
 */
const topic = (name: string, ...clauses: Written[]): ContractClause[] =>
  clauses.map(([id, title, ...content]) => {
    // A text gets its title as a bold lead: 'Commission' and 'Beside your salary…' become
    // '**Commission.** Beside your salary…'. A text that starts with ** has a lead already and
    // stays as it is. A first part that is no string can't take a lead, so it gets a heading
    // before it.
    const doc = wording(...titled(title, content))
    // A copy with fewer blocks, so that the document itself keeps its tables and headings. A
    // clause made of nothing else ends up with no words, and a document without content counts as
    // empty.
    const words = {
      ...doc,
      content: (doc.content ?? []).filter(({ type }) => type !== 'table' && type !== 'heading'),
    }
    // The title stands in a field of its own, so the words drop it: 'Commission. Beside your
    // salary…' leaves 'Beside your salary…'. Only the first match goes, so the same words further
    // on stay, and a lead that differs from the title stays too.
    const markdown = richDocToText(words).replace(`${title}. `, '')
    return { id, topic: name, t: title, doc, markdown }
  })

/** It begins with its title, as those in contracts do. */
const titled = (title: string, [first = '', ...rest]: Content): Content =>
  typeof first === 'string'
    ? [first.startsWith('**') ? first : `**${title}.** ${first}`, ...rest]
    : [heading(title), first, ...rest]

/** Ready to put into any contract, by what they are about. */
export const CONTRACT_CLAUSES: ContractClause[] = [
  ...topic(
    'The person and the job',
    ['person', 'Who the person is', personRows],
    ['duties', 'Work and reporting', SAID.duties],
    ['place', 'Place of work', SAID.place],
    [
      'remote',
      'Working from home',
      'You may work from home on the days that you agree on with {{job.reportsTo}}. Your hours, your pay and your protection are the same there. The company gives you the equipment, and you keep its information as safe as in the office.',
    ],
    [
      'travel',
      'Travel for work',
      'Where your work takes you to other places, the company pays travel, meals and nights away by its rules, in advance if you ask for it.',
    ],
  ),
  ...topic(
    'Probation',
    [
      'probation',
      'Probation',
      'Your probation lasts {{job.probation}}. After it you are permanent, as section 4 of the Labour Act says, and you get that in writing.',
    ],
    [
      'probation-goals',
      'What your probation looks at',
      'In your first week, {{job.reportsTo}} tells you in writing what you should be able to do by the end of your probation, and looks at it with you halfway.',
    ],
  ),
  ...topic(
    'Pay and benefits',
    ['pay', 'Pay', SAID.pay],
    ['pay-table', 'Pay, part by part', payRows],
    ['bonus', 'Bonuses and end-of-service benefits', SAID.bonus],
    [
      'commission',
      'Commission',
      'Beside your salary you earn commission by the company’s plan, which you get in writing. It is worked out for each month and paid with the next salary. Commission that you have earned is paid also if you leave.',
    ],
    [
      'overtime',
      'Overtime',
      'Work beyond your usual hours needs your manager’s word before. It is paid as section 108 of the Labour Act says, wherever the Act gives a right to it.',
    ],
    [
      'phone',
      'Phone and internet',
      'The company pays your phone and internet costs for work, up to the amount in its rules.',
    ],
  ),
  ...topic(
    'Hours and leave',
    ['hours', 'Working hours', SAID.hours],
    ['leave', 'Leave and holidays', SAID.leave],
    [
      'shifts',
      'Shifts',
      'You work in shifts. The roster is there at least a week ahead. Women work at night only if they agreed to it, as section 109 of the Labour Act says.',
    ],
    [
      'sick',
      'When you are ill',
      'Tell your manager before your working day begins, or as soon as you can. For a longer illness, send a note from a doctor.',
    ],
  ),
  ...topic(
    'Working together',
    ['conduct', 'Conduct', SAID.conduct],
    [
      'respect',
      'Respect and safety from harassment',
      'Nobody here has to put up with harassment, threats or insults, from whomever they come. You can report them to your manager, to People or to the complaint committee. Nobody gets into trouble for a report made in good faith.',
    ],
    ['secrets', 'Confidentiality', SAID.secrets],
    [
      'results',
      'What you make at work',
      'What you make as part of your job, such as texts, designs, programs and lists, belongs to the company.',
    ],
    [
      'conflicts',
      'Conflicts of interest',
      'Tell the company if you, your family or a business of yours could gain from a decision that you take part in here. You accept no gifts that are meant to influence your work.',
    ],
    [
      'data',
      'Your personal details',
      'The company keeps your details to employ and pay you and to follow the law, and shows them only to those who need them for that. You can see them and have them corrected.',
    ],
  ),
  ...topic(
    'Leaving',
    ['notice', 'Notice', SAID.notice],
    ['settlement', 'When you leave', SAID.settlement],
    [
      'equipment',
      'Giving things back',
      'On your last working day you hand back:',
      points('keys and your ID card', 'laptop, phone and other equipment', 'papers and files of the company'),
    ],
    [
      'training',
      'Training that the company pays for',
      'For a course that the company pays, you agree before it begins, in a paper of its own, on its cost and on how long you stay after it. If you leave earlier of your own will, you pay back the part for the months that are missing.',
    ],
  ),
  ...topic(
    'The law',
    ['law', 'Labour Act and service rules', SAID.law],
    [
      'changes',
      'Changes to this contract',
      'Changes are made in writing, and accepted by you and the company.',
    ],
    ['disputes', 'Disagreements', SAID.agreementLaw],
  ),
]
