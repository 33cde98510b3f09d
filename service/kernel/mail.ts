import { randomUUID } from 'node:crypto'
import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import nodemailer, { type SendMailOptions } from 'nodemailer'
import { type CalendarEvent, calendarFile, calendarMethod } from '../../model/calendar-file'
import { todayBd } from '../../model/dates'
import type { FileData } from '../../model/kernel/files'
import { withoutLinks } from '../../model/words'
import type { ChangeCall, ReadCall } from './call'
import type { Member } from './caller'
import { hasApplied } from './candidates'
import { companyDetails } from './company-details'
import { fileDataOf } from './files/file-data'
import { randomText } from './ids'
import { job, LONG_PAUSE } from './job'
import { isKnownCompany } from './known-company'
import { report, say } from './log'
import { countMail } from './mail-count'
import { type MailText, mailPage } from './mail-page'
import { Refusal, refuse } from './refusal'
import type { Settings } from './settings'

interface Mail extends MailText {
  /** stays the same when it is sent again */
  id?: string
  to: string
  subject: string
  /** id of a stored file that goes with it */
  file?: string
  /** nothing in that file leads elsewhere, as `isGuarded` asks */
  isPlainFile?: boolean
  /** a meeting that their calendar puts in, moves or strikes out */
  event?: CalendarEvent
  /** whose address answers go to, if they proved it; nobody reads them otherwise */
  replyTo?: string
  /** whom it names as its writer, with the address that they sign in with */
  writer?: Pick<Member, 'name' | 'email'> | undefined
}

/**
 * Sends a company's mail once the change is saved, and again until the mail server takes it. To somebody who hasn't joined
 * it goes in our name: only so many a day, and with nothing that leads elsewhere until the company is known.
 */
export function mail(call: ChangeCall, message: Mail) {
  // whoever was erased has no address any more
  if (call.office.mute || !message.to) return
  countOutside(call, message.to)
  sendLater(call, message)
}

/** What nobody here asked for, such as news of what strangers sent: it takes no mail from what people wait for. */
export function mailWithin(call: ChangeCall, budget: string, message: Mail) {
  if (!call.office.mute && mayMail(call, message.to, budget)) sendLater(call, message)
}

function sendLater(call: ChangeCall, message: Mail) {
  const ready = readyMail(call, message)
  call.later(sendMail, ready, { key: ready.id })
}

type ReadyMail = Mail & { id: string }

/**
 * As it may leave. One that is asked about once more before it does is written only then: its own job counts it where it
 * is saved, with `countOutside`, and sends it with `sendReady`.
 */
export function readyMail(
  call: ReadCall,
  { id = randomText(), writer, isPlainFile, replyTo, ...message }: Mail,
): ReadyMail {
  const answered = replyTo && hasJoined(call, replyTo) ? { replyTo } : {}
  const signed = { id, company: companyDetails(call).name, ...answered, ...message }
  const guarded = isGuarded(call, message.to)
  if (guarded && message.file && !isPlainFile)
    refuse(
      `Files go to people outside once your company has been here for two weeks and five people have joined it. Until then, download this one and send it to ${message.to} from your own mailbox.`,
    )
  const safe = guarded ? leadingNowhere(signed) : signed
  const foot = [safe.foot, writer && whoWrote(writer)].filter(Boolean).join(' ')
  return { ...safe, id, ...(foot && { foot }) }
}

/** Whether mails to an address must lead nowhere, with all that they carry: anybody can found a company, and write to strangers. */
export const isGuarded = (call: ReadCall, to: string) => !hasJoined(call, to) && !isKnownCompany(call)

function hasJoined(call: ReadCall, address: string) {
  const member = call.modules.members.byEmail(call, address)
  // an address that was only written down for somebody may be anybody's
  return member?.signIn && member.email === address
}

/**
 * Counted where the change itself is saved, so that one that is refused takes none. What is sent in bulk has a `budget` of
 * its own, so that it takes none from what people wait for; nor does what strangers have sent, as anybody can apply.
 */
