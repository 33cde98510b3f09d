/*
 * Shows the contacts that outreach must leave alone, with a form to add one and a button on each
 * row to allow it again. The list is loaded in pages, and both changes end in the same reload, so
 * rows are not added or taken out locally. Each form and row has its own busy state, so one row at
 * work doesn't lock the others.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { OptOutEntry } from '../../../model/outreach/methods'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { useStep } from '../../ui/form/use-saving'
import { Card, Section } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { VirtualList } from '../../ui/virtual-list'

/** Whom no plan ever calls, messages or mails. */
export function DoNotContactList() {
  // items is missing until the first page has come. An error takes the place of the list even when
  // earlier rows are there, with reload as the retry; the add form stays usable above it.
  const { items, next, more, error, reload } = usePages(asked => rpc('outreach.optout.list', asked), '')
  return (
    <Section title="Do not contact">
      <Card className="divide-y divide-line">
        <AddContact onAdded={reload} />
        {!items || error ? (
          <NotLoaded compact rows={2} label="Loading the list" error={error} retry={reload} />
        ) : items.length ? (
          <VirtualList
            divided
            items={items}
            keyOf={({ contact }) => contact}
            render={entry => <ContactRow entry={entry} onAllowed={reload} />}
          />
        ) : (
          <p className="px-4 py-4 text-muted text-sm">
            Nobody yet. Add a phone number or email above to stop every call and message to them.
          </p>
        )}
      </Card>
      <MoreRows next={next} more={more} ask="Show more" />
    </Section>
  )
}

function AddContact({ onAdded }: { onAdded(): Promise<void> }) {
  const [typed, setTyped] = useState('')
  const { busy, step } = useStep()
  const add = async () => {
    // step answers with something falsy when the call fails. Leaving here keeps the typed contact
    // in the field for another try and holds back the message of success.
    if (!(await step('add', () => rpc('outreach.optout.add', typed, 'Added by hand')))) return
    setTyped('')
    toast.success("They won't be contacted again.")
    await onAdded()
  }
  return (
    <form
      noValidate
      className="flex items-center gap-2 p-4"
      onSubmit={event => {
        // Without this the browser would submit the form itself and load the page anew. The check
        // after it repeats the button's own condition, so blank text or a running save sends
        // nothing however the form is submitted.
        event.preventDefault()
        if (typed.trim() && !busy) void add()
      }}
    >
      <FormInput
        aria-label="Phone number or email not to contact"
        placeholder="Phone number or email"
        value={typed}
        onChange={setTyped}
      />
      <Button type="submit" variant="outline" className="max-sm:h-11" disabled={!typed.trim() || busy !== ''}>
        Add
      </Button>
    </form>
  )
}

function ContactRow({ entry, onAllowed }: { entry: OptOutEntry; onAllowed(): Promise<void> }) {
  // The muted text joins the reason and who added it. A missing reason becomes a dash, so the
  // first place is filled in any case, while a missing by_name is dropped together with its dot.
  const { contact, reason, by_name } = entry
  const { busy, step } = useStep()
  const allow = async () => {
    const isMeant = await ask({
      title: `Allow contact with ${contact} again?`,
      body: 'Plans can call, message and email them again.',
      confirm: 'Allow contact',
      tone: 'warn',
    })
    // The order is ask, remove, reload: a "no" sends nothing, and a failed removal leaves the list
    // as it stands.
    if (isMeant && (await step('allow', () => rpc('outreach.optout.remove', contact)))) await onAllowed()
  }
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-2 px-4 py-3 text-sm">
      <p className="min-w-0 grow basis-52 break-words">
        {contact}
        <span className="text-muted"> · {[reason || '—', by_name].filter(Boolean).join(' · ')}</span>
      </p>
      <Button variant="outline" size="sm" disabled={busy !== ''} onClick={allow}>
        Allow contact again
      </Button>
    </div>
  )
}
