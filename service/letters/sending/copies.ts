import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { Copies, copyId, type IssuedDocument, IssuedDocuments } from './issued-documents'

interface Share {
  document: string
  people: string[]
  /** it goes into their documents without a word */
  quiet?: boolean
}

/** More copies than these are made in steps, so that whoever sends needn't wait for thousands. */
const AT_ONCE = 100

/** Gives people their copies, and tells them unless it's to be quiet. */
export const deliver = (call: ChangeCall, document: string, people: string[], quiet = false) =>
  inShares(call, delivery, { document, people, quiet })

export const delivery = job<Share>('docs.deliver', {
  run(call, { document, people, quiet }) {
    const issued = call.records(IssuedDocuments).need(document)
    const copies = call.records(Copies)
    for (const personId of people)
      copies.add({
        id: copyId(document, personId),
        document,
        personId,
        at: issued.at,
        needsAck: issued.needsAck,
        seen: '',
        acked: '',
        reminded: '',
        isDone: false,
        isHidden: isHidden(issued),
      })
    if (!quiet && !isHidden(issued)) tellOf(call, issued, people)
  },
})

/** Takes what went to several off the lists of whoever got it, or puts it back, as it now stands. */
export function showOrHide(call: ChangeCall, document: string) {
  const people = call
    .records(Copies)
    .find({ document })
    .map(({ personId }) => personId)
  inShares(call, hiding, { document, people })
}

export const hiding = job<Share>('docs.hide', {
  run(call, { document, people }) {
    const isHiddenNow = isHidden(call.records(IssuedDocuments).need(document))
    const copies = call.records(Copies)
    for (const person of people) {
      const copy = copies.get(copyId(document, person))
      if (copy && copy.isHidden !== isHiddenNow) copies.change(copy.id, { isHidden: isHiddenNow })
    }
  },
})

/** Whoever got a letter still sees that it was withdrawn, and why. */
const isHidden = ({ status, archived, personId }: IssuedDocument) =>
  archived || (status === 'withdrawn' && !personId)

function tellOf(call: ChangeCall, { title, by, needsAck }: Rec<IssuedDocument>, people: string[]) {
  const sender = call.member(by)?.name ?? 'Your company'
  notify(call, {
    to: people,
    by,
    kind: 'documents',
    event: 'docs.sent',
    text: `${sender} sent you ${title}${needsAck ? '. Please confirm that you have read it' : ''}`,
    link: 'docs.inbox',
  })
}

function inShares(call: ChangeCall, work: typeof delivery | typeof hiding, { people, ...rest }: Share) {
  const shares = people.flatMap((_id, place) =>
    place % AT_ONCE ? [] : { ...rest, people: people.slice(place, place + AT_ONCE) },
  )
  const [only, ...more] = shares
  if (more.length) call.inSteps(work, shares, { key: rest.document })
  else if (only) work.run(Object.assign(call, { prepared: undefined }), only)
}