export function countOutside(call: ChangeCall, to: string, budget = '') {
  if (hasJoined(call, to) || isOfStranger(call) || (!budget && isAnswer(call, to))) return
  const most = mostOutside(call)
  if (call.company.count(counterOf(call, budget)) > most)
    refuse(
      `That's more than ${most} emails to people outside within a day, which is as many as we send for a company. Go on tomorrow${isKnownCompany(call) ? '' : ', or when more people have joined'}.`,
      'wait',
    )
}

/** Counts one of a `budget`, where no refusal may stop what goes on beside it. */
export function mayMail(call: ChangeCall, to: string, budget: string) {
  try {
    countOutside(call, to, budget)
    return true
  } catch (error) {
    if (error instanceof Refusal && error.code === 'wait') return false
    throw error
  }
}

const isOfStranger = ({ caller }: ReadCall) => caller.way === 'candidate' || caller.way === 'visitor'

/** Hundreds may apply on the first day, and each is written to in the end; nobody needs more than these on one day. */
const MOST_ANSWERS = 20
const isAnswer = ({ office, company, now }: ReadCall, to: string) =>
  hasApplied(office, to, company.number) &&
  office.accounts.allows(`answers of ${company.number} to ${to}`, MOST_ANSWERS, { minutes: 1440 }, now)

/** How many more people who haven't joined the company may mail today. */
export const mailsLeft = (call: ReadCall) =>
  Math.max(0, mostOutside(call) - call.company.counted(counterOf(call, '')))

const counterOf = ({ now }: ReadCall, budget: string) =>
  `${budget && `${budget} `}mails outside ${todayBd(now)}`

/**
 * A new company asks a few to join, and ten more for each who did. Later one of 10,000 people, few of whom sign in, mails
 * everybody their slip and a letter on the same day.
 */
const mostOutside = (call: ReadCall) =>
  (isKnownCompany(call) ? 25_000 : 30) + 10 * call.modules.members.joined(call)

/** Anybody can found a company of any name, but nobody has somebody else's address. */
const whoWrote = ({ name, email }: Pick<Member, 'name' | 'email'>) =>
  `${withoutLinks(name)} wrote from ${email}: if you don't know them, send them nothing.`

/** Whatever the company wrote of it: anybody can found one of any name, and mail strangers in ours. */
function leadingNowhere({
  subject,
  company = '',
  lines,
  button,
  secondButton,
  foot,
  event,
  ...mail
}: Mail): Mail {
  return {
    ...mail,
    subject: withoutLinks(subject),
    company: withoutLinks(company),
    lines: lines.map(withoutLinks),
    ...(button && { button: { ...button, label: withoutLinks(button.label) } }),
    ...(secondButton && { secondButton: { ...secondButton, label: withoutLinks(secondButton.label) } }),
    ...(event && {
      event: {
        ...{ ...event, url: '' },
        title: withoutLinks(event.title),
        text: withoutLinks(event.text),
        place: withoutLinks(event.place),
      },
    }),
    ...(foot && { foot: withoutLinks(foot) }),
  }
}

export const sendMail = job<ReadyMail>('mail', {
  prepare: sendReady,
  missed: {
    after: LONG_PAUSE,
    run(call, all) {
      // colleagues find in the app what it was about
      const mails = all.filter(({ to }) => !hasJoined(call, to)).map(({ to, subject }) => ({ to, subject }))
      if (mails.length) call.tell('mails.missed', { mails })
    },
  },
  run() {},
})

/** What a paused company was about to mail to somebody who is erased, or of them: it would leave once it opens again. */
export function forgetMails({ company }: ChangeCall, { name, email }: Pick<Member, 'name' | 'email'>) {
  if (company.state === 'active') return
  // a single word may stand anywhere, and many a company is called after its founder
  const traces = [email, ...(name.includes(' ') ? [name] : [])].filter(Boolean)
  const naming = `SELECT key, json_remove(data, '$.company') AS data FROM job
                  WHERE name = ? AND instr(json_remove(data, '$.company'), ?)`
  for (const trace of traces)
    for (const { key, data } of company.db.all<{ key: string; data: string }>(naming, sendMail.name, trace))
      if (standsIn(data, trace)) company.db.run('DELETE FROM job WHERE key = ?', key)
}

