/*
 * Declares the calls for sending and reading documents, each with who may make it, what it takes
 * and the function that answers it. The zod schemas bound what the larger arguments may hold. Most
 * entries hand straight on to another module, but docs.send chooses its own path: its prepare step
 * receives the file or writes the letters, and its run step sends, asks for a signature, issues or
 * orders them. Both steps sort a letter by the same test, isToBeRead, and have to stay in
 * agreement.
 */
import { z } from 'zod'
import {
  type FileSend,
  type IssuedLetter,
  LONGEST_SENT_NOTE,
  LONGEST_SENT_TITLE,
  MOST_DUE_LETTERS,
  MOST_LETTERS,
  SENT_KINDS,
  type SentKind,
  saysTypedWords,
} from '../../../model/letters/sending'
import type { SendingMethods } from '../../../model/letters/sending-methods'
import { as, DAY, FILE, flag, id, PAGE, person, reason, text } from '../../kernel/arguments'
import type { ReadCall } from '../../kernel/call'
import { openedFileData } from '../../kernel/files/file-data'
import { type ReceivedFile, receiveFile } from '../../kernel/files/receive-file'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { LETTER_DOC, LONGEST_SUBJECT } from '../arguments'
import { checkStillDue, lettersDue } from '../due/letters-due'
import { askToSign } from '../requests/requests'
import { isLetterAdmin } from '../rights'
import { issuableTemplate } from '../templates/templates'
import { archiveSending, remind, withdraw } from './follow'
import { confirmRead, inbox, markOpened, openedFile, personDocuments } from './inbox'
import { issueLetters } from './issue-letters'
import { lettersInWork, orderLetters } from './letters-in-work'
import { recipientsFor } from './reach'
import { register, registerCounts, sendDetail, sendRecipients } from './register'
import { sendFile } from './send-file'
import { checkLetters, type WrittenLetter, writeLetters } from './write-letters'

/**
 * Entries for another role spread this and replace the role, as docs.revoke does with 'admin'.
 */
const issuer = { area: 'docs', role: 'manager' } as const
const recipient = 'member' as const

/** No pages and drawings that could run something where they are opened. */
const TYPES = [
  'application/pdf',
  'image/png',
  'image/jpeg',
  'image/webp',
  'image/gif',
  'application/msword',
  'application/vnd.openxmlformats-officedocument',
  'application/vnd.ms-excel',
  'text/csv',
  'text/plain',
]

/**
 * An id given twice passes here; sendFile compares against a set of the ids, so it counts once.
 */
const PEOPLE = z.array(z.string().max(80)).min(1).max(100_000)
/**
 * The strict objects refuse extra keys, so an audience takes exactly one form: everyone together
 * with teams fits none of the three. Trimming comes before the length checks, so a title of
 * nothing but spaces is refused as empty.
 */
const FILE_SEND = z.object({
  title: z.string().trim().min(1).max(LONGEST_SENT_TITLE),
  note: z.string().trim().max(LONGEST_SENT_NOTE),
  kind: z.enum(Object.keys(SENT_KINDS) as [SentKind, ...SentKind[]]),
  needsAck: z.boolean(),
  audience: z.union([
    z.strictObject({ everyone: z.literal(true) }),
    z.strictObject({ teams: z.array(z.string().max(200)).min(1).max(1000) }),
    z.strictObject({ people: PEOPLE }),
  ]),
  file: FILE,
})
/**
 * Serves both answers and fills. It limits the length of keys and values, but doesn't settle which
 * keys a template knows.
 */
const WORDS = z.record(z.string().max(40), z.string().max(2000))
/**
 * The literal kind tells a letter from the three kinds of file in docs.send. The list of people is
 * bounded by MOST_DUE_LETTERS and not by MOST_LETTERS, which decides later whether the letters are
 * written at once or by jobs. Each person brings a reference, so that has to be taken before the
 * call.
 */
const ISSUED_LETTER = z.object({
  kind: z.literal('letter'),
  template: z.string().max(80),
  version: z.number().int().optional(),
  people: z
    .array(z.object({ personId: z.string().max(80), ref: z.string().max(200) }))
    .min(1)
    .max(MOST_DUE_LETTERS),
  answers: WORDS,
  fills: WORDS,
  body: LETTER_DOC.optional(),
  subject: z.string().trim().max(LONGEST_SUBJECT).optional(),
  signerId: z.string().max(80),
  seal: z.boolean(),
  note: z.string().trim().max(LONGEST_SENT_NOTE),
  needsAck: z.boolean(),
  notify: z.boolean(),
  toSign: z.boolean().optional(),
  requestId: z.string().max(80).optional(),
  due: DAY.optional(),
})
/**
 * The two dates are plain days, which register turns into moments. The fields of PAGE are passed
 * on to the store as they come.
 */
const REGISTER_ASKED = z.object({
  ...PAGE,
  q: z.string().trim().max(200).optional(),
  show: z.enum(['letters', 'files']).optional(),
  letter: z.string().max(80).optional(),
  from: DAY.optional(),
  to: DAY.optional(),
})

