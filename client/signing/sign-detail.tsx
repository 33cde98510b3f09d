import { ChevronLeft } from 'lucide-react'
import { useApp } from '../core/app-context'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { Button } from '../ui/button'
import { RailLayout } from '../ui/layout'
import { NotLoaded } from '../ui/not-loaded'
import { Page } from '../ui/page'
import { PaperPages } from '../ui/paper/paper-pages'
import { RecordTitle } from '../ui/record-title'
import { ScrollRegion } from '../ui/scroll-region'
import { ErrorState } from '../ui/states'
import { SignPanel } from './sign-panel'
import { useFiling } from './use-filing'

/** A paper to sign, and how far its signing is. */
export function SignDetail({ id }: { id: string }) {
  const { back } = useApp()
  const { data: request, error, reload } = useLoaded(() => rpc('sign.get', id))
  useFiling(request, reload)
  return (
    <Page>
      <RecordTitle t={request?.title} />
      <Button variant="ghost" size="sm" className="mb-4 -ml-2 text-muted" onClick={() => back('sign')}>
        <ChevronLeft />
        Signatures
      </Button>
      {request && error && <ErrorState compact title="The newest didn't load" error={error} retry={reload} />}
      {request ? (
        <RailLayout railFirst rail={<SignPanel request={request} reload={reload} />}>
          <ScrollRegion
            aria-label="The document"
            className="max-h-[78vh] min-h-[420px] rounded-lg border border-line bg-surface p-3 sm:p-5"
          >
            <PaperPages paper={request.paper} className="mx-auto max-w-[820px]" />
          </ScrollRegion>
        </RailLayout>
      ) : (
        <NotLoaded error={error} retry={reload} />
      )}
    </Page>
  )
}