/** As a whole: "rina@mail.test" is also the end of "sabrina@mail.test". */
function standsIn(json: string, trace: string) {
  const parts = json.replaceAll(/\\[nrt]/g, ' ').split(trace)
  return parts.some(
    (after, place) =>
      place > 0 &&
      !/[\p{L}\p{M}\p{N}._+-]$/u.test(parts[place - 1] ?? '') &&
      !/^[\p{L}\p{M}\p{N}]/u.test(after),
  )
}

/** Whether its address takes mails; fails where none can be sent now. */
export async function sendReady(call: ReadCall, message: ReadyMail) {
  const attached = message.file ? await fileDataOf(call, message.file) : undefined
  try {
    await deliver(call, message, attached)
    return true
  } catch (error) {
    if (!isAddressRefused(error)) throw error
    report('mail to an address that takes none', error)
    return false
  }
}

/** Sends at once, for somebody who waits for it. Without a mail server it becomes a file in the data folder. */
export async function deliver(
  { office, now }: Pick<ReadCall, 'office' | 'now'>,
  message: Mail,
  attached?: FileData,
) {
  try {
    await send(office.settings, message, attached)
    countMail(office, true, now)
  } catch (error) {
    countMail(office, false, now)
    throw error
  }
}

async function send(settings: Settings, message: Mail, attached?: FileData) {
  const content: SendMailOptions = {
    from: senderOf(settings, message),
    // sent anew after a service that ended before it had noted the first, mailboxes show it once
    ...(message.id && { messageId: `<${message.id}@${addressIn(settings).replace(/^.*@/, '')}>` }),
    to: message.to,
    subject: message.subject,
    ...(message.replyTo && { replyTo: message.replyTo }),
    ...mailPage(message),
    ...(attached && {
      attachments: [
        { filename: attached.name, contentType: attached.mime, content: attached.b64, encoding: 'base64' },
      ],
    }),
    ...(message.event && {
      icalEvent: {
        method: calendarMethod(message.event),
        content: calendarFile(message.event, Date.now(), {
          organiser: addressIn(settings),
          attendee: message.to,
        }),
      },
    }),
  }
  if (settings.smtp) await nodemailer.createTransport({ url: settings.smtp, ...PATIENCE }).sendMail(content)
  else await writeToOutbox(settings, content)
}

/** People know their company, so its name comes first: "Padma Garments via VexoKX". */
function senderOf(settings: Settings, { company }: Mail) {
  return company ? { name: `${company} via VexoKX`, address: addressIn(settings) } : settings.mailFrom
}

const addressIn = ({ mailFrom }: Settings) => /<(.+)>/.exec(mailFrom)?.[1] ?? mailFrom

/** Somebody waits for a code, and a company's other jobs wait for its mails. */
const PATIENCE = { connectionTimeout: 10_000, greetingTimeout: 10_000, socketTimeout: 20_000 }

/** For good: to ask again would only harm the name of the server that sends. */
function isAddressRefused(error: unknown) {
  const { rejected, responseCode = 0 } = error as { rejected?: string[]; responseCode?: number }
  return Boolean(rejected?.length) && responseCode >= 500
}

async function writeToOutbox({ data }: Settings, content: SendMailOptions) {
  const { message } = await nodemailer
    .createTransport({ streamTransport: true, buffer: true })
    .sendMail(content)
  const folder = join(data, 'outbox')
  mkdirSync(folder, { recursive: true, mode: 0o700 })
  const file = join(
    folder,
    `${new Date().toISOString().replaceAll(':', '-')}-${randomUUID().slice(0, 4)}.eml`,
  )
  writeFileSync(file, message as Buffer, { mode: 0o600 })
  say(`Mail without a mail server: ${file}`)
}
