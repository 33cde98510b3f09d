/*
 * Shows one request for a document, an answer or an action, with the state of each person asked.
 * Which controls appear depends on who is looking: a person asked can upload, answer or decline
 * while both the request and their own part are open, and the asker or anyone with the right to
 * ask can remind, close, cancel or reopen. Server calls go through saveOr, and a falsy result ends
 * the handler with no success message. Replies and status changes then call onDone so the parent
 * can catch up.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { mayIn } from '../../../model/compliance/boot'
import {
  type ComplianceRequest,
  LONGEST_REPLY,
  REQUEST_STATUS,
  type RequestPerson,
} from '../../../model/compliance/request'
import { dueDateText } from '../../../model/due-date-text'
import { firstName } from '../../../model/names'
import { plural } from '../../../model/words'
import { toClipboard } from '../../core/clipboard'
import { rpc } from '../../core/rpc'
import { useTypingSaved } from '../../ui/back-layer'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { FormTextArea } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'
import { useFilePicker } from '../../ui/form/use-file-picker'
import { mergeClasses } from '../../ui/merge-classes'
import { saveOr } from '../data/save'
import { useCompliance } from '../data/use-compliance'
import { FileChip } from '../files/file-chip'
import { uploadFile, useRunningUpload } from '../files/running-upload'
import { PROOF_TYPES } from '../files/upload-button'
import { Initials } from '../kit/initials'
import { momentDay } from '../kit/moment-day'

interface RequestCardProps {
  request: ComplianceRequest
  /** the task's activity tells of it as well */
  onDone(): void
}

const TYPE_LABELS = { Document: 'Document', Answer: 'Question', Action: 'Action' }

export function RequestCard({ request, onDone }: RequestCardProps) {
  const { boot, nameOf } = useCompliance()
  const { type, ask, by, at, due, each, people, detail, st } = request
  // The viewer's own entry, if they were asked; it decides whether the reply box can show. People
  // reached by email alone don't match here, having no person id.
  const mine = people.find(({ person }) => person === boot.me.id)
  // Parts that don't apply are falsy and are filtered out before joining, so no stray separators
  // appear. Whether each person or any one must respond is said only when more than one was asked.
  const about = [
    TYPE_LABELS[type],
    `asked by ${nameOf(by)} ${momentDay(at)}`,
    due && `needed by ${dueDateText(due, boot.today)}`,
    people.length > 1 && (each ? 'from each person' : 'from any one'),
  ]
  // A request that is no longer open is dimmed but stays readable, and Steps may still offer to
  // reopen it. OwnReply needs both states to be open, so it goes away once the viewer's own part
  // is settled, even while others are still awaited.
  return (
    <article
      className={mergeClasses(
        'mb-3 rounded-lg border border-line bg-card p-4 text-sm',
        st !== 'Open' && 'opacity-75',
      )}
    >
      <header className="flex items-start gap-3">
        <div className="min-w-0 grow">
          <h4 className="font-medium">{ask}</h4>
          <p className="text-compact text-muted">{about.filter(Boolean).join(' · ')}</p>
        </div>
        <Badge tone={REQUEST_STATUS[st].tone}>{REQUEST_STATUS[st].label}</Badge>
      </header>
      {detail && <p className="mt-2 whitespace-pre-line break-words">{detail}</p>}
      <ul className="mt-3 space-y-2">
        {people.map((person, place) => (
          <Recipient key={place} request={request} person={person} place={place} />
        ))}
      </ul>
      {st === 'Open' && mine?.s === 'Open' && <OwnReply request={request} mine={mine} onDone={onDone} />}
      <Steps request={request} onDone={onDone} />
    </article>
  )
}

interface RecipientProps {
  request: ComplianceRequest
  person: RequestPerson
  /**
   * Index in request.people, which the link call uses to tell recipients apart. The list must
   * therefore be drawn unsorted and unfiltered, or a copied link would be for someone else.
   */
  place: number
}

