import type { SignGroup } from '../../model/signing/signing'
import { rpc } from '../core/rpc'
import { usePages } from '../core/use-pages'
import { Card, Section } from '../ui/layout'
import { MoreRows } from '../ui/more-rows'
import { NotLoaded } from '../ui/not-loaded'
import { Page } from '../ui/page'
import { PageHeader } from '../ui/page-header'
import { EmptyState } from '../ui/states'
import { MySignature } from './my-signature'
import { SignRequestRow } from './sign-request-row'

/** What waits for the reader's signature, what they sent for signing, and what they answered. */
export function SignList() {
  const groups = [
    { group: 'toSign', title: 'To sign', ...useRequests('toSign') },
    { group: 'asked', title: 'Asked by you', ...useRequests('asked') },
    { group: 'answered', title: 'Answered', ...useRequests('answered') },
  ] as const
  const failed = groups.find(({ error }) => error)
  const isLoaded = groups.every(({ items }) => items)
  return (
    <Page>
      <PageHeader
        title="Signatures"
        desc="Documents waiting for your signature, and the ones you asked others to sign."
      />
      {(failed || !isLoaded) && (
        <div className="mb-10">
          <NotLoaded
            compact
            error={failed?.error}
            retry={() => groups.forEach(({ reload }) => void reload())}
          />
        </div>
      )}
      {groups.map(
        ({ group, title, items = [], next, more }) =>
          items.length > 0 && (
            <Section key={group} title={title}>
              <Card>
                {items.map(request => (
                  <SignRequestRow key={request.id} request={request} isToSign={group === 'toSign'} />
                ))}
              </Card>
              <MoreRows next={next} more={more} ask="Show more" />
            </Section>
          ),
      )}
      {isLoaded && groups.every(({ items }) => !items?.length) && (
        <div className="mb-10">
          <EmptyState
            compact
            title="Nothing to sign"
            body="When someone needs your signature on a document, it shows here and in My work."
          />
        </div>
      )}
      <MySignature />
    </Page>
  )
}

const useRequests = (group: SignGroup) => usePages(asked => rpc('sign.list', { ...asked, group }), group)
