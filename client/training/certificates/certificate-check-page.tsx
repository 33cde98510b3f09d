/*
 * Answers whether a certificate stands, first for the token the page is given and then for numbers
 * typed into the form. The page keeps the current number in state. A typed one becomes an id, goes
 * into the address bar and the state, and so makes Answer start afresh and ask the server. What
 * comes back ends as a verdict with the certificate and its facts, as an error or, until then, as
 * a loading note. The PDF is asked for with the same number as the check.
 */
import { Download, ShieldAlert, ShieldCheck } from 'lucide-react'
import { useEffect, useState } from 'react'
import {
  type Certificate,
  certDate,
  certDuration,
  certificateIdOf,
  certNumber,
} from '../../../model/training/certificate'
import { openFileData } from '../../core/open-file'
import { isUnanswered, RpcError, rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Input } from '../../ui/input'
import { Loading } from '../../ui/loading'
import { mergeClasses } from '../../ui/merge-classes'
import { ErrorState } from '../../ui/states'
import { CertificateArt } from './certificate-art'
import { FactList } from './fact-list'

/** For whoever holds a certificate, on paper or as a file, and wants to know whether it stands. */
export function CertificateCheckPage({ token }: { token: string }) {
  const [number, setNumber] = useState(token)
  // Text that gives no id changes nothing: the address, the number and the answer on screen stay
  // as they are.
  const check = (typed: string) => {
    const id = certificateIdOf(typed, number)
    if (!id) return
    // Replaces the history entry instead of adding one, so Back leaves the check page and doesn't
    // step through the numbers that were tried.
    history.replaceState(null, '', `/c/${id}`)
    setNumber(id)
  }
  return (
    <main className="quiet-scroll h-full overflow-y-auto">
      <div className="mx-auto grid max-w-[1120px] gap-6 px-4 py-6 sm:px-6">
        <header className="flex flex-wrap items-center justify-between gap-3">
          <h1 className="font-semibold text-reading">Certificate check</h1>
          <NumberForm onCheck={check} />
        </header>
        {/* nothing of one certificate may stand there for another number */}
        <Answer key={number} number={number} />
        <p className="text-center text-compact text-muted">Checked on VexoKX</p>
      </div>
    </main>
  )
}

/**
 * Words a failure in two ways. A call without an answer or a paused company says the check can't
 * be made now, and other errors say that no certificate was found, so a dropped connection doesn't
 * read as a verdict.
 */
function Answer({ number }: { number: string }) {
  const { data, error, failure, reload } = useLoaded(() => rpc('cert.check', number), [number], {
    live: false,
  })
  useEffect(() => {
    if (data) document.title = `${data.name}: ${data.course} · Certificate check`
  }, [data])
  // Comes before the look at the error, so a certificate that is there is shown even if an error
  // is set as well.
  if (data) return <Checked certificate={data} number={number} />
  return error ? (
    <ErrorState
      title={isNotChecked(failure) ? "This certificate can't be checked now" : 'No certificate found'}
      error={error}
      retry={reload}
    />
  ) : (
    <Loading label="Checking the certificate" />
  )
}

/** The line dropped, or its company is paused: neither says anything about the certificate. */
const isNotChecked = (failure: unknown) =>
  isUnanswered(failure) || (failure instanceof RpcError && failure.code === 'paused')

/**
 * The typed text lives here and not in the page, so a keystroke doesn't render the answer again.
 * The page hears of it on submit.
 */
function NumberForm({ onCheck }: { onCheck(typed: string): void }) {
  const [typed, setTyped] = useState('')
  return (
    <form
      className="flex gap-2 max-sm:w-full"
      onSubmit={event => {
        // Without this the browser would send the form itself and load the page anew.
        event.preventDefault()
        onCheck(typed)
      }}
    >
      <Input
        aria-label="Certificate number"
        placeholder="Certificate number"
        autoComplete="off"
        autoCapitalize="characters"
        spellCheck={false}
        maxLength={60}
        value={typed}
        onChange={event => setTyped(event.target.value)}
        className="sm:w-44"
      />
      <Button type="submit" size="icon" aria-label="Check">
        <ShieldCheck />
      </Button>
    </form>
  )
}

function Checked({ certificate, number }: { certificate: Certificate; number: string }) {
  const { name, course, role, issuedAt, score, minutes, company, id } = certificate
  // FactList leaves out a row whose value is empty, so a missing score or time is spelled out as
  // 'Not shown' to keep its row. The score is compared with null, so a score of 0 still reads
  // '0%'.
  const facts: [string, string][] = [
    ['Name', name],
    ['Course', course],
    ['Role', role],
    ['Issued', certDate(issuedAt)],
    ['Score', score === null ? 'Not shown' : `${score}%`],
    ['Time', certDuration(minutes) || 'Not shown'],
    ['Company', company],
    ['Number', certNumber(id)],
  ]
  return (
    <>
      <Verdict certificate={certificate} number={number} />
      <CertificateArt certificate={certificate} />
      <FactList facts={facts} />
      {/* anybody can found a company of any name */}
      <p className="text-compact text-muted">
        Each company writes its own name and courses. If in doubt, call the company at a number you found
        elsewhere.
      </p>
    </>
  )
}

/**
 * A withdrawn certificate changes the icon, the colours and the words, and takes the PDF button
 * away. The reason is added only if there is one: with the note 'Wrong name' the text goes on as
 * ': Wrong name.', and with an empty note the sentence ends after the date.
 */
function Verdict({ certificate, number }: { certificate: Certificate; number: string }) {
  const { revoked, revokedAt, revokeNote } = certificate
  // There is one step here, so any busy value means that the PDF is being made. The button is
  // disabled meanwhile, which keeps a second click from asking for another.
  const { busy, step } = useStep()
  const Icon = revoked ? ShieldAlert : ShieldCheck
  return (
    <section
      className={mergeClasses(
        'flex items-center gap-4 rounded-lg border border-line bg-card p-4 sm:p-5',
        revoked && 'border-bad bg-bad-soft',
      )}
    >
      <span
        className={mergeClasses(
          'grid size-11 shrink-0 place-items-center rounded-full',
          revoked ? 'text-bad' : 'bg-good-soft text-good',
        )}
      >
        <Icon aria-hidden="true" className="size-6" />
      </span>
      <div className="min-w-0 grow">
        <h2 className="font-semibold text-lg">
          {revoked ? 'This certificate was withdrawn' : 'This certificate is on record'}
        </h2>
        <p className="text-muted text-sm">
          {revoked
            ? `Withdrawn on ${certDate(revokedAt)}${revokeNote && `: ${revokeNote}`}. It no longer stands.`
            : 'It was given with VexoKX, and it still stands. We have not verified the company. Compare it with the certificate in front of you.'}
        </p>
      </div>
      {!revoked && (
        <Button
          className="max-sm:hidden"
          disabled={Boolean(busy)}
          onClick={() => step('pdf', async () => openFileData(await rpc('cert.check.pdf', number)))}
        >
          <Download />
          {busy ? 'Making…' : 'Download PDF'}
        </Button>
      )}
    </section>
  )
}
