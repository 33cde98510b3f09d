/*
 * Shows, for each compliance permission, whether the signed-in person holds it, has a request
 * waiting, or can ask for it. Those three cases are worked out from `boot`, while the page's own
 * state is just the row whose request box is open. The box sends the request with an optional
 * reason, then closes itself through the page's callback.
 */
import { ChevronLeft } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { mayIn } from '../../../model/compliance/boot'
import { COMPLIANCE_PERMISSIONS, type CompliancePermission } from '../../../model/people/access-levels'
import { rpc } from '../../core/rpc'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { LinkButton } from '../../ui/form/link-button'
import { useSaving } from '../../ui/form/use-saving'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { usePartTour } from '../../ui/tours'
import { saved } from '../data/save'
import { useCompliance } from '../data/use-compliance'
import { ACCESS_TOUR } from '../part-tours'

/** What somebody may do here, and how they ask for more. */
export function YourAccessPage({ onBack }: { onBack(): void }) {
  const { boot } = useCompliance()
  // One key for the whole list, not a flag per row: opening a second box closes the first and
  // drops the reason typed there. Undefined means no box is open.
  const [asking, setAsking] = useState<CompliancePermission>()
  // Requests with a status other than Pending are left out, so a permission that was asked for
  // earlier but isn't held shows the ask link again.
  const asked = new Set(boot.accessReqs.filter(({ st }) => st === 'Pending').map(({ perm }) => perm))
  // The tour can point at one link, so the first row that is neither held nor pending gets it.
  // With the first permission held and the second pending, that's the third. When nothing is left
  // to ask for, this is undefined and no row carries `my-ask`.
  const firstToAsk = COMPLIANCE_PERMISSIONS.find(({ key }) => !mayIn(boot, key) && !asked.has(key))?.key
  usePartTour(ACCESS_TOUR)
  return (
    <Page width="read">
      <Button variant="ghost" size="sm" className="mb-2 -ml-3" onClick={onBack}>
        <ChevronLeft /> Compliance
      </Button>
      <PageHeader title="Your access" desc="An owner decides who can do what. Ask for anything you need." />
      <ul data-tour="my-list" className="divide-y divide-line rounded-lg border border-line bg-card">
        {COMPLIANCE_PERMISSIONS.map(({ key, label, does }) => (
          <li key={key} className="px-4 py-3">
            <div className="flex items-center gap-3 text-sm">
              <span className="min-w-0 grow">
                <span className="block font-medium">{label}</span>
                <span className="text-compact text-muted">{does}</span>
              </span>
              {mayIn(boot, key) ? (
                <Badge tone="good">On</Badge>
              ) : asked.has(key) ? (
                <Badge>Asked</Badge>
              ) : (
                <LinkButton
                  data-tour={key === firstToAsk ? 'my-ask' : undefined}
                  aria-expanded={asking === key}
                  onClick={() => setAsking(asking === key ? undefined : key)}
                >
                  Ask for it
                </LinkButton>
              )}
            </div>
            {asking === key && <AskBox permission={key} onClose={() => setAsking(undefined)} />}
          </li>
        ))}
      </ul>
    </Page>
  )
}

function AskBox({ permission, onClose }: { permission: CompliancePermission; onClose(): void }) {
  // Sent exactly as typed, and empty when left blank, because the reason is optional.
  const [why, setWhy] = useState('')
  const { busy, error, save } = useSaving()
  const send = () =>
    save(
      () => saved(rpc('legacy:apiKxAccessAsk', permission, why)),
      () => {
        // Closing unmounts the box, so the confirmation is a toast, which doesn't depend on the
        // box staying on screen.
        toast.success('Sent to the owners.')
        onClose()
      },
    )
  return (
    <div className="mt-3 grid gap-3">
      <Field label="Why you need it" optional>
        <FormTextArea rows={2} value={why} onChange={setWhy} />
      </Field>
      <FormError error={error} />
      <div className="flex gap-2">
        <Button size="sm" disabled={busy} onClick={send}>
          Send to the owners
        </Button>
        <Button size="sm" variant="outline" onClick={onClose}>
          Cancel
        </Button>
      </div>
    </div>
  )
}