/** What takes time is done before the transaction; more letters than that are written by a job after it. */
async function prepareSending(
  call: ReadCall,
  [sending]: [FileSend | IssuedLetter],
): Promise<{ file?: ReceivedFile; written?: WrittenLetter[] }> {
  // Receiving is awaited, so it can't wait for run, which is synchronous and picks the file up
  // from call.prepared.
  if (sending.kind !== 'letter') return { file: await receiveFile(call, sending.file, { types: TYPES }) }
  // Above MOST_LETTERS the letters are only checked, and written stays unset; run takes that as
  // the sign to order jobs. With exactly MOST_LETTERS people they are still written here. Letters
  // that somebody has to read first leave written unset too, but run turns to those before it
  // looks at it.
  if (sending.people.length > MOST_LETTERS) checkLetters(call, sending)
  else if (!isToBeRead(call, sending)) return { written: await writeLetters(call, sending) }
  return {}
}

/** Those who keep the signatures and the seal write what they like over them; others' words they read first. */
const isToBeRead = (call: ReadCall, letter: IssuedLetter) =>
  (letter.signerId !== 'me' || letter.seal) &&
  !isLetterAdmin(call) &&
  saysTypedWords(issuableTemplate(call, letter.template), letter)

/**
 * The key is the name that a call is made by, as with 'docs.send' in the sample data.
 */
export const sendingMethods: MethodsOf<SendingMethods> = {
  'docs.recipients': read({
    may: issuer,
    title: 'See whom you can send documents to',
    takes: [],
    run: recipientsFor,
  }),
  'docs.send': change({
    may: issuer,
    title: 'Issue letters, or send a file, a policy or a notice',
    takes: [as('document', z.discriminatedUnion('kind', [FILE_SEND, ISSUED_LETTER]))],
    prepare: prepareSending,
    // The file path returns first, which leaves a letter for the steps below it.
    run(call, sending) {
      const { file, written } = call.prepared
      if (sending.kind !== 'letter') return sendFile(call, sending, file as ReceivedFile)
      // Has to come before written is looked at: these letters have none, so they would be ordered
      // as jobs and go out without having been read.
      if (isToBeRead(call, sending)) return askToSign(call, sending)
      // Stands before both ways of issuing, so a refusal here stops letters written at once and
      // ordered ones alike.
      checkStillDue(call, sending)
      // Without written letters the sending was above MOST_LETTERS, as the other case without them
      // has returned already.
      return written ? issueLetters(call, sending, written) : orderLetters(call, sending)
    },
  }),
  'docs.register': read({
    may: issuer,
    title: 'See what the company issued',
    takes: [as('filter', REGISTER_ASKED)],
    run: register,
  }),
  'docs.register.counts': read({
    may: issuer,
    title: 'Count what the company issued',
    takes: [],
    run: registerCounts,
  }),
  'docs.suggest': read({
    may: { ...issuer, role: 'admin' },
    title: 'See who will soon need a letter',
    takes: [],
    run: lettersDue,
  }),
  'docs.writing': read({
    may: { ...issuer, role: 'admin' },
    title: 'See which letters are being written',
    takes: [],
    run: lettersInWork,
  }),
  'docs.detail': read({
    may: issuer,
    title: 'See how far a document got',
    takes: [id('document')],
    run: sendDetail,
  }),
  'docs.detail.people': read({
    may: issuer,
    title: 'See who got a document',
    takes: [id('document'), as('page', z.object(PAGE))],
    run: sendRecipients,
  }),
  'docs.remind': change({
    may: issuer,
    title: "Remind whoever hasn't read a document",
    takes: [id('document')],
    run: remind,
  }),
  'docs.archive': change({
    may: issuer,
    title: 'Hide a sent document from whoever got it',
    takes: [id('document'), flag('archived')],
    run: archiveSending,
  }),
  'docs.revoke': danger({
    may: { ...issuer, role: 'admin' },
    title: 'Withdraw an issued document',
    takes: [id('reference'), reason('reason')],
    run: withdraw,
  }),
  'docs.inbox': read({
    may: recipient,
    title: 'See what your company sent you',
    takes: [as('page', z.object(PAGE))],
    run: inbox,
  }),
  'docs.person': read({
    may: recipient,
    title: 'See what was sent to somebody',
    takes: [person('person'), as('page', z.object(PAGE))],
    run: personDocuments,
  }),
  'docs.open': read({
    may: recipient,
    title: 'Open a document you were sent',
    takes: [id('document'), text('person', 80)],
    // openedFile runs first, as its result is what gets loaded; if it throws, no data is read.
    // Loading belongs in this step, and run only hands out the result.
    prepare: (call, [document, person]) => openedFileData(call, openedFile(call, document, person)),
    run: call => call.prepared,
    mark: markOpened,
  }),
  'docs.ack': change({
    may: recipient,
    title: 'Confirm that you have read a document',
    takes: [id('document')],
    run: confirmRead,
  }),
}
