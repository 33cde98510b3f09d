import { shortDate } from '../../model/dates'
import { joinNames } from '../../model/names'
import { normText, plural } from '../../model/words'
import { PAPERS_CALLED } from '../documents'
import { pointsOf } from '../kernel/points'
import { skill, someText } from '../kernel/skill'

const toSign = skill({
  name: 'papers_to_sign',
  title: 'Look up what you have to sign',
  module: 'documents',
  by: 'sign.list',
  asked: [
    'What do I have to sign?',
    'Which papers wait for my signature?',
    'Is there anything for me to sign?',
    'আমাকে কী কী সই করতে হবে?',
    'Do I have anything to sign?',
    'আমার কোনো সই বাকি আছে?',
    'Should I sign anything?',
    'আমার সই লাগবে কোথায়?',
    'Is there a paper for me to sign?',
    'আমার কোনো সাইন বাকি আছে?',
  ],
  takes: {},
  async run(work) {
    const { items, next } = await work.ask('sign.list', { group: 'toSign' })
    if (!items.length) return { text: 'Nothing waits for your signature.' }
    const found = next ? `More than ${items.length} papers` : plural(items.length, 'paper')
    return {
      text: [
        `${found} ${items.length === 1 ? 'waits' : 'wait'} for your signature:`,
        ...pointsOf(
          items,
          ({ id, title, by, at }) => `${work.link(title, 'sign', { id })}, from ${by}, ${shortDate(at)}`,
          work.link('Papers to sign', 'sign'),
        ),
      ].join('\n'),
      found,
      isWritten: true,
    }
  },
})

const stillToSign = skill({
  name: 'signatures_missing',
  title: 'Look who must still sign',
  module: 'documents',
  by: 'sign.list',
  asked: [
    'Who must still sign?',
    "Who hasn't signed yet?",
    "Who hasn't signed the {what}?",
    'Who has not signed {what} yet?',
    'Which signatures are missing?',
    'কে এখনও সই করেনি?',
    'কার কার সই বাকি?',
    'Who still has to sign the {what}?',
    'Did everybody sign the {what}?',
    '{what} কে কে সই করেনি?',
    'Which contracts wait for a signature?',
    'How many papers are waiting for signatures?',
    'Which papers are not signed yet?',
    'কয়টা কাগজে সই বাকি?',
    'কোন কোন চুক্তিতে এখনও সই হয়নি?',
    'Who did not sign their contract?',
    'সই এর জন্য কয়টা চুক্তি পড়ে আছে?',
  ],
  takes: {
    what: someText('the name of the paper; without it, all that they asked others to sign', PAPERS_CALLED),
  },
  async run(work, { what = '' }) {
    const { items } = await work.ask('sign.list', { group: 'asked', limit: COMPARED })
    const open = items.filter(
      ({ status, title }) => status === 'waiting' && normText(title).includes(normText(what)),
    )
    if (!open.length)
      return {
        text: what
          ? `No paper “${what}” that you asked others to sign waits for a signature.`
          : "Nobody's signature is missing on a paper that you asked others to sign.",
      }
    return {
      text: [
        'These still wait for a signature:',
        ...pointsOf(
          open,
          ({ id, title, signers }) => {
            const missing = signers.filter(({ status }) => status === 'waiting').map(({ name }) => name)
            return `${work.link(title, 'sign', { id })}: **${joinNames(missing)}**`
          },
          work.link('Papers to sign', 'sign'),
        ),
      ].join('\n'),
      found: plural(open.length, 'paper'),
      isWritten: true,
    }
  },
})

/** Of the newest: what nobody signed for years is no longer waited for. */
const COMPARED = 300

export const skills = [toSign, stillToSign]