function Recipient({ request, person, place }: RecipientProps) {
  const { boot, nameOf } = useCompliance()
  const { s, rs, at, msg, files, email } = person
  // Only recipients with an email get a link to copy, and only while the request is open. The
  // viewer needs the right to ask and must also be an admin or the one who asked.
  const mayCopy =
    request.st === 'Open' && email && mayIn(boot, 'ask') && (boot.me.admin || request.by === boot.me.id)
  // The first count in rs isn't shown as a reminder: rs 1 reads "Waiting", and rs 3 reads "Waiting
  // · reminded 2×".
  const state =
    s === 'Open'
      ? `Waiting${rs > 1 ? ` · reminded ${rs - 1}×` : ''}`
      : s === 'Provided'
        ? `Uploaded ${plural(files.length, 'file')}`
        : REQUEST_STATUS[s].label
  // An entry with an email is shown by that address and badged "Outside"; the others are looked up
  // by person id.
  const name = email ?? nameOf(person.person ?? '')
  return (
    <li className="flex gap-3 text-compact">
      <Initials name={name} />
      <div className="min-w-0 grow self-center">
        <p className="flex flex-wrap items-center gap-x-2">
          <span className="font-medium text-sm">{name}</span>
          {email && <Badge>Outside</Badge>}
          <span className="text-muted">
            {state}
            {at && ` · ${momentDay(at)}`}
          </span>
          {mayCopy && <LinkButton onClick={() => copyLink(request.id, place)}>Copy link</LinkButton>}
        </p>
        {msg && <p className="whitespace-pre-line break-words">“{msg}”</p>}
        <p className="mt-1 flex flex-wrap gap-1.5 empty:hidden">
          {boot.files
            .filter(({ id }) => files.includes(id))
            .map(file => (
              <FileChip key={file.id} file={file} />
            ))}
        </p>
      </div>
    </li>
  )
}

/**
 * Fetches a recipient's link and copies it, or shows it to be copied by hand when the clipboard
 * doesn't take it.
 */
async function copyLink(request: string, place: number) {
  // Left as a promise so that toClipboard is called straight from the click. Browsers may refuse a
  // clipboard write that comes too long after the user's gesture, which waiting for the server
  // first could cause.
  const link = rpc('legacy:apiKxReqLink', request, place).then(({ url }) => url)
  const copied = await saveOr('Not copied', () => toClipboard(link))
  // Three outcomes: a truthy answer means copied; a result with a falsy answer shows the link
  // itself for 60 seconds; no result means no message here. The second await reuses the same
  // promise, so no second link is asked for.
  if (copied?.answer) toast.success('Copied. Paste it to them.')
  else if (copied)
    toast('Copy this link and paste it to them:', { description: await link, duration: 60_000 })
}

/** For whoever was asked. */
function OwnReply({ request, mine, onDone }: RequestCardProps & { mine: RequestPerson }) {
  const { nameOf } = useCompliance()
  const { id, type, by } = request
  const [writes, setWrites] = useState(false)
  const [text, setText] = useState('')
  const running = useRunningUpload()
  // The running upload may have been started elsewhere. Progress shows only on the request it came
  // from, but isBusy holds back the buttons during any running upload.
  const isUploading = running?.from === id
  const [isSending, setSending] = useState(false)
  const isBusy = isSending || running !== undefined
  const typingSaved = useTypingSaved()
  const isQuestion = type === 'Answer'

  // Sends the viewer's part as done or declined. An answer to a question travels as "done" with
  // its text, and a refusal as "decline" with the reason; the plain buttons send an empty message.
  async function reply(action: 'done' | 'decline', msg = '') {
    setSending(true)
    const isSent = await saveOr('Not sent', () => rpc('legacy:apiKxReqMine', id, action, msg))
    setSending(false)
    // On failure the box stays open with its text, so the reply can be sent again.
    if (!isSent) return
    typingSaved()
    toast.success(action === 'decline' ? 'Sent. They know you can’t provide it.' : 'Sent. They’ve been told.')
    onDone()
  }
  // Uploading doesn't settle the request. For a document, the files gather in mine.files, and
  // "Send it" appears once there is at least one; more can be added before it is pressed.
  async function upload(file: File) {
    const isUp = await saveOr('Not uploaded', () =>
      uploadFile(file, { from: id }, data => rpc('legacy:apiKxReqUpload', id, data)),
    )
    if (isUp) toast.success('Uploaded. Tap Send it when everything is there.')
  }
  const { pick, picker } = useFilePicker(PROOF_TYPES, upload)
  return (
    <div className="mt-3 rounded-md bg-violet-soft p-3">
      <p className="mb-2 font-medium">This is for you.</p>
      <div className="flex flex-wrap gap-2">
        {!isQuestion && (
          <Button size="sm" variant="outline" disabled={isBusy} onClick={pick}>
            {isUploading ? `Uploading ${running.sent}` : 'Upload'}
          </Button>
        )}
        {type === 'Document' && mine.files.length > 0 && (
          <Button size="sm" disabled={isBusy} onClick={() => reply('done')}>
            {isSending ? 'Sending…' : 'Send it'}
          </Button>
        )}
        {type === 'Action' && (
          <Button size="sm" disabled={isBusy} onClick={() => reply('done')}>
            {isSending ? 'Sending…' : 'Mark done'}
          </Button>
        )}
        <Button size="sm" variant="outline" aria-expanded={writes} onClick={() => setWrites(!writes)}>
          {isQuestion ? 'Answer' : 'Can’t provide'}
        </Button>
      </div>
      {picker}
      {writes && (
        <div className="mt-3 grid gap-2">
          <FormTextArea
            aria-label={isQuestion ? 'Your answer' : 'Why'}
            placeholder={
              isQuestion ? 'Your answer' : `Why, so ${firstName(nameOf(by))} knows what to do next`
            }
            maxLength={LONGEST_REPLY}
            value={text}
            onChange={setText}
          />
          <Button
            size="sm"
            className="justify-self-start"
            disabled={isBusy || !text.trim()}
            onClick={() => reply(isQuestion ? 'done' : 'decline', text.trim())}
          >
            {isSending ? 'Sending…' : 'Send'}
          </Button>
        </div>
      )}
    </div>
  )
}

