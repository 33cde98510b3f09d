/*
 * Edits the one announcement shown to every company, with a preview of the typed text. The form
 * keeps a draft of its own; nothing is sent until a button is pressed. Putting up and taking down
 * go through the same save, which sends the announcement, sets the draft to what was sent, says so
 * and reloads. The saving state comes from the parent, and while it is busy both buttons are
 * disabled.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { todayBd } from '../../../model/dates'
import type { Announcement } from '../../../model/operator/methods'
import { rpc } from '../../core/rpc'
import { AnnouncementBanner } from '../../ui/announcement-banner'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import type { useStep } from '../../ui/form/use-saving'
import { FORM_ENTRY, Input } from '../../ui/input'
import { DateInput } from '../../ui/inputs/date-input'
import { Card, Section } from '../../ui/layout'
import { Spinner } from '../../ui/spinner'

/**
 * Limits the field and feeds the counter below it: "Down tonight" shows 12/200.
 */
const LONGEST = 200
/**
 * Taking the banner down means saving this: there is no separate call for it.
 */
const EMPTY: Announcement = { text: '', link: '', until: '' }

interface BannerFormProps {
  announcement: Announcement
  reload(): Promise<unknown>
  /**
   * Its busy holds the name of the running step; 'up' and 'down' decide which button shows the
   * spinner.
   */
  saving: ReturnType<typeof useStep>
}

export function BannerForm({ announcement, reload, saving }: BannerFormProps) {
  // Read once, at mounting. A later reload changes the announcement but leaves what is being typed
  // alone.
  const [form, setForm] = useState(announcement)
  // Days written as 2025-12-01 sort as text in the order of time, so a plain comparison will do.
  // The last day counts: until 2025-12-01 it shows on that day and no longer on 2025-12-02. No day
  // means no end, and no text means no banner.
  const isShowing = announcement.text && (!announcement.until || announcement.until >= todayBd())
  const save = (name: string, next: Announcement, done: string) =>
    saving.step(name, async () => {
      // Comes first: if the service refuses, the lines below don't run and the draft stays for
      // another try.
      await rpc('ops.announce.save', next)
      // The reload doesn't reach the draft, so it is set here. After taking down, this is what
      // empties the fields.
      setForm(next)
      toast.success(done)
      // Awaited inside the step, so the step isn't over before the new announcement is loaded.
      await reload()
    })
  return (
    <Section
      title="Banner for everyone"
      aside={isShowing ? <Badge tone="good">Showing now</Badge> : <Badge>Not showing</Badge>}
      info="One line at the top of VexoKX for every company, and on the sign-in page. Each person can close it; a new message shows again for everyone."
    >
      <Card className="grid grid-cols-1 gap-4 p-4 md:grid-cols-2">
        <div className="md:col-span-2">
          <Field label="Message">
            <Input
              className={FORM_ENTRY}
              maxLength={LONGEST}
              placeholder="e.g. VexoKX will be down for 10 minutes tonight at 11pm."
              value={form.text}
              onChange={event => setForm({ ...form, text: event.target.value })}
            />
          </Field>
          <p className="mt-1 text-right text-compact text-faint tabular-nums">{`${form.text.length}/${LONGEST}`}</p>
        </div>
        <Field label="Link (optional)">
          <Input
            className={FORM_ENTRY}
            type="url"
            placeholder="https://"
            value={form.link}
            onChange={event => setForm({ ...form, link: event.target.value })}
          />
        </Field>
        <Field label="Show until (optional)">
          {/* the service refuses a day that is over: said here, it would push the button away from under the press */}
          <DateInput value={form.until} onChange={until => setForm({ ...form, until })} />
        </Field>
        {form.text.trim() && (
          <div className="md:col-span-2">
            <p className="mb-2 text-compact text-muted">How it looks</p>
            {/* a closed preview of one text comes back with the next */}
            <AnnouncementBanner
              key={`${form.text} ${form.link}`}
              announcement={{ id: form.text, text: form.text, link: form.link }}
              who="ops-preview"
            />
          </div>
        )}
      </Card>
      <div className="mt-4 flex justify-end gap-2">
        {announcement.text && (
          <Button
            variant="outline"
            disabled={Boolean(saving.busy)}
            onClick={() => save('down', EMPTY, 'Banner taken down.')}
          >
            {saving.busy === 'down' && <Spinner />}
            Take it down
          </Button>
        )}
        <Button
          disabled={Boolean(saving.busy) || !form.text.trim()}
          onClick={() => save('up', form, 'Banner is up for every company.')}
        >
          {saving.busy === 'up' && <Spinner />}
          Put the banner up
        </Button>
      </div>
    </Section>
  )
}
