/*
 * Lets one person read a compliance request, add or remove files and send a reply, with the token
 * naming the request in each call. OpenedRequest loads the request and holds it; Request draws it
 * and lends Files and Reply one shared function for running calls. Uploading, removing and
 * replying each bring back the whole request, which replaces the held one, so the screen follows
 * the server and doesn't patch its own copy. RequestPage only adds a frame, and AskedPage uses
 * OpenedRequest without it.
 */
import { Upload, X } from 'lucide-react'
import { useState } from 'react'
import { LONGEST_REPLY, type PublicRequest } from '../../../model/compliance/request'
import { longDayText } from '../../../model/dates'
import { errorOr } from '../../core/error-texts'
import { RpcError, rpc } from '../../core/rpc'
import { sizeText } from '../../core/sizes'
import { useLoaded } from '../../core/use-loaded'
import { BrandLockup } from '../../ui/brand/brand-lockup'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { useFilePicker } from '../../ui/form/use-file-picker'
import { useFileSaving } from '../../ui/form/use-file-saving'
import { Loading } from '../../ui/loading'
import { ErrorState } from '../../ui/states'

/** What somebody outside the company was asked for, and nothing else: they answer without an account. */
export const RequestPage = ({ token }: { token: string }) => (
  <main className="quiet-scroll h-full overflow-y-auto">
    <div className="mx-auto max-w-[560px] px-5 py-8">
      <div className="mb-8">
        <BrandLockup />
      </div>
      <OpenedRequest token={token} />
    </div>
  </main>
)

export function OpenedRequest({ token }: { token: string }) {
  const { data, setData, failure, error, reload } = useLoaded(() => rpc('req.load', token), [token], {
    live: false,
  })
  // These failures are taken as final, so the error view below gets no retry. Any other failure,
  // such as a lost connection, keeps it.
  const isGone = failure instanceof RpcError && GONE.includes(failure.code)
  // Data is looked at before the error: as long as there is a request to show, neither the loading
  // view nor an error takes its place, and a half-written reply stays mounted.
  if (data) return <Request token={token} request={data} onChange={setData} />
  if (!error) return <Loading label="Opening the request" />
  return (
    <ErrorState
      compact
      title={isGone ? "This link doesn't work" : "Couldn't open the request"}
      error={error}
      {...(!isGone && { retry: () => void reload() })}
    />
  )
}

/**
 * Stands below its reader without harm, since the component reads it on render, when the module
 * has already run.
 */
const GONE = ['notfound', 'forbidden', 'input', 'expired']
/**
 * The sentence on file kinds in Files says the same in words, so both change together.
 */
const TYPES = '.pdf,.png,.jpg,.jpeg,.gif,.webp,.heic,.doc,.docx,.xls,.xlsx,.csv,.txt'
/**
 * Counted in steps of 1024, so 1 MB is 1,048,576 bytes.
 */
const MB = 1024 * 1024

interface RequestProps {
  token: string
  request: PublicRequest
  onChange(request: PublicRequest): void
}

function Request({ token, request, onChange }: RequestProps) {
  const { by, company, who, ask, due, task, detail, type, st, closed, why, msg } = request
  const [status, setStatus] = useState('')
  const [isBusy, setBusy] = useState(false)
  // Closed and answered are separate states. A closed request takes nothing more. An answered
  // Document request that isn't closed still accepts uploads, but its reply form and the remove
  // buttons are gone.
  const isOpen = !closed && st === 'Open'

  // Runs one change for the whole page. The busy flag disables the buttons in Files and Reply
  // alike, so an upload and a reply can't be started on top of each other. The old message is
  // cleared first, and the success text appears only once the new request has been passed up. A
  // failure leaves the request as it was and ends here as text, which is why callers may drop the
  // promise.
  async function act(said: string, work: () => Promise<PublicRequest>) {
    setBusy(true)
    setStatus('')
    try {
      onChange(await work())
      setStatus(said)
    } catch (error) {
      setStatus(errorOr(error, 'Something went wrong.'))
    } finally {
      setBusy(false)
    }
  }
  return (
    <>
      <p className="text-muted text-sm">
        {[`${by}${company && ` at ${company}`} asks`, who].filter(Boolean).join(' ')}
      </p>
      <h1 className="mt-1 break-words font-semibold text-2xl tracking-[-0.02em]">{ask}</h1>
      <p className="mt-2 text-muted text-sm">
        {due && `Needed by ${longDayText(due)}`}
        {due && task && <br />}
        {task && `For: ${task}`}
      </p>
      {detail && (
        <p className="mt-4 whitespace-pre-line break-words rounded-lg bg-surface px-4 py-3 text-sm">
          {detail}
        </p>
      )}
      {closed && (
        <p role="status" className="mt-5 rounded-lg border border-line px-4 py-3 text-sm">
          {why}
        </p>
      )}
      {!closed && st !== 'Open' && (
        <p className="mt-5 rounded-lg bg-good-soft px-4 py-3 text-sm">
          You replied: {st}.{type === 'Document' && ' You can still add a file you forgot.'}
        </p>
      )}
      {type === 'Document' && (
        <Files token={token} request={request} isBusy={isBusy} act={act} onRefuse={setStatus} />
      )}
      {isOpen && <Reply token={token} type={type} isBusy={isBusy} act={act} />}
      {st !== 'Open' && msg && (
        <p className="mt-4 whitespace-pre-line break-words text-sm">Your message: “{msg}”</p>
      )}
      <p role="status" className="mt-4 min-h-6 text-sm">
        {status}
      </p>
    </>
  )
}

