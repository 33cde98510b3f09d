import type { ChangeCall } from '../kernel/call'
import type { Member } from '../kernel/caller'
import { job } from '../kernel/job'
import { mail } from '../kernel/mail'
import { kind } from '../kernel/store/kind'
import type { Notice } from './notice'
import { pageAddress } from './page-path'

type MailedNotice = Pick<Notice, 'text' | 'link'>

interface MailTally {
  /** when the mails of the last hour left */
  sent: string[]
  /** what came on top, for one mail together */
  held: MailedNotice[]
  isHolding: boolean
  /** how many came when that mail was full */
  more?: number
}

type Tally = Required<Omit<MailTally, 'isHolding'>>

/** The record has the person's id. */
export const MailTallies = kind<MailTally>('notify_mail', {
  area: null,
  download: false,
  personal: ['held'],
  about: 'id',
  columns: ['isHolding'],
  indexes: [['isHolding']],
})

const MOST_AN_HOUR = 12
/** Nobody reads more in one mail, and each that is added writes all of them anew. */
const MOST_TOLD = 100
const HOUR = 3_600_000

/** Mails a notice, or holds it for one mail with all others once the hour has room again. */
export function mailNotice(call: ChangeCall, person: Member, { text, link }: Notice) {
  const { sent, held, more } = tallyOf(call, person.id)
  if (sent.length < MOST_AN_HOUR && !held.length) return sendNotices(call, person, [{ text, link }])
  if (!held.length) {
    const room = new Date(Date.parse(sent[0] as string) + HOUR)
    call.later(mailHeld, { person: person.id }, { at: room, key: person.id })
  }
  const isFull = held.length >= MOST_TOLD
  keepTally(call, person.id, {
    sent,
    held: isFull ? held : [...held, { text, link }],
    more: more + Number(isFull),
  })
}

/** What each of those who were told reads by now; nothing for whom it is gone. */
export type WordsFor = (person: string) => string | undefined

/** Tells in other words of what this leads to, or no more of it. */
export function correctHeld(call: ChangeCall, link: string, wordsFor: WordsFor) {
  for (const { id, sent, held, more = 0 } of call.records(MailTallies).find({ isHolding: true })) {
    if (!held.some(notice => notice.link === link)) continue
    const text = wordsFor(id)
    const right = held.flatMap(notice => (notice.link !== link ? notice : text ? { link, text } : []))
    keepTally(call, id, { sent, held: right, more })
  }
}

/** What somebody need not hear any more leaves in no mail either. */
export function forgetHeld(call: ChangeCall, person: string, link: string, text: string) {
  const { held, ...tally } = tallyOf(call, person)
  const left = held.filter(notice => notice.link !== link || notice.text !== text)
  if (left.length < held.length) keepTally(call, person, { ...tally, held: left })
}

const keepTally = (call: ChangeCall, id: string, tally: Tally) =>
  call.records(MailTallies).put({ id, ...tally, isHolding: tally.held.length > 0 })

export const mailHeld = job<{ person: string }>('notify.mail', {
  // while the company is paused it waits with all other mails, from which whoever is erased is taken out
  always: true,
  run(call, { person }) {
    const member = call.member(person)
    const { held } = tallyOf(call, person)
    if (member?.signIn) {
      if (held.length) sendNotices(call, member, held)
    } else call.records(MailTallies).remove(person)
  },
})

function sendNotices(call: ChangeCall, { id, email }: Member, notices: MailedNotice[]) {
  const { sent, more } = tallyOf(call, id)
  keepTally(call, id, { sent: [...sent, call.now.toISOString()], held: [], more: 0 })
  const only = notices.length === 1 && !more ? notices[0] : undefined
  mail(call, {
    to: email,
    subject: only ? subjectOf(only.text) : `${notices.length + more} more updates in VexoKX`,
    lines: [...notices.map(({ text }) => text), ...(more ? [`And ${more} more.`] : [])],
    button: {
      label: only ? 'Open it in VexoKX' : 'See them in VexoKX',
      url: pageAddress(call, only?.link || 'notify.inbox'),
    },
    foot: 'Choose what reaches you by email under Notification settings in VexoKX.',
  })
}

const subjectOf = (text: string) => (text.length > 120 ? `${text.slice(0, 119)}…` : text)

function tallyOf(call: ChangeCall, person: string): Tally {
  const { sent, held, more = 0 } = call.records(MailTallies).get(person) ?? { sent: [], held: [] }
  const hourAgo = new Date(call.now.getTime() - HOUR).toISOString()
  return { sent: sent.filter(at => at > hourAgo), held, more }
}
