/*
 * Answers questions about signatures in two skills: what the asker has to sign, and who must still
 * sign what the asker sent out. Both start from `sign.list` and add what lies elsewhere, such as
 * approvals, documents to confirm, tasks that speak of signing and contracts of joiners. A name in
 * the question is cut down by `namedWords`, and a title fits if it holds each word that is left;
 * with no words left, the answer is about everything open. `toSign` hands over to `stillToSign`
 * when nothing waits for an asker who didn't speak of themselves.
 */
import { shortDate } from '../../model/dates'
import { dueText } from '../../model/due-date-text'
import { joinNames } from '../../model/names'
import type { ListedSignRequest } from '../../model/signing/signing'
import { normText, plural } from '../../model/words'
import { contractsOfJoiners, kindCalled, PAPERS_CALLED, tellingWords } from '../documents'
import { pointsOf } from '../kernel/points'
import { type Found, skill, somebody, someForm, someText, type Work, wordOf } from '../kernel/skill'
import { whereOpen } from '../kernel/where-open'
import { CONFIRMS, unreadDocuments, whatIsUnread } from '../letters'
import { waitingItems } from '../time'

/** "Documents waiting for signature": whoever asks others to sign mostly means theirs. */
const OWN = new RegExp(
  wordOf('i|me|my|mine|myself|ami|amar|amake|amay?|আমি|আমার|আমাকে|আমায়').normalize('NFKC'),
  'iu',
)

/**
 * `OWN` is read while this object is built, so it has to be declared above; `SIGN_OR_APPROVE`,
 * `FEW` and `stillToSign` are read when `hears` or `run` is called and can stand below.
 */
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
  // what waits for their approval stands in the same answer
  hears: text => (SIGN_OR_APPROVE.test(text) || HAS_SIGNED.test(text) ? {} : undefined),
  takes: {
    what: someText('the name of one paper; without it, all', PAPERS_CALLED),
    own: someForm('where they say that they themselves are to sign', OWN),
  },
  // The earlier values go along, so a question about one paper stays about that paper.
  next: (text, before) => (CONFIRMS.test(text) ? { skill: 'papers_to_sign', values: before } : undefined),
  async run(work, { what = '', own }) {
    // “papers” alone leaves no words and gets the full list; “lease” is looked up by name, also
    // among what is already answered.
    const words = namedWords(what)
    if (words.length) return ownSigned(work, words)
    const { items, next } = await work.ask('sign.list', { group: 'toSign' })
    const ofOthers = own || items.length ? undefined : await stillToSign.run(work, {})
    // `stillToSign` sets `found` here only if a signature is missing. Without it, its text would
    // just say that nothing waits, so the answer goes on with the asker's own things.
    if (ofOthers && 'found' in ofOthers)
      return { ...ofOthers, text: `No paper waits for your signature.\n${ofOthers.text}` }
    // an owner's signature may mean what they approve
    const { items: waiting, total } = await waitingItems(work)
    // At most `FEW` are listed, but the heading counts them all: of 12 things, five are shown
    // under “12 things wait”.
    const approvals = total
      ? [
          `${plural(total, 'thing')} ${total === 1 ? 'waits' : 'wait'} for your approval:`,
          ...pointsOf(
            waiting.slice(0, FEW),
            ({ title, page, params }) => work.link(title, page, params),
            work.link('Approvals', 'time.approvals'),
            total,
          ),
        ]
      : []
    // Where `whereOpen` gives nothing, the list counts as empty and the rest of the answer still
    // comes.
    const inbox = (await whereOpen(work.ask('docs.inbox', { limit: 100 })))?.items ?? []
    const toConfirm = inbox.filter(({ needsAck, acked, revoked }) => needsAck && !acked && !revoked)
    const notices = (await whereOpen(work.ask('notices.mine', 'open'))) ?? []
    // Tasks come first, as they go on from the line about papers without a heading of their own.
    // The heading for reading stands above notices and documents together, and is left out if
    // there are neither.
    const others = [
      ...pointsOf(
        await toSignOnPaper(work),
        one => taskToSign(work, one),
        work.link('My work', 'projects.mywork'),
      ),
      ...(toConfirm.length + notices.length ? ['To read and confirm:'] : []),
      ...pointsOf(
        notices,
        ({ id, title }) => `${work.link(title, 'notices', { id })}, a notice`,
        work.link('Notices', 'notices'),
      ),
      ...pointsOf(
        toConfirm,
        ({ title }) => work.link(title, 'docs.inbox'),
        work.link('My documents', 'docs.inbox'),
      ),
      ...approvals,
    ]
    // `isWritten` goes with text that can hold titles which people wrote. With no `others` the
    // length is 0, and spreading 0 adds no key.
    if (!items.length)
      return {
        text: ['No paper waits for your signature.', ...others].join('\n'),
        ...(others.length && { isWritten: true }),
      }
    // `next` means that the list goes on, so the count is only a lower bound: 20 items with a
    // `next` become “More than 20 papers”.
    const found = next ? `More than ${items.length} papers` : plural(items.length, 'paper')
    return {
      text: [
        `${found} ${items.length === 1 ? 'waits' : 'wait'} for your signature:`,
        ...pointsOf(
          items,
          ({ id, title, by, at }) => `${work.link(title, 'sign', { id })}, from ${by}, ${shortDate(at)}`,
          work.link('Papers to sign', 'sign'),
        ),
        ...others,
      ].join('\n'),
      found,
      isWritten: true,
    }
  },
})