/**
 * What both changing parts get from Request; act comes from there so that they share one busy flag
 * and one status line.
 */
interface StepProps {
  token: string
  isBusy: boolean
  act(said: string, work: () => Promise<PublicRequest>): Promise<void>
}

interface FilesProps extends StepProps {
  request: PublicRequest
  /**
   * For a refusal decided in the browser: it writes the status line without a call and without
   * going busy.
   */
  onRefuse(why: string): void
}

function Files({ token, request, isBusy, act, onRefuse }: FilesProps) {
  const { files, maxMb, closed, st } = request
  const { sent, saveFile } = useFileSaving()
  function upload(file: File) {
    // The limit itself is allowed: with a maxMb of 10, a file of 10,485,760 bytes goes through and
    // one byte more is refused before anything is sent.
    if (file.size > maxMb * MB) return onRefuse(`That file is over ${maxMb} MB.`)
    // The whole sending runs inside act, parts included, so the page stays busy until the final
    // answer with the updated request is there.
    void act(`Uploaded ${file.name}.`, () =>
      saveFile(file, ({ name, b64 }) => rpc('req.upload', token, { name, b64 }), {
        sendPart: part => rpc('req.part', token, part),
      }),
    )
  }
  const { pick, picker } = useFilePicker(TYPES, upload)
  return (
    <section className="mt-6">
      <h2 className="mb-2 font-semibold text-base">Your files</h2>
      {!files.length && (
        <p className="text-muted text-sm">PDF, photos, Word, Excel, CSV or TXT, up to {maxMb} MB each.</p>
      )}
      <ul className="divide-y divide-line rounded-lg border border-line empty:hidden">
        {files.map(({ id, name, size }) => (
          <li key={id} className="flex items-center gap-3 px-3 py-2 text-sm">
            <span className="min-w-0 grow truncate">{name}</span>
            <span className="text-compact text-muted">{sizeText(size)}</span>
            {!closed && st === 'Open' && (
              <Button
                variant="ghost"
                size="icon"
                aria-label={`Remove ${name}`}
                disabled={isBusy}
                onClick={() => act(`Removed ${name}.`, () => rpc('req.remove', token, id))}
              >
                <X />
              </Button>
            )}
          </li>
        ))}
      </ul>
      {!closed && (
        <Button variant="outline" className="mt-3" disabled={isBusy} onClick={pick}>
          <Upload /> {sent ? `Sending… ${sent}` : isBusy ? 'One moment…' : 'Upload a file'}
        </Button>
      )}
      {picker}
    </section>
  )
}

/**
 * Keyed by request type, for the button that sends 'done'. A type without an entry would leave
 * that button blank.
 */
const MAIN_STEPS = {
  Document: "I've uploaded everything",
  Answer: 'Send my answer',
  Action: 'Mark as done',
}

/**
 * The typed message goes along with either button, so declining can carry a reason. On failure the
 * form stays mounted and keeps the draft. Once the request comes back with a state other than
 * Open, Request stops drawing this part, so nothing has to clear the field.
 */
function Reply({ token, type, isBusy, act }: StepProps & Pick<PublicRequest, 'type'>) {
  const [msg, setMsg] = useState('')
  const isQuestion = type === 'Answer'
  const respond = (action: 'done' | 'decline', said: string) =>
    act(said, () => rpc('req.respond', token, { action, msg }))
  return (
    <section className="mt-6">
      <Field label={isQuestion ? 'Your answer' : 'Message'} optional={!isQuestion}>
        <FormTextArea rows={isQuestion ? 5 : 3} maxLength={LONGEST_REPLY} value={msg} onChange={setMsg} />
      </Field>
      <div className="mt-3 flex flex-wrap justify-end gap-2">
        <Button
          variant="outline"
          disabled={isBusy}
          onClick={() => respond('decline', "Sent. They know you can't provide it.")}
        >
          I can't
        </Button>
        <Button disabled={isBusy} onClick={() => respond('done', 'Sent. Thank you!')}>
          {MAIN_STEPS[type]}
        </Button>
      </div>
    </section>
  )
}
