import { DAYS, dayAt, momentOf, oneOf, random, words } from './filler.mjs'

const DOCUMENTS = 300_000
const LETTERS = 50_000
/** To everybody each. */
const NOTICES = 20
const DAY = 86_400_000
const ABOUT_PEOPLE = ['contract', 'nid', 'certificate', 'warning', 'leave_paper', 'agreement', 'pay_change']
const OWN = ['trade_licence', 'bill', 'minutes', 'policy', 'insurance', 'lease']

/** Two in five are bills of the entries that have one, one in ten is another paper of the company's own. */
export function fillDocuments({ add, like }, people, withBill) {
  const [file] = like('file', "doc LIKE '%application/pdf%'")
  for (let place = 0; place < DOCUMENTS; place++) {
    const day = dayAt(place / DOCUMENTS)
    const bill = place % 5 < 2 && withBill[Math.floor(place * 0.4)]
    const isOwn = bill || place % 10 === 3
    const person = isOwn ? undefined : oneOf(people)
    const title = bill ? `Bill ${words(2)}` : words(3)
    const expires = isOwn && !bill && !random(3) ? dayAt(1 + random(100) / 1000) : ''
    const at = momentOf(day)
    add('document', `d${place}`, {
      ...{
        title,
        type: bill ? 'bill' : oneOf(isOwn ? OWN : ABOUT_PEOPLE),
        personId: person?.id ?? '',
        folder: '',
      },
      ...{ access: bill ? 'owners' : oneOf(['everyone', 'managers', 'hr', 'owners']), issued: day, expires },
      ...{ until: expires || '9999-12-31', file: `f${place}`, at, changedAt: at, readAt: at, by: '' },
      ...{ module: bill ? 'accounting' : isOwn ? 'hub' : oneOf(['hub', 'people', 'time', 'docs']) },
      ...{ status: random(50) ? 'filed' : oneOf(['archived', 'withdrawn', 'older', 'review']) },
      ...{ names: [`${title}.pdf`, person?.name ?? ''], words: words(60) },
    })
    add('file', `f${place}`, { ...file, name: `${title}.pdf`, owner: `document:d${place}` })
    const to = `acc_journal:${bill}`
    if (bill) add('document_link', `d${place}:${to}`, { document: `d${place}`, to, label: 'Bill' })
  }
}

export function fillLetters({ add, like, personId }, people) {
  const by = personId('ayesha')
  const [issued] = like('issued_document', "doc LIKE '%Employment certificate%'")
  const [reference] = like('letter_reference')
  for (let place = 0; place < LETTERS; place++) {
    const day = dayAt(place / LETTERS)
    const at = momentOf(day)
    const person = oneOf(people)
    const id = `l${place}`
    const verify = `1.${id}`
    const ref = `PADMA/EMP/${day.slice(0, 4)}/${10_000 + place}`
    const needsAck = !random(3)
    const done = random(20) ? at : ''
    add('issued_document', id, {
      ...{ ...issued, ref, at, by, personId: person.id, words: `${person.name} Employment certificate` },
      ...{ letter: { ...issued.letter, verify }, isPrivate: !random(3), needsAck },
    })
    add('document_copy', `${id}.${person.id}`, {
      ...{ document: id, personId: person.id, at, needsAck, seen: done, acked: done, reminded: '' },
      ...{ isDone: Boolean(done), isHidden: false },
    })
    add('letter_reference', id, { ...reference, ref, verify, day, at, letter: id })
  }
}

export function fillNotices({ add, like, personId }, people) {
  const [notice] = like('notice', `doc LIKE '%"state":"posted"%'`)
  for (let place = 0; place < NOTICES; place++) {
    const id = `n${place}`
    const sentAt = momentOf(dayAt(1 - (20 * place + 1) / DAYS))
    const endsAt = new Date(Date.parse(sentAt) + 14 * DAY).toISOString()
    add('notice', id, {
      ...{ ...notice, title: words(4), sentAt, startsAt: sentAt, at: sentAt, endsAt, total: people.length },
      ...{ by: personId('ayesha'), audience: { everyone: true }, audienceText: 'everyone', eventAt: '' },
      ackBy: place % 2 ? endsAt : '',
    })
    for (const [at, { id: personId, name }] of people.entries()) {
      const isOpened = random(4) > 0
      add('notice_recipient', `${id}.${at}`, {
        ...{ notice: id, personId, name, kind: notice.kind, sentAt, signId: '', team: '', hiddenOn: '' },
        ...{ state: isOpened ? 'opened' : 'unopened', openedAt: isOpened ? sentAt : '', ackedAt: '' },
        ...{ signedAt: '', declinedAt: '', place: `${Number(isOpened)} ${name}` },
      })
    }
  }
}
