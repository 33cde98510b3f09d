/*
 * Shows the papers of an issued letter as filed, each with a button for its PDF and a box for
 * emailing it. The issue result brings the papers and the count of signatures still asked for; a
 * count of 0 hides the note about waiting. The address box starts from the suggested recipients
 * and is free to edit after that. Sending names the paper by its id, so the box needs nothing but
 * the parsed addresses.
 */
import { CircleCheck } from 'lucide-react'
import { useState } from 'react'
import type { BookPerson } from '../../../model/secretarial/book'
import type { IssuedPaper, IssueResult } from '../../../model/secretarial/methods'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { useStep } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { toastEmailed } from '../../ui/toast-emailed'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'
import { useWorkToKeep } from '../issue/use-work-to-keep'
import { typedAddresses } from '../minute-book/recipients'
import { usePaperFile } from '../use-paper-file'

/** What was filed, to open and to send. */
export function IssuedLetter({ issued, recipients }: { issued: IssueResult; recipients: BookPerson[] }) {
  // The letter is already filed when this shows, so there is no draft to hold on to.
  useWorkToKeep(false)
  return (
    <div className="mx-auto grid max-w-xl gap-6 px-4 py-12 md:px-8">
      {issued.docs.map(paper => (
        <FiledPaper key={paper.id} paper={paper} isSigned={!issued.asked} recipients={recipients} />
      ))}
    </div>
  )
}

interface FiledPaperProps {
  paper: IssuedPaper
  /** by everybody who signs here */
  isSigned: boolean
  recipients: BookPerson[]
}

function FiledPaper({ paper, isSigned, recipients }: FiledPaperProps) {
  // While busy the button is disabled, so a second press can't ask for the same PDF again.
  const { busy, open } = usePaperFile(paper.id)
  return (
    <>
      <div role="status">
        <h3 className="flex items-center gap-2 font-semibold text-lg">
          <CircleCheck aria-hidden="true" className="size-5 text-good" />
          Issued and filed
        </h3>
        <p className="mt-1">{paper.title}</p>
        <p className="text-compact text-muted">{paper.folder.replaceAll('/', ' › ')}</p>
      </div>
      <Button variant="outline" className="justify-self-start" disabled={busy} onClick={open}>
        Open the PDF
      </Button>
      {!isSigned && (
        <NoteBox>
          It still waits for signatures. To send it signed, email it from the minute book once everyone has
          signed.
        </NoteBox>
      )}
      <EmailBox paper={paper} recipients={recipients} />
    </>
  )
}

function EmailBox({ paper, recipients }: { paper: IssuedPaper; recipients: BookPerson[] }) {
  // Runs for the first render only, so recipients that change later don't overwrite what was
  // typed. A person without an email yields an empty array, which flatMap drops: of three people
  // with one lacking an email, two addresses are joined.
  const [typed, setTyped] = useState(() => recipients.flatMap(({ email }) => email || []).join(', '))
  const { busy, step } = useStep()
  const { run: once } = useIdempotentSubmit()
  // Parsed on every render, so the button goes dead as soon as the box holds no address.
  const addresses = typedAddresses(typed)
  const send = () =>
    step('send', async () => {
      // Only addresses are typed here, so the name stays blank.
      const to = addresses.map(email => ({ name: '', email }))
      // A send that fails keeps its key, so pressing again repeats the same request instead of
      // making a new one.
      const { sent } = await once(() => rpc('cosec.send', paper.id, to, ''))
      toastEmailed(`Emailed to ${sent}.`)
      // Reached only when the call succeeded; after a failure the addresses stay in the box for
      // another try.
      setTyped('')
    })
  return (
    <div className="grid gap-3 rounded-lg border border-line bg-card p-4">
      <Field label="Email it (optional)" hint="Email addresses, separated by commas.">
        <FormTextArea rows={2} value={typed} onChange={setTyped} />
      </Field>
      <Button className="justify-self-start" disabled={!addresses.length || Boolean(busy)} onClick={send}>
        {busy ? 'Sending…' : 'Send with the PDF'}
      </Button>
    </div>
  )
}