const FEW = 5

/**
 * Letters and marks bound the word, since `\b` knows no Bengali ones. “Design” fails at the front,
 * and “sign up” and “sign-in” by what follows, while “sign invoice” passes because “in” goes on
 * with a letter.
 */
const SAYS_SIGN =
  /(?<![\p{L}\p{M}])(?:sign(?:ed|ing|ature)?(?![ -]?(?:up|in)(?!\p{L}))|sh?oi|সই|স্বাক্ষর)(?![\p{L}\p{M}])/iu

/** "Anything waiting for me to sign or approve?" */
const SIGN_OR_APPROVE = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:me|i|my|amar|amake|আমার|আমাকে)(?![\\p{L}\\p{M}]).*(?<![\\p{L}\\p{M}])(?:(?:sign(?:ature)?|sh?oi|সই|স্বাক্ষর) (?:or|and|ba|ar|বা|আর) (?:approv\\w*|অনুমোদন)|(?:approv\\w*|অনুমোদন) (?:or|and|ba|ar|বা|আর) (?:sign(?:ature)?|sh?oi|সই|স্বাক্ষর))(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "I signed it", "ঠিক আছে, সই করলাম": what still waits tells whether it arrived. */
const HAS_SIGNED = new RegExp(
  "^(?:(?:ok(?:ay)?|thik ache|ঠিক আছে|আচ্ছা)[\\s,]+)*(?:i(?: have|[’']ve)?(?: just| already)? signed(?: it| that)?|(?:(?:ami|আমি) )?(?:sign|sh?oi|সই|সাইন) (?:kor|কর)(?:lam|e(?:ch|s)i|si|ch?h?i|লাম|েছি|ছি))[^\\p{L}\\p{M}]*$".normalize(
    'NFKC',
  ),
  'iu',
)

/** "Did I sign the policy?" may mean one that they were to read and confirm. */
async function ownSigned(work: Work, words: string[]): Promise<Found> {
  // Part of a word is enough: “contract” fits a title with “Contracts”.
  const isNamed = ({ title }: { title: string }) => words.every(word => normText(title).includes(word))
  // In this function `toSign` is the list of requests, not the skill of that name.
  const [toSign, answered, inbox, own] = await Promise.all([
    work.ask('sign.list', { group: 'toSign', limit: COMPARED }),
    work.ask('sign.list', { group: 'answered', limit: COMPARED }),
    work.ask('docs.inbox', { limit: 100 }),
    toSignOnPaper(work),
  ])
  // Confirmed ones stay in, unlike in the full list, so that the answer can say “you confirmed
  // it”.
  const toConfirm = inbox.items.filter(one => one.needsAck && !one.revoked && isNamed(one))
  const found = [
    ...toSign.items.filter(isNamed).map(one => ({ ...one, stands: '**waits for your signature**' })),
    ...answered.items.filter(isNamed).map(one => ({ ...one, stands: ownAnswer(one, work.me.name) })),
  ]
  const all = [
    ...own.filter(isNamed).map(one => taskToSign(work, one)),
    ...found.map(({ id, title, stands }) => `${work.link(title, 'sign', { id })}: ${stands}`),
    ...toConfirm.map(
      ({ title, acked }) =>
        `${work.link(title, 'docs.inbox')}: ${acked ? 'you confirmed it' : '**waits for you to read and confirm it**'}`,
    ),
  ]
  // The quoted name is what `namedWords` left: “leases” comes back as “lease”.
  return all.length
    ? { text: pointsOf(all, line => line, 'My documents').join('\n'), isWritten: true }
    : {
        text: `No “${words.join(' ')}” was sent to you here to sign. What you signed on paper may lie in ${work.link('your records', 'people.records')}.`,
      }
}

/** Such as a lease, which stands on their list */
const toSignOnPaper = async (work: Work) =>
  ((await whereOpen(work.ask('projects.mywork')))?.items ?? []).filter(({ title }) => SAYS_SIGN.test(title))

/**
 * An empty `due` stays an empty string in the `&&`, so the line then ends at “on your list”.
 */
const taskToSign = (
  work: Work,
  { title, due, page, params }: Awaited<ReturnType<typeof toSignOnPaper>>[number],
) => `${work.link(title, page, params)}, on your list${due && `: ${dueText(due, work.today)}`}`

/**
 * Only for requests of the group `answered`: whatever isn't declined under this name is told as
 * signed, so one that still waits would be told wrongly.
 */
const ownAnswer = ({ signers }: ListedSignRequest, me: string) =>
  signers.some(({ name, status }) => name === me && status === 'declined')
    ? 'you declined it'
    : 'you signed it'

/** "The code of conduct" keeps its “of”. */
function asNamed(called: string, words: string[]) {
  // An empty name makes the answers speak of papers in general.
  if (!words.length) return ''
  const [first = '', last = ''] = [words[0], words.at(-1)]
  const text = normText(called)
  // The piece runs from the first place of the first word to the last place of the last. In “the
  // code of conduct” with `code` and `conduct`, these are 4 and 12, and the slice from 4 to 19
  // gives “code of conduct”.
  const [at, end] = [text.indexOf(first), text.lastIndexOf(last)]
  // If the first word is missing, or the last is missing or stands before it, there is no such
  // piece and the words are joined by spaces.
  return at < 0 || end < at ? words.join(' ') : text.slice(at, end + last.length)
}

/** "Which contracts are not signed?" */
const namedWords = (called: string) =>
  tellingWords(called)
    .map(word => word.replace(/[,.;:?!।]+$/, '').replace(/s$/, ''))
    .filter(word => !NO_NAME.has(word) && !/^(?:has|have|did|do|does|is|are|was|were)n['’]?t$/.test(word))

/**
 * Nouns stand here in the singular, because `namedWords` drops a final s before it looks: “papers”
 * is found as `paper`.
 */
const NO_NAME = new Set(
  [
    'new newest latest notun নতুন unsigned signed sign are is not yet all any every everybody everyone employee worker operator people staff',
    'who and or still already has have did ekhono এখনো এখনও',
    // "who hasn't signed their papers?" is of all of them
    'their letter wait waiting signature paper document doc file kagoj kagojpotro কাগজ কাগজে কাগজপত্র কাগজপত্রে',
  ].flatMap(words => words.split(' ')),
)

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
    'Which {what} are waiting for a signature?',
    'Did {who} sign the {what}?',
    'Has {who} signed?',
    'Which papers did {who} sign?',
    '{who} কি {what} সই করেছে?',
  ],
  takes: {
    who: somebody('one of those who sign; without it, all'),
    what: someText('the name of the paper; without it, all that they asked others to sign', PAPERS_CALLED),
  },
  async run(work, { who, what: called = '' }) {
    // `words` are for comparing with titles, `what` is for quoting in the answer.
    const words = namedWords(called)
    const what = asNamed(called, words)
    const isNamed = ({ title }: { title: string }) => words.every(word => normText(title).includes(word))
    const { items } = await work.ask('sign.list', { group: 'asked', limit: COMPARED })
    const named = items.filter(isNamed)
    const contracts = await contractsOfJoiners(work, words)
    if (who) {
      // A joiner's contract comes before the requests: if this person has one that fits, its text
      // is the whole answer.
      const theirs = contracts.find(({ id }) => id === who.id)
      return theirs ? { text: theirs.text, isWritten: true } : signedBy(work, who, named, what)
    }
    // The group `asked` also has requests that are declined or withdrawn. `signedBy` above gets
    // them all, as it tells of past answers too.
    const open = named.filter(({ status }) => status === 'waiting')
    const unsigned = contracts.filter(({ isSigned }) => !isSigned)
    if (!open.length && !unsigned.length) {
      // a policy is mostly sent to be read and confirmed
      const toRead = what ? ((await whereOpen(unreadDocuments(work))) ?? []).find(isNamed) : undefined
      if (toRead) {
        // The full title replaces what was asked, so that the other skill looks for this very
        // document. Its remaining fields are kept and only its text gets the sentence in front.
        const { text, ...found } = await whatIsUnread.run(work, { what: toRead.title })
        return { ...found, text: `“${toRead.title}” was sent to be read, not to be signed.\n${text}` }
      }
      const { kinds = [] } = (await whereOpen(work.ask('documents.boot'))) ?? {}
      // Without a name the hint is about contracts. A name that fits no kind gives no label, and
      // the hint is left out.
      const kind = what ? kindCalled(kinds, words)?.label : 'contract'
      return {
        text: `${
          what
            ? `No paper “${what}” that you asked others to sign waits for a signature.`
            : "Nobody's signature is missing on a paper that you asked others to sign."
        } What is signed by hand I don't know${kind ? `: ask me who has no ${kind} on file` : ''}.`,
      }
    }
    return {
      text: [
        'These still wait for a signature:',
        ...pointsOf(
          open,
          ({ id, title, signers }) => {
            // Those who have signed are left out: of two signers with one signature given, only
            // the other is named.
            const missing = signers.filter(({ status }) => status === 'waiting').map(({ name }) => name)
            return `${work.link(title, 'sign', { id })}: **${joinNames(missing)}**`
          },
          work.link('Papers to sign', 'sign'),
        ),
        ...pointsOf(unsigned, ({ text }) => text, work.link('Joining', 'people.joining')),
      ].join('\n'),
      found: plural(open.length + unsigned.length, 'paper'),
      isWritten: true,
    }
  },
})

