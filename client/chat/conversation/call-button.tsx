/*
 * Shows a button with a popover from which a meeting is posted into a channel. Depending on
 * `meet`, the popover either asks the server for a meeting with one press or takes a link that
 * somebody pasted. Both forms post through usePosting, which closes the popover on success and
 * leaves it open with a toast on failure.
 */
import { ExternalLink, Video } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { Input } from '../../ui/input'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { Spinner } from '../../ui/spinner'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'

const NEW_MEETING = 'https://meet.google.com/new'

interface CallButtonProps {
  channel: string
  /** the company's calendar can open the meeting */
  meet: boolean
}

/** Posts a meeting with a button to join. */
export function CallButton({ channel, meet }: CallButtonProps) {
  // Held here rather than in the popover, so that a form can close it once its post went through.
  const [open, setOpen] = useState(false)
  // Both forms take the same props, so either can stand in the popover.
  const Form = meet ? NewMeeting : OwnMeeting
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger asChild>
        <Button variant="ghost" size="icon" aria-label="Start a call" title="Start a call">
          <Video />
        </Button>
      </PopoverTrigger>
      <PopoverContent align="end" className="w-[320px]">
        <Form channel={channel} onDone={() => setOpen(false)} />
      </PopoverContent>
    </Popover>
  )
}

interface FormProps {
  channel: string
  onDone(): void
}

/**
 * Has no link to give and posts an empty one; the button's spinner shows while the call is under
 * way.
 */
function NewMeeting({ channel, onDone }: FormProps) {
  const { busy, post } = usePosting(channel, onDone)
  return (
    <div className="grid gap-3">
      <h3 className="font-semibold text-sm">Start a call</h3>
      <p className="text-compact text-muted">
        Makes a Google Meet link from your company's calendar and posts it here, so everyone can join.
      </p>
      <Button disabled={busy} onClick={() => post('')}>
        {busy ? <Spinner /> : <Video />}
        Start a Google Meet
      </Button>
    </div>
  )
}

/** One that somebody opens elsewhere. */
function OwnMeeting({ channel, onDone }: FormProps) {
  const [link, setLink] = useState('')
  // `busy` locks the button until the call is settled, so one press makes one post.
  const { busy, post } = usePosting(channel, onDone)
  return (
    <form
      className="grid gap-3"
      onSubmit={event => {
        // Otherwise the browser would submit the form itself and load the page anew.
        event.preventDefault()
        // Trimmed as in the check on the button, so a link of nothing but spaces is never posted.
        // The url input also makes the browser refuse text that is no URL before this runs.
        void post(link.trim())
      }}
    >
      <h3 className="font-semibold text-sm">Start a call</h3>
      <p className="text-compact text-muted">
        Open a new Google Meet, copy its link, and paste it here. Everyone gets a Join button.
      </p>
      <a
        href={NEW_MEETING}
        target="_blank"
        rel="noopener noreferrer"
        className="inline-flex items-center gap-1.5 text-sm text-violet-ink hover:underline"
      >
        Open Google Meet
        <ExternalLink className="size-3.5" aria-hidden="true" />
      </a>
      <Field label="Meeting link">
        <Input
          type="url"
          value={link}
          onChange={event => setLink(event.target.value)}
          placeholder="https://meet.google.com/…"
        />
      </Field>
      <Button type="submit" disabled={busy || !link.trim()}>
        Post
      </Button>
    </form>
  )
}

/**
 * Shared by both forms, so they lock and fail in the same way.
 */
function usePosting(channel: string, onDone: () => void) {
  const { busy, run } = useIdempotentSubmit()
  // The failure is handled here and not thrown on, which is why callers needn't catch anything.
  // The form stays mounted then, and a pasted link is still there for another try.
  const post = (link: string) =>
    run(() => rpc('chat.call', channel, link)).then(
      onDone,
      error => void toast.error(errorOr(error, "That didn't work.")),
    )
  return { busy, post }
}
