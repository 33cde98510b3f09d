/*
 * Takes a joiner's acceptance of the contract documents and sends it with the hash of each
 * document they were shown. Signing needs the tick first; where every document is already
 * accepted, the same button just sends the details again. The button moves from `open` to `busy`
 * to `done`, and `onSent` follows after a short pause. A failure opens the button again, and one
 * that speaks of a change also clears the tick and asks the parent for the documents anew.
 */
import { ArrowRight, Check, PenLine, ShieldCheck } from 'lucide-react'
import { useState } from 'react'
import type { JoinDocument } from '../../../../../model/hiring/join-document'
import { errorString } from '../../../../core/error-texts'
import { Button } from '../../../../ui/button'
import { FormError } from '../../../../ui/form/form-error'
import { Spinner } from '../../../../ui/spinner'
import { TickBox } from '../tick-box'
import type { JoinApi } from '../use-join-api'

/**
 * `documents` must hold at least one entry. `onSent` comes only after a successful call, and then
 * 1.1 seconds late.
 */
interface AcceptSectionProps {
  join: JoinApi
  documents: JoinDocument[]
  onSent(): void
  /** what they read isn't what stands there by now */
  onChanged(): void
}

/** Long enough to see that it's signed. */
const SHOWS_SIGNED = 1100

export function AcceptSection({ join, documents, onSent, onChanged }: AcceptSectionProps) {
  const [isAgreed, setAgreed] = useState(false)
  // `done` is an end state: nothing here leads out of it, so the button stays disabled until the
  // parent swaps the page. Only a failure goes back to `open`.
  const [state, setState] = useState<'open' | 'busy' | 'done'>('open')
  const [error, setError] = useState('')
  // The cast only quiets the type checker. With an empty list `first` would be undefined and the
  // render would throw, so the parent has to rule that out, as `ContractStep` does.
  const [first] = documents as [JoinDocument]
  const isOne = documents.length === 1
  // One open document is enough to ask for a signature: with two of three accepted, the tick box
  // is shown and all three hashes are sent.
  const isSigned = documents.every(({ status }) => status === 'accepted')

  const accept = async () => {
    setState('busy')
    setError('')
    try {
      // Ties the acceptance to the texts on screen: documents a and b with hashes x and y become
      // `{ a: 'x', b: 'y' }`. Ids must differ, or the later hash replaces the earlier one.
      const hashes = Object.fromEntries(documents.map(({ id, hash }) => [id, hash]))
      // Without the tick box `isAgreed` stays false, so for signed documents `isSigned` stands in
      // for it.
      await join.call('join.accept', hashes, isAgreed || isSigned)
      setState('done')
      setTimeout(onSent, SHOWS_SIGNED)
    } catch (failure) {
      const text = errorString(failure)
      setError(text)
      setState('open')
      // The wording of the error decides here, in upper or lower case. A message reworded without
      // "changed" would leave the tick standing and the documents unrefreshed.
      if (!/changed/i.test(text)) return
      // The tick was given for the earlier text, so it mustn't carry over to the new one.
      setAgreed(false)
      onChanged()
    }
  }
  return (
    <section className="mt-12 grid gap-5 border-line border-t pt-8">
      <h2 className="font-semibold text-xl tracking-[-0.015em]">
        {isSigned ? 'Already signed' : 'Accept and sign'}
      </h2>
      {isSigned ? (
        <p className="rounded-lg border border-line bg-card p-5 text-sm">
          You signed {isOne ? 'this contract' : 'these documents'}
          {first.acceptedAt && ` on ${dayText(first.acceptedAt)}`}. Nothing you changed is in{' '}
          {isOne ? 'it, so it stays' : 'them, so they stay'} signed. Send your details again to finish.
        </p>
      ) : (
        <>
          <div className="rounded-lg border border-line-strong bg-card p-5 text-reading">
            <TickBox
              on={isAgreed}
              onChange={on => {
                // An error from the last try goes as soon as the box is touched.
                setAgreed(on)
                setError('')
              }}
            >
              I, {first.person.legalName}, have read{' '}
              {isOne
                ? 'this contract and I accept it.'
                : `all ${documents.length} documents and I accept them.`}
            </TickBox>
          </div>
          <div className="text-sm">
            <p>By ticking this and pressing Accept and sign, I agree to:</p>
            <ul className="mt-3 grid gap-2">
              {first.accepts.map(point => (
                <li key={point} className="flex gap-2.5">
                  <ShieldCheck aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-good" />
                  {point}
                </li>
              ))}
            </ul>
          </div>
          <p className="text-compact text-muted">
            Signing as {first.person.legalName}
            {first.person.email && ` (${first.person.email})`}. We keep the time, your device's address and
            browser, and a fingerprint of {isOne ? 'this' : "each document's"} exact text, so it can't be
            changed later.
          </p>
        </>
      )}
      <div className="sticky bottom-0 -mx-5 flex flex-wrap items-center gap-3 border-line border-t bg-background px-5 py-4 *:[[role=alert]]:basis-full">
        <FormError error={error} />
        <Button
          className="h-11 px-6 max-sm:grow"
          disabled={state !== 'open' || !(isAgreed || isSigned)}
          onClick={accept}
        >
          {state === 'busy' ? <Spinner /> : state === 'done' ? <Check /> : !isSigned && <PenLine />}
          {isSigned
            ? SENDING[state]
            : state === 'open' && !isOne
              ? `Accept and sign all ${documents.length}`
              : SIGNING[state]}
          {state === 'open' && <ArrowRight />}
        </Button>
        {state === 'open' && !isAgreed && !isSigned && (
          <p role="status" className="text-compact text-muted">
            Tick the box to accept.
          </p>
        )}
      </div>
    </section>
  )
}

/**
 * Both are looked up by `state`. `SIGNING.open` is seen only with a single document, as several
 * read, for example, "Accept and sign all 3".
 */
const SIGNING = { open: 'Accept and sign', busy: 'Signing', done: 'Signed' }
const SENDING = { open: 'Send my details again', busy: 'Sending', done: 'Sent' }

/**
 * Gives "5 March 2025" for noon UTC on that day. The day is that of the device's time zone, so a
 * time near midnight can show as the neighbouring date.
 */
const dayText = (at: string) =>
  new Date(at).toLocaleDateString('en-GB', { day: 'numeric', month: 'long', year: 'numeric' })
