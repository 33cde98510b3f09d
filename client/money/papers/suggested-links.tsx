/*
 * Lists documents that probably belong to a payment and lets somebody approve or refuse each one,
 * or approve all the ready ones together. Approving sends one link request per document, and
 * refusing sends a single rejection. Either way the list is loaded again afterwards, so it shows
 * what the server holds.
 */
import { toast } from 'sonner'
import { shortPlace } from '../../../model/documents/sorting'
import type { SuggestedLink } from '../../../model/money/papers'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { useDocumentViewer } from '../../ui/files/use-document-viewer'
import { LinkButton } from '../../ui/form/link-button'
import { useStep } from '../../ui/form/use-saving'
import { Card, Row, Section } from '../../ui/layout'
import { MoneyAmount } from '../kit/money-amount'

/** Documents that name the amount of a payment without proof; nothing is linked before somebody approves it. */
export function SuggestedLinks() {
  const { data, reload } = useLoaded(() => rpc('acc.docs.links.list'), [], { seenAs: 'money:suggested' })
  const { busy, step } = useStep()
  const { open } = useDocumentViewer()
  // Loading, a failed load and an empty list all look the same here: the section is simply absent.
  if (!data?.items.length) return null
  const { items } = data
  // Only these go into the joint approval. The others can still be approved one at a time from
  // their rows.
  const ready = items.filter(({ isReady }) => isReady)
  // Serves a single row as well, which passes a list of one.
  const approve = (links: SuggestedLink[]) =>
    step('approve', async () => {
      // Sent one after another, and a failure stops the loop. If the second of three fails, the
      // first stays linked, the third is not sent and no success message appears.
      for (const { record, document } of links) await rpc('acc.docs.link', record, { doc_id: document.id })
      toast.success(links.length === 1 ? 'Linked.' : `${links.length} documents linked.`)
    }).finally(reload)
  // The reload hangs on finally, as it does for approving, so the list is renewed after a failure
  // too.
  const reject = ({ record, document }: SuggestedLink) =>
    step('reject', () => rpc('acc.docs.link.reject', record, document.id)).finally(reload)
  return (
    <Section
      title="Suggested links"
      info="A document that is linked to a payment becomes Money's: only people with Money access see it. One that everyone can read stays open to them."
      aside={
        ready.length > 0 && (
          <Button size="sm" variant="outline" disabled={Boolean(busy)} onClick={() => approve(ready)}>
            Approve all ready ({ready.length})
          </Button>
        )
      }
    >
      <Card>
        {items.map(link => (
          <Row key={link.record} className="flex-wrap gap-y-2">
            <span className="min-w-0 grow basis-60 text-sm">
              <LinkButton onClick={() => open(link.document.id)}>{link.document.title}</LinkButton>
              <span className="block">{shortPlace(link.label)}</span>
              <span className="block text-compact text-muted">{link.reason}</span>
            </span>
            {link.amount_p !== undefined && <MoneyAmount p={link.amount_p} />}
            <span className="flex gap-2">
              <Button size="sm" disabled={Boolean(busy)} onClick={() => approve([link])}>
                Approve
              </Button>
              <Button size="sm" variant="ghost" disabled={Boolean(busy)} onClick={() => reject(link)}>
                Not this
              </Button>
            </span>
          </Row>
        ))}
      </Card>
    </Section>
  )
}
