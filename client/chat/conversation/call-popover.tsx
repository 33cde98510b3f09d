/*
 * Shows a button whose popover takes the link of a meeting and posts it to the channel. The form
 * sends the trimmed link to the server and, when that worked, tells the popover to close. A
 * failure shows a toast and keeps both the form and the link for another try.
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

const NEW_MEETING = 'https://meet.google.com/new'

/** A meeting that somebody opened elsewhere gets a button to join here. */
export function CallPopover({ channel }: { channel: string }) {
  // Controlled from here, because the form closes the popover and not only a click outside it.
  const [open, setOpen] = useState(false)
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger asChild>
        <Button variant="ghost" size="icon" aria-label="Start a call" title="Start a call">
          <Video />
        </Button>
      </PopoverTrigger>
      <PopoverContent align="end" className="w-[320px]">
        <CallForm channel={channel} onDone={() => setOpen(false)} />
      </PopoverContent>
    </Popover>
  )
}

function CallForm({ channel, onDone }: { channel: string; onDone(): void }) {
  const [link, setLink] = useState('')
  // True from the press on, which disables the button and keeps a second click from posting the
  // same link twice.
  const [busy, setBusy] = useState(false)
  const post = async () => {
    setBusy(true)
    try {
      await rpc('chat.call', channel, link.trim())
      // `busy` stays true after a success: the form is closing, and the button mustn't come back
      // to life on the way.
      onDone()
    } catch (error) {
      toast.error(errorOr(error, "That didn't work."))
      // Only a failure unlocks the button, as the form stays open then.
      setBusy(false)
    }
  }
  return (
    <form
      className="grid gap-3"
      onSubmit={event => {
        // Keeps the browser from submitting the form and reloading the page.
        event.preventDefault()
        // `post` catches its own errors, so its promise can be left alone.
        void post()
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