/**
 * The keys double as the actions sent to the server and the values as the messages shown after
 * them, so a new action needs an entry here to pass the type check in act.
 */
const DONE = { close: 'Marked as received.', cancel: 'Request cancelled.', reopen: 'Reopened.' }

/** For whoever asked, and for those who may ask. */
function Steps({ request, onDone }: RequestCardProps) {
  const { boot, setOverlay } = useCompliance()
  const { id, st, by, task } = request
  const mayAsk = mayIn(boot, 'ask')
  // Someone who was merely asked, without the right to ask, gets no controls here.
  if (!mayAsk && by !== boot.me.id) return null

  async function act(step: keyof typeof DONE) {
    if (!(await saveOr('Not done', () => rpc('legacy:apiKxReqAct', id, step)))) return
    toast.success(DONE[step])
    onDone()
  }
  // Sending to nobody is still a success: an empty sent list gets its own message instead of an
  // error. Unlike act, this doesn't call onDone.
  async function remind() {
    const reminded = await saveOr('Not done', () => rpc('legacy:apiKxReqRemind', id))
    if (!reminded) return
    const { sent } = reminded.answer
    toast.success(
      sent.length ? `Reminder sent to ${sent.join(', ')}.` : 'Everyone waiting was already reminded today.',
    )
  }
  // Open, with the right to ask: Add people, Remind, Mark received and Cancel. Open, for an asker
  // without that right: only Mark received and Cancel. Once closed in any way but cancelling,
  // those who may ask get Add people and Reopen. A cancelled request offers nothing, so it can't
  // be reopened from here.
  const steps = [
    mayAsk &&
      st !== 'Cancelled' &&
      (['Add people', () => setOverlay({ kind: 'ask', task, addTo: request })] as const),
    mayAsk && st === 'Open' && (['Remind', remind] as const),
    st === 'Open' && (['Mark received', () => act('close')] as const),
    st === 'Open' && (['Cancel', () => act('cancel')] as const),
    mayAsk && st !== 'Open' && st !== 'Cancelled' && (['Reopen', () => act('reopen')] as const),
  ].filter(step => step !== false)
  // Always rendered, but the empty:hidden class removes the border and padding when no step
  // applies.
  return (
    <footer className="mt-3 flex flex-wrap gap-x-4 gap-y-1 border-line border-t pt-3 text-compact empty:hidden">
      {steps.map(([label, run]) => (
        <LinkButton key={label} onClick={() => void run()}>
          {label}
        </LinkButton>
      ))}
    </footer>
  )
}
