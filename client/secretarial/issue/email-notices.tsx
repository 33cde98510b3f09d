/*
 * Offers to email the notices among the papers just issued to the members or directors who have an
 * address. One press sends the unsent papers one after another, each to the whole list. The ids
 * that went out are kept in state, and the button, the warning about signatures and a second
 * attempt all go by them.
 */
import { useState } from 'react'
import type { PaperKind } from '../../../model/secretarial/book'
import type { BookView } from '../../../model/secretarial/book-view'
import type { IssuedPaper } from '../../../model/secretarial/methods'
import { plural } from '../../../model/words'
import { emailsLeave } from '../../core/mail-state'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { TitledCard } from '../../ui/titled-card'
import { NOT_EMAILED, toastEmailed } from '../../ui/toast-emailed'

interface EmailNoticesProps {
  papers: IssuedPaper[]
  /** members get them, else the directors */
  general: boolean
  view: BookView
}

/**
 * Papers of other kinds, such as minutes, are never offered here.
 */
const TO_SEND: PaperKind[] = ['notice', 'circular', 'proxy']

/** Sends the notice to everybody whom the meeting concerns. */
export function EmailNotices({ papers, general, view }: EmailNoticesProps) {
  const { busy, step } = useStep()
  const notices = papers.filter(({ kind }) => TO_SEND.includes(kind))
  const [sent, setSent] = useState<string[]>([])
  // People without an address drop out: of five directors with three addresses, the count and the
  // names shown are those three.
  const recipients = (general ? view.members : view.directors).flatMap(({ name, email }) =>
    email ? [{ name, email }] : [],
  )
  // a circular goes out to be signed
  const isUnsigned = notices.some(({ id, kind, isOut }) => kind === 'notice' && isOut && !sent.includes(id))
  const wentTo = `Emailed to ${plural(recipients.length, general ? 'member' : 'director')}.`
  const send = () =>
    step('send', async () => {
      // those that went out don't go again when a later one fails
      for (const { id } of notices.filter(({ id }) => !sent.includes(id))) {
        // An id is noted only after its own call has succeeded. If the second of three fails, the
        // loop ends there, and the next press starts with the second.
        await rpc('cosec.send', id, recipients, '')
        // Adds to the latest list, because `sent` in this closure stays as it was when the button
        // was pressed.
        setSent(was => [...was, id])
      }
      toastEmailed(wentTo)
    })
  // Nothing to send, nothing shown. It stands below the hooks, which must run in every render.
  if (!notices.length) return null
  return (
    <TitledCard title={notices.length === 1 ? 'Send it by email' : 'Send them by email'}>
      {!recipients.length && (
        <p className="text-muted text-sm">Add their email addresses in Company to email notices.</p>
      )}
      {isUnsigned && (
        <NoteBox className="mb-4">
          Not everyone has signed yet, so it would go out without their signatures. Once they have, email it
          from the minute book.
        </NoteBox>
      )}
      {recipients.length > 0 && (
        <div className="flex flex-wrap items-center gap-x-6 gap-y-3">
          <p className="min-w-0 grow basis-64 text-muted text-sm">
            To {recipients.map(({ name }) => name).join(', ')}, with the PDF attached.
          </p>
          {sent.length < notices.length ? (
            <Button disabled={Boolean(busy)} onClick={send}>
              {busy ? 'Sending…' : 'Email now'}
            </Button>
          ) : (
            <p className="text-good text-sm">{emailsLeave() ? wentTo : NOT_EMAILED}</p>
          )}
        </div>
      )}
    </TitledCard>
  )
}
