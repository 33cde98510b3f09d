/*
 * Loads the company's papers, lets the address be edited, and lists the ways to pages where other
 * things are set. The form waits in a held place for the data and takes its starting text from it.
 * After a save, the sent address becomes the new point of comparison for both the button and the
 * leave guard. The list doesn't depend on the loading, so it shows even when that fails.
 */
import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { FormRow } from '../../ui/form/form-row'
import { useSaving } from '../../ui/form/use-saving'
import { HeldPlace } from '../../ui/held-place'
import { useLeaveGuard } from '../../ui/leave-guard'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'

/** What the company says of itself, and the way to what else is set for all of it. */
export function CompanyPage() {
  const { data, error, reload } = useLoaded(() => rpc('company.papers.get'), [], { live: false })
  // The failure view stands in only while there is no data, so an error after a good answer
  // doesn't take the form away.
  return (
    <Page width="form">
      <PageHeader title="Company" desc="What its papers print, and how it is set up for everybody." />
      {error && !data ? (
        <NotLoaded rows={2} error={error} retry={reload} />
      ) : (
        <HeldPlace until={data}>
          <AddressForm key={String(Boolean(data))} saved={data?.address ?? ''} />
        </HeldPlace>
      )}
      <Elsewhere />
    </Page>
  )
}

/**
 * `saved` is read only on mount. That's why the page makes the form's key from whether data is
 * there: it goes from `false` to `true` on arrival, and the form starts anew with the loaded
 * address.
 */
function AddressForm({ saved }: { saved: string }) {
  const [before, setBefore] = useState(saved)
  const [address, setAddress] = useState(saved)
  const { busy, error, save } = useSaving()
  // The trimmed text is what gets sent, so it is also what's compared: a space typed after the
  // address leaves the button disabled.
  const isChanged = address.trim() !== before
  useLeaveGuard(isChanged)
  return (
    <form
      noValidate
      className="mb-8"
      onSubmit={event => {
        // Otherwise the browser would submit the form itself and load the page anew.
        event.preventDefault()
        void save(
          () => rpc('company.address.save', address.trim()),
          () => {
            // This `address` belongs to the render that was submitted, so text typed during the
            // save still counts as unsaved.
            setBefore(address.trim())
            toast.success('Address saved. Papers print it from now on.')
          },
        )
      }}
    >
      <FormRow label="Address" htmlFor="company-address">
        <FormTextArea
          id="company-address"
          rows={2}
          maxLength={200}
          placeholder="Plot 14, Konabari, Gazipur 1346"
          value={address}
          onChange={setAddress}
        />
      </FormRow>
      <FormError error={error} />
      <Button type="submit" className="mt-3" disabled={busy || !isChanged}>
        {busy ? 'Saving…' : 'Save address'}
      </Button>
    </form>
  )
}

/**
 * `page` decides whether a person sees the entry, and `params` go along on a click. The titles
 * serve as React keys, so they must differ.
 */
const ELSEWHERE = [
  {
    title: 'Letterhead',
    where: 'Company documents › Templates',
    page: 'docs.sent',
    params: { tab: 'templates' },
  },
  { title: 'Working week', where: 'Time › Setup', page: 'time.setup', params: { s: 'week' } },
  { title: 'Departments', where: 'Roles and access', page: 'access', params: { tab: 'departments' } },
  {
    title: 'Logo, registration and tax numbers',
    where: 'Compliance › Tools',
    page: 'compliance.tools',
    params: { tab: 'company' },
  },
]

function Elsewhere() {
  const { go, allows } = useApp()
  return (
    <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
      {ELSEWHERE.filter(({ page }) => allows(page)).map(({ title, where, page, params }) => (
        <li key={title}>
          <button
            type="button"
            onClick={() => go(page, params)}
            className="no-hit flex w-full items-center gap-3 px-4 py-3 text-left transition-colors hover:bg-hover"
          >
            <span className="min-w-0 grow">
              <span className="block font-medium text-sm">{title}</span>
              <span className="block text-compact text-muted">{where}</span>
            </span>
            <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
          </button>
        </li>
      ))}
    </ul>
  )
}