/**
 * Tells how one person answered the requests that the asker sent, whether these are still open or
 * not.
 */
async function signedBy(
  work: Work,
  who: { id: string; name: string },
  papers: ListedSignRequest[],
  what: string,
): Promise<Found> {
  const name = work.person(who.id, who.name)
  // Signers are compared by name, so `who.name` has to be written as it is on the request. A paper
  // without them adds nothing to the list.
  const theirs = papers.flatMap(({ id, title, signers }) =>
    signers.filter(signer => signer.name === who.name).map(({ status }) => ({ id, title, status })),
  )
  const records = work.link('their records', 'people.records', { id: who.id })
  // `papers` holds only what the asker sent out here, so finding none doesn't mean that nothing
  // was signed; the answer therefore points to the records.
  if (!theirs.length)
    return {
      text: `You didn't ask ${name} here to sign ${what ? `a paper “${what}”` : 'anything'}. What was signed on paper may lie in ${records}.`,
    }
  return {
    text: pointsOf(
      theirs,
      ({ id, title, status }) => `${work.link(title, 'sign', { id })}: ${STANDS[status]} by ${name}`,
      work.link('Papers to sign', 'sign'),
    ).join('\n'),
    found: plural(theirs.length, 'paper'),
    isWritten: true,
  }
}

/**
 * Looked up by the status of one signer, not of the request, so a new status for signers needs an
 * entry here.
 */
const STANDS = { waiting: '**not signed yet**', signed: 'signed', declined: 'declined' }

/** Of the newest: what nobody signed for years is no longer waited for. */
const COMPARED = 300

export const skills = [toSign, stillToSign]
